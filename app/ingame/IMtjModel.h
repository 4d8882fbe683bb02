#pragma once

#include "contracts/jackpots/JackpotWin.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class IGameSession;

enum class WheelSegmentType : std::int32_t { Coins, Jackpot, AllocatedItem, Multiplier };

// A segment of the wheel: an MtjCoinSegment or an MtjTierSegment.
struct MultiTierSegment {
  MultiTierSegment(WheelSegmentType type, std::int64_t value, std::int32_t wheelPosition)
      : Type(type), Value(value), WheelPosition(wheelPosition) {}
  virtual ~MultiTierSegment() = default;

  WheelSegmentType Type;
  std::int64_t Value;  // coins; 0 if the backend hasn't told them
  std::int32_t WheelPosition;
};
using IMultiTierSegment = const MultiTierSegment;

struct MtjCoinSegment final : MultiTierSegment {
  MtjCoinSegment(const Ref<IPossibleFixedWin>& fixedWin, std::int32_t assetIndex, std::int32_t wheelPosition)
      : MultiTierSegment(WheelSegmentType::Coins, fixedWin->Value, wheelPosition),
        AssetIndex(assetIndex),
        FixedWin(fixedWin) {}

  std::int32_t AssetIndex;  // 0 to 11, in the order of the wheel
  Ref<IPossibleFixedWin> FixedWin;
};

struct MtjTierSegment final : MultiTierSegment {
  MtjTierSegment(const Ref<IPossibleTierWin>& tierWin, std::int32_t wheelPosition)
      : MultiTierSegment(WheelSegmentType::Jackpot, tierWin->Value, wheelPosition),
        TierWin(tierWin),
        IsQualified(tierWin->IsQualified) {}

  Ref<IPossibleTierWin> TierWin;  // names its tier even if the backend hasn't told it
  bool IsQualified;
};

// The wheel of the jackpots with several tiers. What it pays is known from the start:
//
//   model->StartMtj(win, jackpots->TryGetAssetBundlesForWin(win));  // collects it as well
//   while (const auto next = model->TryGetCurrentWin()) {
//     SpinTo(next->WheelPosition);
//     model->RewardCurrentWin();
//   }
//   model->EndMtj();
class IMtjModel : public virtual IModel {
 public:
  // By position. Empty while there is no wheel.
  virtual const std::vector<Ref<IMultiTierSegment>>& Segments() const = 0;
  virtual std::int64_t TotalWinnings() const = 0;  // so far
  virtual std::int32_t PlaysRemaining() const = 0;
  virtual Ref<IGameSession> CurrentGameSession() const = 0;  // as it was saved
  // A wheel has ended, and the displayed balance lacks its wins.
  virtual bool PendingBalanceUpdate() const = 0;
  virtual const std::vector<std::string>& AssetBundles() const = 0;

  virtual void StartMtj(const Ref<IJackpotMultiTierWin>& win, std::vector<std::string> assetBundles) = 0;
  virtual void EndMtj() = 0;
  virtual Ref<IMultiTierSegment> RewardCurrentWin() = 0;        // none left: null
  virtual Ref<IMultiTierSegment> TryGetCurrentWin() const = 0;  // null when the wheel is over
  virtual Ref<IPossibleTierWin> GetJackpotTierWin(MultiTierType type) const = 0;  // none: null

  virtual void SaveCurrentGameSession() = 0;
  virtual void PendingBalanceUpdated() = 0;
  virtual Ref<Promise<>> CollectedPromise() const = 0;  // null before the first wheel
};

}  // namespace Veltro
