/*
 * Declares the records that are exchanged when bonuses are collected or their status is asked for.
 * What goes into a request can be written as well as read; the two responses can only be read.
 */
#pragma once

#include "contracts/bonuses/Bonus.h"
#include "contracts/registry/Writing.h"

namespace Veltro {

struct Player;

// What the bonuses service is asked and answers.

// One prize of a bonus that has several.
struct CollectedBonus : WritableRecord {
  Text BonusType;
  // Optional, unlike BonusType, which Write emits in every case.
  std::optional<std::int32_t> Index;
  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ICollectedBonus = const CollectedBonus;

struct BonusCollectRequestDataParams : WritableRecord {
  List<Ref<ICollectedBonus>> BonusesToCollect;
  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};

struct BonusesCollectResponse : IJsonReadable {
  // After a successful Read at least one of Bonuses and User is set.
  List<Ref<IBonus>> Bonuses;
  Ref<const Player> User;
  void Read(const JsonValue& json) override;
};
using IBonusesCollectResponse = const BonusesCollectResponse;

struct BonusesStatusResponse : IJsonReadable {
  List<Ref<IBonus>> Bonuses;
  void Read(const JsonValue& json) override;
};
using IBonusesStatusResponse = const BonusesStatusResponse;

}  // namespace Veltro
