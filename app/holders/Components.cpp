/*
 * Describes the holder classes of Components.h, which are little more than named references to
 * widgets. Each entry gives a class, its base and its fields by name, so the set of fields is
 * written down twice and the header and this list have to change together. The widget headers are
 * included here because Components.h only forward declares the widget types. The one piece of
 * behaviour is RefreshVisibility, which derives a container's active state from its children and
 * stores nothing between calls.
 */
#include "app/holders/Components.h"

#include <algorithm>

#include "base/Classes.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/effects/GradientImage.h"
#include "framework/ui/scrolling/ScrollerPagination.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "framework/ui/widgets/ScalableImageAnchor.h"
#include "framework/ui/widgets/Swaps.h"
#include "framework/ui/widgets/UITileAutoSizer.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/Toggle.h"

namespace Veltro::Prefabs::Components {

// An entry has three parts: the class, its base in parentheses and its fields in parentheses. The
// base has to agree with the header: it is Lumen::Component for GamePreloaderSymbolProperties and
// SmallTileContainerProperties, and PrefabBehaviour for the rest. An empty last pair, as for
// SmallTileContainerProperties, means that the class has no fields to list.
DESCRIBE(AllTabsProperties, (PrefabBehaviour),
         (ActiveTabImage, InactiveTabImage, Featured, Jackpots, All, HighRoller, Tabs))
DESCRIBE(AnimatedGameTileProperties, (PrefabBehaviour),
         (Topper, Footer, JackpotContainer, Sizer, Button, HighRollerJackpotTickerYOffset))
DESCRIBE(BetUpContainerProperties, (PrefabBehaviour), (HeaderImage, IconImages))
DESCRIBE(ClubRoomButtonProperties, (PrefabBehaviour),
         (Button, JoinButton, JoinButtonContainer, ClubSeal, ClubLogo, ClubBackground, ClubPhoenix,
          ClubDragon, ClubTiger, BottomText, TopText, TransitionToClubsAnimation, GameLogo))
DESCRIBE(CrmTileProperties, (PrefabBehaviour),
         (Sizer, Button, DefaultGraphic, LeftImage, RightImage, Animation, Pagination))
DESCRIBE(GameInfoButtonProperties, (PrefabBehaviour), (JackpotLabel, Button, Text))
DESCRIBE(GameInfoCabinetProperties, (PrefabBehaviour), (Topper, TopScreen, Reels, BottomScreen))
DESCRIBE(GamePreloaderSymbolProperties, (Lumen::Component), (Symbol, Text))
DESCRIBE(GameTileProperties, (PrefabBehaviour),
         (GameImage, FrameImage, GameLogo, FrameScaler, Topper, Footer, JackpotContainer, Sizer, Button,
          HighRollerJackpotTickerYOffset))
DESCRIBE(JoiningBonusLabelProperties, (PrefabBehaviour),
         (IsPlayerProfile, JoiningBonusAmount, JoiningBonusText))
DESCRIBE(LinkedTileContainerProperties, (PrefabBehaviour),
         (SharedTierPrefab, LeftPrefab, MiddlePrefab, RightPrefab, SharedJackpotContainer, TilesContainer))
DESCRIBE(LobbyClubPlayerContributionProperties, (PrefabBehaviour),
         (IntraClubPointsAmount, IntraClubPointsTitleText))
DESCRIBE(LobbyClubPlayerRankingProperties, (PrefabBehaviour), (IntraClubRanking, IntraClubRankingTitleText))
DESCRIBE(LobbyHighRollerTransitionProperties, (PrefabBehaviour),
         (TransitionAnimation, TransitionAudio, InputBlocker))
DESCRIBE(LobbyHoFTransitionProperties, (PrefabBehaviour), (TransitionAnimation, InputBlocker))
DESCRIBE(LobbyLeagueContributionProperties, (PrefabBehaviour), (LeaguePointsAmount, LeaguePointsTitleText))
DESCRIBE(LobbyLeagueRankingProperties, (PrefabBehaviour), (LeagueRankingAmount, LeagueRankingTitleText))
DESCRIBE(MissionsWidgetTopBarProperties, (PrefabBehaviour),
         (MissionTitleText, MissionProgressText, ProgressBar, MissionTitleTextContainer,
          MissionProgressFillTransform, MissionWidgetAnimation, MissionWidgetButton))
DESCRIBE(MtjFooterProperties, (PrefabBehaviour),
         (TotalWinningValue, MtjFooterAnimation, FixWinTextAnimationDuration,
          JackpotWinTextAnimationDuration))
DESCRIBE(MtjTopBarProperties, (PrefabBehaviour),
         (JackpotTickerValues, JackpotTickerBackgrounds, JackpotTickerLockedBackgrounds))
DESCRIBE(RoomTileProperties, (PrefabBehaviour), (Sizer, Button, Category, RoomType))
DESCRIBE(ShareProperties, (PrefabBehaviour), (Toggle, Label, Type, UserData))
DESCRIBE(SmallTileContainerProperties, (Lumen::Component), ())
DESCRIBE(TabProperties, (PrefabBehaviour), (Selection, Text, Button))
DESCRIBE(WatchAdButtonProperties, (PrefabBehaviour), (Animator, Button, FreeCoinsText, WatchVideoText))
DESCRIBE(WheelGaugeProperties, (PrefabBehaviour),
         (BonusTitle, BonusValue, TierTotalCoinValues, TierMaxBonusValues, TierGlowAnimations,
          TierFillPercentages, Mask, CelebrationAudio))
DESCRIBE(WheelSegmentProperties, (PrefabBehaviour), (AmountText, GlowImage))

void SmallTileContainerProperties::RefreshVisibility() {
  // The state is worked out afresh on each call, so this has to run again after a tile is switched
  // on or off. With tiles that are off, on, off, the search stops at the second and the container
  // is set active. With three inactive tiles it is set inactive. An empty container is set
  // inactive too, because any_of is false for an empty range.
  const auto tiles = Owner().Children();
  Owner().SetActive(std::ranges::any_of(tiles, [](const auto& tile) { return tile->Active(); }));
}

}  // namespace Veltro::Prefabs::Components
