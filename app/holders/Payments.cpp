/*
 * Describes the shop and the upsale popups, both derived from the generic popup.
 */
#include "app/holders/Payments.h"

#include "app/holders/PaymentsUpsale.h"
#include "base/Classes.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/wheel/UIWheel.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Payments {

// CloseButton belongs to GenericProperties and is reached through the base, so neither list
// repeats it. The upsale's PrePurchase and PostPurchase are described on their own, in the Upsale
// namespace.
DESCRIBE(ShopProperties, (Prefabs::Popups::GenericProperties),
         (ShopItemPrefab, LoadingMessageContainer, Container, Title, CoinsTitle, PointsTitle, PriceTitle,
          LoadingMessage, CoinHeaderImage))
DESCRIBE(UpsaleProperties, (Prefabs::Popups::GenericProperties),
         (WheelSegmentLibrary, Wheel, TitleImage, Heading, SubHeading, SpinButtonText, PrePurchase,
          PostPurchase, SpinButton, WheelAudio, CelebrationSound, TickingSound))

}  // namespace Veltro::Prefabs::Payments
