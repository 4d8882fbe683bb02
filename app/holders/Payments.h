/*
 * Holds the widgets of the shop and of the upsale wheel. Both derive from the generic popup holder
 * and so also carry its close button. A base class must be a complete type, so its header is
 * included, while the widgets are only forward-declared.
 */
#pragma once

#include "app/holders/Popups.h"
#include "games/assets/Libraries.h"

namespace Lumen {
class Button;
class Image;
class Label;
class Transform;
}  // namespace Lumen

namespace Veltro {
class AudioComponent;
class UIWheel;
}  // namespace Veltro

namespace Veltro::Prefabs::Payments::Upsale {
class UpsalePostPurchaseProperties;
class UpsalePrePurchaseProperties;
}  // namespace Veltro::Prefabs::Payments::Upsale

namespace Veltro::Prefabs::Payments {

class ShopProperties : public Prefabs::Popups::GenericProperties {
 public:
  // ShopItemPrefab is a plain Object handle, so nothing in this type tells which component an item
  // carries.
  Lumen::Handle<Lumen::Object> ShopItemPrefab, LoadingMessageContainer;
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Label> Title, CoinsTitle, PointsTitle, PriceTitle, LoadingMessage;
  Lumen::Handle<Lumen::Image> CoinHeaderImage;
};

class UpsaleProperties : public Prefabs::Popups::GenericProperties {
 public:
  // The Veltro:: prefix is needed since the member has the type's name; without it the name would
  // mean two things in one class.
  Ref<Veltro::WheelSegmentLibrary> WheelSegmentLibrary;
  Lumen::Handle<UIWheel> Wheel;
  Lumen::Handle<Lumen::Image> TitleImage;
  Lumen::Handle<Lumen::Label> Heading, SubHeading, SpinButtonText;
  // The parts for before and after the purchase are separate holders, each with its own Container,
  // so each can be shown or hidden alone.
  Lumen::Handle<Prefabs::Payments::Upsale::UpsalePrePurchaseProperties> PrePurchase;
  Lumen::Handle<Prefabs::Payments::Upsale::UpsalePostPurchaseProperties> PostPurchase;
  Lumen::Handle<Lumen::Button> SpinButton;
  Lumen::Handle<AudioComponent> WheelAudio, CelebrationSound, TickingSound;
};

}  // namespace Veltro::Prefabs::Payments
