#pragma once

#include "app/competitions/ILeaguesModel.h"
#include "app/liveops/ILiveOpsItem.h"
#include "app/popups/HandlersPresenter.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/jackpots/JackpotWin.h"
#include "contracts/store/Payments.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

class INotificationsModel;
class IPavexModel;

// What may interrupt a game, between its rounds and one thing at a time. Each popup leads back to the game,
// which then asks again.
//
// It has no view: the game's template names it, before anything that listens to notifications. They would be
// lost if these began to flow any later.
class GameHandlersPresenter final : public HandlersPresenter, public IStateComponentWithStartState {
 public:
  Trigger<> Close;  // leaves the game
  Trigger<> SingleJackpotWin;
  Trigger<Ref<IJackpotMultiTierWin>> MultiTierJackpotWin;
  Trigger<> LevelUp;
  Trigger<> FastReload;
  Trigger<Ref<IManualBonus>> ManualBonus;
  Trigger<ILeaguesModel::Rewards> TournamentRewards;
  Trigger<> UserRemovedFromClub;
  Trigger<Ref<ILiveOpsItem>> LiveOpsItem;
  Trigger<List<Ref<IPaymentTransaction>>> AdRewards;
  Trigger<ILeaguesModel::Rewards> LeagueRewards;

  void Initialize() override;
  void OnEnterState() override;
  void OnStartState() override;
  void OnExitState() override;

 private:
  void RegisterHandlers() override;
  void OnPlayEnded();
  void LeaveForEndLocation();

  Lumen::Handle<IPavexModel> pavexModel_;
  Lumen::Handle<INotificationsModel> notificationsModel_;
};

}  // namespace Veltro
