/*
 * Gives a jackpots model in which every question shown gets an empty or zero answer and every
 * command does nothing. A test derives from it and overrides just the methods that its subject
 * calls. The virtual base lets such a class join other classes that share the interface virtually
 * without getting it twice.
 */
#pragma once

#include "app/ingame/jackpots/IJackpotsModel.h"

namespace Veltro {

// For test models that only some questions concern.
class TestJackpotsModel : public virtual IJackpotsModel {
 public:
  float JackpotsLoadDisplayInterval() const override { return 0; }
  DateTime LastJackpotsUpdateTime() const override { return {}; }
  // The methods that return promises give null here, not a fulfilled promise. A test whose subject
  // waits for one must override the method.
  Ref<Promise<>> InitializeJackpots() override { return nullptr; }
  Ref<IJackpotGameDecorator> TryGetJackpotGame(const Ref<const GameConfiguration>&) override {
    return nullptr;
  }
  void StartGame(const Ref<const GameConfiguration>&, const Ref<IBetConfiguration>&) override {}
  void StopGame() override {}
  bool CurrentBetChanged(const Ref<const GameConfiguration>&, const Ref<IBetConfiguration>&) override {
    return false;
  }
  std::vector<Ref<IJackpotTierDecorator>> TryGetInGameJackpotTiers(const Ref<const GameConfiguration>&,
                                                                   std::int64_t) override {
    return {};
  }
  std::vector<Ref<IJackpotWin>> GetJackpotWins(const std::type_info&) const override { return {}; }
  std::vector<std::string> TryGetAssetBundlesForWin(const Ref<IJackpotWin>&) const override { return {}; }
  Ref<Promise<>> CollectJackpotWins(const std::type_info&) override { return nullptr; }
  void ConsumeJackpotWins(const std::type_info&) override {}
  Ref<Promise<>> CollectAndConsumeJackpotWins(const std::type_info&) override { return nullptr; }
};

}  // namespace Veltro
