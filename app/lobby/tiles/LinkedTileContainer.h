#pragma once

#include "app/ingame/jackpots/IJackpotGameDecorator.h"
#include "app/lobby/tiles/TileJackpots.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/scene/Transform.h"

namespace Veltro::Prefabs::Components {

class LinkedTileContainerProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> SharedTierPrefab, LeftPrefab, MiddlePrefab, RightPrefab;
  Lumen::Handle<Lumen::Transform> SharedJackpotContainer, TilesContainer;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

// The jackpots of games that stand in one frame. They share the highest tier.
class LinkedTileContainerPresenter final : public PresenterBehaviour {
 public:
  Event<> JackpotRemoved;  // one of them has ended, and none is shared any more

  void InitializeJackpots(std::vector<Ref<IJackpotGameDecorator>> jackpots);
  Ref<IJackpotGameDecorator> SharedJackpot() const { return jackpots_.empty() ? nullptr : jackpots_.front(); }

 private:
  void OnJackpotRemoved();

  std::vector<Ref<IJackpotGameDecorator>> jackpots_;
};

// A frame around two games of one family.
class LinkedTileContainerView final
    : public ViewBehaviour<LinkedTileContainerPresenter, Prefabs::Components::LinkedTileContainerProperties>,
      public ISeen {
 public:
  // Once the tiles lie in it. With less than two that can be seen, it goes away with them.
  void InitializeTiles();
  void SetSeen(bool seen) override { sharedJackpot_.SetSeen(seen); }

 private:
  void WhenDestroyed() override { DestroySharedJackpot(); }
  void DestroySharedJackpot() { sharedJackpot_.End(); }

  TileJackpots sharedJackpot_;
};

}  // namespace Veltro
