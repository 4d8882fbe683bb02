/*
 * Describes the holders for the variant of the multi-tier game: the wheel, the prompt to spin, the
 * jackpot win and the total win. The full types of the widgets are included first, since the
 * header only forward-declares them.
 */
#include "app/holders/MultiTierVariant.h"

#include "app/holders/Components.h"
#include "base/Classes.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "framework/ui/wheel/UIWheel.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::MultiTier::Variant {

// The members stand in the order of the header, and a change there has to be repeated here.
// Several classes have a Container or an MjtWheelCoinAnimation, but each declares its own, so each
// entry lists it again.
DESCRIBE(MultiTierVariantJackpotWinProperties, (PrefabBehaviour),
         (Library, Container, JackpotTypeImage, MjtWheelCoinAnimation, MinorAudio, MajorAudio, GrandAudio))
DESCRIBE(MultiTierVariantProperties, (PrefabBehaviour),
         (Library, Overlay, Wheel, TopBar, Footer, MjtWheelCoinAnimation, WheelIdleAudio, SpinWheelAudio,
          SpinLoopAudio, ClickToSpinAudio))
DESCRIBE(MultiTierVariantTapToSpinProperties, (PrefabBehaviour),
         (Container, TouchToSpinButton, ChancesLeftText, ToWinJackpotText, TapToSpinAnimation))
DESCRIBE(MultiTierVariantTotalWinProperties, (PrefabBehaviour),
         (Container, TotalWinningsTitle, CollectText, TotalWinningsValue, CollectButton, Share,
          MjtWheelCoinAnimation))

}  // namespace Veltro::Prefabs::MultiTier::Variant
