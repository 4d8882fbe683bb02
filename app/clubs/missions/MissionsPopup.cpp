/*
 * Shows the missions of a club in a popup, and wires a second, plain screen to its back press. The
 * popup's view connects its board and lasting listeners once in Initialize; on entering it sets
 * the fixed texts, binds the buttons and then has the presenter load the missions. The presenter
 * settles what is special to this popup: the order of the rows, which of them can start a game,
 * how season rewards are collected and what follows a change in the club.
 */
#include "app/clubs/missions/MissionsPopup.h"

#include <algorithm>

#include "app/clubs/IClubsModel.h"
#include "app/competitions/ITournamentsModel.h"
#include "base/Classes.h"
#include "games/kit/host/IPavexModel.h"
#include "games/locale/TranslationKeys.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

// The lists repeat the member names declared in the header, so a renamed field has to be changed
// in both places.
DESCRIBE(Prefabs::Popups::MissionsPopupProperties, (PrefabBehaviour),
         (ClubMissionsContentTransform, SeasonMissionsUncollectedRewardsParent, MissionsBannerParent,
          MissionsTimerParent, MissionListParent, MissionCompleteTicker, MissionListItem,
          MissionsUncollectedRewardsButton, CloseButton, MissionsUncollectedRewardsButtonText,
          MissionsUncollectedRewardsMainText, MissionsUncollectedRewardsCoinText, MissionTimerMainText,
          MissionTimerText, MissionCoinText, NoMissionsText, NoMissionsBannerText,
          MissionsBannerCoinDescriptionText, MissionsCompletedBannerText, SeasonUncollectedRewardsAnimator))
DESCRIBE(Prefabs::Views::MissionsProperties, (PrefabBehaviour),
         (BackButton, LobbyButton, MissionTimeLeft, MissionListContentTransform, MissionListItem,
          MissionObjectiveListItem))
DESCRIBE(MissionsPopupPresenter, (ClubMissionsPresenter), ())
DESCRIBE(MissionsPopupView, (MissionsPopupView::Base), ())
DESCRIBE(MissionsPresenter, (PresenterBehaviour), (Back))
DESCRIBE(MissionsView, (MissionsView::Base), ())

bool MissionsPopupPresenter::IsInGame() { return static_cast<bool>(Get<IPavexModel>()->CurrentGame()); }

bool MissionsPopupPresenter::HasPlayButton(const DataContracts::Missions::IMission& mission) {
  // With one game id the button has a clear target; with none or with two there is no single game
  // to open, so it is left out, as it is during a game.
  return !IsInGame() && mission.GameIds && mission.GameIds->size() == 1;
}

std::vector<ActiveObjective> MissionsPopupPresenter::ListMissions(
    const List<Ref<DataContracts::Missions::IMission>>& missions) {
  // The known rewards are rebuilt from this list alone. Without forgetting first, those of
  // missions that are gone would stay known; a null list leaves none from here.
  ForgetKnownRewards();
  if (missions) {
    for (const auto& mission : *missions) {
      if (!mission->Objectives) continue;
      for (const auto& objective : *mission->Objectives) Know(objective->Rewards);
    }
  }
  auto rows = MissionsObjectiveHelper::OrderMissions(
      MissionsObjectiveHelper::InitializeMissionList(missions, Get<IPavexModel>().Get()));
  // Rows ordered as A, B, C are handed on as C, B, A.
  std::ranges::reverse(rows);
  return rows;
}

Ref<Promise<>> MissionsPopupPresenter::Collect(const List<Ref<IReward>>& seasonRewards) {
  return GetVeltroContext()->Missions()->CollectRewards(seasonRewards);
}

// Her profile names the player's place among the members, and both may have changed.
void MissionsPopupPresenter::OnClubInfoUpdated() {
  const auto clubs = Get<IClubsModel>();
  if (!clubs->IsInClub()) return;
  // Her place is looked up only after the new leaderboard has arrived, else she would be given the
  // one from the old. The callback holds the model's handle and doesn't need the presenter.
  Get<ITournamentsModel>()->RetrieveIntraGroupLeaderboard()->Then([clubs] { clubs->SetUserInLeaderboard(); });
}

void MissionsPopupView::Initialize() {
  // Hidden until MissionsItemsLoaded, so that no half-filled list is seen.
  Prefab()->MissionListParent->SetActive(false);
  // The listener also runs at once, so the button starts out in the present state and not only
  // after the first change.
  Presenter()->UiEnabled().AddListenerAndCallIt(this, &MissionsPopupView::OnUiEnabledChange);
  board_.Connect(*this, &*Presenter(), MissionBoardWidgets::Of(*Prefab()));
  Presenter()->MissionsItemsLoaded.Add(this, [this] { Prefab()->MissionListParent->SetActive(true); });
}

void MissionsPopupView::OnEnterState() {
  using enum TranslationKeys;
  const auto screen = Prefab();
  screen->MissionsUncollectedRewardsButtonText->SetText(
      Translate(VIEW_CLUB_HOME_MISSIONS_UNCOLLECTED_SEASON_REWARDS_BUTTON));
  screen->MissionsUncollectedRewardsMainText->SetText(
      Translate(VIEW_CLUB_HOME_MISSIONS_UNCOLLECTED_MISSIONS_REWARDS_TEXT));
  screen->MissionTimerMainText->SetText(Translate(VIEW_CLUB_HOME_MISSIONS_TIME_REMINDING_BANNER));
  screen->NoMissionsText->SetText(Translate(VIEW_CLUB_HOME_MISSIONS_NO_MISSIONS_MESSAGE));
  screen->NoMissionsBannerText->SetText(Translate(VIEW_CLUB_HOME_MISSIONS_MORE_MISSIONS_COMING_SOON));
  screen->MissionsCompletedBannerText->SetText(Translate(VIEW_CLUB_HOME_MISSIONS_COMPLETE_BANNER));
  // Bound to the entered state, as is the close button: listeners of an earlier visit don't pile
  // up and answer one press twice.
  screen->MissionsUncollectedRewardsButton->Clicked.Add(Entered(), &board_,
                                                        &MissionBoard::CollectSeasonRewards);
  screen->CloseButton->Clicked.Add(Entered(), [this] { Presenter()->TriggerBackToLobby(); });
  // Loading comes last, when the texts, the buttons and the listener from Initialize are in place
  // for whatever it reports.
  Presenter()->LoadMissions();
}

void MissionsPopupView::OnUiEnabledChange(bool enabled) {
  // Only the rewards button follows this switch; CloseButton is left alone, so the popup can still
  // be closed.
  Prefab()->MissionsUncollectedRewardsButton->SetInteractable(enabled);
}

void MissionsView::OnEnterState() {
  Prefab()->BackButton->Clicked.Add(Entered(), [this] { Presenter()->GoBack(); });
}

}  // namespace Veltro
