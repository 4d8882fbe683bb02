/*
 * Describes the property holders of the top bar. For each class, DESCRIBE names the direct base
 * and then the members, and no other logic runs here. The header only forward-declares the widget,
 * animation and sound types it points to, so this file brings in their headers before the
 * descriptions.
 */
#include "app/holders/ComponentsTopBar.h"

#include "app/holders/Components.h"
#include "base/Classes.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/effects/ParticleAttractor.h"
#include "framework/ui/effects/ShineEffects.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "framework/ui/widgets/Fills.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"

namespace Veltro::Prefabs::Components::TopBar {

// Each entry mirrors the class in the header: the first list holds the base, the second the
// members in the order they are declared. BalanceProperties, for example, gives PrefabBehaviour,
// then Text, ButtonText, Button and BalanceAnimation. A member that is added, renamed or removed
// in the header needs the same change here, or the description no longer matches the class.
DESCRIBE(BalanceProperties, (PrefabBehaviour), (Text, ButtonText, Button, BalanceAnimation))
DESCRIBE(BuyButtonProperties, (PrefabBehaviour),
         (BuyButtonGroup, SaleButtonGroup, BuyButton, SaleBuyButton, SaleButton, BuyButtonText,
          SaleBuyButtonText, SaleButtonText))
DESCRIBE(ExperienceProperties, (PrefabBehaviour),
         (Fill, GlowFill, Text, LevelUpAnimation, LevelProgressAnimation))
DESCRIBE(FeedbackButtonProperties, (PrefabBehaviour), (Button))
DESCRIBE(HomeButtonProperties, (PrefabBehaviour), (Button, Text))
DESCRIBE(InGameJackpotProperties, (PrefabBehaviour), (JackpotLibrary, JackpotContainer))
DESCRIBE(LoyaltyButtonProperties, (PrefabBehaviour), (Button))
DESCRIBE(MissionsTopBarProperties, (PrefabBehaviour), (ViewSelector, MissionsWidget, NoClubJoinNowText))
DESCRIBE(PlayerScrollBarInformationProperties, (PrefabBehaviour),
         (UserImage, PlayerProfileButton, PlayerNameText))
DESCRIBE(PlayerTopBarInformationProperties, (PrefabBehaviour),
         (ActiveViewSelector, PlayerProgressContainer, PlayerProfileContainer, UserImage,
          PlayerProfileButton))
DESCRIBE(PlayerTopBarProfileProperties, (PrefabBehaviour),
         (ClubContributionContainer, ClubContributionHeaderText, ClubContributionAmountText, CharmImage,
          LeaguePointsAnimation, SwitcherAnimation))
DESCRIBE(SpecialOfferButtonProperties, (PrefabBehaviour), (Button))
DESCRIBE(TimeBonusProperties, (PrefabBehaviour),
         (Segments, Timer, ButtonText, Button, BonusAnimation, CoinAttractor, CollectAudio, ConsumeAudio,
          ShineEffectController))
DESCRIBE(TopBarPointsProperties, (PrefabBehaviour),
         (ClubTournamentPositionText, TournamentPointsText, TournamentPointsSuffixText))

}  // namespace Veltro::Prefabs::Components::TopBar
