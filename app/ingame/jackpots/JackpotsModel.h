/*
 * Declares the model through which the app reads jackpots, reports the game and bet in play, and
 * collects wins. It owns the store of shown values and remembers the last update and the current
 * bets. StartGame, CurrentBetChanged and StopGame follow the course of a game, as each new bet is
 * judged against the one stored before.
 */
#pragma once

#include "app/ingame/jackpots/IJackpotsModel.h"
#include "app/ingame/jackpots/ITier.h"
#include "app/ingame/jackpots/JackpotStore.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/session/InitData.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class JackpotsModel final : public Model, public virtual IJackpotsModel {
 public:
  float JackpotsLoadDisplayInterval() const override { return displayInterval_; }
  DateTime LastJackpotsUpdateTime() const override { return lastUpdate_; }

  Ref<Promise<>> InitializeJackpots() override;
  Ref<IJackpotGameDecorator> TryGetJackpotGame(const Ref<IGameConfiguration>& game) override;
  void StartGame(const Ref<IGameConfiguration>& game, const Ref<IBetConfiguration>& bet) override;
  void StopGame() override;
  bool CurrentBetChanged(const Ref<IGameConfiguration>& game, const Ref<IBetConfiguration>& bet) override;
  std::vector<Ref<IJackpotTierDecorator>> TryGetInGameJackpotTiers(const Ref<IGameConfiguration>& game,
                                                                   std::int64_t totalBet) override;

  std::vector<std::string> TryGetAssetBundlesForWin(const Ref<IJackpotWin>& win) const override;

  std::vector<Ref<IJackpotWin>> GetJackpotWins(const std::type_info& type) const override;
  Ref<Promise<>> CollectJackpotWins(const std::type_info& type) override;
  void ConsumeJackpotWins(const std::type_info& type) override;
  Ref<Promise<>> CollectAndConsumeJackpotWins(const std::type_info& type) override;

 private:
  void Initialize() override;
  void Reset() override;

  void CreateStore();
  void OnInitData(const Ref<IInitData>& session);
  // Only passes the win on; nothing is kept here.
  void OnJackpotWin(const Ref<const JackpotsWinData>& win) { JackpotWin.Raise(win); }
  void OnJackpotsUpdated();
  void NotifyOtherPlayJackpotWin(const WinInfoNotification& win);
  void NotifyJackpotQualificationChanged(const Ref<IJackpotGameDecorator>& jackpot,
                                         const Ref<IGameConfiguration>& game) const;

  // Both are none in a build without jackpots.
  Ref<IJackpotsService> jackpots_;
  // Replaced on Reset. Decorators taken from the earlier store are not known to the new one, so
  // they have to be asked for again.
  std::unique_ptr<JackpotStore> store_;

  // In seconds: the update interval plus an allowance for late answers, and 0 until the first
  // session data.
  float displayInterval_ = 0;
  DateTime lastUpdate_;
  // NoBet also says that no game is played, which InitializeJackpots reads from the total bet.
  std::int64_t currentLineBet_ = Jackpots::NoBet;
  std::int64_t currentTotalBet_ = Jackpots::NoBet;
};

}  // namespace Veltro
