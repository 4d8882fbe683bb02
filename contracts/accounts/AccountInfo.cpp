/*
 * Reads an account's summary from JSON and writes it back under the same keys. AccountInfo is the
 * root: its Read makes the nested records, whose own Read methods fill them, and its Write goes
 * down the same tree. The id and the user summary have to be readable, while each other part is
 * read inside its own Spare call. A new field needs a line in both Read and Write of its record,
 * or it is lost on the way back.
 */
#include "contracts/accounts/AccountInfo.h"

#include "contracts/player/AllocatedItem.h"
#include "contracts/registry/Sparing.h"

namespace Veltro {

void AccountResponseExperience::Read(const JsonValue& json) {
  Required(json, "xp", Xp);
  Required(json, "level", Level);
}

void AccountResponseExperience::Write(JsonWriter& json) const {
  json.Key("xp").Value(Xp).Key("level").Value(Level);
}

// Experience is read with Absent::Fails, so a summary without it fails as a whole.
// AccountInfo::Read doesn't spare the summary, so the failure goes on up and no account is read.
void AccountResponse::Read(const JsonValue& json) {
  Nested<AccountResponseExperience>(json, "experience", Experience, Absent::Fails);
  Required(json, "loyalty_level_position", LoyaltyLevelPosition);
  Required(json, "loyalty_points", LoyaltyPoints);
  // Times travel as whole Unix seconds and are kept as DateTime: 86400 is read as 2 January 1970
  // and Write turns it back into 86400.
  CreatedAt = json["created_at"].AsUnixTime();
  LastVisitAt = json["last_visit_at"].AsUnixTime();
  // Unlike experience, the currencies may be missing or null without failing the summary.
  EachItem<Currency>(json, "currencies", Currencies, Absent::AlsoNull);
}

void AccountResponse::Write(JsonWriter& json) const {
  WriteOptional(json, "experience", Experience);
  // Plain numbers are written even when they are 0; only the fields that can be without a value go
  // through WriteOptional.
  json.Key("loyalty_level_position").Value(LoyaltyLevelPosition);
  json.Key("loyalty_points").Value(LoyaltyPoints);
  json.Key("created_at").Value(CreatedAt.UnixSeconds());
  json.Key("last_visit_at").Value(LastVisitAt.UnixSeconds());
  WriteOptional(json, "currencies", Currencies);
}

void ClubDetails::Read(const JsonValue& json) {
  NonNull(json, "name", Name);
  NonNull(json, "logo_main_id", LogoMainId);
  NonNull(json, "logo_background_id", LogoBackgroundId);
  NonNull(json, "logo_hex", LogoHex);
}

void ClubDetails::Write(JsonWriter& json) const {
  WriteOptional(json, "name", Name);
  WriteOptional(json, "logo_main_id", LogoMainId);
  WriteOptional(json, "logo_background_id", LogoBackgroundId);
  WriteOptional(json, "logo_hex", LogoHex);
}

void LeaguesDetails::Read(const JsonValue& json) {
  NonNull(json, "current_tier_name", CurrentTierName);
  NonNull(json, "current_tier_id", CurrentTierId);
}

void LeaguesDetails::Write(JsonWriter& json) const {
  WriteOptional(json, "current_tier_name", CurrentTierName);
  WriteOptional(json, "current_tier_id", CurrentTierId);
}

// The two plain counts must be there. The balance and the boxes are optional, so one that wasn't
// sent stays apart from one that is 0.
void CollectablesDetails::Read(const JsonValue& json) {
  Required(json, "items_collected", ItemsCollected);
  NonNull(json, "duplicate_balance", DuplicateBalance);
  Required(json, "sets_completed", SetsCompleted);
  NonNull(json, "unopened_boxes", UnopenedBoxes);
}

void CollectablesDetails::Write(JsonWriter& json) const {
  json.Key("items_collected").Value(ItemsCollected);
  WriteOptional(json, "duplicate_balance", DuplicateBalance);
  json.Key("sets_completed").Value(SetsCompleted);
  WriteOptional(json, "unopened_boxes", UnopenedBoxes);
}

void DripPackageDetails::Read(const JsonValue& json) {
  NonNull(json, "active_packages", ActivePackages);
  NonNull(json, "expiry_date", ExpiryDate);
}

void DripPackageDetails::Write(JsonWriter& json) const {
  WriteOptional(json, "active_packages", ActivePackages);
  WriteOptional(json, "expiry_date", ExpiryDate);
}

void SkelmirDetails::Read(const JsonValue& json) { NonNull(json, "star_level", StarLevel); }

void SkelmirDetails::Write(JsonWriter& json) const { WriteOptional(json, "star_level", StarLevel); }

void TierDetails::Read(const JsonValue& json) { NonNull(json, "name", Name); }

void TierDetails::Write(JsonWriter& json) const { WriteOptional(json, "name", Name); }

void SeasonStatusDetails::Read(const JsonValue& json) {
  Nested<TierDetails>(json, "tier", Tier, Absent::AlsoNull);
}

void SeasonStatusDetails::Write(JsonWriter& json) const { WriteOptional(json, "tier", Tier); }

void BattlePassTierDetails::Read(const JsonValue& json) {
  // Made by the Manufactory from the interface name, not by Nested as the other records are. This
  // is what needs the full type from AllocatedItem.h, which the header only declares.
  AllocatedItem = Manufactory::CreateFrom<IAllocatedItem>(json["allocated_item"]);
  // The converter turns the text into the enum, such as "unlocked" into UNLOCKED.
  Required(json, "status", Status, BattlePassTierDetailsTypes::StatusEnumConverter);
}

// The allocated item is left out, so a battle pass that is written and read again has lost the
// items of its tiers.
void BattlePassTierDetails::Write(JsonWriter& json) const {
  json.Key("status").Value(BattlePassTierDetailsTypes::StatusEnumConverter.ToString(Status));
}

void BattlePassDetails::Read(const JsonValue& json) {
  Required(json, "id", Id);
  Required(json, "current_level", CurrentLevel);
  Required(json, "total_points", TotalPoints);
  // A pass without tiers fails. AccountInfo::Read puts Spare around the whole list and not around
  // each pass, so a failure that leaves EachItem costs all the battle passes, though not the
  // account.
  EachItem<BattlePassTierDetails>(json, "tiers", Tiers, Absent::Fails);
}

void BattlePassDetails::Write(JsonWriter& json) const {
  json.Key("id").Value(Id).Key("current_level").Value(CurrentLevel).Key("total_points").Value(TotalPoints);
  WriteOptional(json, "tiers", Tiers);
}

void StashDetails::Read(const JsonValue& json) {
  Required(json, "id", Id);
  Required(json, "current_reward_amount", CurrentRewardAmount);
}

void StashDetails::Write(JsonWriter& json) const {
  json.Key("id").Value(Id).Key("current_reward_amount").Value(CurrentRewardAmount);
}

// The first two reads stand outside Spare on purpose of the rule that the summary counts: if
// either fails, the caller gets the failure and not a half-filled account.
void AccountInfo::Read(const JsonValue& json) {
  Required(json, "game_account_id", GameAccountId);
  Nested<AccountResponse>(json, "user_summary", UserSummary, Absent::Fails);
  // Takes a read as a callable and runs it under Spare, with the record's name. Each part needs a
  // call of its own: if "club" can't be read, Club stays absent and "leagues" is still tried. Two
  // reads in one call would let the first failure skip the second.
  const auto spared = [](const auto& read) { Spare("AccountInfo", read); };
  spared([&] { Nested<ClubDetails>(json, "club", Club, Absent::AlsoNull); });
  spared([&] { Nested<LeaguesDetails>(json, "leagues", Leagues, Absent::AlsoNull); });
  spared([&] { Nested<CollectablesDetails>(json, "collectables", Collectables, Absent::AlsoNull); });
  spared([&] { Nested<DripPackageDetails>(json, "drip_package", DripPackage, Absent::AlsoNull); });
  spared([&] { Nested<SkelmirDetails>(json, "skelmir", Skelmir, Absent::AlsoNull); });
  spared([&] { Nested<SeasonStatusDetails>(json, "season_status", SeasonStatus, Absent::AlsoNull); });
  spared([&] { EachItem<BattlePassDetails>(json, "battle_passes", BattlePasses, Absent::AlsoNull); });
  spared([&] { EachItem<StashDetails>(json, "stashes", Stashes, Absent::AlsoNull); });
}

// Parts that were spared in Read are absent here just like parts that were never sent, so the
// written JSON doesn't tell the two apart.
void AccountInfo::Write(JsonWriter& json) const {
  json.Key("game_account_id").Value(GameAccountId);
  WriteOptional(json, "user_summary", UserSummary);
  WriteOptional(json, "club", Club);
  WriteOptional(json, "leagues", Leagues);
  WriteOptional(json, "collectables", Collectables);
  WriteOptional(json, "drip_package", DripPackage);
  WriteOptional(json, "skelmir", Skelmir);
  WriteOptional(json, "season_status", SeasonStatus);
  WriteOptional(json, "battle_passes", BattlePasses);
  WriteOptional(json, "stashes", Stashes);
}

}  // namespace Veltro
