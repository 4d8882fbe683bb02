#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "games/engineclient/packs/AudioClipMaterial.h"
#include "games/engineclient/packs/ImageSequence.h"
#include "games/engineclient/packs/TextureMaterial.h"
#include "games/engineclient/packs/TovianFileContents.h"
#include "games/engineclient/packs/VideoTextureMaterial.h"
#include "lumen/device/App.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// All that a game can draw and play, by its hash.
class MaterialsFactory final : public Lumen::Component {
 public:
  static inline Lumen::RuntimePlatform SimulatedPlatform = Lumen::RuntimePlatform::Android;

  // None when there is none of that hash.
  Ref<TextureMaterial> GetTextureMaterial(std::uint32_t hash) const;
  Ref<ImageSequence> GetImageSequence(std::uint32_t hash) const;
  Ref<VideoTextureMaterial> GetVideoTexture(std::uint32_t hash) const;
  Ref<AudioClipMaterial> GetAudioClip(std::uint32_t hash) const;
  std::vector<std::uint32_t> GetVideoTextureKeys() const;
  std::vector<std::uint32_t> GetMaterialKeys() const;  // of all kinds

  // Those of a pack. The record gets the hash of each, also where another pack has brought it before.
  void LoadMaterials(TovianDeserializer& pack, TovianFileContents* record);
  // What the page has sent.
  void LoadMaterials(std::span<const std::uint32_t> data, std::span<const float> floats);
  bool UnloadMaterial(std::uint32_t hash);
  void Unlock();
  void CleanUp();

  std::vector<std::string> LoadingErrors;  // of the last pack
  bool HasErrors() const { return !LoadingErrors.empty(); }

 private:
  std::map<std::uint32_t, Ref<TextureMaterial>> textures_;
  std::map<std::uint32_t, Ref<ImageSequence>> imageSequences_;
  std::map<std::uint32_t, Ref<VideoTextureMaterial>> videoTextures_;
  std::map<std::uint32_t, Ref<AudioClipMaterial>> audioClips_;
};

}  // namespace Veltro
