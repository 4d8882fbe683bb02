/*
 * Declares the state of jackpots and their tiers, the answers that carry them, and the news of a
 * win that goes out to players. A status gets its values from its own object but its time from the
 * message around it, so read lists through AllOf; reading a status by itself leaves the time
 * unset.
 */
#pragma once

#include "contracts/jackpots/JackpotWin.h"
#include "contracts/registry/Errors.h"

namespace Veltro {

// Both types are held by reference here, so their full definitions are needed just where they are
// read.
struct Badge;
struct Player;

struct JackpotTierStatus : IJsonReadable {
  std::int32_t Position = 0;
  std::int64_t StartingFund = 0;
  std::int64_t Value = 0;
  Text TierName;
  bool IsQualified = false;

  void Read(const JsonValue& json) override;
};
using IJackpotTierStatus = const JackpotTierStatus;

// What a jackpot holds at the time of the message that brings it.
struct JackpotStatus : IJsonReadable {
  std::int32_t TemplateId = 0;
  std::int64_t StartingFund = 0;
  std::int64_t Value = 0;
  // Starts as an empty list and not as an unset one, so a jackpot without "instances" can be
  // walked like the others.
  List<Ref<IJackpotTierStatus>> JackpotTierStatuses = EmptyList();
  bool IsScalable = false;
  // Optional because zero is a real time, the start of 1970, and could not also mean that none was
  // sent.
  std::optional<DateTime> Timestamp;

  void Read(const JsonValue& json) override;

  static List<Ref<const JackpotStatus>> AllOf(const JsonValue& message);  // empty when there are none
};
using IJackpotStatus = const JackpotStatus;

struct JackpotsUpdate : ErrorableData {
  List<Ref<IJackpotStatus>> Jackpots;

  void Read(const JsonValue& json) override;
};
using IJackpotsUpdate = const JackpotsUpdate;

struct JackpotsWinData : ErrorableData {
  List<Ref<IJackpotStatus>> Jackpots;
  List<Ref<IJackpotWin>> JackpotWins;
  Ref<const Player> User;

  void Read(const JsonValue& json) override;
};
using IJackpotsWinData = const JackpotsWinData;

struct JackpotWinCollectedData : ErrorableData {
  Ref<const Player> User;
  // Unset when the answer does not say, which differs from zero coins collected.
  std::optional<std::int64_t> CollectedCoins;

  void Read(const JsonValue& json) override;
};
using IJackpotWinCollectedData = const JackpotWinCollectedData;

// Somebody's win, as all players hear of it.
struct JackpotWinInfo : IJsonReadable {
  Text Name;
  Text Image;
  std::int64_t Value = 0;
  Text PlatformAccountId;
  std::int32_t TemplateId = 0;
  std::int32_t GameId = 0;
  std::int32_t Position = 0;
  // True unless the message says otherwise, so a push without "notify" is still shown.
  bool ShouldNotify = true;
  bool IsCurrentUser = false;
  std::optional<std::int64_t> Multiplier;
  JackpotDisplayType DisplayType = JackpotDisplayType::Unknown;
  Text ProfileName;
  // Qualified since the field has the name of its type.
  Ref<const Veltro::Badge> Badge;
  std::optional<float> ScalableMultiplier;
  std::optional<std::int32_t> AvatarId;

  void Read(const JsonValue& json) override;
};
using IJackpotWinInfo = const JackpotWinInfo;

struct JackpotWinInfoPush : IJsonReadable {
  Ref<IJackpotStatus> Jackpot;
  Ref<IJackpotWinInfo> WinInfo;

  void Read(const JsonValue& json) override;
};
using IJackpotWinInfoPush = const JackpotWinInfoPush;

}  // namespace Veltro
