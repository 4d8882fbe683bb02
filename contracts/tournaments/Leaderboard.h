/*
 * Declares the JSON form of a leaderboard: each Read fills one object, and the list holds its rows
 * through pointers to const items.
 */
#pragma once

#include "contracts/registry/Errors.h"

namespace Veltro::DataContracts {

struct LeaderboardItem : IJsonReadable {
  Text Id;
  std::uint32_t Level = 0;

  void Read(const JsonValue& json) override;
};
using ILeaderboardItem = const LeaderboardItem;

// An answer that is a mere list.
struct Leaderboard : ErrorableData {
  List<Ref<ILeaderboardItem>> LeaderboardItems;

  void Read(const JsonValue& json) override;
};
using ILeaderboard = const Leaderboard;

}  // namespace Veltro::DataContracts
