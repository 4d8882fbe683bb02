/*
 * Reads a leaderboard whose items are the elements of the JSON value itself, not of a member.
 */
#include "contracts/tournaments/Leaderboard.h"

namespace Veltro {

void DataContracts::LeaderboardItem::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Optional(json, "level", Level);
}

void DataContracts::Leaderboard::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  std::vector<Ref<ILeaderboardItem>> items;
  // Items keep the order in which they were sent.
  for (const JsonValue item : json.EachItem()) items.push_back(ToObject<LeaderboardItem>(item));
  LeaderboardItems = MakeList(std::move(items));
}

}  // namespace Veltro
