/*
 * Feeds the club missions screen with the club, its league, the missions and the rewards. Club and
 * league data are reloaded in a fixed sequence, missions are loaded separately, and the view
 * learns of progress through events. Collecting a single reward and collecting the season's
 * leftovers share one guarded path, so the two cannot overlap. Leftovers must be gathered by
 * CheckSeasonUncollectedRewards before they can be summed or collected.
 */
#include "app/clubs/missions/ClubMissionsPresenter.h"

#include <algorithm>

#include "app/clubs/ClubsError.h"
#include "app/clubs/IClubsModel.h"
#include "app/competitions/ILeaguesModel.h"
#include "app/economy/IWalletModel.h"
#include "backend/api/IEbrixService.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "contracts/missions/MissionsData.h"
#include "core/promises/PromiseChain.h"
#include "core/utilities/Time.h"
#include "framework/app/IApplicationModel.h"
#include "games/catalogue/IGameModel.h"
#include "games/locale/ILocaleModel.h"
#include "lumen/device/EngineLog.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(ClubMissionsPresenter, (ClubScreenPresenter),
         (GameSelected, BackToLobby, ShowLeagueReward, ShowTournamentReward))

void ClubMissionsPresenter::Initialize() {
  ClubScreenPresenter::Initialize();
  // ReloadElements enables the UI again, after the club and league data have arrived.
  Get<IApplicationModel>()->DisableUI();
  Get<ILeaguesModel>()->LeagueDataUpdated.Add(this, &ClubMissionsPresenter::NextSeasonStarted);
}

void ClubMissionsPresenter::OnStartState() {
  ClubScreenPresenter::OnStartState();
  AnnouncePrizes();
}

// The first one leads away. The other follows when this screen starts again.
void ClubMissionsPresenter::AnnouncePrizes() {
  const auto leagues = Get<ILeaguesModel>();
  if (const Prizes prizes = leagues->TryGetLeagueUncollectedRewards()) ShowLeagueReward.Fire(prizes);
  if (const Prizes prizes = leagues->TryGetIntraTournamentUncollectedRewards()) {
    ShowTournamentReward.Fire(prizes);
  }
}

IBindableProperty<bool>& ClubMissionsPresenter::UiEnabled() { return Get<IApplicationModel>()->UIEnabled(); }

DateTime ClubMissionsPresenter::CurrentServerTime() {
  return GetVeltroContext()->Ebrix()->ServerTime()->Now();
}

// ---- The club and its league

void ClubMissionsPresenter::ReloadElements() {
  // The steps run one after another because they build on each other: UpdateClubsCache takes the
  // Leaderboard that the step before has stored. Each step sets its field before calling its hook,
  // so the hooks see the new data.
  PromiseChain::Make()
      ->Chain(this,
              [this] {
                return Get<IClubsModel>()->UpdateClubInfo()->Then(this, [this] {
                  ClubInfo = Get<IClubsModel>()->ClubInfo();
                  OnClubInfoUpdated();
                });
              })
      ->Chain(this,
              [this] {
                return Get<ILeaguesModel>()->UpdateLeaderboard()->Then(this, [this] {
                  Leaderboard = Get<ILeaguesModel>()->Leaderboard();
                  OnLeaderboardUpdated();
                });
              })
      ->Chain(this,
              [this] {
                return Get<ILeaguesModel>()->UpdateClubsCache(Leaderboard)->Then(this, [this] {
                  OnLeagueClubsUpdated();
                });
              })
      ->Do()
      ->Then(this,
             [this] {
               // Read only after the whole chain, so listeners of LeagueLoaded find club,
               // leaderboard and league together.
               League = Get<ILeaguesModel>()->League();
               LeagueLoaded.Raise();
             })
      ->Then(this, [this] { Get<IApplicationModel>()->EnableUI(); })
      ->Fail(this, [this](const Failure&) { ThrowErrorAndRestart(ClubsError::UserKickedOutOfClub); });
}

void ClubMissionsPresenter::NextSeasonStarted(const Ref<ILeague>& league) {
  // The new league is in place at once, without waiting for the reload, which sets it again at its
  // end.
  League = league;
  ReloadElements();
  AnnouncePrizes();
}

// ---- Missions

void ClubMissionsPresenter::LoadMissions() {
  // A call during a running load raises nothing. The MissionsItemsLoaded of that load serves both
  // callers.
  if (isLoading_) return;
  MissionsItemsLoading.Raise();
  const auto service = GetVeltroContext()->Missions();
  // Without a service the load ends at once, so a listener that shows a loading sign can still
  // take it away. isLoading_ is untouched and a later call tries again.
  if (!service) return MissionsItemsLoaded.Raise();
  isLoading_ = true;
  // The rewards are refreshed before the missions are fetched. If that fails, UpdateMissions is
  // not run, so the end of the load has to be told from here.
  service->RefreshUncollectedRewards()
      ->Then(this, &ClubMissionsPresenter::UpdateMissions)
      ->Fail(this, [this](const Failure&) { TellMissions(); });
}

void ClubMissionsPresenter::UpdateMissions() {
  GetVeltroContext()
      ->Missions()
      ->UpdateOnce({})
      ->Then(this,
             [this](const Ref<IMissionsData>& data) {
               // The old rows are dropped only once new ones have arrived, so a failed update
               // leaves the previous list standing.
               missionsItems_.clear();
               for (const ActiveObjective& row : ListMissions(data->Missions)) {
                 // The size before the insertion is the row's position: the first gets 0, the
                 // third 2.
                 missionsItems_.push_back(MakeRef<IMissionItemDecorator>(
                     MissionItemDecorator{row, static_cast<std::int32_t>(missionsItems_.size())}));
               }
             })
      ->Fail(this,
             [this](const Failure& why) {
               Lumen::EngineLog::Warning(Format("Failed to get missions: {0}", why->what()), this);
             })
      ->Finally(this, &ClubMissionsPresenter::TellMissions);
}

void ClubMissionsPresenter::TellMissions() {
  // Cleared before the event, so that a listener may start another load.
  isLoading_ = false;
  MissionsItemsLoaded.Raise();
}

void ClubMissionsPresenter::LoadGameFromMission(std::optional<std::int32_t> gameId) {
  const auto tiles = Get<IPallowGameModel>()->GameTiles();
  // A mission without a game matches no tile, just like an id that is not in the catalogue, and
  // both lead back to the lobby.
  const auto tile =
      std::ranges::find_if(*tiles, [&](const auto& each) { return gameId && each->GameId() == *gameId; });
  if (tile == tiles->end()) return BackToLobby.Fire();
  GameSelected.Fire(*tile);
}

void ClubMissionsPresenter::SendMissionsAnalyticsEvent() {
  LogWithClub(&Analytics::IAnalyticsModel::LogEnterMissionScreen);
}

// The event is passed as a member pointer, so each one that takes a club id can share the check.
// Nothing is logged without a club or its id.
void ClubMissionsPresenter::LogWithClub(void (Analytics::IAnalyticsModel::*event)(std::int32_t clubId)) {
  const auto club = Get<IClubsModel>()->Club();
  if (club && club->Id) (*Get<Analytics::IAnalyticsModel>().*event)(*club->Id);
}

std::string ClubMissionsPresenter::GetMissionObjectiveLocalisedDescription(const Text& description) {
  return LocalisedDescription(description, *Get<Norvik::ILocaleModel>());
}

// ---- Rewards

void ClubMissionsPresenter::Know(const List<Ref<IReward>>& rewards) {
  if (!rewards) return;
  for (const auto& reward : *rewards) {
    // The ids only accumulate. CheckSeasonUncollectedRewards uses them to leave out rewards
    // already known.
    if (reward) knownRewards_.insert(reward->Id);
  }
}

Ref<IReward> ClubMissionsPresenter::AreAnyRewardsToCollect(const List<Ref<IReward>>& rewards) {
  const auto missions = GetVeltroContext()->Missions();
  if (!missions || !rewards) return nullptr;
  // Gives the first match in list order. Null means that none is waiting, or that the list or the
  // service is absent.
  const auto waiting = std::ranges::find_if(*rewards, [&](const auto& reward) {
    return missions->IsAvailableToCollect(reward) && !missions->IsCollected(reward);
  });
  return waiting == rewards->end() ? nullptr : *waiting;
}

void ClubMissionsPresenter::CollectOnce(const std::function<Ref<Promise<>>()>& collect,
                                        const std::function<void()>& whenCollected) {
  // Sets the flag and reads its former value in one step. A second tap is ignored until the first
  // collection has succeeded or failed.
  if (std::exchange(isCollecting_, true)) return;
  // The coins arrive, whether or not the screen is still there.
  const auto wallet = Get<IWalletModel>();
  collect()
      ->Then([wallet] { wallet->ShowNewCoins(); })
      ->Then(this,
             [this, whenCollected] {
               // The flag is cleared before whenCollected, which may therefore start the next
               // collection. The refresh is only started here and not waited for.
               isCollecting_ = false;
               GetVeltroContext()->Missions()->RefreshUncollectedRewards();
               whenCollected();
             })
      ->Fail(this, [this](const Failure&) {
        isCollecting_ = false;
        Get<IApplicationModel>()->EnableUI();
        ThrowErrorAndRestart(Error::InvalidBonus);
      });
}

void ClubMissionsPresenter::CollectReward(const Ref<IReward>& reward, const Row& row) {
  // The first lambda may capture by reference, since CollectOnce calls it before returning. The
  // second runs later and needs its own copy of the row.
  CollectOnce([&] { return GetVeltroContext()->Missions()->CollectReward(reward); },
              [this, row] { MissionRewardCollected.Raise(row); });
}

bool ClubMissionsPresenter::CheckSeasonUncollectedRewards() {
  seasonUncollectedRewards_.clear();
  const auto missions = GetVeltroContext()->Missions();
  if (!missions) return false;
  // Works on a copy, because adding to knownRewards_ itself would make the next check find
  // nothing. The insertion also drops duplicates: with 4 known and 4, 7, 7 uncollected, a single 7
  // is kept.
  std::set<std::int32_t> listed = knownRewards_;
  for (const auto& reward : missions->UncollectedRewards()) {
    if (reward && listed.insert(reward->Id).second) seasonUncollectedRewards_.push_back(reward);
  }
  return !seasonUncollectedRewards_.empty();
}

std::int64_t ClubMissionsPresenter::AmountSeasonUncollectedRewards() const {
  std::int64_t coins = 0;
  for (const auto& reward : seasonUncollectedRewards_) coins += CoinsOf(reward);
  return coins;
}

void ClubMissionsPresenter::CollectSeasonUncollectedRewards() {
  // Also the outcome when no check has been made yet, as only CheckSeasonUncollectedRewards fills
  // the list.
  if (seasonUncollectedRewards_.empty()) return;
  CollectOnce([&] { return Collect(MakeList(seasonUncollectedRewards_)); },
              [this] { SeasonRewardsCollected.Raise(); });
}

}  // namespace Veltro
