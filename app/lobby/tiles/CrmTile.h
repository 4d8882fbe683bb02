#pragma once

#include "app/liveops/campaigns/ICrmTileModel.h"
#include "app/lobby/tiles/TileDecorators.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/scrolling/ScrollerPagination.h"
#include "framework/ui/widgets/Swaps.h"
#include "framework/ui/widgets/UITileAutoSizer.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/RawImage.h"

namespace Veltro::Prefabs::Components {

class CrmTileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<UITileAutoSizer> Sizer;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<ImageOverrider> DefaultGraphic;
  Lumen::Handle<Lumen::RawImage> LeftImage, RightImage;
  Lumen::Handle<CrmTileAnimation> Animation;
  Lumen::Handle<ScrollerPagination> Pagination;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

// The messages of campaigns that lie on one tile.
class CrmTilePresenter final : public PresenterBehaviour {
 public:
  Event<Ref<Lumen::Texture>> TileAdded;
  Event<> TileRemoved;  // it is still counted until PurgeRemovedCrms

  using PresenterBehaviour::Initialize;
  void Initialize(const Ref<CrmTileDecorator>& tile);

  std::int32_t TotalCrms() const { return static_cast<std::int32_t>(crms_.size()); }
  Ref<Lumen::Texture> Picture(std::int32_t index) const { return crms_.at(index)->TileImage(); }
  std::int32_t ScrollInterval() const { return tile_->ScrollInterval; }
  bool IsSmallTile() const { return tile_->TileSize == TileSize::Small; }
  bool IsRemoved(std::int32_t index) const;

  void PurgeRemovedCrms();
  void CrmPressed(std::int32_t index);

 private:
  void AddCrm(const Ref<ICrmTile>& crm);
  void OnCrmAdded(const Text& tileId, const Ref<ICrmTile>& crm);
  void OnCrmRemoved(const Text& tileId, const Ref<ICrmTile>& crm);

  Ref<CrmTileDecorator> tile_;
  std::vector<Ref<ICrmTile>> crms_;
  std::vector<Ref<ICrmTile>> removed_;
};

// Shows one message after the other. Its animation slides from the left picture to the right one; then the
// left one shows what the right one did.
class CrmTileView final : public ViewBehaviour<CrmTilePresenter, Prefabs::Components::CrmTileProperties> {
 public:
  using Base::Initialize;
  void Initialize(const Ref<CrmTileDecorator>& tile);

 private:
  void OnButtonPressed() { Presenter()->CrmPressed(itemIndex_); }
  void OnTileAdded(const Ref<Lumen::Texture>& picture);
  void OnTileRemoved();

  void StartAnimatingTiles();
  void StopAnimatingTiles();
  void OnAnimationStarted();
  void OnAnimationEnded();
  void SwitchTiles();
  void ShowEmpty();
  Lumen::Routine AnimateLater();
  std::int32_t Next() const;

  std::int32_t itemIndex_ = 0;  // of what the left picture shows
  bool shouldPurgeTiles_ = false;
};

}  // namespace Veltro
