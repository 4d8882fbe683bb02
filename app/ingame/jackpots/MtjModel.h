/*
 * Declares the model of the prize wheel, which keeps its state between the views that show it. A
 * wheel lasts from StartMtj to EndMtj, and the prizes are taken in between with RewardCurrentWin.
 * The pending balance mark outlives the wheel, until PendingBalanceUpdated clears it.
 */
#pragma once

#include <deque>

#include "app/ingame/IMtjModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class MtjModel final : public Model, public virtual IMtjModel {
 public:
  const std::vector<Ref<IMultiTierSegment>>& Segments() const override { return segments_; }
  std::int64_t TotalWinnings() const override { return totalWinnings_; }
  std::int32_t PlaysRemaining() const override { return playsRemaining_; }
  Ref<IGameSession> CurrentGameSession() const override { return currentGameSession_; }
  bool PendingBalanceUpdate() const override { return pendingBalanceUpdate_; }
  const std::vector<std::string>& AssetBundles() const override { return assetBundles_; }

  void StartMtj(const Ref<IJackpotMultiTierWin>& win, std::vector<std::string> assetBundles) override;
  void EndMtj() override;
  Ref<IMultiTierSegment> RewardCurrentWin() override;
  Ref<IMultiTierSegment> TryGetCurrentWin() const override;
  Ref<IPossibleTierWin> GetJackpotTierWin(MultiTierType type) const override;

  void SaveCurrentGameSession() override;
  void PendingBalanceUpdated() override { pendingBalanceUpdate_ = false; }
  // Kept once the backend has confirmed the wins, and failed if it refuses. Null before the first
  // wheel.
  Ref<Promise<>> CollectedPromise() const override { return collected_; }

 private:
  void Reset() override;

  void CreateSegments();

  Ref<IJackpotMultiTierWin> win_;  // none while there is no wheel
  std::vector<Ref<IMultiTierSegment>> segments_;
  // Coins in wheel order, then the won tier if there is one.
  std::deque<Ref<IMultiTierSegment>> wins_;  // that are still to come
  std::int64_t totalWinnings_ = 0;
  std::int32_t playsRemaining_ = 0;
  // Left in place by EndMtj and replaced by the next wheel.
  std::vector<std::string> assetBundles_;
  bool pendingBalanceUpdate_ = false;
  Ref<Promise<>> collected_;
  // The session as it was at the last SaveCurrentGameSession. Ending a wheel doesn't clear it.
  Ref<IGameSession> currentGameSession_;
};

}  // namespace Veltro
