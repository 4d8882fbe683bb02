/*
 * Gathers what a game's host asks of the lobby's bets, jackpots, wallet, recovery files and
 * packages into one interface, so that the host depends on this alone. Results come back as
 * promises, as a bindable balance or through the two events. Payloads and configurations are only
 * declared ahead, since the interface merely passes them on.
 */
#pragma once

#include "app/ingame/jackpots/IJackpotWins.h"
#include "backend/api/IEbrix.h"
#include "framework/mvp/BindableProperty.h"
#include "games/kit/game/PayloadsFwd.h"
#include "games/packages/IGameAssetsModel.h"

namespace Veltro {

class IBetConfiguration;
class IJackpotTierDecorator;
struct RecoveryAssetConfiguration;
namespace Configuration {
struct PavexConfiguration;
}

// All that the host of a game needs of the lobby. Each call goes to the model that it concerns.
class IPavexFrameworkBridge : public virtual IModel, public IJackpotWins {
 public:
  // To the backend, in this order.
  virtual Ref<Promise<>> PlaceBet(const Ref<IRoundStartedPayload>& round) = 0;
  // The answer carries the data of the win, whereas the promises around it tell only that a step
  // is done or has failed.
  virtual Answer<JackpotsWinData> TriggerJackpot(const Ref<IJackpotTriggeredPayload>& jackpot) = 0;
  virtual Ref<Promise<>> CollectJackpot(const Ref<ICollectJackpotWinPayload>& win) = 0;
  virtual Ref<Promise<>> SettleBet(const Ref<IRoundEndedPayload>& round) = 0;
  virtual Ref<Promise<>> FeatureTotalWinChanged(const Ref<IFeatureTotalWinChangedPayload>& win) = 0;
  // Returns nothing to wait on, unlike the calls above.
  virtual void EndGame() = 0;

  virtual void ClearRecoveryData(const RecoveryAssetConfiguration& files,
                                 const Text& persistentDataFilename) = 0;
  virtual void SendRecoveryDataToServer(const Ref<IGameConfiguration>& game,
                                        const RecoveryAssetConfiguration& files) = 0;

  virtual void LogGameWrapperLoadingCompleted(std::int32_t gameId) = 0;
  virtual void LogPavexRecoveryStatus(std::int32_t status) = 0;

  virtual Ref<const Configuration::PavexConfiguration> CreateConfiguration() = 0;

  // Follows one of the wallet's, from its first change on.
  virtual IBindableProperty<std::int64_t>& Balance() = 0;
  // Gives no result; the wallet's value is read through Balance.
  virtual void DecrementDisplayBalance(std::int64_t amount) = 0;

  virtual Ref<ICommonAsset> DefaultCommonAsset() const = 0;
  virtual Ref<Promise<>> LoadAsset(const Ref<IGameConfiguration>& game, bool unzip) = 0;
  virtual Ref<Promise<>> LoadAsset(const Ref<ICommonAsset>& asset, bool unzip) = 0;
  virtual void DistrustAssets(const Ref<IGameConfiguration>& game) = 0;

  // The events are plain members, so listeners subscribe on the bridge itself and an
  // implementation raises them.
  Event<> JackpotsUpdated;
  Event<Ref<const JackpotsWinData>> JackpotWin;
  virtual void StartGame(const Ref<IGameConfiguration>& game, const Ref<IBetConfiguration>& bet) = 0;
  virtual bool CurrentBetChanged(const Ref<IGameConfiguration>& game, const Ref<IBetConfiguration>& bet) = 0;
  // Takes the total bet, whereas a tier is asked for its scaling factor by line bet; the two must
  // not be mixed up.
  virtual std::vector<Ref<IJackpotTierDecorator>> TryGetInGameJackpotTiers(
      const Ref<IGameConfiguration>& game, std::int64_t totalBet) = 0;
};

}  // namespace Veltro
