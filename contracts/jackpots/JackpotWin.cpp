/*
 * Reads the jackpots that a player has won. JackpotWin::Create chooses the class by the "type" key
 * and has ReadKind fill it; each class with keys of its own runs JackpotWin::Read first. A missing
 * or unknown type yields a warning and a null reference instead of an exception, so callers must
 * check the result.
 */
#include "contracts/jackpots/JackpotWin.h"

#include "base/Format.h"
#include "contracts/player/AllocatedItem.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void JackpotWin::Read(const JsonValue& json) {
  Optional(json, "win_id", Id);
  Optional(json, "type", RawType);
  Optional(json, "template_id", TemplateId);
  // Goes through AsRounded, unlike the "value" of the possible wins below, so a number with a
  // fraction ends up in the whole-number field. Without the key, Value keeps what it had.
  if (const auto value = json.Find("value")) Value = value->AsRounded();
  Optional(json, "collected", IsCollected);
}

void PossibleTierWin::Read(const JsonValue& json) {
  Optional(json, "tier_position", Position);
  Optional(json, "value", Value);
  Optional(json, "qualified", IsQualified);
  Optional(json, "multitiered_type", MultiTierType, MultiTierTypeFactory);
}

void PossibleFixedWin::Read(const JsonValue& json) {
  Optional(json, "type", Type);
  Optional(json, "value", Value);
  Optional(json, "qualified", IsQualified);
  // The type has to be qualified, since the plain name finds the member AllocatedItem here.
  Nested<Veltro::AllocatedItem>(json, "item_info", AllocatedItem);
}

void JackpotMultiTierWin::Read(const JsonValue& json) {
  const auto readTier = [](const JsonValue& item) { return MultiTierTypeFactory.Create(item.AsText()); };
  JackpotWin::Read(json);
  Optional(json, "max_number_of_wins", MaxNumberOfWins);
  EachItem<PossibleTierWin>(json, "possible_tier_wins", PossibleTierWins, Absent::Empties);
  // The elements are bare texts such as "mini", not objects, so each is turned into its enum
  // directly. The same goes for "fixed_wins", whose elements are plain integers.
  EachItemBy(json, "tier_wins", TierWins, readTier, Absent::Empties);
  EachItem<PossibleFixedWin>(json, "possible_fixed_wins", PossibleFixedWins, Absent::Empties);
  EachItemBy(json, "fixed_wins", FixedWins, &JsonValue::AsInt, Absent::Empties);
}

void InGameProgressiveJackpotWin::Read(const JsonValue& json) {
  JackpotWin::Read(json);
  Optional(json, "game_id", GameId);
  Optional(json, "multiplier", Multiplier);
  Optional(json, "tier_position", TierPosition);
  Optional(json, "pavex_session_id", PavexSessionId);
}

Ref<IJackpotWin> JackpotWin::Create(const JsonValue& json) {
  // The sap, wap and fixed classes read the same keys and differ just in the type that their
  // constructors set.
  static constexpr std::array Kinds{
      KindOf<IJackpotWin, JackpotSingleWin>("single"), KindOf<IJackpotWin, JackpotMultiTierWin>("multi"),
      KindOf<IJackpotWin, JackpotSapWin>("sap"), KindOf<IJackpotWin, JackpotWapWin>("wap"),
      KindOf<IJackpotWin, JackpotFixedWin>("fixed")};
  const auto warn = [](const std::string& why) { DataContracts::Logger::Warn.Raise("JackpotWin", why); };
  const auto type = json.Find("type");
  if (!type) {
    warn("Jackpot type is not present");
    return nullptr;
  }
  // Kept in a variable because the warning below quotes it.
  const Text text = type->AsText();
  const auto win = ReadKind(Kinds, text, json);
  if (!win) warn(Format("Unknown jackpot type: {0}", text));
  return win;
}

}  // namespace Veltro
