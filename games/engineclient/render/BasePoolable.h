#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "games/engineclient/render/MaskManager.h"
#include "games/engineclient/render/TransformCommand.h"
#include "lumen/drawing/MeshRenderer.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// An element of the page, which stays drawn from message to message. It has objects in the scene only while
// it is in use.
class BasePoolable {
 public:
  virtual ~BasePoolable();
  BasePoolable(const BasePoolable&) = delete;

  // Begins a message. True: for so long nothing has drawn it that it has given its objects away.
  bool SetInactive();
  // Ends the message, and hides what it hasn't drawn.
  void HideUnlessDrawn();

  const Lumen::Handle<Lumen::Object>& LumenRef() const { return lumenRef_; }  // the innermost object

 protected:
  BasePoolable(std::string name, Lumen::Handle<Lumen::Object> parent, std::uint32_t sleepAfterFrames)
      : name_(std::move(name)), parent_(std::move(parent)), sleepAfterFrames_(sleepAfterFrames) {}

  void SetActive();  // it is drawn in this message

  // Where it has no objects, or those of a chain of another length, it gets new ones, still hidden. False: it
  // keeps them.
  bool Relayout(const std::optional<TransformCommand>& chain);
  virtual void PoolAction() { DestroyGameObject(); }

  void Place(const Lumen::Vector3& position, const Lumen::Vector3& scale, const Lumen::Quaternion& rotation);
  void ApplyTransforms(const TransformCommand& chain);
  void ApplyMask(const MaskInfo& mask, const Lumen::Color& color);

  std::vector<Lumen::Mesh2D>& Meshes() const { return renderer_->Meshes; }

 private:
  void DestroyGameObject();

  const std::string name_;
  const Lumen::Handle<Lumen::Object> parent_;
  const std::uint32_t sleepAfterFrames_;
  std::uint32_t inactiveCount_ = 0;
  bool drawn_ = false;

  std::vector<Lumen::Handle<Lumen::Object>> transformList_;  // one for each transform of the chain
  Lumen::Handle<Lumen::Object> lumenRef_;
  Lumen::Handle<Lumen::MeshRenderer> renderer_;

  Ref<IMaskInstance> activeMaskInstance_;
  MaskInfo cachedMaskInfo_;
};

}  // namespace Veltro
