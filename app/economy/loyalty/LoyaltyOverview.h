#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/scrolling/ScrollSnap.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"

namespace Veltro::Prefabs::Popups::Loyalty {

class LoyaltyOverviewProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> StatusPrefab, CatalogPrefab;
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<ScrollSnap> Scroller;
  Lumen::Handle<Lumen::Button> RightArrow, LeftArrow;
};

}  // namespace Veltro::Prefabs::Popups::Loyalty

namespace Veltro {

// A page of the overview, and what it asks for.
class ILoyaltyView {
 public:
  virtual ~ILoyaltyView() = default;

  Event<> Closed;
  Event<> ScrollLeft;
  Event<> ScrollRight;
};

class LoyaltyOverviewPresenter final : public PresenterBehaviour {
 public:
  Trigger<> Closed;

  void TriggerClosed() { Closed.Fire(); }
};

// The player's tier on one page, and on the next one what each tier brings.
class LoyaltyOverviewView final
    : public ViewBehaviour<LoyaltyOverviewPresenter, Prefabs::Popups::Loyalty::LoyaltyOverviewProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override { ShowArrows(true); }

 private:
  void Add(ILoyaltyView& page);
  void ShowArrows(bool onFirstPage);
};

}  // namespace Veltro
