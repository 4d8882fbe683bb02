#pragma once

#include "app/ingame/jackpots/IJackpotWins.h"
#include "base/DateTime.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class IBetConfiguration;
class IJackpotGameDecorator;
class IJackpotTierDecorator;
struct GameConfiguration;
struct JackpotsWinData;

// The jackpots that grow with everybody's bets, and the player's wins of them.
class IJackpotsModel : public virtual IModel, public IJackpotWins {
 public:
  Event<> JackpotsUpdated;
  Event<Ref<const JackpotsWinData>> JackpotWin;

  virtual float JackpotsLoadDisplayInterval() const = 0;  // seconds from one update to the next
  virtual DateTime LastJackpotsUpdateTime() const = 0;    // local

  virtual Ref<Promise<>> InitializeJackpots() = 0;  // asks for the first values
  // None when the game has no jackpots.
  virtual Ref<IJackpotGameDecorator> TryGetJackpotGame(const Ref<const GameConfiguration>& game) = 0;

  // Which game is played decides whose jackpots are updated.
  virtual void StartGame(const Ref<const GameConfiguration>& game, const Ref<IBetConfiguration>& bet) = 0;
  virtual void StopGame() = 0;
  // Tells whether the game has other jackpots with this bet than with the one before.
  virtual bool CurrentBetChanged(const Ref<const GameConfiguration>& game,
                                 const Ref<IBetConfiguration>& bet) = 0;
  // Those that the game itself shows. Empty when there are none.
  virtual std::vector<Ref<IJackpotTierDecorator>> TryGetInGameJackpotTiers(
      const Ref<const GameConfiguration>& game, std::int64_t totalBet) = 0;

  // Paths of the pictures for a win on the wheel. Empty when there are none.
  virtual std::vector<std::string> TryGetAssetBundlesForWin(const Ref<IJackpotWin>& win) const = 0;

  // All wins of a kind, named like CollectJackpotWins<IJackpotSingleWin>(). Collecting has the backend pay
  // them, one after the other up to the first that fails. Consuming forgets them here.
  template <class T>
  std::int64_t GetJackpotWinsTotal() const {
    std::int64_t total = 0;
    for (const auto& win : GetJackpotWins<T>()) total += win->Value;
    return total;
  }
  template <class T>
  Ref<Promise<>> CollectJackpotWins() {
    return CollectJackpotWins(typeid(T));
  }
  template <class T>
  void ConsumeJackpotWins() {
    ConsumeJackpotWins(typeid(T));
  }
  // Forgets them whether the collection succeeds or fails, just before the promise's later listeners hear.
  template <class T>
  Ref<Promise<>> CollectAndConsumeJackpotWins() {
    return CollectAndConsumeJackpotWins(typeid(T));
  }

  using IJackpotWins::GetJackpotWins;
  virtual Ref<Promise<>> CollectJackpotWins(const std::type_info& type) = 0;
  virtual void ConsumeJackpotWins(const std::type_info& type) = 0;
  virtual Ref<Promise<>> CollectAndConsumeJackpotWins(const std::type_info& type) = 0;
};

}  // namespace Veltro
