#pragma once

#include "app/liveops/campaigns/ICrmTileModel.h"
#include "app/liveops/models/Crm.h"

namespace Veltro {

// Lies on a tile of the lobby, and is queued when that is pressed.
class CrmTile final : public Crm, public ICrmTile {
 public:
  // Needs a picture for the tile. Without a popup behind it, nothing may have to be shown there.
  CrmTile(Ref<ICrmItem> crmItem, Ref<ILiveOpsDisplayAction> displayAction,
          const std::vector<Ref<ILiveOpsTargetAction>>& targetActions,
          const std::vector<Ref<ILiveOpsEndLocation>>& endLocations);

  Ref<Lumen::Texture> TileImage() const override { return tileImage_; }
  void ShowTile() override { CrmItem()->Shown(CrmAction::Primary); }
  void ClickTile() override;

 private:
  bool IsValidTile() const;

  const Ref<Lumen::Texture> tileImage_;
};

}  // namespace Veltro
