/*
 * Gives an account a weekly goal of 20 spins and 5,000 coins for reaching it. Each settled round
 * counts one spin in the account's corner and publishes the new progress on the account's channel,
 * which the events answer names to the client. The page shows the count, and collecting pays once.
 * Handlers read the corner through FestivalOf and assign it back themselves, because they work on
 * a copy.
 */
#include "sandbox/services/world/Festival.h"

#include <algorithm>

#include "base/Clock.h"
#include "sandbox/services/world/Languages.h"

namespace Veltro {
namespace {

constexpr std::int64_t FirstMonday = 4 * BackendWorld::Day;  // 1970 began on a Thursday
constexpr std::int64_t SecondsAWeek = 7 * BackendWorld::Day;
constexpr std::int64_t FestivalSpins = 20;
constexpr std::int64_t FestivalCoins = 5'000;
constexpr const char* FestivalName = "harbour_festival";

// Nothing resets the corners when a week ends: a stored id other than the current one simply gives
// way to an empty corner here. The stored one stays until a caller assigns the result back.
FestivalCorner FestivalOf(BackendWorld::Account& account) {
  const std::int64_t id = FestivalCorner::Current();
  const auto& corner = account.Keep<FestivalCorner>();
  return corner.Id == id ? corner : FestivalCorner{id};
}

std::string ChannelOf(const BackendWorld::Account& account) { return "events/" + account.GameAccountId; }

void WriteProgress(JsonWriter& json, const FestivalCorner& festival) {
  json.Key("progress").BeginObject().Key("enabled").Value(true);
  // Whole percent, rounded down: 7 spins give 7 * 100 / 20 = 35.
  json.Key("percent").Value(festival.Spins * 100 / FestivalSpins).EndObject();
}

void WriteCurrentEvents(BackendCall& call) {
  const FestivalCorner festival = FestivalOf(call.Account);
  JsonWriter& events = call.Member("events").BeginObject().Key("active_events").BeginArray().BeginObject();
  events.Key("id").Value(festival.Id).Key("internal_name").Value(FestivalName);
  events.Key("status").Value("in_progress");
  // A festival ends where the next one begins: for id 2921 that is 345600 + 2922 * 604800 =
  // 1767571200.
  events.Key("end_date").Value(FirstMonday + (festival.Id + 1) * SecondsAWeek);
  WriteProgress(events, festival);
  events.EndObject().EndArray().EndObject();
  const KeptJson session = call.World.Sample("session_start.json");
  JsonWriter& channel = call.Member("ws_channel").BeginObject();
  channel.Key("secureUrl").Value((*session)["settings"]["base_url"].AsString() + "/events");
  channel.Key("channel").Value(ChannelOf(call.Account)).EndObject();
}

void WritePage(BackendCall& call) {
  const FestivalCorner festival = FestivalOf(call.Account);
  call.Member("language").Value(LanguageOf(call.Account));
  call.Member("spins").Value(festival.Spins);
  call.Member("goal").Value(FestivalSpins);
  call.Member("reward").Value(FestivalCoins);
  call.Member("collected").Value(festival.IsCollected);
}

void CollectReward(BackendCall& call) {
  FestivalCorner festival = FestivalOf(call.Account);
  // The exchange runs only once the goal is reached, so an early request doesn't mark the reward
  // as collected. CountSpin stops at the goal, which is why testing for equality is enough.
  if (festival.Spins == FestivalSpins && !std::exchange(festival.IsCollected, true)) {
    call.SaveAtOnce();
    call.Account.Balance.Add(FestivalCoins, "festival");
    call.Account.Keep<FestivalCorner>() = festival;
  }
  WritePage(call);
}

void CountSpin(BackendCall& call) {
  FestivalCorner festival = FestivalOf(call.Account);
  festival.Spins = std::min(festival.Spins + 1, FestivalSpins);
  call.Account.Keep<FestivalCorner>() = festival;

  JsonWriter json;
  json.BeginObject().Key("event").Value("liveops_event_progress").Key("timestamp");
  json.Value(Replace(Clock::Current().UtcNow().UniversalText(), " ", "T"));
  json.Key("liveops_event").BeginObject().Key("id").Value(std::to_string(festival.Id));
  json.Key("internal_name").Value(FestivalName);
  WriteProgress(json, festival);
  json.EndObject().EndObject();
  call.World.Publish(ChannelOf(call.Account), std::move(json).Text());
}

const Row<BackendWorld> festival(81, [](BackendWorld& world) {
  world.AnswerService("/liveops/events/current", WriteCurrentEvents, "token");
  world.AnswerService("/liveops/page", WritePage, "token");
  world.AnswerService("/liveops/collect", CollectReward, "token");
  world.RoundSettled.Add([](BackendCall& call, const BackendWorld::Round&) { CountSpin(call); });
});

}  // namespace

// Whole weeks since Monday, 5 January 1970, so the id changes at midnight UTC between Sunday and
// Monday.
std::int64_t FestivalCorner::Current() { return (BackendWorld::Now() - FirstMonday) / SecondsAWeek; }

}  // namespace Veltro
