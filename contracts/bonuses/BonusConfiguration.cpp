/*
 * Reads the level-up settings and the gift settings of friends, where a missing required member
 * makes the whole record fail.
 */
#include "contracts/bonuses/BonusConfiguration.h"

namespace Veltro {

void BonusConfiguration::Read(const JsonValue& json) {
  Required(json, "level_up_collect_enabled", LevelUpCollectEnabled);
  // Stays empty when absent, which a reader can tell apart from a threshold of 0.
  Optional(json, "level_up_toast_threshold", LevelUpToastThreshold);
}

void Gift::Read(const JsonValue& json) {
  Required(json, "title", Title);
  Required(json, "text", Text);
  Required(json, "amount", Amount);
  Required(json, "status_url", StatusUrl);
  Required(json, "send_url", SendUrl);
  Required(json, "collect_url", CollectUrl);
  Required(json, "action", Action);
  Required(json, "object_id", ObjectId);
  Required(json, "gifts_for_not_playing_friends", GiftsForNotPlayingFriends);
  Required(json, "gift_capping_per_friend", GiftCappingPerFriend);
  Required(json, "select_all", SelectAll);
}

}  // namespace Veltro
