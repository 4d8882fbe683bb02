/*
 * Declares the one object through which PavexModel reaches the rest of the app, so that it needn't
 * know most of the app's models itself. Requests are forwarded in the .cpp file, while balance and
 * jackpot news arrive in the private handlers and are repeated to the bridge's own listeners.
 * Initialize has to run before any of that news can flow.
 */
#pragma once

#include "framework/mvp/Model.h"
#include "games/kit/host/IPavexFrameworkBridge.h"

namespace Veltro {

// Which of the wallet's two balances the bridge follows. A new enumerator needs its case in
// FollowedBalance(), which otherwise throws.
enum class BalanceToUse : std::int32_t { Server, Display };

class PavexFrameworkBridge final : public Model, public virtual IPavexFrameworkBridge {
 public:
  explicit PavexFrameworkBridge(BalanceToUse balance = BalanceToUse::Server) : balanceToUse_(balance) {}

  void Initialize() override;

  Ref<Promise<>> PlaceBet(const Ref<IRoundStartedPayload>& round) override;
  Answer<JackpotsWinData> TriggerJackpot(const Ref<IJackpotTriggeredPayload>& jackpot) override;
  Ref<Promise<>> CollectJackpot(const Ref<ICollectJackpotWinPayload>& win) override;
  Ref<Promise<>> SettleBet(const Ref<IRoundEndedPayload>& round) override;
  Ref<Promise<>> FeatureTotalWinChanged(const Ref<IFeatureTotalWinChangedPayload>& win) override;
  void EndGame() override;

  void ClearRecoveryData(const RecoveryAssetConfiguration& files,
                         const Text& persistentDataFilename) override;
  void SendRecoveryDataToServer(const Ref<IGameConfiguration>& game,
                                const RecoveryAssetConfiguration& files) override;

  void LogGameWrapperLoadingCompleted(std::int32_t gameId) override;
  void LogPavexRecoveryStatus(std::int32_t status) override;

  Ref<const Configuration::PavexConfiguration> CreateConfiguration() override;

  // Hands out the bridge's own property, so listeners stay attached to one object whichever wallet
  // balance lies behind it.
  IBindableProperty<std::int64_t>& Balance() override { return balance_; }
  void DecrementDisplayBalance(std::int64_t amount) override;

  Ref<ICommonAsset> DefaultCommonAsset() const override;
  Ref<Promise<>> LoadAsset(const Ref<IGameConfiguration>& game, bool unzip) override;
  Ref<Promise<>> LoadAsset(const Ref<ICommonAsset>& asset, bool unzip) override;
  void DistrustAssets(const Ref<IGameConfiguration>& game) override;

  using IJackpotWins::GetJackpotWins;
  // This override would hide the other GetJackpotWins overloads of IJackpotWins, hence the
  // using-declaration above it.
  std::vector<Ref<IJackpotWin>> GetJackpotWins(const std::type_info& type) const override;
  void StartGame(const Ref<IGameConfiguration>& game, const Ref<IBetConfiguration>& bet) override;
  bool CurrentBetChanged(const Ref<IGameConfiguration>& game, const Ref<IBetConfiguration>& bet) override;
  std::vector<Ref<IJackpotTierDecorator>> TryGetInGameJackpotTiers(const Ref<IGameConfiguration>& game,
                                                                   std::int64_t totalBet) override;

 private:
  IBindableProperty<std::int64_t>& FollowedBalance() const;
  // The sole writer of balance_, which therefore holds the last balance that was reported.
  void OnBalanceChanged(std::int64_t balance) { balance_.SetValue(balance); }
  void OnJackpotsUpdated() { JackpotsUpdated.Raise(); }
  void OnJackpotWin(const Ref<const JackpotsWinData>& wins) { JackpotWin.Raise(wins); }

  // Const, since Initialize subscribes once and a later change would leave the bridge listening to
  // the old balance.
  const BalanceToUse balanceToUse_;
  MutableBindableProperty<std::int64_t> balance_;
};

}  // namespace Veltro
