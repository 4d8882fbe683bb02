#pragma once

#include <string>

#include "base/Json.h"
#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// Takes and gives the coins, and tells whoever follows the player's rounds. Refuses a wager that they can't
// pay.
enum class RoundPart { Wager, Win, Both };
void BookRound(BackendCall& call, const BackendWorld::Round& round, RoundPart part = RoundPart::Both);

// Whether the session of that round has a wager without an end, which comes with the game's next start.
bool HasOpenWager(BackendWorld::Account& account, const std::string& round);

// What machines sign with the number of a session. Such an event comes again when its answer got lost, or
// when the machine's process was killed.
struct GameEvent {
  static std::string IdOf(const JsonValue& event);
  // Whether it is the first time, also for those before it. It counts as done from then on.
  static bool IsNew(BackendCall& call, const JsonValue& event);
};

}  // namespace Veltro
