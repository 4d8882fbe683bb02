#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <string>
#include <vector>

#include "base/Json.h"

namespace Veltro {

class BackendCall;

// How the games of the server turn out.
struct GameServerRules {
  std::vector<std::int64_t> NextStops;  // one a reel, before chance decides again
  double Speed = 1;                     // of the reels
};
BOOST_DESCRIBE_STRUCT(GameServerRules, (), (NextStops, Speed))

// Whether a game of the catalogue runs in a web page.
bool IsWebHosted(const JsonValue& game);
// Says where the page is and with whom it talks. The session stands for the player, until their next one.
void OpenGameServer(BackendCall& call, const JsonValue& game, const std::string& session, JsonWriter& json);

}  // namespace Veltro
