#pragma once

#include <map>

#include "app/ingame/jackpots/IJackpotsService.h"
#include "app/ingame/jackpots/JackpotGameDecorator.h"
#include "app/ingame/jackpots/JackpotTierDecorator.h"
#include "lumen/motion/Tween.h"

namespace Veltro {

// What players see of the jackpots. After each update all values count up to the new ones together.
class JackpotStore final : public Tracked {
 public:
  explicit JackpotStore(Ref<IJackpotsService> jackpots);
  JackpotStore(const JackpotStore&) = delete;
  JackpotStore& operator=(const JackpotStore&) = delete;

  Event<> JackpotsUpdated;

  void SetTickerInterval(float seconds) { tickerInterval_ = seconds; }
  Ref<IJackpotGameDecorator> TryGetJackpotGame(const GameConfiguration& game);  // none: null

 private:
  using Tiers = IJackpotsService::Tiers;

  Ref<IJackpotTierDecorator> TierOf(const Ref<Jackpots::ITier>& tier);
  void TickJackpotGames(double progress);
  void OnJackpotsUpdated(const Tiers& tiers);
  void OnJackpotGameRemoved(const Ref<const JackpotGame>& game);

  const Ref<IJackpotsService> jackpots_;
  std::map<std::string, Ref<JackpotTierDecorator>> tiers_;  // by hash: games that share a tier share it here
  std::vector<Ref<JackpotGameDecorator>> games_;
  Ref<Lumen::Tween> ticking_;
  float tickerInterval_ = 0;
};

}  // namespace Veltro
