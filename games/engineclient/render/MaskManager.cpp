/*
 * Holds the game's masks and finds those that a MaskInfo names. UpdateMask moves a loaded mask,
 * and as groups share the masks, those already in use follow. Where no mask fits, GetMaskInstance
 * gives null, while GetPropertyBlock falls back to the whole viewport.
 */
#include "games/engineclient/render/MaskManager.h"

#include <algorithm>

#include "core/log/Log.h"
#include "games/engineclient/render/MaskGroup.h"
#include "games/engineclient/render/RenderCommands.h"

namespace Veltro {
namespace {

Lumen::Handle<MaskManager> maskManager;

}  // namespace

Lumen::Handle<MaskManager> MaskManager::Instance() { return maskManager; }

void MaskManager::WhenCreated() { maskManager = this; }

void MaskManager::LoadMask(const MaskMaterial& material) {
  maskInstances_.push_back(MakeRef<MaskInstance>(material));
}

void MaskManager::UpdateMask(const UpdateMaskCommand& command) {
  const auto mask = std::ranges::find(maskInstances_, command.MaterialHash, &MaskInstance::Hash);
  // An update for a hash that isn't loaded is ignored; of several masks with one hash the first
  // takes it.
  if (mask != maskInstances_.end()) (*mask)->UpdateMask(command);
}

Ref<IMaskInstance> MaskManager::GetMaskInstance(const MaskInfo& info) {
  if (!info.IsGenuineMask()) return MakeRef<NullMaskInstance>();
  return GetGroup(info);
}

// A group keeps its masks: one that is loaded later doesn't join it.
Ref<MaskInstanceGroup> MaskManager::GetGroup(const MaskInfo& info) {
  // The comparison leaves InternalHash out, so a group is found again after its masks have moved.
  const auto known = std::ranges::find(compositeMaskInstances_, info, &MaskInstanceGroup::Info);
  if (known != compositeMaskInstances_.end()) return *known;
  std::vector<Ref<MaskInstance>> masks;
  std::ranges::copy_if(maskInstances_, std::back_inserter(masks),
                       [&info](const auto& mask) { return mask->IsNamedBy(info); });
  // The failure isn't stored, so a mask that is loaded later can still be found.
  if (masks.empty()) return nullptr;
  return compositeMaskInstances_.emplace_back(MakeRef<MaskInstanceGroup>(info, std::move(masks)));
}

MaterialPropertyBlock MaskManager::GetPropertyBlock(MaskInfo& info, const Lumen::Color& color) {
  if (const auto group = GetGroup(info)) {
    // The caller's info gets the hash, by which it can tell later whether something has moved.
    info.InternalHash = group->GetInternalHash();
    return group->GetMaterialPropertyBlock(color);
  }
  if (std::ranges::find(missing_, info) == missing_.end()) {
    missing_.push_back(info);
    Log::Warn(this, "Failed to construct material properties block for bank {0} & bitplane = {1}",
              info.MaskBank, info.MaskBits);
  }
  return GetNullMaskProperties(color);
}

MaterialPropertyBlock MaskManager::GetNullMaskProperties(const Lumen::Color& color) {
  return NullMaskInstance().GetMaterialPropertyBlock(color);
}

void MaskManager::CleanUp() {
  compositeMaskInstances_.clear();
  maskInstances_.clear();
  // After this a missing mask is warned of once more.
  missing_.clear();
}

}  // namespace Veltro
