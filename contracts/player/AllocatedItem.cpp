/*
 * Reads one item allotted to a player, gathering its game ids from two keys into one list without
 * duplicates. A bad game id is logged and skipped, so the rest of the item is still read.
 */
#include "contracts/player/AllocatedItem.h"

#include <algorithm>

#include "base/Format.h"
#include "contracts/registry/Registry.h"

namespace Veltro {
namespace {

// Ids may come as texts, and a wrong one costs only itself.
void AddGameId(std::vector<std::int32_t>& ids, const JsonValue& json) {
  const Text text = json.AsText();
  if (const auto id = ParseInteger<std::int32_t>(text.value_or(""))) {
    // Keeps the first of equal ids and the order of arrival. The search is linear, which suits
    // short lists.
    if (std::ranges::count(ids, *id) == 0) ids.push_back(*id);
    return;
  }
  DataContracts::Logger::Warn.Raise("AllocatedItem", Format("Game Id exists but was not an int {0}", text));
}

}  // namespace

void AllocatedItem::Read(const JsonValue& json) {
  Optional(json, "allocated_item_id", Id);
  Optional(json, "item_type", ItemType, AllocatedItemTypeFactory);
  Optional(json, "internal_name", InternalName);
  Optional(json, "description", Description);
  std::vector<std::int32_t> ids;
  // The single id goes first: a game_id of 5 with game_ids of [7, "5"] gives 5 and 7.
  if (const auto id = json.Find("game_id")) AddGameId(ids, *id);
  if (const auto all = json.Find("game_ids")) {
    for (const JsonValue id : all->EachItem()) AddGameId(ids, id);
  }
  GameIds = MakeList(std::move(ids));
  Optional(json, "asset_id", AssetId);
  Optional(json, "active", Active);
  NonNull(json, "seconds_to_expire", SecondsToExpire);
  NonNull(json, "original_expiration_in_seconds", OriginalExpirationInSeconds);
  // Set before the read so that a missing key gives None.
  ExpirationType = Veltro::ExpirationType::None;
  Optional(json, "expiration_type", ExpirationType, ExpirationTypeFactory);
  Optional(json, "value", Value);
  const auto expires = json.Find("expire_time");
  // A null time is skipped like a missing one and leaves ExpirationTime unset.
  if (expires && !expires->IsNull()) ExpirationTime = expires->AsUnixTime();
  UsageType = Veltro::UsageType::Unknown;
  Optional(json, "usage_type", UsageType, UsageTypeFactory);
}

}  // namespace Veltro
