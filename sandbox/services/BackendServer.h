#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "sandbox/server/Server.h"

namespace Veltro {

// The backend, which knows its players and answers everything else with samples. It serves the paths that
// session_start.json names; a file beside it, named after a path, is what that path answers.
class BackendServer {
 public:
  struct Player {
    std::string ApiToken;
    std::string PlatformAccountId;
    std::string GameAccountId;
    std::string Name;
    std::int64_t Balance = 1000;
    std::int64_t Xp = 0;
    std::int32_t Level = 1;
    std::int32_t UpdateVersion = 1;  // grows with each change
  };

  // The players outlive this object in a file, which only the user may read.
  BackendServer(Server& server, const std::filesystem::path& answers, std::filesystem::path players);

  // Clients wait for their network as long as this isn't "OK".
  void SetPing(std::string text);

  std::vector<Player> Players() const;  // in the order of their installation
  void Change(Player player);           // the one with that token, as when something happens elsewhere

 private:
  struct State;
  std::shared_ptr<State> state_;
};

}  // namespace Veltro
