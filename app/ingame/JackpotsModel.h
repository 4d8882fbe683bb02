/*
 * Answers questions about jackpots with nothing: no tiers, no wins, a zero interval and a default
 * time, and games that start, stop or change their bet leave no trace.
 */
#pragma once

#include "app/ingame/IJackpotTierDecorator.h"
#include "app/ingame/IJackpotsModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Knows no jackpots yet.
class JackpotsModel final : public Model, public virtual IJackpotsModel {
 public:
  float JackpotsLoadDisplayInterval() const override { return 0; }
  DateTime LastJackpotsUpdateTime() const override { return {}; }

  void StartGame(const Ref<const GameConfiguration>&, const Ref<IBetConfiguration>&) override {}
  void StopGame() override {}
  bool CurrentBetChanged(const Ref<const GameConfiguration>&, const Ref<IBetConfiguration>&) override {
    return false;
  }
  // Gives an empty list, so a caller's loop over the tiers doesn't run, whatever game it asks for.
  std::vector<Ref<IJackpotTierDecorator>> TryGetInGameJackpotTiers(const Ref<const GameConfiguration>&,
                                                                   std::int64_t) override {
    return {};
  }

  std::vector<Ref<IJackpotWin>> GetJackpotWins(const std::type_info&) const override { return {}; }
};

}  // namespace Veltro
