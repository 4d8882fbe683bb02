#include "base/Guid.h"
#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {
namespace {

constexpr int ParameterMissing = 2;

using Account = BackendWorld::Account;

Account& KnownOrNew(BackendWorld& world, const Text& token, std::string newToken) {
  Account* known = token ? world.FindAccount(&Account::ApiToken, *token) : nullptr;
  return known ? *known : world.AddAccount(std::move(newToken));
}

const Row<BackendWorld> players(10, [](BackendWorld& world) {
  world.Admit("/api/install", [](BackendWorld& world, const ServerRequest& request) -> Account& {
    for (const char* name : {"device_id", "client", "version"}) {
      if (request.Field(name).value_or("").empty()) {
        BackendCall::Refuse(ParameterMissing, std::string("Missing: ") + name);
      }
    }
    return KnownOrNew(world, request.Field("api_token"), NewGuid());
  });
  // Where the file with the players was lost, those who still have a token begin again.
  world.Admit("/api/init", [](BackendWorld& world, const ServerRequest& request) -> Account& {
    const std::string token = request.Field("api_token").value_or("");
    if (token.empty()) BackendCall::Refuse(BackendWorld::PlayerUnknown, "There is no player without a token");
    return KnownOrNew(world, token, token);
  });
  world.Answer("/api/game_updates", [](BackendCall& call) {
    if (call.Request.Field("user_info") == "true") call.Member("user").Value("$player");
  });
});

}  // namespace
}  // namespace Veltro
