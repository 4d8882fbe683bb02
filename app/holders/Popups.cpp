/*
 * Describes the property holders of the popups, from the daily wheel and game information to
 * errors, CRM messages and missions. For each class, DESCRIBE names the direct base and the
 * members that the class itself adds. Three holders serve as bases for others here: CrmProperties,
 * LiveOpsDisplayProperties and GenericProperties, each described ahead of the classes derived from
 * it. The many includes supply the types that the members point to, such as widgets, layouts,
 * animations, sounds and the wheel.
 */
#include "app/holders/Popups.h"

#include "app/holders/Components.h"
#include "base/Classes.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/effects/ParticleAttractor.h"
#include "framework/ui/scrolling/ScrollSnap.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "framework/ui/wheel/UIWheel.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "framework/ui/widgets/RectTransformResize.h"
#include "framework/ui/widgets/Swaps.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/AspectFitter.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Layout.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Popups {

// Inherited members are left to the base's entry: CrmCatalogProperties lists only LayoutGroup and
// ButtonPrefab, and gets CloseButton, Image and the close button's anchor and container from
// CrmProperties. Repeating them would describe them twice. CrmImageProperties and
// LiveOpsImageDisplayProperties have Lumen::Component as their base, not PrefabBehaviour, so they
// can't be handled as prefab holders. An empty list means that the class has no described members
// of its own. The CRM and LiveOps families have similar lists but no common holder class, so a
// change to one doesn't reach the other.
DESCRIBE(CashbackBonusProperties, (PrefabBehaviour),
         (ContainerCashBackBonus, BonusFooterTitle, BonusFooterValue, BonusNotAchievedValue, BonusCenterValue,
          IncludesBonusText, LoyaltySymbol))
DESCRIBE(CategoryChangerProperties, (PrefabBehaviour), ())
DESCRIBE(ClubParticipationBonusProperties, (PrefabBehaviour),
         (HeaderText, CoinsAmountText, CollectButtonText, CollectButton, Animation))
DESCRIBE(CrmAwardingCoinsProperties, (PrefabBehaviour), (Heading))
DESCRIBE(CrmAwardingLoyaltyPointsProperties, (PrefabBehaviour), (Heading))
DESCRIBE(CrmProperties, (PrefabBehaviour), (CloseButton, Image, CloseButtonAnchor, CloseButtonContainer))
DESCRIBE(CrmCatalogProperties, (CrmProperties), (LayoutGroup, ButtonPrefab))
DESCRIBE(CrmFormProperties, (CrmProperties),
         (TextTransform, InputField, SubmitButtonText, IncorrectDetailsMessage, InputFormatting, SubmitButton,
          IncorrectDetailsContainer))
DESCRIBE(CrmFormSendingProperties, (PrefabBehaviour), (Heading))
DESCRIBE(CrmFormSentProperties, (PrefabBehaviour), (Heading, Subheading, Message, ButtonText, Button))
DESCRIBE(CrmImageProperties, (Lumen::Component),
         (Image, Button, AspectRatio, Container, Frame, ContainerSizeWithoutFrame))
DESCRIBE(CrmTargetRouterProperties, (PrefabBehaviour), ())
DESCRIBE(CrmVisualRouterProperties, (PrefabBehaviour), ())
DESCRIBE(DailyWheelProperties, (PrefabBehaviour),
         (Wheel, WheelSegmentLibrary, DailyWheelAnimation, AutoSpinTimeout, TouchToSpinButton,
          TouchToSkipButton, TouchToSpinText, AutoSpinText, AutoSpinValue, DailyWheelValue, YouWinImage,
          WheelInAudio, WheelSpinAudio, PointerHitAudio, WheelLandedAudio, CelebrationAudio, CoinBurstAudio,
          WheelOutAudio))
DESCRIBE(ErrorProperties, (PrefabBehaviour), (TitleText, MessageText, ButtonText, ButtonArea, Button))
DESCRIBE(ExitApplicationProperties, (PrefabBehaviour), (Message, YesText, NoText, YesButton, NoButton))
DESCRIBE(FacebookSignInProperties, (PrefabBehaviour), ())
DESCRIBE(FastReloadProperties, (PrefabBehaviour), (Message))
DESCRIBE(ForceUpdateProperties, (PrefabBehaviour), (HeaderText, MainText, UpdateButtonText, UpdateButton))
DESCRIBE(GDPRProperties, (PrefabBehaviour), (Title, Message, ButtonText, Button))
DESCRIBE(GameInfoProperties, (PrefabBehaviour),
         (JackpotLibrary, BorderLibrary, ButtonLibrary, BetUpContainerLibrary, Background, GameLogo,
          GameImage, Description, CanvasGroup, JackpotContainer, DefaultButtonsContainer,
          JackpotButtonsContainer, LinkButtonsContainer, LayoutContainer))
DESCRIBE(GameInfoScrollerProperties, (PrefabBehaviour),
         (GameInfoPrefab, Scroller, ScrollerContents, CloseButton))
DESCRIBE(GenericProperties, (PrefabBehaviour), (CloseButton))
DESCRIBE(JackpotBalanceChangedProperties, (PrefabBehaviour),
         (Heading, Subheading, CoinsPurchasedTitle, CoinsPurchasedAmount, NewBalanceTitle, NewBalanceAmount,
          ButtonText, Button))
DESCRIBE(LiveOpsAllocatedItemDisplayProperties, (PrefabBehaviour),
         (EarlyAccess, SlotName, Icon, PlayNowButton, PlayLaterButton, IntroAnimation))
DESCRIBE(LiveOpsDisplayProperties, (PrefabBehaviour),
         (CloseButton, Image, CloseButtonAnchor, CloseButtonContainer, RectTranfromResize))
DESCRIBE(LiveOpsCatalogDisplayProperties, (LiveOpsDisplayProperties), (LayoutGroup, ButtonPrefab))
DESCRIBE(LiveOpsCoinsDisplayProperties, (PrefabBehaviour),
         (Title, Balance, CollectButtonText, Icon, CollectButton, IntroAnimation))
DESCRIBE(LiveOpsCoinsTargetProperties, (PrefabBehaviour), (Heading, CoinsParticleAttractor))
DESCRIBE(LiveOpsFormDisplayProperties, (LiveOpsDisplayProperties),
         (TextTransform, InputField, SubmitButtonText, IncorrectDetailsMessage, InputFormatting, SubmitButton,
          IncorrectDetailsContainer))
DESCRIBE(LiveOpsFormSentTargetProperties, (PrefabBehaviour),
         (Heading, Subheading, Message, ButtonText, Button))
DESCRIBE(LiveOpsFormTargetProperties, (PrefabBehaviour), (Heading))
DESCRIBE(LiveOpsImageDisplayProperties, (Lumen::Component),
         (Image, Button, AspectRatio, Container, Frame, ContainerSizeWithoutFrame))
DESCRIBE(LiveOpsLoyaltyPointsTargetProperties, (PrefabBehaviour), (Heading))
DESCRIBE(LowOnCoinsProperties, (GenericProperties),
         (Title, SubTitle, Header, Message, ConfirmationButtonText, ConfirmationButton))
DESCRIBE(ManualBonusProperties, (PrefabBehaviour),
         (HeaderText, CoinsValue, CoinsText, CollectButtonText, CollectButton, Animation))
DESCRIBE(MissionsPopupProperties, (PrefabBehaviour),
         (ClubMissionsContentTransform, SeasonMissionsUncollectedRewardsParent, MissionsBannerParent,
          MissionsTimerParent, MissionListParent, MissionCompleteTicker, MissionListItem,
          MissionsUncollectedRewardsButton, CloseButton, MissionsUncollectedRewardsButtonText,
          MissionsUncollectedRewardsMainText, MissionsUncollectedRewardsCoinText, MissionTimerMainText,
          MissionTimerText, MissionCoinText, NoMissionsText, NoMissionsBannerText,
          MissionsBannerCoinDescriptionText, MissionsCompletedBannerText, SeasonUncollectedRewardsAnimator))
DESCRIBE(MtjTapToSpinProperties, (GenericProperties),
         (Container, TouchToSpinButton, ChancesLeftText, ToWinJackpotText, TapToSpinAnimation))
DESCRIBE(MtjTotalWinningsProperties, (GenericProperties),
         (Container, TotalWinningsTitle, CollectText, TotalWinningsValue, CollectButton, Share,
          MjtWheelCoinAnimation))
DESCRIBE(MtjWinProperties, (GenericProperties),
         (Container, JackpotTypeImage, MjtWheelCoinAnimation, MinorAudio, MajorAudio, GrandAudio))
DESCRIBE(NetworkLossProperties, (PrefabBehaviour), (MessageText, Animator))
DESCRIBE(RecoveryEnteredProperties, (PrefabBehaviour), (Message))
DESCRIBE(RecoveryFailedProperties, (PrefabBehaviour), (Message))
DESCRIBE(ShopItemProperties, (PrefabBehaviour),
         (Background, Label, CoinIcon, Coins, ButtonText, Button, GoldParticles, BlueParticles))
DESCRIBE(SingleJackpotWinProperties, (PrefabBehaviour),
         (Animation, YouWonText, ButtonText, JackpotImage, Ticker, Button, closeDelay))
DESCRIBE(UserBlockedProperties, (PrefabBehaviour), (TitleText, MessageText))
DESCRIBE(UserRemovedFromClubProperties, (PrefabBehaviour),
         (TitleText, MessageText, ButtonText, ButtonArea, CloseButton))
DESCRIBE(ZendeskProperties, (PrefabBehaviour), ())

}  // namespace Veltro::Prefabs::Popups
