/*
 * Sorts campaigns into lists by tile id, each ordered by due time and held to the limit in that
 * tile's catalogue configuration. An arriving item is stored once its tile id, validity,
 * configuration and offer id have been checked; a leaving one is found by its offer id. CrmAdded
 * and CrmRemoved are raised after the store has changed, so listeners that ask again see the new
 * state.
 */
#include "app/liveops/models/CrmTileModel.h"

#include <algorithm>

#include "core/log/Log.h"
#include "games/catalogue/IGameModel.h"

namespace Veltro {

CrmTileModel::CrmTileModel()
    : AbstractCrmModel({{CrmMoment::Ready, typeid(ICrmImageTileDeliveryMethod)},
                        {CrmMoment::Ready, typeid(ICrmTileDynamicDeliveryMethod)},
                        {CrmMoment::Removing, typeid(ICrmImageTileDeliveryMethod)},
                        {CrmMoment::Removing, typeid(ICrmTileDynamicDeliveryMethod)}}) {}

std::vector<Ref<ICrmTile>> CrmTileModel::TryGetCrmsForTile(const Text& tileId) const {
  const auto slot = crmStore_.find(tileId);
  if (slot == crmStore_.end()) return {};
  return {slot->second.begin(), slot->second.end()};
}

void CrmTileModel::OnCrmHandler(const Ref<ICrmItem>& item) {
  if (!IsSupported(item)) return;
  const Text tileId = TileIdOf(item);
  if (!tileId) return;
  const auto tile = Builder().BuildCrmTile(item);
  if (!tile->IsValid()) return LogInvalid(*tile);

  const auto configuration = Get<IGameModel>()->GetCrmTileConfiguration(tileId);
  if (!configuration) return;
  Slot& slot = crmStore_[tileId];
  // An offer that is already there stays as it is and isn't announced twice.
  if (std::ranges::find(slot, item->OfferId(), &CrmTile::OfferId) != slot.end()) return;
  if (!slot.empty() && std::cmp_equal(slot.size(), configuration->MaxCrms)) {
    // A full tile gives up what is due first. With a limit of 2 and tiles due at 3 and 5, one due
    // at 2 is turned away, while one due at 4 pushes out the 3.
    if (tile->DueTime() < slot.front()->DueTime()) return;
    Remove(tileId, slot.begin());
  }
  // Tiles come as their pictures are there.
  slot.insert(std::ranges::upper_bound(slot, tile->DueTime(), {}, &CrmTile::DueTime), tile);
  CrmAdded.Raise(tileId, tile);
}

void CrmTileModel::OnCrmRemovedHandler(const Ref<ICrmItem>& item) {
  const Text tileId = TileIdOf(item);
  const auto slot = crmStore_.find(tileId);
  if (slot == crmStore_.end()) return;
  const auto found = std::ranges::find(slot->second, item->OfferId(), &CrmTile::OfferId);
  if (found != slot->second.end()) Remove(tileId, found);
}

void CrmTileModel::Remove(const Text& tileId, Slot::const_iterator tile) {
  // Copied before the erase, which ends the iterator.
  const auto removed = *tile;
  crmStore_[tileId].erase(tile);
  CrmRemoved.Raise(tileId, removed);
}

void CrmTileModel::Clear() {
  // The store is emptied before the loop, so listeners can change it without upsetting the
  // iteration.
  for (const auto& [tileId, tiles] : std::exchange(crmStore_, {})) {
    for (const auto& tile : tiles) CrmRemoved.Raise(tileId, tile);
  }
}

// A campaign without one is closed.
Text CrmTileModel::TileIdOf(const Ref<ICrmItem>& item) const {
  const auto method = item->DeliveryMethod();
  Text tileId;
  if (const auto image = dynamic_pointer_cast<ICrmImageTileDeliveryMethod>(method)) {
    tileId = image->TileId;
  } else if (const auto page = dynamic_pointer_cast<ICrmTileDynamicDeliveryMethod>(method)) {
    tileId = page->TileId;
  }
  // A null id, an empty one and a delivery method of neither kind all count as missing.
  if (!tileId.value_or("").empty()) return tileId;
  Log::Warn(this, "Closing Crm Tile {0} with delivery method {1} as tile id is null", item->OfferId(),
            TypeName(typeid(*method)));
  item->Closed(CrmAction::Primary);
  return {};
}

}  // namespace Veltro
