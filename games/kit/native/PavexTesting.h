/*
 * Declares a test helper that works through one native channel, which it keeps for its whole life.
 * Queries to the game go through Ask and wait for its answer, while the setters publish and ignore
 * what comes back.
 */
#pragma once

#include "games/kit/native/IPavexNative.h"
#include "games/kit/native/IPavexTesting.h"

namespace Veltro {

// Asks through a game's channel. Throws a JsonException for an answer that can't be read.
class PavexTesting final : public IPavexTesting {
 public:
  // Throws an ArgumentException for null, so the methods use native_ without a check.
  explicit PavexTesting(Ref<IPavexNative> pavexNative);

  std::string PavexVersion() override { return Ask(PavexTestMethod::PavexVersion); }
  std::string GetDeviceName() override { return Ask(PavexTestMethod::GetDeviceName); }
  // The one getter that sends nothing to the game.
  std::string GetDevicePlatform() override { return "android"; }
  std::string GetSystemInfo() override { return Ask(PavexTestMethod::GetSystemInfo); }
  void SetRandomNumbers(std::string_view program, bool clearPrevious) override;
  void SetSeed(double seedOne, double seedTwo, double seedThree) override;
  std::uint32_t GetBetIndex() override;

 private:
  std::string Ask(const PavexTestMethod& method) const;

  const Ref<IPavexNative> native_;
};

}  // namespace Veltro
