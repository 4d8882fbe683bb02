/*
 * Reads bonus states, collect results and the two notifications about bonuses and wins. The status
 * and the collect result let ErrorableData read its part of the object first, then add their own
 * members. Both notifications carry vault instances and a win, but look for the win in different
 * ways.
 */
#include "contracts/bonuses/BonusesStatus.h"

#include "contracts/bonuses/BonusFactory.h"
#include "contracts/bonuses/Vault.h"
#include "contracts/player/Player.h"

namespace Veltro {

void BonusesStatus::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  BonusFactory::ReadAll(json, "BonusesStatus", Bonuses);
}

void BonusesCollectedData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Nested<Player>(json, "user", User);
  BonusFactory::ReadAll(json, "BonusesCollectedData", Bonuses);
}

void RewardBonusWinningUser::Read(const JsonValue& json) {
  Optional(json, "name", Name);
  Optional(json, "image", Image);
  Optional(json, "game_account_id", GameAccountId);
}

void RewardBonusWinInfo::Read(const JsonValue& json) {
  if (const auto type = json.Find("bonus_type")) Type = Bonus::GetType(type->AsText());
  EachKnownItem(json, "prizes", Prizes, &CoinRewardPrizeValue::Create, Absent::Fails);
  Nested<RewardBonusWinningUser>(json, "user", User);
}

void BonusUpdateNotification::Read(const JsonValue& json) {
  // The status members lie beside vault_instances at the top level, so the whole notification is
  // read again as a BonusesStatus.
  BonusesStatus = ToObject<Veltro::BonusesStatus>(json);
  EachItem<VaultInstance>(json, "vault_instances", VaultInstances);
  Nested<RewardBonusWinInfo>(json, "win_info", WinInfo);
}

void RewardBonusInfoNotification::Read(const JsonValue& json) {
  EachItem<VaultInstance>(json, "vault_instances", VaultInstances);
  // The win may be wrapped in win_info or spread over the top level; without that key the
  // notification itself is read as the win.
  WinInfo = ToObject<RewardBonusWinInfo>(json.Find("win_info").value_or(json));
}

}  // namespace Veltro
