#include "sandbox/services/world/Rounds.h"

#include <algorithm>

namespace Veltro {
namespace {

constexpr int BalanceTooLow = 4005;
constexpr std::int64_t MaxAmount = 1'000'000'000'000'000;

// The highest number that was booked in each of the latest game sessions.
struct RoundsCorner {
  static constexpr std::size_t Most = 100;
  struct Session {
    std::string Id;
    std::int64_t Token = 0;
  };
  std::vector<Session> Sessions;

  Session& Find(const std::string& id) {
    const auto found = std::ranges::find(Sessions, id, &Session::Id);
    if (found != Sessions.end()) return *found;
    if (Sessions.size() == Most) Sessions.erase(Sessions.begin());
    return Sessions.emplace_back(Session{id, 0});
  }
};
BOOST_DESCRIBE_STRUCT(RoundsCorner::Session, (), (Id, Token))
BOOST_DESCRIBE_STRUCT(RoundsCorner, (), (Sessions))

// Books what the event of that name costs or brings, if the call has one.
void Book(BackendCall& call, std::string_view name, RoundPart part) {
  const auto event = call.Json->Find(name);
  if (!event) return;
  const auto amount = [&](std::string_view member) {
    return std::clamp<std::int64_t>(ParseInteger(event->TextOf(member)).value_or(0), 0, MaxAmount);
  };
  const BackendWorld::Round round{GameEvent::IdOf(*event), amount("wager"), amount("win")};
  if (GameEvent::IsNew(call, *event)) {
    BookRound(call, round, part);
  } else if (part != RoundPart::Wager) {
    call.World.AnsweringRound.Raise(call, round);
  }
}

const Row<BackendWorld> rounds(30, [](BackendWorld& world) {
  // Jackpots are won in rounds.
  world.GivesCoins<RoundsCorner>([](const auto& corner) { return !corner.Sessions.empty(); });
  world.Answer("/api/place_bet", [](BackendCall& call) { Book(call, "pavex_params", RoundPart::Wager); });
  world.Answer("/api/settle_bet", [](BackendCall& call) { Book(call, "pavex_params", RoundPart::Win); });
  world.Answer("/api/process_spin", [](BackendCall& call) {
    Book(call, "pavex_params", RoundPart::Both);
    Book(call, "place_bet_pavex_params", RoundPart::Wager);
    Book(call, "settle_bet_pavex_params", RoundPart::Win);
  });
});

}  // namespace

void BookRound(BackendCall& call, const BackendWorld::Round& round, RoundPart part) {
  std::int64_t& balance = call.Account.Balance;
  if (part != RoundPart::Win) {
    if (round.Wager > balance) BackendCall::Refuse(BalanceTooLow, "Insufficient balance");
    balance -= round.Wager;
  }
  if (part == RoundPart::Wager) return;
  balance += round.Win;
  call.World.RoundSettled.Raise(call, round);
  call.World.AnsweringRound.Raise(call, round);
}

std::string GameEvent::IdOf(const JsonValue& event) {
  return event.TextOf("pavex_session_id") + " " + event.TextOf("token");
}

bool GameEvent::IsNew(BackendCall& call, const JsonValue& event) {
  const std::int64_t token = ParseInteger(event.TextOf("token")).value_or(0);
  if (token == 0) return true;
  auto& session = call.Account.Keep<RoundsCorner>().Find(event.TextOf("pavex_session_id"));
  if (token <= session.Token) return false;
  session.Token = token;
  return true;
}

}  // namespace Veltro
