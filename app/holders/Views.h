/*
 * Gives view code typed access to the scene objects behind the screens, popups and list rows of
 * the app, from the club pages to preloaders, sign-in and settings. The view classes derive from
 * PrefabBehaviour and hold data only, while the small value structs gather the parts that repeat
 * inside a view. Control runs from view code through a holder to its handles, and sometimes on to
 * a nested holder, as club home does for its top member row. No handle is given a target here, so
 * binding has to happen before any of them is dereferenced.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <cstdint>
#include <vector>

#include "contracts/clubs/Affiliation.h"
#include "app/holders/GroupsAppSettings.h"
#include "app/holders/GroupsShared.h"
#include "app/holders/GroupsSocialSignIn.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "games/assets/Libraries.h"
#include "lumen/scene/Values.h"

namespace Lumen {
// Handles and refs only name these types, so declarations are enough here; a source file that
// calls through a handle must include the class's own header. Lumen::Object and Lumen::Color are
// not in this list because OnSelect calls into Object and colours are stored by value, so both
// need full definitions from the includes.
class Animator;
class Button;
class CanvasGroup;
class Dropdown;
class Image;
class InputField;
class Label;
class PlainLabel;
class RawImage;
class RectTransform;
class ScrollView;
class Shadow;
class Sprite;
class Toggle;
class Transform;
}  // namespace Lumen

namespace Veltro {
class ActiveSpriteSwap;
class ActiveViewSelector;
class AnimationBehaviour;
class AudioComponent;
class ChangeLeaderboardRankingsAnimation;
class ClubMissionCollectAnimation;
class ClubSettingsMessagesAnimation;
class GradientImage;
class ImageVariantString;
class LanternActions;
class LanternMovement;
class LayoutElementHeightToggle;
class ScrollPositionIndicator;
class TweakedToggle;
class UIBasicMovement;
class UIWheel;
}  // namespace Veltro

namespace Veltro::Prefabs {
// The namespace of a forward declaration is part of the type. Moving this one into Views would
// declare a second, unrelated class, and HallOfFameProperties would then hold handles to the wrong
// type.
class HallOfFameItemProperties;
}  // namespace Veltro::Prefabs

namespace Veltro::Prefabs::Components {
class MtjFooterProperties;
class MtjTopBarProperties;
}  // namespace Veltro::Prefabs::Components

namespace Veltro::Prefabs::Views {
class ClubChatProperties;
class ClubElementsProperties;
// ClubHomeProperties uses this class and LeagueClubProperties in handles well before either is
// defined, so both must be declared ahead of it.
class ClubMemberProperties;
class LeagueClubProperties;

class AccountConflictProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> HeaderLabel, SubHeaderLabel;
  // Both accounts use the same group type, so one routine can fill either side. The groups are
  // stored by value, which is why their header has to be included rather than forward declared.
  Prefabs::Groups::SocialSignIn::AccountDisplayGroup CurrentAccountDisplayGroup, OtherAccountDisplayGroup;
};

// Something that can be chosen for a club.
struct ClubElementSelection {
  // An element whose Id was never set reads as 0 and cannot be told apart from one that really has
  // Id 0.
  std::int32_t Id = 0;
  Lumen::Handle<Lumen::Image> Content;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Object> Highlight;

  // Touches only this element's own highlight, so a single choice takes a call on every candidate.
  // With Ids 1, 2 and 3 and 2 chosen, call it with true on 2 and false on 1 and 3; otherwise the
  // earlier highlight stays lit. Highlight must be bound first because it is dereferenced without
  // a check. It is const because the scene object changes, not the struct, so it also works on
  // elements reached through a const vector.
  void OnSelect(bool selected) const { Highlight->SetActive(selected); }
};
// Boost.Describe sees only what is listed here, so a field added to the struct must be added to
// this list too or code that walks the members will pass over it. The macro has to stay in the
// same namespace as the struct, since the description is found by argument-dependent lookup.
BOOST_DESCRIBE_STRUCT(ClubElementSelection, (), (Id, Content, Button, Highlight))

struct AffiliationElementSelection : ClubElementSelection {
  // The type is written in full because the member of the same name hides it inside the struct.
  // The braces value-initialise it, so an unset element never holds an indeterminate value.
  Veltro::Affiliation Affiliation{};
};
// The second argument names the base. A walk over this type's own members yields only Affiliation;
// one that asks for inherited members also yields Id, Content, Button and Highlight, which relies
// on the base being described above.
BOOST_DESCRIBE_STRUCT(AffiliationElementSelection, (ClubElementSelection), (Affiliation))

class ApplicationPreloaderProperties : public PrefabBehaviour {
 public:
  // This class does not derive from PreloaderProperties although it has three fields of the same
  // names, so code written against that base cannot take it. It also has no percentage label.
  Lumen::Handle<Lumen::Label> LoadingText;
  Lumen::Handle<Lumen::Image> LoadingBar, GameLogo;
};

class AvatarComponentProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RawImage> Avatar;
  Lumen::Handle<Lumen::Shadow> Shadow;
  Lumen::Handle<Lumen::Button> Button;
  // Both places are transforms in the scene, not stored coordinates, so they can be moved in the
  // prefab without changing any number in code.
  Lumen::Handle<Lumen::Transform> OriginalPosition, HighlightedPosition;
};

class ChangeOrientationPromptProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> GameLogo;
  Lumen::Handle<Lumen::Label> TextOne, TextTwo;
};

class ClubAdminProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> LobbyButton, BackToClubHomeButton, MakeAdminButton, DemoteUserButton,
      EditClubButton, RemoveFromClubButton, ViewPlayerProfile;
  Lumen::Handle<Lumen::RectTransform> MembersContentTransform;
  Lumen::Handle<Lumen::RawImage> PlayerIcon;
  Lumen::Handle<Lumen::PlainLabel> PlayerName;
  // A single list item object next to one content transform: the holder keeps no list of the rows
  // shown, so code that needs to update or remove rows later must keep track of them itself.
  Lumen::Handle<Lumen::Object> MemberListItemGameObject;
  Lumen::Handle<Lumen::Label> AdminMembersTab, AdminMembersSelectedTab, AdminViewProfileButtonText,
      AdminMakeAdminButtonText, AdminDemoteUserButtonText, AdminRemoveFromClubButtonText,
      AdminEditClubButtonText, BackButtonText;
};

class ClubChatProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RectTransform> MessagesTransform;
  Lumen::Handle<Lumen::Button> ClubChatCloseButton, ClubChatOpenCloseButton, SendButton;
  Lumen::Handle<Lumen::Object> ChatMessageBox, NotificationMark;
  Lumen::Handle<Lumen::InputField> MessageInputField;
  Lumen::Handle<Lumen::ScrollView> MessagesScrollRect;
  Lumen::Handle<AnimationBehaviour> ChatAnimationBehaviour;
};

class ClubChooseYourPathProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> TitleText1, TitleText2, JoinText, JoinDescriptionText, OrText, CreateText,
      CreateDescriptionText, ContinueText;
  Lumen::Handle<Lumen::Object> JoinSelected, CreateSelected;
  Lumen::Handle<Lumen::Button> BackLobbyButton, JoinButton, CreateButton, ContinueButton;
  Lumen::Handle<Lumen::Animator> ContinueAnimator;
};

class ClubCreatedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> TitleText, CongratsText, ButtonText;
  Lumen::Handle<Lumen::PlainLabel> ClubNameText;
  Lumen::Handle<Lumen::Button> ContinueButton;
  // Each side has its own three objects, so showing one emblem means switching a left and a right
  // handle together, for example LeftTiger with RightTiger.
  Lumen::Handle<Lumen::Object> LeftTiger, LeftPheonix, LeftDragon, RightTiger, RightPheonix, RightDragon;
};

class ClubDemotedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> ClubDemotedTitle, ClubDemotedMessage;
  Lumen::Handle<Lumen::Button> CloseButton;
};

class ClubElementsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<ActiveViewSelector> PageTabContentSelector, LogoTabContentSelector;
  Lumen::Handle<Lumen::Object> PageTabsContainer, LogoTabsContainer, ClubLogoComponentMainPrefab,
      ClubLogoComponentBackgroundPrefab, RegionOptionGameObject;
  Lumen::Handle<Lumen::Label> AffiliationLabel, AffiliationDescriptionLabel, RegionNameLabel;
  // Colours and affiliations are kept in separate vectors because elements are stored by value:
  // putting an AffiliationElementSelection into a vector of the base type would slice off its
  // Affiliation.
  std::vector<ClubElementSelection> LogoColorsHighlights;
  std::vector<AffiliationElementSelection> AffiliationSelections;
  Lumen::Handle<Lumen::Transform> ClubLogoComponentsMainParent, ClubLogoComponentsBackgroundParent,
      ClubRegionOptionsParent;
};

// The values are implicit: Leaderboard is 0, Missions 1 and League 2. Adding a new one at the end
// keeps these numbers, while inserting one earlier shifts those after it and changes the meaning
// of any number already stored.
enum class ClubHomeTabType : std::int32_t { Leaderboard, Missions, League };
// Conversion between names and values through Boost.Describe knows only the enumerators listed
// here, so a new one must be added in both places.
BOOST_DESCRIBE_ENUM(ClubHomeTabType, Leaderboard, Missions, League)

// A tab of the club home.
struct ClubHomeElementsProperties {
  // Value-initialisation gives 0, which is Leaderboard, so a tab entry that was never filled in
  // looks like a leaderboard tab and not like an empty one.
  ClubHomeTabType TabType{};
  Lumen::Handle<Lumen::Button> TabButton;
  Lumen::Handle<Lumen::Object> SelectedTab, TabRoot, ScrollRollRoot;
  Lumen::Handle<Lumen::Label> TabText, SelectedTabText;
};
// Keep this list in step with the fields above; one left out still compiles but is invisible to
// code that walks the described members.
BOOST_DESCRIBE_STRUCT(ClubHomeElementsProperties, (),
                      (TabType, TabButton, SelectedTab, TabRoot, ScrollRollRoot, TabText, SelectedTabText))

struct ClubHomeLabels {
  // A plain struct used as a second base of ClubHomeProperties. Its labels are reached as direct
  // members of the view, so a name added here must not also be declared there, or the derived
  // member would hide this one.
  Lumen::Handle<Lumen::Label> ClubAdminButtonText, ClubGetMorePointsScrollText,
      MissionsUncollectedRewardsButtonText, MissionsUncollectedRewardsMainText,
      MissionsUncollectedRewardsCoinText, MissionTimerMainText, MissionTimerText, MissionCoinText,
      NoMissionsText, NoMissionsBannerText, MissionsBannerCoinDescriptionText, MissionsCompletedBannerText,
      ClubChatButtonText, ClubChatSendButtonText, MembersWelcomeText, MembersCountText, FindMeButtonText,
      LeaderboardPayoutButtonText, SpinsNeededText, LeaguesContrubutionHeaderText,
      LeaguesContrubutionPointsText, LeagueProgressButtonText, LeaguePayoutsButtonText,
      LeaguesFindMeButtonText, LeagueColorText, LeagueItemText, LeagueSpinsNeededText, RoundTimeLeft,
      ToNextRoundTimeLeft;
};

// The text labels come from ClubHomeLabels and the rest is declared here. Code that only sets
// texts can take a ClubHomeLabels reference and stay independent of the buttons, lists and timers.
class ClubHomeProperties : public PrefabBehaviour, public ClubHomeLabels {
 public:
  Lumen::Handle<Lumen::Button> ClubAdminButton, LobbyButton, MissionsUncollectedRewardsButton, FindMeButton,
      LeaderboardPayoutsButton, LeagueProgressButton, LeaguePayoutsButton, LeaguesFindMeButton;
  Lumen::Handle<Lumen::PlainLabel> ClubNameText, ClubChatTapHereToChatText;
  Lumen::Handle<Lumen::Object> SeasonTimerParent, TextScrollParent, ClubMissionsNotificationIcon,
      SeasonMissionsUncollectedRewardsParent, Loading, MissionsBannerParent, MissionsTimerParent,
      MissionCompleteTicker, ContributionMemberListItem, ContributionJoiningSoonMemberListItem,
      MissionListItem, LeagueClubListItem, LeagueLeaderboardPromotionDivider, MembersWelcomeScroll,
      ClubLeagueListScroll, LeaguesTopClubScrollRank, LeaguesTopClubScrollPoints, RoundTimerParent,
      NextRoundTimerParent;
  Lumen::Handle<Lumen::RectTransform> ClubMissionsContentTransform, ClubMemberContentTransform,
      LeagueClubsContentTransform;
  Lumen::Handle<Lumen::Animator> SeasonUncollectedRewardsAnimator;
  // Points to a full member row holder, so its name, score and avatar are reached through that
  // object and not through fields of this class.
  Lumen::Handle<ClubMemberProperties> TopMemberScroll;
  Lumen::Handle<Lumen::ScrollView> LeaderboardScrollRect, LeagueClubsScrollRect;
  // Creates three default entries; the 3 is a size here, because an int does not convert to an
  // entry and so cannot be read as a one-element list. All three start with TabType Leaderboard,
  // so each entry must be given its type before a lookup by TabType can tell them apart.
  std::vector<ClubHomeElementsProperties> ClubHomeTabs{3};
  Lumen::Handle<LeagueClubProperties> TopLeagueClubProperties;
  // The elements are bare handles with no id, so position in the vector is the only thing that
  // distinguishes one symbol from another. Reordering them changes which one an index selects.
  std::vector<Lumen::Handle<Lumen::Object>> LeagueColorSymbols;
  Lumen::Handle<Lumen::Image> SeasonTimerBar;
};

class ClubJoinProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> LobbyButton, BackButton, JoinClubButton, ClubJoinRequestCancelButton,
      SearchButton, ClearRegionSearchButton, ClearClubNameSearchButton;
  // One toggle for no restriction and one for each of the three affiliations; adding an
  // affiliation also means adding its image, border sprite and pair of tab labels in this class.
  Lumen::Handle<Lumen::Toggle> AllAffiliationToggle, TigerAffiliationToggle, DragonAffiliationToggle,
      PhoenixAffiliationToggle;
  Lumen::Handle<Lumen::Object> ClubListItemPrefab, AffiliationImageTiger, AffiliationImageDragon,
      AffiliationImagePhoenix, NoClubFound, ClubsLoading;
  Lumen::Handle<Lumen::RectTransform> ClubListContentTransform;
  Lumen::Handle<Lumen::Label> TabInfoText, JoinClubButtonText, JoinBackButtonText, JoinAllTabText,
      JoinAllTabSelectedText, JoinTigerTabText, JoinTigerTabSelectedText, JoinPhoenixTabText,
      JoinPhoenixTabSelectedText, JoinDragonTabText, JoinDragonTabSelectedText, JoinNoClubsText,
      JoinLoadingClubsText, ClubJoinRequestSentText, ClubJoinSuccessTitleText, ClubJoinSuccessBodyText,
      ClubAffiliationText;
  Lumen::Handle<Lumen::PlainLabel> ClubBlurbText, ClubNameText, ClubSearchRegionText, ClubSearchNameText;
  Lumen::Handle<Lumen::Image> CurrentClubLogoForeground, CurrentClubLogoBackground, SelectedClubFlagImage,
      AffiliationBorder, GemDivision;
  Ref<Lumen::Sprite> PheonixBorder, TigerBorder, DragonBorder;
  // Differs by one letter from GemDivision: this is the set of sprites to choose from, while
  // GemDivision is the image that displays one. It starts empty, so check the size before
  // indexing.
  std::vector<Ref<Lumen::Sprite>> GemsDivisions;
};

class ClubJoiningSoonMemberProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> MessageText;
};

class ClubListItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::PlainLabel> ClubNameText, SelectedClubNameText;
  // There is a GemDivision image here but no sprite list as in ClubJoinProperties, so whoever
  // fills the row must supply the division sprite from elsewhere.
  Lumen::Handle<Lumen::Image> ClubLogoBackground, ClubLogoForeground, AffiliationBorder, ClubCountryFlag,
      GemDivision;
  Ref<Lumen::Sprite> PheonixBorder, TigerBorder, DragonBorder;
  Lumen::Handle<Lumen::Button> ClubButton1, ClubButton2;
  Lumen::Handle<Lumen::Object> ActiveBackground, InactiveBackground;
  // The normal and selected appearances have separate labels, as the club name does. Write the
  // same text to both, or the row shows stale content when its selection changes.
  Lumen::Handle<Lumen::Label> MemberTotalMaxNumberText, MemberTotalMaxNumberSelectedText;
};

class ClubLogoComponentProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Logo;
  Lumen::Handle<Lumen::Object> Highlight;
  Lumen::Handle<Lumen::Button> Button;
};

class ClubLogoProperties : public PrefabBehaviour {
 public:
  // False until set, so a logo is treated as not belonging to another club unless something says
  // otherwise.
  bool IsOtherClub = false;
  Lumen::Handle<Lumen::Image> TopLayerImage, BottomLayerImage, AffiliationBorder, CountryFlag, GemDivision;
  Ref<Lumen::Sprite> PheonixBorder, TigerBorder, DragonBorder;
  std::vector<Ref<Lumen::Sprite>> GemsDivisions;
};

class ClubMemberProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> PlayerRankText, PlayerScoreText;
  Lumen::Handle<Lumen::PlainLabel> PlayerNameText;
  Lumen::Handle<Lumen::RawImage> PlayerAvatarImage;
  // Three row states, each with its own background here and its own button below. A state change
  // should switch the matching background and button together, and a click handler has to be
  // attached to each of the three buttons to work in every state.
  Lumen::Handle<Lumen::Object> MutedImage, SelectedBackground, DeselectedBackground, HighlightedBackground;
  Lumen::Handle<Lumen::Button> SelectedButton, DeselectedButton, HighlightedButton;
  Lumen::Color RegularTextColor, HighlightedTextColor;
};

class ClubPromotedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> ClubPromotedTitle, ClubPromotedMessage;
  Lumen::Handle<Lumen::Button> CloseButton;
};

class ClubRewardsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
};

class ClubSearchProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton, ConfirmButton;
  Lumen::Handle<Lumen::Label> ClubSearchTitle, ConfirmButtonText;
  Lumen::Handle<Lumen::InputField> ClubNameInputField;
  Lumen::Handle<Lumen::PlainLabel> ClubNamePlaceholder;
  Lumen::Handle<Lumen::Dropdown> CountryDropdown;
};

class ClubSettingsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> AdminMessagesButton, ClubAdminButton, ViewOtherClubsButton, LeaveClubButton,
      BackButton;
  Lumen::Handle<ClubSettingsMessagesAnimation> AdminMessagesAnimation;
  Lumen::Handle<Lumen::Object> AdminMessagesGameObject;
  Lumen::Handle<Lumen::RectTransform> AdminMessagesScrollContent;
};

// Adds no fields; it exists as a distinct type, so this item can still be told apart from other
// behaviours by class.
class ClubStandingItemProperties : public PrefabBehaviour {};

class ClubTournamentRewardProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Title, Header, Footer, CoinsValue, CollectButtonText, PointsValue, RankingText;
  Lumen::Handle<AnimationBehaviour> Animation;
  Lumen::Handle<Lumen::Button> CollectButton;
};

class ClubWallProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> ClubHomeButton, LobbyButton;
  // The type is fully qualified because the member has the same name and hides it in this class.
  // The chat holder has its own ChatAnimationBehaviour, separate from the one below, so binding
  // one does not bind the other.
  Lumen::Handle<Prefabs::Views::ClubChatProperties> ClubChatProperties;
  Lumen::Handle<Lumen::Label> ChatButtonText;
  Lumen::Handle<AnimationBehaviour> ChatAnimationBehaviour;
};

class CollectionLockerProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> BackButton, LobbyButton, ClubSettingsButton;
};

class CollectionsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CharmsTabButton, AvatarsTabButton;
  Lumen::Handle<Lumen::Image> CharmsTabActiveImage, AvatarsTabActiveImage;
  Lumen::Handle<ActiveViewSelector> CollectionActiveViewSelector;
  Lumen::Handle<Lumen::Object> CharmsParent, AvatarsParent;
};

class ConfirmationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> MessageText, ConfirmationButtonText, CancelButtonText;
  Lumen::Handle<Lumen::Button> ConfirmationButton, CancelButton, CloseButton;
};

class CreateClubProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> LaunchClubButton, SaveClubButton, LobbyButton, BackButton,
      ClubNameInputEditButton, ClubInfoInputEditButton;
  Lumen::Handle<Lumen::Object> ClubNameInputLockIcon, LaunchClubParent;
  Lumen::Handle<Lumen::Label> BackButtonText, CreateLogoTabText, CreateLogoTabSelectedText,
      CreateAffiliationTabText, CreateAffiliationTabSelectedText, CreateRegionTabText,
      CreateRegionTabSelectedText, CreateCreateLogoText, CreateChooseLogoImageText,
      CreateChooseBackgroundLogoText, CreateChooseBackgroundColorText, CreateBackButtonText,
      CreateSelectAffiliationText, CreateSelectRegionText, CreateLaunchText, SaveAndExitText;
  Lumen::Handle<Lumen::InputField> ClubNameInput, ClubInfoInput;
  // The colour and affiliation choices live in this nested holder, not in the view itself. Code
  // that reacts to a choice reads it there and then updates the logo, border and preview images
  // here.
  Lumen::Handle<ClubElementsProperties> ClubElements;
  // The finished logo and the previews are separate images, so changing LogoForeground leaves
  // ForegroundPreview as it was, and likewise for the background.
  Lumen::Handle<Lumen::Image> LogoForeground, LogoBackground, AffiliationBorder, RegionFlag,
      ForegroundPreview, BackgroundPreview, ColorPreview, NameErrorImage, DescriptionErrorImage, GemDivision;
  Ref<Lumen::Sprite> PheonixBorder, TigerBorder, DragonBorder;
  Lumen::Handle<Lumen::Animator> CreateClubAnimator;
  Lumen::Handle<Lumen::PlainLabel> CreateNameClubText, CreateDescriptionClubText;
  std::vector<Ref<Lumen::Sprite>> GemsDivisions;
};

// A division of a league, with its tiers.
struct Division {
  Lumen::Handle<Lumen::Object> Highlight;
  Lumen::Handle<ActiveSpriteSwap> SpriteSwitcher;
  // The vector's length sets how many tiers a division has; nothing here fixes it, so loop over
  // its size instead of assuming a number.
  std::vector<Lumen::Handle<Lumen::Image>> Tiers;
};
// Describes the fields to Boost.Describe; a field added to Division must be listed here as well to
// be seen by code that walks its members.
BOOST_DESCRIBE_STRUCT(Division, (), (Highlight, SpriteSwitcher, Tiers))

class EndOfSeasonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> CollectingSeasonRewardsText, CollectingSpecialMentionsText;
  Lumen::Handle<Lumen::Button> CloseButton;
};

// Shared base for preloaders: code that updates the loading text, percentage and bar can take this
// type and serve both GamePreloaderProperties and LobbyPreloaderProperties.
class PreloaderProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> LoadingText, PercentageText;
  Lumen::Handle<Lumen::Image> LoadingBar, GameLogo;
};

class GamePreloaderProperties : public PreloaderProperties {
 public:
  Lumen::Handle<Lumen::Label> TitleText, SubtitleText, HeaderText, SubheaderText, MessageText;
};

class GameProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RectTransform> LeftSideBarTransform, RightSideBarTransform, BottomBarTransform;
  Lumen::Handle<Lumen::Object> SideBarPanel, BottomBarPanel;
};

class GameScrollerProperties : public PrefabBehaviour {
 public:
  // Libraries and sprites are held through Ref, while objects and components in the scene are held
  // through Handle. Follow the same split when adding fields.
  Ref<TileBorderLibrary> BorderLibrary;
  Ref<Types::Jackpot> JackpotLibrary;
  // Each kind of tile or container has its own prefab handle, so supporting another kind needs a
  // new handle here as well as code that selects it.
  Lumen::Handle<Lumen::Object> HRRTilePrefab, GameTilePrefab, HallOfFameTilePrefab, CrmTilePrefab,
      PaginationIndicatorPrefab, SmallTileContainerPrefab, TarnwickContainerPrefab,
      RavelinLinkContainerPrefab, BramcoteLinkContainerPrefab, PallowLinkContainerPrefab;
  Lumen::Handle<Lumen::ScrollView> Scroller;
  Lumen::Handle<Lumen::CanvasGroup> CanvasGroup;
  Lumen::Handle<Lumen::RectTransform> ScrollerContent;
};

class HallOfFameProperties : public PrefabBehaviour {
 public:
  // Despite the name, the vector starts empty and its type does not enforce three entries, so
  // check the size before using an index.
  std::vector<Lumen::Handle<Prefabs::HallOfFameItemProperties>> TopThreeContributors;
  Lumen::Handle<Lumen::RectTransform> BestPlayersScrollContentTransform;
  Lumen::Handle<Lumen::Object> BestPlayerListItem;
  Lumen::Handle<Lumen::Button> BackButton;
  Lumen::Handle<Veltro::ScrollPositionIndicator> ScrollPositionIndicator;
};

class HelpButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
};

class InviteUserProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> BackButton, InviteUserButton;
  Lumen::Handle<Lumen::InputField> SpecificUserInputField;
  Lumen::Handle<Lumen::RectTransform> UserListContentTransform;
  Lumen::Handle<Lumen::Object> UserListItem;
};

class SocialSignInProperties : public PrefabBehaviour {
 public:
  // Each entry is one sign-in option, so code can loop over the vector. The landing and settings
  // views inherit it, and a change here affects both.
  std::vector<Prefabs::Groups::SocialSignIn::SocialSignInButtonGroup> SocialSignInButtonGroups;
};

class LandingSocialSignInProperties : public SocialSignInProperties {
 public:
  // Guest sign-in is kept outside the inherited vector, so a loop over SocialSignInButtonGroups
  // does not reach it and it must be handled separately.
  Prefabs::Groups::Shared::ButtonGroup GuestSignInButtonGroup;
  Lumen::Handle<Lumen::Image> GameLogo;
  Lumen::Handle<Lumen::Label> HeaderLabel;
};

class LanguageButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<ImageVariantString> ImageVariant;
};

class LanternItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Points;
  Lumen::Handle<Lumen::Button> PopButton;
  Lumen::Handle<LanternMovement> LanternMovementScript;
  Lumen::Handle<LanternActions> LanternActionsScript;
};

class LeaderboardPayoutsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<Lumen::Label> PopupTitle, FirstRankTitle, SecondRankTitle, ThirdRankTitle, FirstRankReward,
      SecondRankReward, ThirdRankReward;
  Lumen::Handle<Lumen::Object> LowerScoresContainer;
};

class LeaderboardPayoutsTierProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Positions, Reward;
};

class LeagueClubProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<LayoutElementHeightToggle> LayoutToggle;
  // Three zone objects stand for mutually exclusive places in the league, so showing one should go
  // with hiding the other two.
  Lumen::Handle<Lumen::Object> PromotionZone, DemotionZone, NeutralZone, ClubLogo, SelectedClubLogo,
      MakeClubLogoBig;
  // Points, PtsLabel and MembersAmount have selected twins that need the same text, whereas Rank
  // is a single label used in both states.
  Lumen::Handle<Lumen::Label> Rank, Points, PtsLabel, MembersAmount, SelectedPoints, SelectedPtsLabel,
      SelectedMembersAmount;
  Lumen::Handle<Lumen::PlainLabel> ClubName, SelectedClubName;
  Lumen::Handle<Lumen::Image> BackgroundSprite, LeaguePointsBacking;
};

class LeaguesLeaderboardWidgetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> RoundText, RoundTimeLeft, ToNextRoundTimeLeft;
  Lumen::Handle<Lumen::Object> RoundTimerParent, NextRoundTimerParent;
  Lumen::Handle<ChangeLeaderboardRankingsAnimation> ChangeRankingsAnimation;
  // Holds the row holders themselves rather than a template, so the widget can show no more clubs
  // than there are bound entries.
  std::vector<Lumen::Handle<LeagueClubProperties>> WidgetLeaguesClubProperties;
  Lumen::Handle<Lumen::Button> ShowWidget;
};

// Has the same fields as LeaderboardPayoutsProperties but no common base, so code for one popup
// does not accept the other, and a field needed by both must be added twice.
class LeaguePayoutsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<Lumen::Label> PopupTitle, FirstRankTitle, SecondRankTitle, ThirdRankTitle, FirstRankReward,
      SecondRankReward, ThirdRankReward;
  Lumen::Handle<Lumen::Object> LowerScoresContainer;
};

class LeagueRewardProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Title, Header, Footer, CoinsValue, CollectButtonText, LeagueTierText;
  Lumen::Handle<Lumen::Button> CollectButton;
  Lumen::Handle<Lumen::Transform> RightDragons, LeftDragons;
};

class LeaguesProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> HomeButton, ClubButton;
  // Kept apart from Divisions, and nothing ties the two lengths together. If both are read with
  // the same index, check it against each size.
  std::vector<Lumen::Color> HighlightColors;
  std::vector<Division> Divisions;
  Lumen::Handle<Lumen::Label> LeagueNameText, LeaguesContrubutionPointsText, LeaguesContrubutionHeaderText,
      ClubButtonText;
  Lumen::Handle<GradientImage> TopHighlight, BottomHighlight;
  Lumen::Handle<Lumen::Image> LogoShine;
};

// Inherits its loading labels and images unchanged; the separate type only lets the lobby's
// preloader be distinguished from the game's.
class LobbyPreloaderProperties : public PreloaderProperties {};

class LobbyProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<AudioComponent> LobbyMusic;
};

class LobbyTopBarProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> HomeContainer;
  Lumen::Handle<Lumen::Button> SettingsButton;
};

class MissionItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::PlainLabel> ObjectiveUnselectedText, ObjectiveSelectedText;
  Lumen::Handle<Lumen::Label> MissionPercentageText, MissionPercentageSelectedText, MissionCollectText,
      PlayText, CompletedText, SelectedCompletedText, CloseToExpire, MissionExpired;
  // In-progress, expired and completed missions each have their own bar, so a mission that changes
  // state needs the old bar hidden as well as the new one shown.
  Lumen::Handle<Lumen::RectTransform> MissionProgressBar, MissionExpiredProgressBar,
      MissionCompletedProgressBar;
  Lumen::Handle<Lumen::Button> MissionCollectButton, MissionSelectButton, PlayButton;
  Lumen::Handle<Lumen::Object> CompletedMission, SelectedBackground, HardLevel, ButtonsContainer;
  Lumen::Handle<ClubMissionCollectAnimation> CollectMissionAnimation;
};

class MissionsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> BackButton, LobbyButton;
  Lumen::Handle<Lumen::Label> MissionTimeLeft;
  Lumen::Handle<Lumen::RectTransform> MissionListContentTransform;
  Lumen::Handle<Lumen::Object> MissionListItem, MissionObjectiveListItem;
};

// Stands apart from PreloaderProperties: it has the same two labels and bar, but a movement
// animation in place of GameLogo, so it cannot be passed where that base is expected.
class MtjPreloaderProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> LoadingText, PercentageText;
  Lumen::Handle<Lumen::Image> LoadingBar;
  Lumen::Handle<UIBasicMovement> LoadingAnimation;
};

class MtjWheelProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Overlay;
  Lumen::Handle<UIWheel> Wheel;
  // The top bar and footer are separate holders in the Components namespace; this header only
  // declares them, so using their fields requires including their definitions.
  Lumen::Handle<Prefabs::Components::MtjTopBarProperties> TopBar;
  Lumen::Handle<Prefabs::Components::MtjFooterProperties> Footer;
  Lumen::Handle<AnimationBehaviour> MjtWheelCoinAnimation;
  Lumen::Handle<AudioComponent> WheelIdleAudio, SpinWheelAudio, SpinLoopAudio, ClickToSpinAudio;
};

class PlayerClubInfoProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> ClubInfoContainer, BuySaleContainer, PlayerBalanceContainer,
      MuteReportContainer;
  Lumen::Handle<Lumen::Button> ClubButton, LeaveClubButton, ReportButton, MuteButton, UnmuteButton;
  Lumen::Handle<Lumen::PlainLabel> ClubNameText;
  Lumen::Handle<Lumen::Label> ClubButtonText, LeaveClubButtonText, ReportButtonText, MuteButtonText,
      UnuteButtonText, PlayerRankText, LeaguesContrubutionHeaderText, LeaguesOwnContrubutionPointsText,
      LeaguesTotalContrubutionPointsText, LeaguesContrubutionPointsOfText;
};

class PlayerContributionItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> PositionNumber, PlayerScore;
  Lumen::Handle<Lumen::PlainLabel> PlayerName;
};

class PlayerProfileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> NoClubContainer, AvatarSelectionPage, CountrySelectionPage,
      AvatarComponentPrefab, RegionOptionGameObject, PlayerLevelProgressBar, FacebookButtonContainer;
  Lumen::Handle<Lumen::Button> EnterClubsButton, LobbyButton, AvatarButton, CountryButton, EditButton,
      SaveButton, AvatarSaveButton, CountrySaveButton, UseFacebookButton;
  Lumen::Handle<Lumen::Label> EnterClubsText, EditButtonLabelText, SaveButtonLabelText, EnterClubsButtonText,
      AvatarTitleText, AvatarOkButtonText, FlagOkButtonText, AvatarSelectYourRegionText, FacebookButtonText;
  // Bare handles again, so an entry is identified only by its position in the vector.
  std::vector<Lumen::Handle<Lumen::Object>> AffiliationDecorations;
  Lumen::Handle<Lumen::RawImage> AvatarImage;
  Lumen::Handle<Lumen::InputField> NameInputField, AboutInputField;
  Lumen::Handle<Lumen::PlainLabel> NamePlaceholderText, AboutPlaceholderText;
  Lumen::Handle<Lumen::Transform> AvatarComponentParent, AvatarHighlight, RegionContentTransform;
  Lumen::Handle<Lumen::Image> NameEditImage, AvatarEditImage, DescriptionEditImage, CountryEditImage,
      GemDivision;
  std::vector<Ref<Lumen::Sprite>> GemsDivisions;
};

class RegionSelectorProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> SelectRegionHeaderText, AmericasHeaderText, EuropeHeaderText,
      InternationalHeaderText;
  Lumen::Handle<Lumen::Object> RegionButtonsParent;
  Lumen::Handle<Lumen::Button> CloseButton;
};

class ReportMemberProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::PlainLabel> ReportedNameText, DescriptionText, ReportText, ReasonText;
  Lumen::Handle<Lumen::Button> ReportButton, CloseButton;
  Lumen::Handle<Lumen::Object> ReportReasonPrefab;
  Lumen::Handle<Lumen::RectTransform> ReportReasonContentTransform;
};

class ReportReasonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> ReasonText;
  Lumen::Handle<Lumen::Object> Highlight;
  Lumen::Handle<Lumen::Button> Button;
};

class SeasonLeagueContributionProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> SeasonButton, LeagueButton;
};

class SeasonRewardsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<Lumen::Label> HeaderText;
};

class SettingsProperties : public PrefabBehaviour {
 public:
  // The group is a value member with the same name as its type, so the type is qualified to keep
  // the two apart. The group types must be complete here, which the Groups includes provide.
  Prefabs::Groups::AppSettings::LanguageDropdownGroup LanguageDropdownGroup;
  Prefabs::Groups::AppSettings::SupportDisplayGroup SupportDisplayGroup;
  Prefabs::Groups::Shared::CheckboxGroup SoundCheckboxGroup;
  Prefabs::Groups::Shared::ButtonGroup TermsOfServiceButtonGroup, PrivacySettingsButtonGroup,
      PrivacyPolicyButtonGroup, ResponsiblePlayButtonGroup, DoNotSellButtonGroup;
  Lumen::Handle<Lumen::Button> CloseButton;
};

class SettingsSocialSignInProperties : public SocialSignInProperties {
 public:
  Prefabs::Groups::AppSettings::AppVersionGroup AppVersionGroup;
  Lumen::Handle<Lumen::RawImage> UserImage;
  Lumen::Handle<Lumen::PlainLabel> UserNameLabel;
  Lumen::Handle<Lumen::Object> FooterContainer;
  Lumen::Handle<Lumen::Label> FooterLabel;
};

class TutorialTabProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> SelectedNameText, UnselectedNameText;
  // This is the project's TweakedToggle and not Lumen::Toggle, so handlers written for the plain
  // toggles in ClubJoinProperties take a different handle type.
  Lumen::Handle<TweakedToggle> Toggle;
};

class ValidationErrorProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<Lumen::Label> CloseText;
  Lumen::Handle<Lumen::RectTransform> ContentRectTransform;
  // A single item object for a list of unknown length: one entry per error goes under
  // ContentRectTransform, so clear earlier entries before showing a new set.
  Lumen::Handle<Lumen::Object> ContentItem;
};

}  // namespace Veltro::Prefabs::Views
