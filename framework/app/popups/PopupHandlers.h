#pragma once

#include <array>

#include "app/competitions/ILeaguesModel.h"
#include "app/economy/IBonusModel.h"
#include "app/liveops/ILiveOpsItem.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/jackpots/JackpotWin.h"
#include "contracts/store/Payments.h"
#include "framework/app/popups/BaseHandler.h"

namespace Veltro {

// Does something on the way, and never takes the turn.
class ActionHandler final : public BaseHandlerOf<> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;
};

class TutorialHandler final : public BaseHandlerOf<> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;
};

// A purchase has been broken off.
class PaymentsResumptionHandler final : public BaseHandlerOf<> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;
};

// The game has to start anew.
class FastReloadHandler final : public BaseHandlerOf<> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;
};

class DailyWheelBonusesHandler final : public BaseHandlerOf<Ref<IDailyWheelBonuses>> {
 public:
  static constexpr std::array DailyWheelBonusTypes{BonusType::SpinWheelBonus, BonusType::DailyReturnBonus,
                                                   BonusType::FriendsBonus, BonusType::CashbackBonus};

  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;
};

class SocialConnectBonusHandler final : public BaseHandlerOf<Ref<ISocialConnectBonus>> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;
};

// Shows a bonus that arrives at once, unless a game plays by itself. One that is always active doesn't wait
// for that either.
class ManualBonusHandler final : public BaseHandlerOf<Ref<IManualBonus>> {
 public:
  ManualBonusHandler(Listener<Ref<IManualBonus>> callback, bool alwaysActive)
      : BaseHandlerOf(std::move(callback)), alwaysActive_(alwaysActive) {}
  void Initialize() override;
  bool Handle() override;

 private:
  void WhenReceived(const Ref<IManualBonus>& bonus);
  bool Offer(const Ref<IManualBonus>& bonus) const;

  bool alwaysActive_;
};

// Of the next three, one that is always active shows its news when they arrive. Others wait to be asked.

class LeagueRewardsHandler final : public BaseHandlerOf<ILeaguesModel::Rewards> {
 public:
  LeagueRewardsHandler(Listener<ILeaguesModel::Rewards> callback, bool alwaysActive)
      : BaseHandlerOf(std::move(callback)), alwaysActive_(alwaysActive) {}
  void Initialize() override;
  bool Handle() override;

 private:
  bool alwaysActive_;
};

class UserRemovedFromClubHandler final : public BaseHandlerOf<> {
 public:
  UserRemovedFromClubHandler(Listener<> callback, bool alwaysActive)
      : BaseHandlerOf(std::move(callback)), alwaysActive_(alwaysActive) {}
  void Initialize() override;
  bool Handle() override;

 private:
  void WhenNotified();

  bool alwaysActive_;
};

class AdRewardsHandler final : public BaseHandlerOf<List<Ref<IPaymentTransaction>>> {
 public:
  AdRewardsHandler(Listener<List<Ref<IPaymentTransaction>>> callback, bool alwaysActive)
      : BaseHandlerOf(std::move(callback)), alwaysActive_(alwaysActive) {}
  void Initialize() override;
  bool Handle() override;

 private:
  void WhenRewarded(const List<Ref<IPaymentTransaction>>& transactions);

  bool alwaysActive_;
  List<Ref<IPaymentTransaction>> pending_;
};

class TournamentRewardsHandler final : public BaseHandlerOf<ILeaguesModel::Rewards> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;
};

// Shows an item that becomes pending at once, unless a round is being played.
class LiveOpsHandler final : public BaseHandlerOf<Ref<ILiveOpsItem>> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  void Initialize() override;
  bool Handle() override;

 private:
  void WhenPending();
};

class SingleJackpotWinHandler final : public BaseHandlerOf<> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;
};

class MultiTierJackpotWinHandler final : public BaseHandlerOf<Ref<IJackpotMultiTierWin>> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;
};

// Adds what a jackpot's wheel has won to the displayed balance, and never takes the turn.
class MultiTierJackpotPendingBalanceUpdateHandler final : public BaseHandler {
 public:
  bool Handle() override;
};

}  // namespace Veltro
