#pragma once

#include "app/competitions/ILeaguesModel.h"
#include "app/economy/IBonusModel.h"
#include "app/liveops/ILiveOpsItem.h"
#include "app/popups/HandlersPresenter.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/games/GameTypes.h"
#include "contracts/store/Payments.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

class INotificationsModel;
class IPallowApplicationModel;

// What may wait for the player each time she comes to the lobby. Its buttons can be used once nothing does.
//
// It has no view: the lobby's template names it. Each of its triggers needs a way out of the lobby, and back.
class LobbyHandlersPresenter final : public HandlersPresenter, public IStateComponentWithStartState {
 public:
  Trigger<Ref<IDailyWheelBonuses>> DailyWheelBonuses;
  Trigger<Ref<ISocialConnectBonus>> SocialConnectBonus;
  Trigger<GameCategory> SwitchCategory;
  Trigger<> PaymentsResumption;
  Trigger<Ref<IManualBonus>> ManualBonus;
  Trigger<> Tutorial;
  Trigger<ILeaguesModel::Rewards> LeagueRewards;
  Trigger<ILeaguesModel::Rewards> TournamentRewards;
  Trigger<> UserRemovedFromClub;
  Trigger<Ref<ILiveOpsItem>> LiveOpsItem;
  Trigger<List<Ref<IPaymentTransaction>>> AdRewards;

  void Initialize() override;
  void OnStartState() override;
  void OnExitState() override;

 private:
  void RegisterHandlers() override;
  void PlayLobbyMusic();
  void ShowLiveOpsEndLocation(const Ref<ILiveOpsEndLocation>& endLocation);

  Lumen::Handle<IPallowApplicationModel> applicationModel_;
  Lumen::Handle<INotificationsModel> notificationsModel_;
};

}  // namespace Veltro
