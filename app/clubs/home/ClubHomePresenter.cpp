/*
 * Gathers what the home of the player's club shows: its members, the ranked clubs of its league,
 * the group missions and a popup for the participation bonus. Initialize connects the chat and
 * subscribes to pushes and bonuses. New club or league data rebuilds the matching list first and
 * raises an event after that, so listeners read finished rows. Club and bonus arrive in no fixed
 * order, so each arrival tries to tell of the bonus, and toldBonus_ keeps the same one from being
 * told twice in a row.
 */
#include "app/clubs/home/ClubHomePresenter.h"

#include <algorithm>

#include "app/clubs/IClubsModel.h"
#include "app/clubs/model/ClubUserProfilesHelper.h"
#include "app/clubs/realtime/IChat.h"
#include "app/clubs/realtime/IFayeDispatcherModel.h"
#include "app/competitions/ILeaguesModel.h"
#include "app/competitions/ITournamentsModel.h"
#include "app/economy/IBonusModel.h"
#include "app/economy/IWalletModel.h"
#include "app/popups/ClubParticipationHandler.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "contracts/pushes/Updates.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseGroup.h"
#include "framework/app/IApplicationModel.h"
#include "lumen/device/EngineLog.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

// Only the triggers are listed here, not the events that the header declares beside them.
DESCRIBE(ClubHomePresenter, (ClubMissionsPresenter),
         (OpenClubAdmin, OpenPlayerProfile, ShowClubParticipationBonus, ShowPayoutsPopup,
          ShowLeaguePayoutsPopup, ShowLeagueProgress))

void ClubHomePresenter::Initialize() {
  ClubMissionsPresenter::Initialize();
  // Paired with ChatDisconnect in Dispose, so the connection is held for the life of this
  // presenter.
  Get<IChat>()->ChatConnect();
  LogWithClub(&Analytics::IAnalyticsModel::LogEnterClubHome);
  Get<IFayeDispatcherModel>()->Subscribe<IChatPrivilegeUpdate>(this,
                                                               &ClubHomePresenter::OnChatPrivelegeUpdate);
  Get<IBonusModel>()->SubscribeToBonus<Sequence<IBonus>>(this, &ClubHomePresenter::OnBonuses);
}

// The club may have been read before the way to the bonus was open.
void ClubHomePresenter::OnStartState() {
  ClubMissionsPresenter::OnStartState();
  if (ClubsModel()->IsInClub()) TellClubParticipation();
}

void ClubHomePresenter::Dispose() { Get<IChat>()->ChatDisconnect(); }

bool ClubHomePresenter::ShowRoundStandings() { return LeaguesModel()->ShowRoundStandings(); }

std::int64_t ClubHomePresenter::CurrentLeaguePoints() {
  return LeaguesModel()->CurrentLeaguePoints().Value();
}

bool ClubHomePresenter::CurrentMemberHasPoints() {
  // A profile without points counts as 0, so only a positive number gives true.
  return ClubsModel()->ClubsUserProfile()->UserPoints.value_or(0) > 0;
}

bool ClubHomePresenter::IsCurrentClub(std::optional<std::int64_t> clubId) {
  return ClubsModel()->IsCurrentClub(clubId);
}

CrmUiElementType ClubHomePresenter::GetCrmUiElementType() { return ClubsModel()->CrmUiElementType; }

void ClubHomePresenter::ResetCrmUiElementType() { ClubsModel()->ResetCrmUiElement(); }

// ---- The club

void ClubHomePresenter::OnClubInfoUpdated() {
  // Finally runs UpdateMembers whether or not the leaderboard could be fetched, so a failure there
  // doesn't keep the members away.
  Get<ITournamentsModel>()->RetrieveIntraGroupLeaderboard()->Finally(this, &ClubHomePresenter::UpdateMembers);
  // Doesn't wait for the leaderboard or the members.
  TellClubParticipation();
}

void ClubHomePresenter::UpdateMembers() {
  ClubsModel()->SetUserInLeaderboard();
  // The whole list is replaced: the profiles go to the model, the rows are cleared and built anew,
  // and only then is ClubInfoLoaded raised. Without the clearing, a second update would double the
  // rows.
  ClubUserProfilesHelper::Create(ClubsModel(), Get<ITournamentsModel>(), Get<IProfileModel>(),
                                 ShowRoundStandings())
      ->Then(this, [this](const IClubsModel::Profiles& members) {
        ClubsModel()->SetClubUserProfiles(members);
        MembersItems.clear();
        for (const auto& member : *members) {
          MembersItems.push_back(MakeRef<IClubMemberDecorator>(member, Get<IProfileModel>()));
        }
        ClubInfoLoaded.Raise();
      });
}

// The bonus was asked for on the way here, and may arrive later than the club.
void ClubHomePresenter::OnBonuses(const List<Ref<IBonus>>&) {
  // Without a club there is nothing to tell yet, and OnClubInfoUpdated tries again when it has
  // come.
  if (ClubInfo) TellClubParticipation();
}

// The bonus stays where it is kept, so its popup would open again when it has closed.
void ClubHomePresenter::TellClubParticipation() {
  // Leaves before toldBonus_ is touched, so a bonus met while nobody listens doesn't count as told
  // and can still be shown from OnStartState.
  if (!ShowClubParticipationBonus.HasListeners()) return;
  ClubParticipationHandler handler({this, [this](const Ref<IClubParticipationBonus>& bonus) {
                                      // std::exchange stores the new bonus and returns the one
                                      // before, so the trigger fires only if they differ: a first
                                      // bonus A fires, A again doesn't, a later B does.
                                      if (std::exchange(toldBonus_, bonus) != bonus)
                                        ShowClubParticipationBonus.Fire(bonus);
                                    }});
  handler.SetModelLocator(ModelLocator());
  handler.Handle();
}

void ClubHomePresenter::OnLeagueClubsUpdated() {
  // Assigned before the check, so the rows follow the latest data even when the missing
  // participants hold back the event.
  LeagueClubItems = RankedClubs(Leaderboard, LeaguesModel()->Clubs());
  if (!Leaderboard || !Leaderboard->Participants) return;
  LeagueClubsUpdated.Raise();
}

void ClubHomePresenter::OnChatPrivelegeUpdate(const Ref<IChatPrivilegeUpdate>& update) {
  Lumen::EngineLog::Information(Format("Faye push contents userId =  {0}, chat allowed = {1}", update->UserId,
                                       update->IsChatAllowed ? "True" : "False"));
}

// ---- Missions

// Those of the club, with most time left first.
std::vector<ActiveObjective> ClubHomePresenter::ListMissions(
    const List<Ref<DataContracts::Missions::IMission>>& missions) {
  auto rows = MissionsObjectiveHelper::InitializeMissionList(missions, nullptr);
  // Done before the loop below, so Know is called only for the rewards of rows that stay.
  std::erase_if(rows, [](const ActiveObjective& row) {
    return row.Mission->ContributionType != Missions::ContributionType::Group;
  });
  // Sorted by least time and then reversed as a whole, so equal times end up in the opposite of
  // their first order: A with 5, B with 9 and C with 5 sort to A, C, B and come out as B, C, A.
  std::ranges::stable_sort(rows, {}, [](const ActiveObjective& row) { return row.Mission->TimeLeft; });
  std::ranges::reverse(rows);
  for (const ActiveObjective& row : rows) Know(row.Objective->Rewards);
  return rows;
}

Ref<Promise<>> ClubHomePresenter::Collect(const List<Ref<IReward>>& seasonRewards) {
  std::vector<Ref<BasePromise>> collections;
  // Each reward gets its own promise, started without waiting for the one before, and the group
  // then joins them.
  for (const auto& reward : *seasonRewards) {
    const auto collection = GetVeltroContext()->Missions()->CollectReward(reward);
    // What was paid is seen, even if another one fails.
    collection->Then([wallet = Get<IWalletModel>()] { wallet->ShowNewCoins(); });
    collections.push_back(collection);
  }
  const Ref<Promise<List<Ref<BasePromise>>>> all = PromiseGroup::Make(std::move(collections));
  // The result carries no value, so the group's list of promises is reduced to its outcome.
  return OutcomeOf(all);
}

// ---- Ways out, and what is told of them

void ClubHomePresenter::TriggerPayoutsPopup() {
  // The UI goes off before the popup is asked for and isn't turned on again here, so that is left
  // to whoever answers the trigger.
  Get<IApplicationModel>()->DisableUI();
  LogWithClub(&Analytics::IAnalyticsModel::LogLeaderboardPayouts);
  ShowPayoutsPopup.Fire();
}

void ClubHomePresenter::TriggerLeaguePayoutsPopup() {
  // Keeps the order of TriggerPayoutsPopup: UI off, log, then fire.
  Get<IApplicationModel>()->DisableUI();
  LogWithClub(&Analytics::IAnalyticsModel::LogEnterLeagueRewardPayout);
  ShowLeaguePayoutsPopup.Fire();
}

// LogWithClub takes a pointer to the analytics method, so the log calls of this class differ only
// in the method they name.
void ClubHomePresenter::LogLeagueTabEnteredEvent() {
  LogWithClub(&Analytics::IAnalyticsModel::LogEnterLeagueLeaderboardTab);
}

void ClubHomePresenter::SendLeaderboardFindMeAnalyticsEvent() {
  LogWithClub(&Analytics::IAnalyticsModel::LogLeaderboardFindMe);
}

void ClubHomePresenter::SendLeaguesClubFindMeAnalyticsEvent() {
  LogWithClub(&Analytics::IAnalyticsModel::LogLeagueUserFindMeUsed);
}

}  // namespace Veltro
