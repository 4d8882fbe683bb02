/*
 * Reads vault balances and the prizes of reward bonuses. CoinRewardPrizeValue::Create picks a coin
 * or a vault prize by the type name, and the vault prize reuses the coin reading on a nested
 * object.
 */
#include "contracts/bonuses/Vault.h"

#include "base/Clock.h"
#include "base/Format.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void GlobalVault::Read(const JsonValue& json) {
  Optional(json, "value", Value);
  Optional(json, "last_spin", LastSpin);
  Optional(json, "award_compensation", AwardCompensation);
}

void VaultInstance::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Optional(json, "value", Value);
}

void CoinRewardPrizeValue::Read(const JsonValue& json) {
  MultipliedValue = json["multiplied_value"].AsRounded();
  Required(json, "value", Value);
  Optional(json, "show_win_popup", ShowWinPopup);
}

void VaultRewardPrizeValue::Read(const JsonValue& json) {
  // A vault prize keeps its members one level down, so the base Read gets the inner object: if
  // value holds an object whose own value is 500, Value becomes 500.
  const JsonValue vault = json["value"];
  CoinRewardPrizeValue::Read(vault);
  Required(vault, "id", Id);
  Optional(vault, "increment_per_minute_min", IncrementPerMinuteMin);
  Optional(vault, "max_balance", MaxBalance);
  ReceivedAt = Clock::Current().UtcNow();
}

Ref<ICoinRewardPrizeValue> CoinRewardPrizeValue::Create(const JsonValue& json) {
  static constexpr std::array Kinds{KindOf<ICoinRewardPrizeValue, CoinRewardPrizeValue>("coins"),
                                    KindOf<ICoinRewardPrizeValue, VaultRewardPrizeValue>("vault")};
  const JsonValue type = json["type"];
  const auto prize = ReadKind(Kinds, type.AsText(), json);
  // An unknown type is logged and gives null instead of an exception, so callers have to expect
  // null.
  if (!prize) DataContracts::Logger::Warn.Raise("", Format("Unexpected reward type {0}", type.Compact()));
  return prize;
}

}  // namespace Veltro
