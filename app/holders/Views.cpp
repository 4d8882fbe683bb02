/*
 * Names the fields of the application's larger views, such as the club pages, lobby, preloaders,
 * profile, settings and missions, so that they can be described by name. Each entry gives a class,
 * its bases and its own fields; inherited fields are reached through the base's entry. The
 * preloaders for games and the lobby share PreloaderProperties, and the landing and settings
 * sign-in views share SocialSignInProperties. ClubHomeProperties combines PrefabBehaviour with
 * ClubHomeLabels, a plain struct described through Boost.Describe's own macro.
 */
#include "app/holders/Views.h"

#include "app/holders/Components.h"
#include "app/holders/Prefabs.h"
#include "base/Classes.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/effects/GradientImage.h"
#include "framework/ui/effects/LanternMovement.h"
#include "framework/ui/scrolling/ScrollPositionIndicator.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/wheel/UIWheel.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "framework/ui/widgets/LanternActions.h"
#include "framework/ui/widgets/LayoutElementHeightToggle.h"
#include "framework/ui/widgets/Swaps.h"
#include "framework/ui/widgets/TweakedToggle.h"
#include "framework/ui/widgets/UIBasicMovement.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Dropdown.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/ScrollView.h"
#include "lumen/ui/Shadow.h"
#include "lumen/ui/Toggle.h"

namespace Veltro::Prefabs::Views {

// Keep these lists in step with the class declarations: a field left out is not described. A new
// club home label that belongs to ClubHomeLabels goes in that entry, not in ClubHomeProperties.
// ApplicationPreloaderProperties and MtjPreloaderProperties list their own LoadingText and
// LoadingBar and do not derive from PreloaderProperties, so changes to that base do not reach
// them. The leaderboard and league payout entries have identical lists but no common base of their
// own. In the ClubWallProperties list, ClubChatProperties is a field, although a class has the
// same name. An empty () marks a class with no fields of its own.
DESCRIBE(AccountConflictProperties, (PrefabBehaviour),
         (HeaderLabel, SubHeaderLabel, CurrentAccountDisplayGroup, OtherAccountDisplayGroup))
DESCRIBE(ApplicationPreloaderProperties, (PrefabBehaviour), (LoadingText, LoadingBar, GameLogo))
DESCRIBE(AvatarComponentProperties, (PrefabBehaviour),
         (Avatar, Shadow, Button, OriginalPosition, HighlightedPosition))
DESCRIBE(ChangeOrientationPromptProperties, (PrefabBehaviour), (GameLogo, TextOne, TextTwo))
DESCRIBE(ClubAdminProperties, (PrefabBehaviour),
         (LobbyButton, BackToClubHomeButton, MakeAdminButton, DemoteUserButton, EditClubButton,
          RemoveFromClubButton, ViewPlayerProfile, MembersContentTransform, PlayerIcon, PlayerName,
          MemberListItemGameObject, AdminMembersTab, AdminMembersSelectedTab, AdminViewProfileButtonText,
          AdminMakeAdminButtonText, AdminDemoteUserButtonText, AdminRemoveFromClubButtonText,
          AdminEditClubButtonText, BackButtonText))
DESCRIBE(ClubChatProperties, (PrefabBehaviour),
         (MessagesTransform, ClubChatCloseButton, ClubChatOpenCloseButton, SendButton, ChatMessageBox,
          NotificationMark, MessageInputField, MessagesScrollRect, ChatAnimationBehaviour))
DESCRIBE(ClubChooseYourPathProperties, (PrefabBehaviour),
         (TitleText1, TitleText2, JoinText, JoinDescriptionText, OrText, CreateText, CreateDescriptionText,
          ContinueText, JoinSelected, CreateSelected, BackLobbyButton, JoinButton, CreateButton,
          ContinueButton, ContinueAnimator))
DESCRIBE(ClubCreatedProperties, (PrefabBehaviour),
         (TitleText, CongratsText, ButtonText, ClubNameText, ContinueButton, LeftTiger, LeftPheonix,
          LeftDragon, RightTiger, RightPheonix, RightDragon))
DESCRIBE(ClubDemotedProperties, (PrefabBehaviour), (ClubDemotedTitle, ClubDemotedMessage, CloseButton))
DESCRIBE(ClubElementsProperties, (PrefabBehaviour),
         (PageTabContentSelector, LogoTabContentSelector, PageTabsContainer, LogoTabsContainer,
          ClubLogoComponentMainPrefab, ClubLogoComponentBackgroundPrefab, RegionOptionGameObject,
          AffiliationLabel, AffiliationDescriptionLabel, RegionNameLabel, LogoColorsHighlights,
          AffiliationSelections, ClubLogoComponentsMainParent, ClubLogoComponentsBackgroundParent,
          ClubRegionOptionsParent))
BOOST_DESCRIBE_STRUCT(ClubHomeLabels, (),
                      (ClubAdminButtonText, ClubGetMorePointsScrollText, MissionsUncollectedRewardsButtonText,
                       MissionsUncollectedRewardsMainText, MissionsUncollectedRewardsCoinText,
                       MissionTimerMainText, MissionTimerText, MissionCoinText, NoMissionsText,
                       NoMissionsBannerText, MissionsBannerCoinDescriptionText, MissionsCompletedBannerText,
                       ClubChatButtonText, ClubChatSendButtonText, MembersWelcomeText, MembersCountText,
                       FindMeButtonText, LeaderboardPayoutButtonText, SpinsNeededText,
                       LeaguesContrubutionHeaderText, LeaguesContrubutionPointsText, LeagueProgressButtonText,
                       LeaguePayoutsButtonText, LeaguesFindMeButtonText, LeagueColorText, LeagueItemText,
                       LeagueSpinsNeededText, RoundTimeLeft, ToNextRoundTimeLeft))
DESCRIBE(ClubHomeProperties, (PrefabBehaviour, ClubHomeLabels),
         (ClubAdminButton, LobbyButton, MissionsUncollectedRewardsButton, FindMeButton,
          LeaderboardPayoutsButton, LeagueProgressButton, LeaguePayoutsButton, LeaguesFindMeButton,
          ClubNameText, ClubChatTapHereToChatText, SeasonTimerParent, TextScrollParent,
          ClubMissionsNotificationIcon, SeasonMissionsUncollectedRewardsParent, Loading, MissionsBannerParent,
          MissionsTimerParent, MissionCompleteTicker, ContributionMemberListItem,
          ContributionJoiningSoonMemberListItem, MissionListItem, LeagueClubListItem,
          LeagueLeaderboardPromotionDivider, MembersWelcomeScroll, ClubLeagueListScroll,
          LeaguesTopClubScrollRank, LeaguesTopClubScrollPoints, RoundTimerParent, NextRoundTimerParent,
          ClubMissionsContentTransform, ClubMemberContentTransform, LeagueClubsContentTransform,
          SeasonUncollectedRewardsAnimator, TopMemberScroll, LeaderboardScrollRect, LeagueClubsScrollRect,
          ClubHomeTabs, TopLeagueClubProperties, LeagueColorSymbols, SeasonTimerBar))
DESCRIBE(ClubJoinProperties, (PrefabBehaviour),
         (LobbyButton, BackButton, JoinClubButton, ClubJoinRequestCancelButton, SearchButton,
          ClearRegionSearchButton, ClearClubNameSearchButton, AllAffiliationToggle, TigerAffiliationToggle,
          DragonAffiliationToggle, PhoenixAffiliationToggle, ClubListItemPrefab, AffiliationImageTiger,
          AffiliationImageDragon, AffiliationImagePhoenix, NoClubFound, ClubsLoading,
          ClubListContentTransform, TabInfoText, JoinClubButtonText, JoinBackButtonText, JoinAllTabText,
          JoinAllTabSelectedText, JoinTigerTabText, JoinTigerTabSelectedText, JoinPhoenixTabText,
          JoinPhoenixTabSelectedText, JoinDragonTabText, JoinDragonTabSelectedText, JoinNoClubsText,
          JoinLoadingClubsText, ClubJoinRequestSentText, ClubJoinSuccessTitleText, ClubJoinSuccessBodyText,
          ClubAffiliationText, ClubBlurbText, ClubNameText, ClubSearchRegionText, ClubSearchNameText,
          CurrentClubLogoForeground, CurrentClubLogoBackground, SelectedClubFlagImage, AffiliationBorder,
          GemDivision, PheonixBorder, TigerBorder, DragonBorder, GemsDivisions))
DESCRIBE(ClubJoiningSoonMemberProperties, (PrefabBehaviour), (MessageText))
DESCRIBE(ClubListItemProperties, (PrefabBehaviour),
         (ClubNameText, SelectedClubNameText, ClubLogoBackground, ClubLogoForeground, AffiliationBorder,
          ClubCountryFlag, GemDivision, PheonixBorder, TigerBorder, DragonBorder, ClubButton1, ClubButton2,
          ActiveBackground, InactiveBackground, MemberTotalMaxNumberText, MemberTotalMaxNumberSelectedText))
DESCRIBE(ClubLogoComponentProperties, (PrefabBehaviour), (Logo, Highlight, Button))
DESCRIBE(ClubLogoProperties, (PrefabBehaviour),
         (IsOtherClub, TopLayerImage, BottomLayerImage, AffiliationBorder, CountryFlag, GemDivision,
          PheonixBorder, TigerBorder, DragonBorder, GemsDivisions))
DESCRIBE(ClubMemberProperties, (PrefabBehaviour),
         (PlayerRankText, PlayerScoreText, PlayerNameText, PlayerAvatarImage, MutedImage, SelectedBackground,
          DeselectedBackground, HighlightedBackground, SelectedButton, DeselectedButton, HighlightedButton,
          RegularTextColor, HighlightedTextColor))
DESCRIBE(ClubPromotedProperties, (PrefabBehaviour), (ClubPromotedTitle, ClubPromotedMessage, CloseButton))
DESCRIBE(ClubRewardsProperties, (PrefabBehaviour), (CloseButton))
DESCRIBE(ClubSearchProperties, (PrefabBehaviour),
         (CloseButton, ConfirmButton, ClubSearchTitle, ConfirmButtonText, ClubNameInputField,
          ClubNamePlaceholder, CountryDropdown))
DESCRIBE(ClubSettingsProperties, (PrefabBehaviour),
         (AdminMessagesButton, ClubAdminButton, ViewOtherClubsButton, LeaveClubButton, BackButton,
          AdminMessagesAnimation, AdminMessagesGameObject, AdminMessagesScrollContent))
DESCRIBE(ClubStandingItemProperties, (PrefabBehaviour), ())
DESCRIBE(ClubTournamentRewardProperties, (PrefabBehaviour),
         (Title, Header, Footer, CoinsValue, CollectButtonText, PointsValue, RankingText, Animation,
          CollectButton))
DESCRIBE(ClubWallProperties, (PrefabBehaviour),
         (ClubHomeButton, LobbyButton, ClubChatProperties, ChatButtonText, ChatAnimationBehaviour))
DESCRIBE(CollectionLockerProperties, (PrefabBehaviour), (BackButton, LobbyButton, ClubSettingsButton))
DESCRIBE(CollectionsProperties, (PrefabBehaviour),
         (CharmsTabButton, AvatarsTabButton, CharmsTabActiveImage, AvatarsTabActiveImage,
          CollectionActiveViewSelector, CharmsParent, AvatarsParent))
DESCRIBE(ConfirmationProperties, (PrefabBehaviour),
         (MessageText, ConfirmationButtonText, CancelButtonText, ConfirmationButton, CancelButton,
          CloseButton))
DESCRIBE(CreateClubProperties, (PrefabBehaviour),
         (LaunchClubButton, SaveClubButton, LobbyButton, BackButton, ClubNameInputEditButton,
          ClubInfoInputEditButton, ClubNameInputLockIcon, LaunchClubParent, BackButtonText, CreateLogoTabText,
          CreateLogoTabSelectedText, CreateAffiliationTabText, CreateAffiliationTabSelectedText,
          CreateRegionTabText, CreateRegionTabSelectedText, CreateCreateLogoText, CreateChooseLogoImageText,
          CreateChooseBackgroundLogoText, CreateChooseBackgroundColorText, CreateBackButtonText,
          CreateSelectAffiliationText, CreateSelectRegionText, CreateLaunchText, SaveAndExitText,
          ClubNameInput, ClubInfoInput, ClubElements, LogoForeground, LogoBackground, AffiliationBorder,
          RegionFlag, ForegroundPreview, BackgroundPreview, ColorPreview, NameErrorImage,
          DescriptionErrorImage, GemDivision, PheonixBorder, TigerBorder, DragonBorder, CreateClubAnimator,
          CreateNameClubText, CreateDescriptionClubText, GemsDivisions))
DESCRIBE(EndOfSeasonProperties, (PrefabBehaviour),
         (CollectingSeasonRewardsText, CollectingSpecialMentionsText, CloseButton))
DESCRIBE(PreloaderProperties, (PrefabBehaviour), (LoadingText, PercentageText, LoadingBar, GameLogo))
DESCRIBE(GamePreloaderProperties, (PreloaderProperties),
         (TitleText, SubtitleText, HeaderText, SubheaderText, MessageText))
DESCRIBE(GameProperties, (PrefabBehaviour),
         (LeftSideBarTransform, RightSideBarTransform, BottomBarTransform, SideBarPanel, BottomBarPanel))
DESCRIBE(GameScrollerProperties, (PrefabBehaviour),
         (BorderLibrary, JackpotLibrary, HRRTilePrefab, GameTilePrefab, HallOfFameTilePrefab, CrmTilePrefab,
          PaginationIndicatorPrefab, SmallTileContainerPrefab, TarnwickContainerPrefab,
          RavelinLinkContainerPrefab, BramcoteLinkContainerPrefab, PallowLinkContainerPrefab, Scroller,
          CanvasGroup, ScrollerContent))
DESCRIBE(HallOfFameProperties, (PrefabBehaviour),
         (TopThreeContributors, BestPlayersScrollContentTransform, BestPlayerListItem, BackButton,
          ScrollPositionIndicator))
DESCRIBE(HelpButtonProperties, (PrefabBehaviour), (Button))
DESCRIBE(InviteUserProperties, (PrefabBehaviour),
         (BackButton, InviteUserButton, SpecificUserInputField, UserListContentTransform, UserListItem))
DESCRIBE(SocialSignInProperties, (PrefabBehaviour), (SocialSignInButtonGroups))
DESCRIBE(LandingSocialSignInProperties, (SocialSignInProperties),
         (GuestSignInButtonGroup, GameLogo, HeaderLabel))
DESCRIBE(LanguageButtonProperties, (PrefabBehaviour), (Button, ImageVariant))
DESCRIBE(LanternItemProperties, (PrefabBehaviour),
         (Points, PopButton, LanternMovementScript, LanternActionsScript))
DESCRIBE(LeaderboardPayoutsProperties, (PrefabBehaviour),
         (CloseButton, PopupTitle, FirstRankTitle, SecondRankTitle, ThirdRankTitle, FirstRankReward,
          SecondRankReward, ThirdRankReward, LowerScoresContainer))
DESCRIBE(LeaderboardPayoutsTierProperties, (PrefabBehaviour), (Positions, Reward))
DESCRIBE(LeagueClubProperties, (PrefabBehaviour),
         (LayoutToggle, PromotionZone, DemotionZone, NeutralZone, ClubLogo, SelectedClubLogo, MakeClubLogoBig,
          Rank, Points, PtsLabel, MembersAmount, SelectedPoints, SelectedPtsLabel, SelectedMembersAmount,
          ClubName, SelectedClubName, BackgroundSprite, LeaguePointsBacking))
DESCRIBE(LeaguesLeaderboardWidgetProperties, (PrefabBehaviour),
         (RoundText, RoundTimeLeft, ToNextRoundTimeLeft, RoundTimerParent, NextRoundTimerParent,
          ChangeRankingsAnimation, WidgetLeaguesClubProperties, ShowWidget))
DESCRIBE(LeaguePayoutsProperties, (PrefabBehaviour),
         (CloseButton, PopupTitle, FirstRankTitle, SecondRankTitle, ThirdRankTitle, FirstRankReward,
          SecondRankReward, ThirdRankReward, LowerScoresContainer))
DESCRIBE(LeagueRewardProperties, (PrefabBehaviour),
         (Title, Header, Footer, CoinsValue, CollectButtonText, LeagueTierText, CollectButton, RightDragons,
          LeftDragons))
DESCRIBE(LeaguesProperties, (PrefabBehaviour),
         (HomeButton, ClubButton, HighlightColors, Divisions, LeagueNameText, LeaguesContrubutionPointsText,
          LeaguesContrubutionHeaderText, ClubButtonText, TopHighlight, BottomHighlight, LogoShine))
DESCRIBE(LobbyPreloaderProperties, (PreloaderProperties), ())
DESCRIBE(LobbyProperties, (PrefabBehaviour), (LobbyMusic))
DESCRIBE(LobbyTopBarProperties, (PrefabBehaviour), (HomeContainer, SettingsButton))
DESCRIBE(MissionItemProperties, (PrefabBehaviour),
         (ObjectiveUnselectedText, ObjectiveSelectedText, MissionPercentageText,
          MissionPercentageSelectedText, MissionCollectText, PlayText, CompletedText, SelectedCompletedText,
          CloseToExpire, MissionExpired, MissionProgressBar, MissionExpiredProgressBar,
          MissionCompletedProgressBar, MissionCollectButton, MissionSelectButton, PlayButton,
          CompletedMission, SelectedBackground, HardLevel, ButtonsContainer, CollectMissionAnimation))
DESCRIBE(MissionsProperties, (PrefabBehaviour),
         (BackButton, LobbyButton, MissionTimeLeft, MissionListContentTransform, MissionListItem,
          MissionObjectiveListItem))
DESCRIBE(MtjPreloaderProperties, (PrefabBehaviour),
         (LoadingText, PercentageText, LoadingBar, LoadingAnimation))
DESCRIBE(MtjWheelProperties, (PrefabBehaviour),
         (Overlay, Wheel, TopBar, Footer, MjtWheelCoinAnimation, WheelIdleAudio, SpinWheelAudio,
          SpinLoopAudio, ClickToSpinAudio))
DESCRIBE(PlayerClubInfoProperties, (PrefabBehaviour),
         (ClubInfoContainer, BuySaleContainer, PlayerBalanceContainer, MuteReportContainer, ClubButton,
          LeaveClubButton, ReportButton, MuteButton, UnmuteButton, ClubNameText, ClubButtonText,
          LeaveClubButtonText, ReportButtonText, MuteButtonText, UnuteButtonText, PlayerRankText,
          LeaguesContrubutionHeaderText, LeaguesOwnContrubutionPointsText, LeaguesTotalContrubutionPointsText,
          LeaguesContrubutionPointsOfText))
DESCRIBE(PlayerContributionItemProperties, (PrefabBehaviour), (PositionNumber, PlayerScore, PlayerName))
DESCRIBE(PlayerProfileProperties, (PrefabBehaviour),
         (NoClubContainer, AvatarSelectionPage, CountrySelectionPage, AvatarComponentPrefab,
          RegionOptionGameObject, PlayerLevelProgressBar, FacebookButtonContainer, EnterClubsButton,
          LobbyButton, AvatarButton, CountryButton, EditButton, SaveButton, AvatarSaveButton,
          CountrySaveButton, UseFacebookButton, EnterClubsText, EditButtonLabelText, SaveButtonLabelText,
          EnterClubsButtonText, AvatarTitleText, AvatarOkButtonText, FlagOkButtonText,
          AvatarSelectYourRegionText, FacebookButtonText, AffiliationDecorations, AvatarImage, NameInputField,
          AboutInputField, NamePlaceholderText, AboutPlaceholderText, AvatarComponentParent, AvatarHighlight,
          RegionContentTransform, NameEditImage, AvatarEditImage, DescriptionEditImage, CountryEditImage,
          GemDivision, GemsDivisions))
DESCRIBE(RegionSelectorProperties, (PrefabBehaviour),
         (SelectRegionHeaderText, AmericasHeaderText, EuropeHeaderText, InternationalHeaderText,
          RegionButtonsParent, CloseButton))
DESCRIBE(ReportMemberProperties, (PrefabBehaviour),
         (ReportedNameText, DescriptionText, ReportText, ReasonText, ReportButton, CloseButton,
          ReportReasonPrefab, ReportReasonContentTransform))
DESCRIBE(ReportReasonProperties, (PrefabBehaviour), (ReasonText, Highlight, Button))
DESCRIBE(SeasonLeagueContributionProperties, (PrefabBehaviour), (SeasonButton, LeagueButton))
DESCRIBE(SeasonRewardsProperties, (PrefabBehaviour), (CloseButton, HeaderText))
DESCRIBE(SettingsProperties, (PrefabBehaviour),
         (LanguageDropdownGroup, SupportDisplayGroup, SoundCheckboxGroup, TermsOfServiceButtonGroup,
          PrivacySettingsButtonGroup, PrivacyPolicyButtonGroup, ResponsiblePlayButtonGroup,
          DoNotSellButtonGroup, CloseButton))
DESCRIBE(SettingsSocialSignInProperties, (SocialSignInProperties),
         (AppVersionGroup, UserImage, UserNameLabel, FooterContainer, FooterLabel))
DESCRIBE(TutorialTabProperties, (PrefabBehaviour), (SelectedNameText, UnselectedNameText, Toggle))
DESCRIBE(ValidationErrorProperties, (PrefabBehaviour),
         (CloseButton, CloseText, ContentRectTransform, ContentItem))

}  // namespace Veltro::Prefabs::Views
