/*
 * Passes what a game's host needs on to the app's models for the wallet, jackpots, game server,
 * assets, recovery and analytics. Calls go out through a model that is looked up anew with Get,
 * and its answer or promise is returned unchanged, so callers deal with failures themselves. News
 * comes the other way: Initialize subscribes to one balance and to the jackpot events, and the
 * handlers repeat them through the bridge's own property and events.
 */
#include "games/kit/host/PavexFrameworkBridge.h"

#include "app/economy/IWalletModel.h"
#include "app/ingame/jackpots/IJackpotTierDecorator.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "games/catalogue/IGameConfigurationModel.h"
#include "games/kit/server/IGameServerModel.h"
#include "games/packages/IRecoveryAssetService.h"

namespace Veltro {

using Framework::Analytics::IAnalyticsModel;

// Nothing else feeds balance_ or raises the bridge's jackpot events, so until this has run its
// listeners hear nothing. The wallet and jackpots models must be available by then.
void PavexFrameworkBridge::Initialize() {
  FollowedBalance().OnChange.Add(this, &PavexFrameworkBridge::OnBalanceChanged);
  const auto jackpots = Get<IJackpotsModel>();
  jackpots->JackpotsUpdated.Add(this, &PavexFrameworkBridge::OnJackpotsUpdated);
  jackpots->JackpotWin.Add(this, &PavexFrameworkBridge::OnJackpotWin);
}

// Picks the wallet property that Balance() mirrors. The choice is made at construction, and
// Initialize subscribes to the result once.
IBindableProperty<std::int64_t>& PavexFrameworkBridge::FollowedBalance() const {
  switch (balanceToUse_) {
    case BalanceToUse::Server:
      return Get<IWalletModel>()->ServerBalance();
    case BalanceToUse::Display:
      return Get<IWalletModel>()->DisplayBalance();
  }
  // Reached only with a number that names neither enumerator, for instance one cast from a
  // setting. There is no default case, so a compiler can warn when an enumerator is added but not
  // handled above.
  throw ArgumentException("balanceToUse");
}

// ---- Rounds

Ref<Promise<>> PavexFrameworkBridge::PlaceBet(const Ref<IRoundStartedPayload>& round) {
  return Get<IGameServerModel>()->PlaceBet(round, false);
}
Answer<JackpotsWinData> PavexFrameworkBridge::TriggerJackpot(const Ref<IJackpotTriggeredPayload>& jackpot) {
  // The wins come as the answer to this call, apart from the JackpotWin event that Initialize
  // listens to.
  return Get<IGameServerModel>()->TriggerJackpot(jackpot);
}
Ref<Promise<>> PavexFrameworkBridge::CollectJackpot(const Ref<ICollectJackpotWinPayload>& win) {
  return Get<IGameServerModel>()->CollectJackpot(win);
}
Ref<Promise<>> PavexFrameworkBridge::SettleBet(const Ref<IRoundEndedPayload>& round) {
  return Get<IGameServerModel>()->SettleBet(round);
}
Ref<Promise<>> PavexFrameworkBridge::FeatureTotalWinChanged(const Ref<IFeatureTotalWinChangedPayload>& win) {
  return Get<IGameServerModel>()->FeatureTotalWinChanged(win);
}
void PavexFrameworkBridge::EndGame() { Get<IGameServerModel>()->EndGame(); }

void PavexFrameworkBridge::DecrementDisplayBalance(std::int64_t amount) {
  // Leaves balance_ alone: that changes when the followed property reports a change, whichever of
  // the two it is.
  Get<IWalletModel>()->DecrementDisplayBalance(amount);
}

// ---- Starting and recovering

Ref<const Configuration::PavexConfiguration> PavexFrameworkBridge::CreateConfiguration() {
  return Get<IGameConfigurationModel>()->CreateConfiguration();
}

Ref<ICommonAsset> PavexFrameworkBridge::DefaultCommonAsset() const {
  return Get<IGameAssetsModel>()->DefaultCommonAsset();
}
Ref<Promise<>> PavexFrameworkBridge::LoadAsset(const Ref<IGameConfiguration>& game, bool unzip) {
  return Get<IGameAssetsModel>()->LoadAsset(game, unzip);
}
Ref<Promise<>> PavexFrameworkBridge::LoadAsset(const Ref<ICommonAsset>& asset, bool unzip) {
  return Get<IGameAssetsModel>()->LoadAsset(asset, unzip);
}
void PavexFrameworkBridge::DistrustAssets(const Ref<IGameConfiguration>& game) {
  Get<IGameAssetsModel>()->DistrustAssets(game);
}

void PavexFrameworkBridge::ClearRecoveryData(const RecoveryAssetConfiguration& files,
                                             const Text& persistentDataFilename) {
  // The file name is the caller's to supply, because the bridge doesn't know which game is being
  // played.
  Get<IRecoveryAssetService>()->ClearRecoveryData(files, persistentDataFilename);
}
void PavexFrameworkBridge::SendRecoveryDataToServer(const Ref<IGameConfiguration>& game,
                                                    const RecoveryAssetConfiguration& files) {
  Get<IRecoveryAssetService>()->SendRecoveryDataToServer(game, files);
}

void PavexFrameworkBridge::LogGameWrapperLoadingCompleted(std::int32_t gameId) {
  Get<IAnalyticsModel>()->LogGameWrapperLoadingCompleted(gameId);
}
void PavexFrameworkBridge::LogPavexRecoveryStatus(std::int32_t status) {
  Get<IAnalyticsModel>()->LogPavexRecoveryStatus(status);
}

// ---- Jackpots

std::vector<Ref<IJackpotWin>> PavexFrameworkBridge::GetJackpotWins(const std::type_info& type) const {
  return Get<IJackpotsModel>()->GetJackpotWins(type);
}
void PavexFrameworkBridge::StartGame(const Ref<IGameConfiguration>& game, const Ref<IBetConfiguration>& bet) {
  Get<IJackpotsModel>()->StartGame(game, bet);
}
bool PavexFrameworkBridge::CurrentBetChanged(const Ref<IGameConfiguration>& game,
                                             const Ref<IBetConfiguration>& bet) {
  // PavexModel goes by this answer: on true it sets the game's jackpots anew, on false it just
  // updates them.
  return Get<IJackpotsModel>()->CurrentBetChanged(game, bet);
}
std::vector<Ref<IJackpotTierDecorator>> PavexFrameworkBridge::TryGetInGameJackpotTiers(
    const Ref<IGameConfiguration>& game, std::int64_t totalBet) {
  // An empty list is a normal answer, which PavexModel takes to mean that there is nothing to show
  // for this bet.
  return Get<IJackpotsModel>()->TryGetInGameJackpotTiers(game, totalBet);
}

}  // namespace Veltro
