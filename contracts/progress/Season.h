#pragma once

#include "contracts/registry/Errors.h"

namespace Veltro {

struct Badge;
struct CorrimRewardSet;
struct HeadStartTierConfiguration;
struct Player;
struct Reward;

namespace DataContracts {

// A season of the feature currency, with what the player reached in it.
struct Season : IJsonReadable {
  Text Name;
  Text Image;
  DateTime StartTime;
  DateTime EndTime;
  TimeSpan TimeLeft;
  bool SeasonInfoPopupSeen = false;
  Ref<const Season> PreviousSeason;
  std::int32_t CorrimCollected = 0;
  std::int64_t BiggestWin = 0;
  std::int32_t CorrimRewardsCount = 0;
  std::int32_t ObjectivesCompleted = 0;
  List<Ref<const Reward>> AutocollectedRewards;  // null where a null was sent
  Text AssetName;
  bool Locked = false;
  TimeSpan SpinLockedTime;
  List<std::string> Assets;
  List<Ref<const Badge>> Badges;
  List<Ref<const HeadStartTierConfiguration>> HeadStartConfiguration;

  void Read(const JsonValue& json) override;
};
using ISeason = const Season;

}  // namespace DataContracts

struct SeasonUpdate : ErrorableData {
  Ref<DataContracts::ISeason> Season;
  Ref<const Player> User;
  Ref<const Veltro::CorrimRewardSet> CorrimRewardSet;

  void Read(const JsonValue& json) override;
};
using ISeasonUpdate = const SeasonUpdate;

}  // namespace Veltro
