/*
 * Gives loyalty screens typed access to their widgets. The classes are plain sets of public
 * handles that other code fills with text and images, and they share no common loyalty base.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class CanvasGroup;
class Image;
class Label;
class RawImage;
class Transform;
}  // namespace Lumen

namespace Veltro {
class ImageOverrider;
}  // namespace Veltro

namespace Veltro::Prefabs::Components::Loyalty {

class LoyaltyCatalogItemProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Label> Header;
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<ImageOverrider> Background;
};

class LoyaltyLevelUpImageProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Label> Name;
  // Value is a picture here and a label in LoyaltyLevelUpTextProperties, which is the one
  // difference in fields between the two.
  Lumen::Handle<Lumen::Image> Value;
};

class LoyaltyLevelUpTextProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Label> Name, Value;
};

class LoyaltyStatusBottomComponentProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Label> Header, NextStatusHeader, Percent;
  // NextStatusName is an image despite its name, so the status name is shown by a picture and not
  // by setting text.
  Lumen::Handle<Lumen::Image> CurrentStatusSymbol, NextStatusName, NextStatusSymbol, ProgressBar;
};

class LoyaltyStatusCashbackComponentProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading, CashbackQualifiedHeading, Subheading, Amount;
  Lumen::Handle<Lumen::Image> NotAchievedImage;
  Lumen::Handle<Lumen::CanvasGroup> NotAvailableCanvasGroup;
};

class LoyaltyStatusTopComponentProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RawImage> PlayerImage;
  Lumen::Handle<Lumen::Label> PlayerName, StatusHeader;
  // As in the bottom component, StatusName is an image, while PlayerName above is a label.
  Lumen::Handle<Lumen::Image> StatusName, StatusSymbol;
};

}  // namespace Veltro::Prefabs::Components::Loyalty
