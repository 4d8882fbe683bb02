/*
 * Gives code typed access to the widgets of lobby prefabs, so that it reads a named field instead
 * of searching the object tree. Apart from SmallTileContainerProperties, the classes hold public
 * fields and no logic; code elsewhere reads them and drives the widgets. Scene objects and widgets
 * are held by Handle, while sprites are held by Ref. The fields are listed again by name in
 * Components.cpp, so adding, renaming or removing one means editing both files.
 */
#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "app/lobby/RoomType.h"
#include "contracts/games/GameTypes.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "lumen/scene/Component.h"

namespace Lumen {
// Forward declarations are enough to name these types in a Handle or Ref and keep the widget
// headers out of each file that includes this one. Code that calls a widget through its handle has
// to include that widget's own header.
class Animator;
class Button;
class CanvasGroup;
class Image;
class Label;
class PlainLabel;
class RawImage;
class RectTransform;
class Sprite;
class Toggle;
class Transform;
}  // namespace Lumen

namespace Veltro {
class AnimationBehaviour;
class AudioComponent;
class ClubButtonAnimation;
class CrmTileAnimation;
class DailyWheelTierGlowAnimation;
class GradientImage;
class ImageOverrider;
class ImageVariantString;
class ScalableImageAnchor;
class ScrollerPagination;
class SwitcherAnimation;
class TextMeshValueTicker;
class UITileAutoSizer;
}  // namespace Veltro

namespace Veltro::Prefabs::Components {
// Declared early because AllTabsProperties refers to it before its definition further down.
class TabProperties;

class AllTabsProperties : public PrefabBehaviour {
 public:
  Ref<Lumen::Sprite> ActiveTabImage, InactiveTabImage;
  Lumen::Handle<TabProperties> Featured, Jackpots, All, HighRoller;
  // Nothing here ties this list to the four named handles above, so a tab added in one place does
  // not turn up in the other.
  std::vector<Lumen::Handle<TabProperties>> Tabs;
};

// Its six fields also appear in GameTileProperties, but the two classes have no common base that
// holds them. Code written for one does not accept the other, and a change to a shared field has
// to be made twice.
class AnimatedGameTileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<ImageVariantString> Topper, Footer;
  Lumen::Handle<Lumen::RectTransform> JackpotContainer;
  Lumen::Handle<UITileAutoSizer> Sizer;
  Lumen::Handle<Lumen::Button> Button;
  float HighRollerJackpotTickerYOffset = 0;
};

class BetUpContainerProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> HeaderImage;
  std::vector<Lumen::Handle<Lumen::Image>> IconImages;
};

class ClubRoomButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button, JoinButton;
  Lumen::Handle<Lumen::Object> JoinButtonContainer, ClubSeal, ClubLogo, ClubBackground, ClubPhoenix,
      ClubDragon, ClubTiger;
  Lumen::Handle<Lumen::Label> BottomText, TopText;
  Lumen::Handle<ClubButtonAnimation> TransitionToClubsAnimation;
  Lumen::Handle<Lumen::Image> GameLogo;
};

class CrmTileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<UITileAutoSizer> Sizer;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<ImageOverrider> DefaultGraphic;
  Lumen::Handle<Lumen::RawImage> LeftImage, RightImage;
  Lumen::Handle<CrmTileAnimation> Animation;
  Lumen::Handle<ScrollerPagination> Pagination;
};

class GameInfoButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Label> Text;
};

class GameInfoCabinetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Topper, TopScreen, Reels, BottomScreen;
};

// Derives from Lumen::Component directly, so it cannot be passed where a PrefabBehaviour is
// expected.
class GamePreloaderSymbolProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Image> Symbol;
  Lumen::Handle<Lumen::Label> Text;
};

class GameTileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> GameImage, FrameImage, GameLogo;
  Lumen::Handle<ScalableImageAnchor> FrameScaler;
  Lumen::Handle<ImageVariantString> Topper, Footer;
  Lumen::Handle<Lumen::RectTransform> JackpotContainer;
  Lumen::Handle<UITileAutoSizer> Sizer;
  Lumen::Handle<Lumen::Button> Button;
  float HighRollerJackpotTickerYOffset = 0;
};

class JoiningBonusLabelProperties : public PrefabBehaviour {
 public:
  bool IsPlayerProfile = false;
  Lumen::Handle<Lumen::Label> JoiningBonusAmount, JoiningBonusText;
};

class LinkedTileContainerProperties : public PrefabBehaviour {
 public:
  // All four have the same type, so a mix-up of left and right still compiles.
  Lumen::Handle<Lumen::Object> SharedTierPrefab, LeftPrefab, MiddlePrefab, RightPrefab;
  Lumen::Handle<Lumen::Transform> SharedJackpotContainer, TilesContainer;
};

class LobbyClubPlayerContributionProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> IntraClubPointsAmount, IntraClubPointsTitleText;
};

class LobbyClubPlayerRankingProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> IntraClubRanking, IntraClubRankingTitleText;
};

class LobbyHighRollerTransitionProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<AnimationBehaviour> TransitionAnimation;
  Lumen::Handle<AudioComponent> TransitionAudio;
  Lumen::Handle<Lumen::CanvasGroup> InputBlocker;
};

// Matches the high roller transition above except that it has no audio field.
class LobbyHoFTransitionProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<AnimationBehaviour> TransitionAnimation;
  Lumen::Handle<Lumen::CanvasGroup> InputBlocker;
};

class LobbyLeagueContributionProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> LeaguePointsAmount, LeaguePointsTitleText;
};

class LobbyLeagueRankingProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> LeagueRankingAmount, LeagueRankingTitleText;
};

class MissionsWidgetTopBarProperties : public PrefabBehaviour {
 public:
  // This is a PlainLabel while the progress text is a Label, so the two handles are not of one
  // type.
  Lumen::Handle<Lumen::PlainLabel> MissionTitleText;
  Lumen::Handle<Lumen::Label> MissionProgressText;
  Lumen::Handle<GradientImage> ProgressBar;
  Lumen::Handle<Lumen::RectTransform> MissionTitleTextContainer, MissionProgressFillTransform;
  Lumen::Handle<SwitcherAnimation> MissionWidgetAnimation;
  Lumen::Handle<Lumen::Button> MissionWidgetButton;
};

class MtjFooterProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<TextMeshValueTicker> TotalWinningValue;
  Lumen::Handle<AnimationBehaviour> MtjFooterAnimation;
  // Starting values, in which the jackpot duration is five times the other.
  float FixWinTextAnimationDuration = 1, JackpotWinTextAnimationDuration = 5;
};

class MtjTopBarProperties : public PrefabBehaviour {
 public:
  std::vector<Lumen::Handle<TextMeshValueTicker>> JackpotTickerValues;
  // These two lists and the tickers above are separate vectors with no check that their lengths
  // agree. Code that uses one index for all three has to test it against each size.
  std::vector<Lumen::Handle<Lumen::Object>> JackpotTickerBackgrounds, JackpotTickerLockedBackgrounds;
};

class RoomTileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<UITileAutoSizer> Sizer;
  Lumen::Handle<Lumen::Button> Button;
  // The braces value-initialise the field, so a new tile does not start with an indeterminate
  // category.
  GameCategory Category{};
  // The type is written with its namespace because the field has the same name, and a class may
  // not use a name first as a type and then as its own member.
  Veltro::RoomType RoomType{};
};

// The values count up from 0, so FacebookConnectBonus is 0 and MultiTierJackpotWin is 4. Inserting
// an entry in the middle shifts the numbers of those after it.
enum class ShareType : std::int32_t {
  FacebookConnectBonus,
  DailyWheelBonus,
  LevelUpBonus,
  SingleJackpotWin,
  MultiTierJackpotWin
};
// Repeats the enumerators for Boost.Describe, which sees just the names given here. A new share
// type has to be added to this list as well, and the macro has to stay in the namespace of the
// enum.
BOOST_DESCRIBE_ENUM(ShareType, FacebookConnectBonus, DailyWheelBonus, LevelUpBonus, SingleJackpotWin,
                    MultiTierJackpotWin)

class ShareProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Toggle> Toggle;
  Lumen::Handle<Lumen::Label> Label;
  // Starts as the zero value, FacebookConnectBonus, so a type that was not set looks the same as
  // that one.
  ShareType Type{};
  std::vector<std::string> UserData;
};

class SmallTileContainerProperties : public Lumen::Component {
 public:
  // Without an active tile in it, it goes away.
  void RefreshVisibility();
};

class TabProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Selection;
  Lumen::Handle<Lumen::Label> Text;
  Lumen::Handle<Lumen::Button> Button;
};

class WatchAdButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Animator> Animator;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Label> FreeCoinsText, WatchVideoText;
};

class WheelGaugeProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> BonusTitle, BonusValue;
  // The tier data is spread over four vectors, these two and the two below. One tier's data is
  // found by using the same index in each, which works only while they have equal lengths and
  // order.
  std::vector<Lumen::Handle<Lumen::Label>> TierTotalCoinValues, TierMaxBonusValues;
  std::vector<Lumen::Handle<DailyWheelTierGlowAnimation>> TierGlowAnimations;
  std::vector<float> TierFillPercentages;
  Lumen::Handle<Lumen::Image> Mask;
  Lumen::Handle<AudioComponent> CelebrationAudio;
};

class WheelSegmentProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> AmountText;
  Lumen::Handle<Lumen::Image> GlowImage;
};

}  // namespace Veltro::Prefabs::Components
