/*
 * Makes a tile from the campaign's picture at index 0 and invalidates it at once if that picture
 * can't be used or the target needs a popup that isn't there.
 */
#include "app/liveops/models/CrmTile.h"

#include "app/liveops/LiveOpsDisplayActions.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "app/liveops/models/CrmFactories.h"

namespace Veltro {
namespace {

constexpr std::size_t LobbyImageIndex = 0;

bool NeedsPopup(const Ref<ILiveOpsTargetAction>& action) {
  return dynamic_pointer_cast<ILiveOpsFormTargetAction>(action) ||
         dynamic_pointer_cast<ILiveOpsCoinsTargetAction>(action) ||
         dynamic_pointer_cast<ILiveOpsLoyaltyPointsTargetAction>(action);
}

}  // namespace

// The base has taken crmItem by the time the picture is read, so CrmItem() is asked, not the moved
// parameter.
CrmTile::CrmTile(Ref<ICrmItem> crmItem, Ref<ILiveOpsDisplayAction> displayAction,
                 const std::vector<Ref<ILiveOpsTargetAction>>& targetActions,
                 const std::vector<Ref<ILiveOpsEndLocation>>& endLocations)
    : Crm(std::move(crmItem), std::move(displayAction), targetActions, endLocations),
      tileImage_(PictureOf(*CrmItem(), LobbyImageIndex)) {
  if (!IsValidTile()) Invalidate();
}

bool CrmTile::IsValidTile() const {
  if (!IsPicture(*tileImage_)) return false;
  return !dynamic_pointer_cast<ILiveOpsNoneDisplayAction>(DisplayAction()) || !NeedsPopup(TargetAction());
}

void CrmTile::ClickTile() {
  // Reset first, so that a repeated click starts from the original targets.
  ResetTargetActions();
  SetState(LiveOpsItemState::Clicked);
  CrmItem()->Clicked({}, CrmAction::Primary);
}

}  // namespace Veltro
