#pragma once

#include "contracts/player/Player.h"

// What a game account holds, for a player who has to choose between two.
namespace Veltro {

// Declaring it is enough here, since a tier holds it only through a Ref. Code that looks inside
// the item must include its own header.
struct AllocatedItem;

using DataContracts::Currency;
using DataContracts::ICurrency;

struct AccountResponseExperience : WritableRecord {
  std::int64_t Xp = 0;
  std::int32_t Level = 0;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IAccountResponseExperience = const AccountResponseExperience;

// The zeros are only starting values: Read requires the position and the points, so after a
// successful read a 0 was really sent.
struct AccountResponse : WritableRecord {
  Ref<IAccountResponseExperience> Experience;
  std::int32_t LoyaltyLevelPosition = 0;
  std::int64_t LoyaltyPoints = 0;
  DateTime CreatedAt;
  DateTime LastVisitAt;
  List<Ref<ICurrency>> Currencies;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IAccountResponse = const AccountResponse;

// A Text can be without a value, so users of these fields must allow for a club with no name or
// logo.
struct ClubDetails : WritableRecord {
  Text Name;
  Text LogoMainId;
  Text LogoBackgroundId;
  Text LogoHex;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IClubDetails = const ClubDetails;

struct LeaguesDetails : WritableRecord {
  Text CurrentTierName;
  std::optional<std::int32_t> CurrentTierId;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ILeaguesDetails = const LeaguesDetails;

// Plain fields are required by Read and optional ones are not, so test the optional ones before
// use.
struct CollectablesDetails : WritableRecord {
  std::int32_t ItemsCollected = 0;
  std::optional<std::int64_t> DuplicateBalance;
  std::int32_t SetsCompleted = 0;
  std::optional<std::int32_t> UnopenedBoxes;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ICollectablesDetails = const CollectablesDetails;

struct DripPackageDetails : WritableRecord {
  std::optional<std::int32_t> ActivePackages;
  // Kept as the number that was sent, unlike CreatedAt and LastVisitAt above, which are turned
  // into DateTime.
  std::optional<std::int32_t> ExpiryDate;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IDripPackageDetails = const DripPackageDetails;

struct SkelmirDetails : WritableRecord {
  std::optional<std::int32_t> StarLevel;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ISkelmirDetails = const SkelmirDetails;

struct TierDetails : WritableRecord {
  Text Name;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ITierDetails = const TierDetails;

struct SeasonStatusDetails : WritableRecord {
  // Null when the season status came without a tier.
  Ref<ITierDetails> Tier;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ISeasonStatusDetails = const SeasonStatusDetails;

namespace BattlePassTierDetailsTypes {

// The numbers stay inside the program: JSON carries the names from the converter below. LOCKED is
// 0 and so is also what a fresh tier holds before Read.
enum class StatusEnum : std::int32_t { LOCKED, UNLOCKED };

// Serves both directions, text to enum in Read and enum to text in Write. A new status needs a row
// here as well as a name in the enum.
inline constexpr Converter StatusEnumConverter(NamesOf<StatusEnum>({{StatusEnum::LOCKED, "locked"},
                                                                    {StatusEnum::UNLOCKED, "unlocked"}}));

}  // namespace BattlePassTierDetailsTypes

struct BattlePassTierDetails : WritableRecord {
  // The type needs its Veltro:: prefix because the field has the same name and would hide it
  // inside the struct.
  Ref<const Veltro::AllocatedItem> AllocatedItem;  // isn't written
  BattlePassTierDetailsTypes::StatusEnum Status{};

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IBattlePassTierDetails = const BattlePassTierDetails;

struct BattlePassDetails : WritableRecord {
  std::int32_t Id = 0;
  std::int32_t CurrentLevel = 0;
  std::int32_t TotalPoints = 0;
  // Read fails without this list, so it is there after a successful read.
  List<Ref<IBattlePassTierDetails>> Tiers;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IBattlePassDetails = const BattlePassDetails;

struct StashDetails : WritableRecord {
  std::int32_t Id = 0;
  std::int64_t CurrentRewardAmount = 0;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IStashDetails = const StashDetails;

// The summary counts. No screen shows the other parts, so one that can't be read is absent.
struct AccountInfo : WritableRecord {
  std::int64_t GameAccountId = 0;
  // Null only until Read has succeeded, as a missing summary makes it fail.
  Ref<IAccountResponse> UserSummary;
  // From here on a null may mean that the part wasn't sent, was sent as null or couldn't be read;
  // the record doesn't say which. Test each one before use.
  Ref<IClubDetails> Club;
  Ref<ILeaguesDetails> Leagues;
  Ref<ICollectablesDetails> Collectables;
  Ref<IDripPackageDetails> DripPackage;
  Ref<ISkelmirDetails> Skelmir;
  Ref<ISeasonStatusDetails> SeasonStatus;
  // The lists can be without a value too, which is not the same as being empty.
  List<Ref<IBattlePassDetails>> BattlePasses;
  List<Ref<IStashDetails>> Stashes;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IAccountInfo = const AccountInfo;

}  // namespace Veltro
