/*
 * Reads levels, level-up bonuses and the notification of a reached level. LevelUpBonus lets Bonus
 * read the shared part first. The notification nests BetsPerLine records, which hold plain numbers
 * taken with AsInt.
 */
#include "contracts/progress/Level.h"

namespace Veltro {

void Level::Read(const JsonValue& json) {
  Optional(json, "number", Number);
  Optional(json, "xp", Xp);
  Optional(json, "reward", Reward);
  Optional(json, "level_up_pop_up", ShouldShowLevelUpPopUp);
}

void LevelUpBonus::Read(const JsonValue& json) {
  Bonus::Read(json);
  NonNull(json, "level_delta", LevelDelta);
}

void BetsPerLine::Read(const JsonValue& json) {
  Required(json, "id", id);
  // This key is in camel case, unlike "bets_per_line" around it, and must stay as it is sent.
  EachItemBy(json, "betsPerLine", Bets, &JsonValue::AsInt, Absent::Empties | Absent::AlsoNoArray);
}

void LevelUpBonusNotification::Read(const JsonValue& json) {
  // Unknown has no word here, so it remains the value of Mode until a listed word is read.
  static constexpr auto Names =
      NamesOf<NotificationMode>({{NotificationMode::Toast, "toast"}, {NotificationMode::Popup, "popup"}});
  Required(json, "timestamp", Timestamp);
  Required(json, "platform_account_id", PlatformAccountId);
  Required(json, "level", Level);
  Required(json, "reward", Reward);
  EachItem<Veltro::BetsPerLine>(json, "bets_per_line", BetsPerLine, Absent::Empties | Absent::AlsoNoArray);
  Flag(json, "collected", IsCollected);
  Optional(json, "mode", Mode, Names);
}

}  // namespace Veltro
