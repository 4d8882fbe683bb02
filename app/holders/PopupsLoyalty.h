/*
 * Declares the field sets of four loyalty popups: the catalog, the level-up notice, the overview
 * and the status page. The catalog and status page extend GenericProperties and so inherit a close
 * button, which is why Popups.h is included rather than the class being forward declared: a base
 * must be a complete type. The overview holds the status and catalog prefabs as bare objects, next
 * to the scroller and its two arrows.
 */
#pragma once

#include "app/holders/Popups.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "games/assets/Libraries.h"

namespace Lumen {
class Button;
class Image;
class Label;
class RectTransform;
class Transform;
}  // namespace Lumen

namespace Veltro {
class ScrollSnap;
}  // namespace Veltro

namespace Veltro::Prefabs::Components::Loyalty {
// Forward declared in their own namespace, before Popups::Loyalty is opened, so that the handles
// below refer to these classes and not to new ones.
class LoyaltyStatusBottomComponentProperties;
class LoyaltyStatusCashbackComponentProperties;
class LoyaltyStatusTopComponentProperties;
}  // namespace Veltro::Prefabs::Components::Loyalty

namespace Veltro::Prefabs::Popups::Loyalty {

class LoyaltyCatalogProperties : public Prefabs::Popups::GenericProperties {
 public:
  // The Veltro:: prefix separates the type from the member of the same name. The level-up and
  // status classes do the same.
  Ref<Veltro::LoyaltyLibrary> LoyaltyLibrary;
  // One prefab for each kind of catalog row. They share the type Object, so passing the wrong one
  // still compiles.
  Lumen::Handle<Lumen::Object> CatalogItemPrefab, CatalogItemHeaderOnlyPrefab, CatalogItemImagePrefab,
      CatalogItemTextPrefab, CatalogItemDividerPrefab;
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::RectTransform> Highlight;
  // Both start at 0, so they change nothing when added to a size or position until they are
  // configured.
  float HighlightXIncrement = 0, HighlightHeightIncrement = 0;
};

class LoyaltyLevelUpProperties : public PrefabBehaviour {
 public:
  Ref<Veltro::LoyaltyLibrary> LoyaltyLibrary;
  Lumen::Handle<Lumen::Object> LevelUpTextPrefab, LevelUpImagePrefab;
  Lumen::Handle<Lumen::Label> Header, StatusHeader, ContinueButtonText;
  Lumen::Handle<Lumen::Image> StatusName, StatusSymbol;
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Button> ContinueButton;
};

class LoyaltyOverviewProperties : public PrefabBehaviour {
 public:
  // Bare Object handles: the compiler does not check that these prefabs carry the status and
  // catalog classes.
  Lumen::Handle<Lumen::Object> StatusPrefab, CatalogPrefab;
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<ScrollSnap> Scroller;
  Lumen::Handle<Lumen::Button> RightArrow, LeftArrow;
};

class LoyaltyStatusProperties : public Prefabs::Popups::GenericProperties {
 public:
  Ref<Veltro::LoyaltyLibrary> LoyaltyLibrary;
  Lumen::Handle<Lumen::Label> Header, SubHeader, LoyaltyBenefitsButtonText;
  // Spelled from Prefabs because a bare Loyalty would find the enclosing Popups::Loyalty
  // namespace, not the Components one.
  Lumen::Handle<Prefabs::Components::Loyalty::LoyaltyStatusTopComponentProperties> TopComponent;
  Lumen::Handle<Prefabs::Components::Loyalty::LoyaltyStatusCashbackComponentProperties> CashbackComponent;
  Lumen::Handle<Prefabs::Components::Loyalty::LoyaltyStatusBottomComponentProperties> BottomComponent;
  Lumen::Handle<Lumen::Button> LoyaltyBenefitsButton;
};

}  // namespace Veltro::Prefabs::Popups::Loyalty
