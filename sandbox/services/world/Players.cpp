#include "sandbox/services/world/Players.h"

#include "base/Guid.h"

namespace Veltro {
namespace {

constexpr int ParameterMissing = 2;

using Account = BackendWorld::Account;

// Who has played on each device last. Someone who has lost their token is found by that.
struct DevicesCorner {
  std::map<std::string, std::string> Players;  // ids of platform accounts by those of devices
  std::map<std::string, std::string> Tokens;   // those for the next session, by the ones before them
};
BOOST_DESCRIBE_STRUCT(DevicesCorner, (), (Players, Tokens))

Account* LatestOn(BackendWorld& world, const std::string& device) {
  const auto& players = world.Keep<DevicesCorner>().Players;
  const auto latest = players.find(device);
  return latest == players.end() ? nullptr : world.FindAccount(&Account::PlatformAccountId, latest->second);
}

// A device that was cut off before it had stored its new token still comes with an old one.
std::string TokenForNextSession(BackendWorld& world, std::string token) {
  const auto& tokens = world.Keep<DevicesCorner>().Tokens;
  for (auto next = tokens.find(token); next != tokens.end(); next = tokens.find(token)) token = next->second;
  return token;
}

const Row<BackendWorld> players(10, [](BackendWorld& world) {
  world.Admit("/api/install", [](BackendWorld& world, const ServerRequest& request) -> Account& {
    for (const char* name : {"device_id", "client", "version"}) {
      if (request.Field(name).value_or("").empty()) {
        BackendCall::Refuse(ParameterMissing, std::string("Missing: ") + name);
      }
    }
    Account* known = world.FindAccount(&Account::ApiToken, request.Field("api_token").value_or(""));
    if (!known) known = LatestOn(world, *request.Field("device_id"));
    return known ? *known : world.AddAccount(NewGuid());
  });
  for (const char* path : {"/api/install", "/api/api_device"}) {
    world.Answer(path, [](BackendCall& call) {
      const std::string device = call.Request.Field("device_id").value_or("");
      if (device.empty()) return;
      call.World.Keep<DevicesCorner>().Players[device] = call.Account.PlatformAccountId;
    });
  }
  // Where the file with the players was lost, those who still have a token begin again.
  world.Admit("/api/init", [](BackendWorld& world, const ServerRequest& request) -> Account& {
    const std::string token = TokenForNextSession(world, request.Field("api_token").value_or(""));
    if (token.empty()) BackendCall::Refuse(BackendWorld::PlayerUnknown, "There is no player without a token");
    Account* const known = world.FindAccount(&Account::ApiToken, token);
    return known ? *known : world.AddAccount(token);
  });
  // Whoever comes back, be it with the device or with the old token, begins again.
  world.Answer("/api/deactivate_platform_account", [](BackendCall& call) {
    call.SaveAtOnce();
    call.Account.ApiToken = NewGuid();
    std::erase_if(call.World.Keep<DevicesCorner>().Players,
                  [&](const auto& device) { return device.second == call.Account.PlatformAccountId; });
    call.Member("deactivated").Value(true);
  });
  world.Answer("/api/game_updates", [](BackendCall& call) {
    if (call.Request.Field("user_info") == "true") call.Member("user").Value("$player");
  });
});

}  // namespace

void PlayInstead(BackendWorld& world, const Account& earlier, Account& kept) {
  // Whoever asks again has lost the answer, and may have begun the next session already.
  if (TokenForNextSession(world, earlier.ApiToken) == kept.ApiToken) return;
  kept.ApiToken = NewGuid();
  auto& devices = world.Keep<DevicesCorner>();
  devices.Tokens[earlier.ApiToken] = kept.ApiToken;
  for (auto& [device, player] : devices.Players) {
    if (player == earlier.PlatformAccountId) player = kept.PlatformAccountId;
  }
}

}  // namespace Veltro
