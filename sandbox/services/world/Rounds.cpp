#include "sandbox/services/world/Rounds.h"

#include <algorithm>
#include <limits>

#include "base/Format.h"

namespace Veltro {
namespace {

constexpr int BalanceTooLow = 4005;
constexpr std::int64_t MaxAmount = 1'000'000'000'000'000;

// The highest number that was booked in each of the latest game sessions.
struct RoundsCorner {
  static constexpr std::size_t Most = 100;
  struct Session {
    std::string Id;
    std::string Game;
    std::int64_t Token = 0;
    std::int64_t Open = 0;  // coins that were wagered in a round without an end yet
  };
  std::vector<Session> Sessions;

  Session& Find(const std::string& id, const std::string& game) {
    const auto found = std::ranges::find(Sessions, id, &Session::Id);
    if (found != Sessions.end()) return *found;
    if (Sessions.size() == Most) Sessions.erase(FindOutdated());
    return Sessions.emplace_back(id, game);
  }

 private:
  // A game's latest session stays, since its last round may come again whenever the player returns to it.
  std::vector<Session>::iterator FindOutdated() {
    for (auto session = Sessions.begin(); session != Sessions.end(); ++session) {
      if (std::ranges::count(session + 1, Sessions.end(), session->Game, &Session::Game) > 0) return session;
    }
    return Sessions.begin();
  }
};
BOOST_DESCRIBE_STRUCT(RoundsCorner::Session, (), (Id, Game, Token, Open))
BOOST_DESCRIBE_STRUCT(RoundsCorner, (), (Sessions))

RoundsCorner::Session& SessionOf(BackendCall& call, const JsonValue& event) {
  return call.Account.Keep<RoundsCorner>().Find(event.TextOf("pavex_session_id"),
                                                call.Json->TextOf("game_id"));
}

// A machine first ends the round that it has saved. So when it begins another one, it has lost that of an
// earlier session, and the player gets its wager back.
void ReturnLostWagers(BackendCall& call, const RoundsCorner::Session& current) {
  for (auto& session : call.Account.Keep<RoundsCorner>().Sessions) {
    if (session.Open == 0 || session.Game != current.Game || session.Id == current.Id) continue;
    call.Account.Balance.Add(std::exchange(session.Open, 0), "lost round");
    session.Token = std::numeric_limits<std::int64_t>::max();  // should it come all the same
  }
}

// Books what the event of that name costs or brings, if the call has one.
void Book(BackendCall& call, std::string_view name, RoundPart part) {
  const auto event = call.Json->Find(name);
  if (!event) return;
  const auto amount = [&](std::string_view member) {
    return std::clamp<std::int64_t>(ParseInteger(event->TextOf(member)).value_or(0), 0, MaxAmount);
  };
  const BackendWorld::Round round{GameEvent::IdOf(*event), amount("wager"), amount("win")};
  if (GameEvent::IsNew(call, *event)) {
    auto& session = SessionOf(call, *event);
    if (part != RoundPart::Win) ReturnLostWagers(call, session);
    BookRound(call, round, part);
    session.Open = part == RoundPart::Wager ? round.Wager : 0;
  } else if (part != RoundPart::Wager) {
    call.World.AnsweringRound.Raise(call, round);
  }
}

const Row<BackendWorld> rounds(30, [](BackendWorld& world) {
  world.ListingDebts.Add([](BackendWorld::Account& account, std::vector<std::string>& debts) {
    for (const auto& session : account.Keep<RoundsCorner>().Sessions) {
      if (session.Open > 0)
        debts.push_back(Format("Open wager: {0} in session {1}", session.Open, session.Id));
    }
  });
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
  Purse& balance = call.Account.Balance;
  if (part != RoundPart::Win) {
    if (round.Wager > balance) BackendCall::Refuse(BalanceTooLow, "Insufficient balance");
    balance.Add(-round.Wager, "wager");
  }
  if (part == RoundPart::Wager) return;
  balance.Add(round.Win, "win");
  call.World.RoundSettled.Raise(call, round);
  call.World.AnsweringRound.Raise(call, round);
}

bool HasOpenWager(BackendWorld::Account& account, const std::string& round) {
  return std::ranges::any_of(account.Keep<RoundsCorner>().Sessions, [&](const auto& session) {
    return session.Open > 0 && round.starts_with(session.Id + " ");
  });
}

std::string GameEvent::IdOf(const JsonValue& event) {
  return event.TextOf("pavex_session_id") + " " + event.TextOf("token");
}

bool GameEvent::IsNew(BackendCall& call, const JsonValue& event) {
  const std::int64_t token = ParseInteger(event.TextOf("token")).value_or(0);
  if (token == 0) return true;
  auto& session = SessionOf(call, event);
  if (token <= session.Token) return false;
  session.Token = token;
  return true;
}

}  // namespace Veltro
