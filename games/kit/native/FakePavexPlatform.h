#pragma once

#include "base/Ref.h"
#include "games/kit/native/IPavexPlatform.h"

namespace Veltro {

struct PavexEvent;

// An engine without machine: each round loses its wager, and has ended before the call that began it returns.
// All calls are answered with yes, also those that it doesn't know.
class FakePavexPlatform : public IPavexPlatform {
 public:
  Text LumenHandleCall(const std::string& method, const std::string& parameters) override;
  void LumenSetEventCallbackFunction(PavexEventCallback callback) override { callback_ = callback; }
  PavexRenderFunction LumenGetRenderEventFunc() override { return nullptr; }

  // The calls, by their names. Those that do nothing here are for whoever derives from it.
  virtual void SetPaused(const std::string&) {}
  virtual void Spin(const std::string& parameters);
  virtual void StartTouch(const std::string&) {}
  virtual void MoveTouch(const std::string&) {}
  virtual void EndTouch(const std::string&) {}
  virtual void StartGameCoordinateTouch(const std::string&) {}
  virtual void MoveGameCoordinateTouch(const std::string&) {}
  virtual void EndGameCoordinateTouch(const std::string&) {}
  virtual void SetBalance(const std::string&) {}
  virtual void SetMuted(const std::string&) {}
  virtual void SetVolume(const std::string&) {}
  virtual void Trigger(const std::string&) {}
  virtual void SetEnabled(const std::string&) {}
  virtual void JackpotWinAvailable(const std::string&) {}
  virtual void UpdateJackpotLevels(const std::string&) {}
  virtual void IncrementBet(const std::string& parameters);
  virtual void DecrementBet(const std::string& parameters);
  virtual void MaxBet(const std::string& parameters);
  virtual void SetOptionalAssetsAvailable(const std::string&) {}
  virtual void NotifyAutoPlay(const std::string&) {}
  virtual void SetBet(const std::string&) {}
  virtual void DestroyGame(const std::string&) {}
  virtual void ClearRecoveryData(const std::string&) {}
  virtual void RecoverySaved(const std::string&) {}
  virtual void CreateGame(const std::string& parameters);
  virtual void RestartGame(const std::string&) {}
  virtual void UpdateMinBetLevel(const std::string&) {}
  virtual void UpdateMaxBetLevel(const std::string&) {}

  // The signatures of a round's events, which nobody checks.
  std::string CalculateKey(const Text&, std::int64_t, std::int64_t) const { return {}; }
  std::string CalculateKey(const Text&, std::int64_t, std::int64_t, std::int64_t) const { return {}; }

 private:
  bool HasBet() const { return betLevel_ < bets_->size(); }  // not without a game, or beyond its bets
  void SetBetLevel(std::uint32_t level);
  void Raise(const PavexEvent& event, const std::string& values) const;

  PavexEventCallback callback_ = nullptr;
  Text sessionId_;
  std::int64_t roundToken_ = 0;
  List<std::int64_t> bets_ = EmptyList();
  std::uint32_t betLevel_ = 0;  // the place among them
  std::uint32_t minBetLevel_ = 0;
  std::uint32_t maxBetLevel_ = 0;
};

class FakePavexRenderer final : public IPavexRenderer {
 public:
  void Render(PavexRenderFunction, std::int32_t) override {}
};

}  // namespace Veltro
