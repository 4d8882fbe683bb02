/*
 * Feeds backend data from the router into a MissionsManager and passes the manager's events on to
 * the service's own listeners. The manager keeps the resulting state. A completed mission or
 * objective, or an answer with missions, leads to a shared request for uncollected rewards.
 * Collecting goes to the backend first and changes the manager once the call has succeeded.
 */
#include "app/competitions/missions/MissionsService.h"

#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/SamePlayer.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"

namespace Veltro {

MissionsService::MissionsService(Ref<MissionsManager> model, Ref<IEbrixService> ebrix,
                                 Ref<IDataRouterService> router, Ref<IUpdateController> controller,
                                 Ref<INetworkReachability> reachability,
                                 Ref<Integration::Faye::IFayeService> pushes, Ref<IUserService> user)
    : PeriodicUpdater(std::move(controller), std::move(reachability), std::move(pushes)),
      model_(std::move(model)),
      ebrix_(std::move(ebrix)),
      router_(std::move(router)),
      user_(std::move(user)) {
  // What the manager holds for the last player is dropped here, before data of the next one comes
  // in.
  user_->UserChanged.Add(this, [this](const Ref<IPlayer>&) { model_->DoReset(); });
  SubscribeToData();
  model_->MissionOrObjectiveCompleted.Add(this, [this] { RefreshUncollectedRewards(); });
  PassOnEvents();
}

void MissionsService::SubscribeToData() {
  router_->Subscribe<IInitData>(this, [this](const Ref<IInitData>& session) {
    if (session->Settings) model_->Update(session->Settings->MissionsConfiguration);
  });
  router_->Subscribe<IGamesConfiguration>(
      this, [this](const Ref<IGamesConfiguration>& games) { model_->Update(games); });
  router_->Subscribe<IMissionsData>(
      this, [this](const Ref<IMissionsData>& data) { model_->Update(data->Missions); });
  router_->Subscribe<IQuestsData>(this,
                                  [this](const Ref<IQuestsData>& data) { model_->Update(data->Quests); });
  router_->Subscribe<IMissionProgressPush>(this, [this](const Ref<IMissionProgressPush>& push) {
    // The player goes out first, so that whoever hears of a reward in the push already has the
    // balance that came with it.
    if (push->User) router_->Publish<IPlayer>(push->User);
    model_->Update(push);
  });
  router_->Subscribe<Sequence<IUncollectedReward>>(
      this, [this](const List<Ref<IUncollectedReward>>& records) { model_->Update(records); });
}

void MissionsService::PassOnEvents() {
  model_->TimeFrameUpdated.Add(this, [this](TimeSpan timeFrame) {
    // Set before the event goes on, so listeners hear of a period the updater already has.
    SetPeriod(timeFrame);
    TimeFrameUpdated.Raise(timeFrame);
  });
  model_->Updated.Add(this, [this] { Updated.Raise(); });
  model_->RewardsUnlocked.Add(this, [this](const auto& rewards) { RewardsUnlocked.Raise(rewards); });
  model_->RewardsUpdated.Add(this, [this] { RewardsUpdated.Raise(); });
}

Answer<MissionsData> MissionsService::UpdateOnce(std::optional<std::int32_t> gameId) {
  const auto missions = InTurn([ebrix = ebrix_, gameId] { return ebrix->GetMissions(gameId); });
  // The caller's promise settles on the missions alone; the rewards are asked for afterwards, and
  // a failure there doesn't reach it.
  missions->Then(this, [this](const Ref<IMissionsData>&) { RefreshUncollectedRewards(); });
  return missions;
}

Ref<Promise<>> MissionsService::RefreshUncollectedRewards() {
  // Callers that come while a request is open share its promise, so two objectives completed in
  // one push make one call.
  if (refresh_) return refresh_;
  // The local copy is what gets returned, as Finally may clear the member before this method ends.
  const auto refresh = refresh_ = MakeRef<Promise<>>();
  const auto request = MakeRef<GameUpdateRequest>();
  request->UncollectedRewards = true;
  Follow(InTurn([ebrix = ebrix_, request] { return ebrix->GameUpdateCall(request); }), refresh,
         [](const Ref<IGameUpdate>&) {});
  refresh->Finally(this, [this] { refresh_ = nullptr; });  // at once if the call couldn't be made
  return refresh;
}

Ref<Promise<>> MissionsService::CollectReward(const Ref<IReward>& reward) {
  return CollectRewards(MakeList<Ref<IReward>>({reward}));
}

// Without ids the backend still says whether it takes the call.
Ref<Promise<>> MissionsService::CollectRewards(const List<Ref<IReward>>& rewards) {
  const auto ids = MakeList(model_->RecordsToCollect(rewards));
  // Marks the ids that were sent, not those held when the answer comes: if 1 and 2 were sent and
  // record 3 arrives meanwhile, 3 stays open. WhileSamePlayer keeps a late answer away from the
  // next player's rewards.
  const auto take = [model = model_, ids](const Ref<IRewardsCollectedData>&) { model->Collect(*ids); };
  return Following<>(ebrix_->CollectRewards(ids), WhileSamePlayer(user_, take));
}

Ref<BasePromise> MissionsService::CallDelegate() { return ebrix_->GetMissions({}); }

}  // namespace Veltro
