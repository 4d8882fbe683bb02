/*
 * Holds the handles through which the club home's code reaches its widgets: labels, buttons, tabs,
 * scroll views and the templates that rows are copied from. ClubHomeView passes one
 * ClubHomeProperties to its member list and its league table, so they all work on the same
 * widgets. The types carry data and no behaviour; the fields must be set before the view is
 * initialized, since it follows the handles without checking them.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <cstdint>
#include <vector>

#include "app/clubs/rows/ClubMember.h"
#include "app/competitions/views/LeagueClub.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro::Prefabs::Views {

enum class ClubHomeTabType : std::int32_t { Leaderboard, Missions, League };
BOOST_DESCRIBE_ENUM(ClubHomeTabType, Leaderboard, Missions, League)

// A tab of the club home.
struct ClubHomeElementsProperties {
  // Decides which entry a tab change shows. The position in ClubHomeTabs plays no part.
  ClubHomeTabType TabType{};
  Lumen::Handle<Lumen::Button> TabButton;
  // ClubHomeView shows TabRoot and SelectedTab for the current tab and hides them for the others.
  // It reads ScrollRollRoot just for tabs other than Missions.
  Lumen::Handle<Lumen::Object> SelectedTab, TabRoot, ScrollRollRoot;
  Lumen::Handle<Lumen::Label> TabText, SelectedTabText;
};
BOOST_DESCRIBE_STRUCT(ClubHomeElementsProperties, (),
                      (TabType, TabButton, SelectedTab, TabRoot, ScrollRollRoot, TabText, SelectedTabText))

struct ClubHomeLabels {
  // Kept in a base of ClubHomeProperties, so code reaches them as if they were its own fields.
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

class ClubHomeProperties : public PrefabBehaviour, public ClubHomeLabels {
 public:
  // MemberList::Show decides whether ClubAdminButton and LeaderboardPayoutsButton are seen,
  // LeagueTable::ShowPoints does so for LeagueProgressButton and LeaguePayoutsButton.
  Lumen::Handle<Lumen::Button> ClubAdminButton, LobbyButton, MissionsUncollectedRewardsButton, FindMeButton,
      LeaderboardPayoutsButton, LeagueProgressButton, LeaguePayoutsButton, LeaguesFindMeButton;
  Lumen::Handle<Lumen::PlainLabel> ClubNameText, ClubChatTapHereToChatText;
  // Some of these are templates: the two Contribution items, LeagueClubListItem and
  // LeagueLeaderboardPromotionDivider are copied into the lists.
  Lumen::Handle<Lumen::Object> SeasonTimerParent, TextScrollParent, ClubMissionsNotificationIcon,
      SeasonMissionsUncollectedRewardsParent, Loading, MissionsBannerParent, MissionsTimerParent,
      MissionCompleteTicker, ContributionMemberListItem, ContributionJoiningSoonMemberListItem,
      MissionListItem, LeagueClubListItem, LeagueLeaderboardPromotionDivider, MembersWelcomeScroll,
      ClubLeagueListScroll, LeaguesTopClubScrollRank, LeaguesTopClubScrollPoints, RoundTimerParent,
      NextRoundTimerParent;
  // Parents of the list rows. Dividers and the joining-soon item go under the same parents, so
  // they count as siblings of the rows when a scroll position is worked out.
  Lumen::Handle<Lumen::RectTransform> ClubMissionsContentTransform, ClubMemberContentTransform,
      LeagueClubsContentTransform;
  Lumen::Handle<Lumen::Animator> SeasonUncollectedRewardsAnimator;
  Lumen::Handle<ClubMemberProperties> TopMemberScroll;
  Lumen::Handle<Lumen::ScrollView> LeaderboardScrollRect, LeagueClubsScrollRect;
  // Three default elements, as the int can't turn into an element and so gives the size. Until
  // they are filled, each has TabType Leaderboard, the enum's zero.
  std::vector<ClubHomeElementsProperties> ClubHomeTabs{3};
  Lumen::Handle<LeagueClubProperties> TopLeagueClubProperties;
  // Indexed by division: for division 1 the second symbol is on and the others are off.
  std::vector<Lumen::Handle<Lumen::Object>> LeagueColorSymbols;
  Lumen::Handle<Lumen::Image> SeasonTimerBar;
};

class ClubJoiningSoonMemberProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> MessageText;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro::Prefabs {

class ClubLeagueZoneDividerProperties : public PrefabBehaviour {
 public:
  // The type is qualified because the field has the same name and hides it within the class.
  Lumen::Handle<Veltro::ActiveViewSelector> ActiveViewSelector;
  Lumen::Handle<Lumen::Label> PromotionDividerText, DemotionDividerText, SafeDividerText;
};

}  // namespace Veltro::Prefabs
