#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Veltro {

class ApplicationConfigurationStorage;
class BackendServer;
class Server;

// Everything that the app meets outside itself, for a machine that has none of it. It runs as long as this
// object, if the build is configured for it: then the backend's host is called "sandbox".
class Sandbox {
 public:
  // Puts the addresses of its servers into the configuration.
  explicit Sandbox(ApplicationConfigurationStorage& configuration);
  ~Sandbox();

  // Takes the servers away for a while, as when the network is gone.
  void BreakOff();
  void Return();

  void AskForConsent(bool asks);  // until the player has seen the page about it
  void ShowNotices(bool all);     // one of each kind, else the terms alone
  void BringLuck(bool brings);    // to each round that can win a jackpot
  void ExpelPlayers();            // from their clubs
  // How long the clubs compete for a prize; by default as long as usual.
  void SetRoundLength(std::optional<std::int64_t> seconds);

  std::vector<std::string> Audit();  // names what doesn't agree between store, backend and players

  // Names what the player has paid, bet or won and not got yet.
  std::vector<std::string> Outstanding(const std::string& platformAccountId);

  // For tests of an app that is configured for it.
  Server& Network();
  BackendServer& Backend();

 private:
  struct Servers;
  std::unique_ptr<Servers> servers_;
};

}  // namespace Veltro
