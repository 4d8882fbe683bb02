#pragma once

#include "contracts/bonuses/ScheduledBonus.h"

namespace Veltro {

struct Reward;

// What a reel can stop at. Without rewards of its own it is itself one.
struct CorrimReelReward : IJsonReadable {
  bool TriggerSideReels = false;
  std::int32_t Id = 0;
  List<Ref<const Reward>> Rewards;  // null where a null was sent

  void Read(const JsonValue& json) override;
};
using ICorrimReelReward = const CorrimReelReward;

struct CorrimBonusReelPrize : IJsonReadable {
  std::int32_t Id = 0;
  std::int32_t Position = 0;

  void Read(const JsonValue& json) override;
};
using IReelPrize = const CorrimBonusReelPrize;

// One spin of the side reels.
struct CorrimBonusReelSpins : IJsonReadable {
  std::int32_t SpinsLeft = 0;
  List<Ref<IReelPrize>> SideReelPrizes;

  void Read(const JsonValue& json) override;
};
using IReelSpins = const CorrimBonusReelSpins;

struct CorrimBonusResultData : IJsonReadable {
  std::int32_t CenterReelPrizeId = 0;
  List<Ref<ICorrimReelReward>> CenterReelRewards;
  List<Ref<ICorrimReelReward>> SideReelRewards;
  List<Ref<IReelSpins>> Spins;
  List<Ref<const Reward>> FullReelSetRewards;  // null where a null was sent
  bool HasFullReelSet = false;

  void Read(const JsonValue& json) override;
};
using ICorrimBonusResultData = const CorrimBonusResultData;

// Plays out on a centre reel and side reels.
struct CorrimBonus : ScheduledBonus {
  std::int32_t TotalSpins = 0;
  bool ReadyToCollect = false;
  Ref<ICorrimBonusResultData> ResultData;
  std::optional<std::int64_t> CollectedAmount;
  std::int32_t RecurrenceInterval = 0;
  std::int32_t MaxBonusStackCount = 0;
  std::int32_t StackCount = 0;

  void Read(const JsonValue& json) override;
};

struct CorrimHeadStartBonus : Bonus {};

}  // namespace Veltro
