/*
 * Reads jackpot states and wins from server messages. The time of a jackpot's state stands in the
 * message around it, so the list reader and the push both go through one helper that joins the
 * two. The answers to the player's own requests read their error part first, then jackpots, wins
 * or the user as far as they carry them.
 */
#include "contracts/jackpots/JackpotStatus.h"

#include "contracts/player/Player.h"
#include "contracts/player/PlayerProfile.h"

namespace Veltro {
namespace {

// Takes both levels of the message: the jackpot's own object for its values and the surrounding
// one for the time. The status can be changed until it is returned as const, so the time has to be
// set here.
Ref<IJackpotStatus> ReadStatus(const JsonValue& json, const JsonValue& message) {
  const auto status = ToObject<JackpotStatus>(json);
  EpochDate(message, "jackpot_data_timestamp", status->Timestamp);
  return status;
}

}  // namespace

void JackpotTierStatus::Read(const JsonValue& json) {
  Optional(json, "tier_position", Position);
  Optional(json, "starting_fund", StartingFund);
  Optional(json, "value", Value);
  Optional(json, "qualified", IsQualified);
  Optional(json, "tier_name", TierName);
}

void JackpotStatus::Read(const JsonValue& json) {
  Optional(json, "template_id", TemplateId);
  Optional(json, "starting_fund", StartingFund);
  Optional(json, "value", Value);
  EachItem<JackpotTierStatus>(json, "instances", JackpotTierStatuses);
  Flag(json, "scalable", IsScalable);
}

List<Ref<IJackpotStatus>> JackpotStatus::AllOf(const JsonValue& message) {
  // The item alone does not hold the time, so the lambda brings the message along. Capturing by
  // reference is enough, as it is used within this call.
  const auto read = [&message](const JsonValue& item) { return ReadStatus(item, message); };
  List<Ref<IJackpotStatus>> all;
  EachItemBy(message, "jackpots", all, read, Absent::Empties);
  return all;
}

void JackpotsUpdate::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Jackpots = JackpotStatus::AllOf(json);
}

void JackpotsWinData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Jackpots = JackpotStatus::AllOf(json);
  // Entries that Create cannot make into a win are left out, so this list can be shorter than the
  // one in the message.
  EachKnownItem(json, "jackpots_wins", JackpotWins, &JackpotWin::Create, Absent::Empties);
  Nested<Player>(json, "user", User);
}

void JackpotWinCollectedData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Nested<Player>(json, "user", User);
  Optional(json, "collected_coins", CollectedCoins);
}

void JackpotWinInfo::Read(const JsonValue& json) {
  Optional(json, "name", Name);
  Optional(json, "image", Image);
  // The value may arrive as a fraction or as text and is rounded to a whole number, with halves
  // going to the even neighbour: "2.5" gives 2.
  if (const auto value = json.Find("value")) Value = value->AsRounded();
  Optional(json, "platform_account_id", PlatformAccountId);
  Optional(json, "template_id", TemplateId);
  Optional(json, "game_id", GameId);
  Optional(json, "tier_position", Position);
  Optional(json, "notify", ShouldNotify);
  Optional(json, "current", IsCurrentUser);
  Optional(json, "multiplier", Multiplier);
  Optional(json, "display_type", DisplayType, JackpotDisplayTypeFactory);
  Optional(json, "profile_name", ProfileName);
  Nested<Veltro::Badge>(json, "profile_badge", Badge);
  NonNull(json, "scalable_multiplier", ScalableMultiplier);
  Optional(json, "avatar_id", AvatarId);
}

void JackpotWinInfoPush::Read(const JsonValue& json) {
  // The time is looked up in the push itself, beside "jackpot"; without that key Jackpot stays
  // unset.
  if (const auto jackpot = json.Find("jackpot")) Jackpot = ReadStatus(*jackpot, json);
  Nested<JackpotWinInfo>(json, "win_info", WinInfo);
}

}  // namespace Veltro
