#pragma once

#include <array>

#include "app/competitions/ILeaguesModel.h"
#include "app/economy/IBonusModel.h"
#include "app/liveops/ILiveOpsItem.h"
#include "app/popups/BaseHandler.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/jackpots/JackpotWin.h"
#include "contracts/store/Payments.h"

namespace Veltro {

class IIronSourceService;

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

// A purchase has been broken off. The platform's store may tell of it only after the lobby has come, and the
// shop that finishes it may still be loading then.
class PaymentsResumptionHandler final : public BaseHandlerOf<> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  void Initialize() override;
  bool Handle() override;

 private:
  bool waitsForShop_ = false;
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

// One whose news can arrive at any time. Most wait to be asked for them, unless they are always active.
template <class... Found>
class NewsHandlerOf : public BaseHandlerOf<Found...> {
 public:
  NewsHandlerOf(Listener<Found...> callback, bool alwaysActive)
      : BaseHandlerOf<Found...>(std::move(callback)), alwaysActive_(alwaysActive) {}

 protected:
  bool IsAlwaysActive() const { return alwaysActive_; }

 private:
  const bool alwaysActive_;
};

// Shows a bonus that arrives at once, unless a game plays by itself. One that is always active doesn't wait
// for that either.
class ManualBonusHandler final : public NewsHandlerOf<Ref<IManualBonus>> {
 public:
  using NewsHandlerOf::NewsHandlerOf;
  void Initialize() override;
  bool Handle() override;

 private:
  void WhenReceived(const Ref<IManualBonus>& bonus);
  bool Offer(const Ref<IManualBonus>& bonus) const;
};

class LeagueRewardsHandler final : public NewsHandlerOf<ILeaguesModel::Rewards> {
 public:
  using NewsHandlerOf::NewsHandlerOf;
  void Initialize() override;
  bool Handle() override;
};

class UserRemovedFromClubHandler final : public NewsHandlerOf<> {
 public:
  using NewsHandlerOf::NewsHandlerOf;
  void Initialize() override;
  bool Handle() override;

 private:
  void WhenNotified();
};

// Until it has its turn, the service keeps them: another handler may end it before that.
class AdRewardsHandler final : public NewsHandlerOf<List<Ref<IPaymentTransaction>>> {
 public:
  using NewsHandlerOf::NewsHandlerOf;
  void Initialize() override;
  bool Handle() override;

 private:
  Ref<IIronSourceService> adverts_;  // may be none
};

class TournamentRewardsHandler final : public NewsHandlerOf<ILeaguesModel::Rewards> {
 public:
  explicit TournamentRewardsHandler(Listener<ILeaguesModel::Rewards> callback, bool alwaysActive = false)
      : NewsHandlerOf(std::move(callback), alwaysActive) {}
  void Initialize() override;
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
