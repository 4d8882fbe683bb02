#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

struct Badge;
struct Reward;

// Pays when the player has collected that much of the feature currency.
struct CorrimMilestone : IJsonReadable {
  std::int32_t Amount = 0;
  List<Ref<const Reward>> Rewards;  // null where a null was sent

  void Read(const JsonValue& json) override;
};
using ICorrimMilestone = const CorrimMilestone;

struct CorrimTier : IJsonReadable {
  std::int32_t Id = 0;
  Text Name;
  std::int32_t From = 0;
  Ref<const Veltro::Badge> Badge;
  List<Ref<ICorrimMilestone>> Milestones;

  void Read(const JsonValue& json) override;
};
using ICorrimTier = const CorrimTier;

struct CorrimRewardSet : IJsonReadable {
  List<Ref<ICorrimTier>> Tiers;

  void Read(const JsonValue& json) override;
};
using ICorrimRewardSet = const CorrimRewardSet;

}  // namespace Veltro
