/*
 * Lists the bases and fields of the club home's widget holders for reflection, with no logic of
 * its own. A field added to one of these types in the header needs an entry here too, because
 * reflection over a type finds just what its list names. Each list stands in the namespace where
 * its type is declared.
 */
#include "app/clubs/home/ClubHomeProperties.h"

#include "base/Classes.h"

namespace Veltro::Prefabs::Views {

// The empty parentheses mean that the struct has no bases. A name here that the struct lacks fails
// to compile, while a field left out compiles and is simply absent from reflection.
// ClubHomeProperties names this struct as a base, so these labels aren't repeated in its own list.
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
DESCRIBE(ClubJoiningSoonMemberProperties, (PrefabBehaviour), (MessageText))

}  // namespace Veltro::Prefabs::Views

namespace Veltro::Prefabs {

// This class belongs to Veltro::Prefabs and not to Views, hence the second namespace block.
// LeagueTable::AddDivider looks the component up on every divider that it creates.
DESCRIBE(ClubLeagueZoneDividerProperties, (PrefabBehaviour),
         (ActiveViewSelector, PromotionDividerText, DemotionDividerText, SafeDividerText))

}  // namespace Veltro::Prefabs
