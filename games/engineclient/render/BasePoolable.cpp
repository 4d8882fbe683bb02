/*
 * Keeps an element's objects in the scene from message to message. SetInactive comes first; for
 * what is drawn Relayout follows and then SetActive, which needs the objects that Relayout makes;
 * HideUnlessDrawn comes last. What isn't drawn is hidden but keeps its objects, until PoolAction
 * gives them away after too many such messages.
 */
#include "games/engineclient/render/BasePoolable.h"

#include "lumen/scene/Transform.h"

namespace Veltro {

// Not through PoolAction, as the override of a derived class can't be reached from here any more.
BasePoolable::~BasePoolable() { DestroyGameObject(); }

bool BasePoolable::SetInactive() {
  drawn_ = false;
  // With sleepAfterFrames_ at 2, two calls without a SetActive between them return false, and the
  // third gives the objects away.
  if (++inactiveCount_ <= sleepAfterFrames_) return false;
  inactiveCount_ = 0;
  PoolAction();
  return true;
}

void BasePoolable::SetActive() {
  drawn_ = true;
  inactiveCount_ = 0;
  if (!lumenRef_->Active()) lumenRef_->SetActive(true);
}

void BasePoolable::HideUnlessDrawn() {
  if (!drawn_ && lumenRef_ && lumenRef_->Active()) lumenRef_->SetActive(false);
}

bool BasePoolable::Relayout(const std::optional<TransformCommand>& chain) {
  // Just the length is compared, and no chain counts as an empty one; the values come with
  // ApplyTransforms.
  if (lumenRef_ && transformList_.size() == (chain ? chain->Transforms.size() : 0)) return false;
  PoolAction();
  Lumen::Making making;
  Lumen::Handle<Lumen::Object> above = parent_;
  if (chain) {
    for (const TovianTransform& transform : chain->Transforms) {
      const std::string name = transformList_.empty() ? name_ + "_" + transform.Desc() : transform.Desc();
      above = &making.Add(name, above);
      transformList_.push_back(above);
    }
  }
  lumenRef_ = &making.Add(name_, above);
  lumenRef_->SetActive(false);
  renderer_ = lumenRef_->Add<Lumen::MeshRenderer>();
  return true;
}

void BasePoolable::DestroyGameObject() {
  const Lumen::Handle<Lumen::Object> root = transformList_.empty() ? lumenRef_ : transformList_.front();
  if (root) root->Destroy();
  transformList_.clear();
  lumenRef_ = nullptr;
  // The next renderer has no clip yet, so ApplyMask has to see a change.
  activeMaskInstance_ = nullptr;
}

void BasePoolable::Place(const Lumen::Vector3& position, const Lumen::Vector3& scale,
                         const Lumen::Quaternion& rotation) {
  Lumen::Transform& transform = lumenRef_->Transform();
  transform.SetLocalPosition(position);
  transform.SetLocalScale(scale);
  transform.SetLocalRotation(rotation);
}

void BasePoolable::ApplyTransforms(const TransformCommand& chain) {
  // The chain must be at least as long as the one that Relayout got.
  for (std::size_t i = 0; i < transformList_.size(); ++i) chain.Transforms[i].Apply(*transformList_[i]);
}

void BasePoolable::ApplyMask(const MaskInfo& mask, const Lumen::Color& color) {
  const bool changed = !activeMaskInstance_ || !(mask == cachedMaskInfo_);
  if (changed) {
    const auto masks = MaskManager::Instance();
    cachedMaskInfo_ = mask;
    activeMaskInstance_ = masks->GetMaskInstance(mask);
    if (!activeMaskInstance_) {
      masks->GetPropertyBlock(cachedMaskInfo_, color);  // says that it is missing
      activeMaskInstance_ = masks->GetMaskInstance({.MaskMode = 1});
    }
  }
  // Asked anew each time, since the masks or the camera may have moved while the same masks are
  // named.
  const std::int32_t hash = activeMaskInstance_->GetInternalHash();
  if (!changed && hash == cachedMaskInfo_.InternalHash && color == renderer_->Tint) return;
  cachedMaskInfo_.InternalHash = hash;
  const MaterialPropertyBlock block = activeMaskInstance_->GetMaterialPropertyBlock(color);
  renderer_->Clip = block.MaskDimensions;
  renderer_->Tint = block.MainColor;
}

}  // namespace Veltro
