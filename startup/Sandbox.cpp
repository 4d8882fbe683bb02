/*
 * Runs local servers for what the app meets outside and writes their addresses into its
 * configuration, if the host there is "sandbox". Otherwise servers_ stays null, the switches do
 * nothing and the lists come back empty. The switches and audits reach the backend's world through
 * Change, while BreakOff and Return act on the one server that the others share.
 */
#include "startup/Sandbox.h"

#include "debug/profiling/ServerOutputService.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/net/Tls.h"
#include "lumen/net/WebRequest.h"
#include "sandbox/device/Adverts.h"
#include "sandbox/device/SignIn.h"
#include "sandbox/services/BackendServer.h"
#include "sandbox/services/ChatServer.h"
#include "sandbox/services/EventServer.h"
#include "sandbox/services/FileServer.h"
#include "sandbox/services/PushServer.h"
#include "sandbox/services/TestHarness.h"
#include "sandbox/services/world/Clubs.h"
#include "sandbox/services/world/Consent.h"
#include "sandbox/services/world/Jackpots.h"
#include "sandbox/services/world/Notices.h"
#include "startup/Audit.h"

namespace Veltro {

// The order of the members matters: server is built first, because the others take it, and
// destroyed last. The chat also takes the backend and so follows it.
struct Sandbox::Servers {
  explicit Servers(const ApplicationConfigurationStorage& configuration)
      : chat(server, {configuration.ProductionChatToken, configuration.DebugChatToken}, backend) {
    // The handler keeps its own copy of pushes and is mutable so that it may call a Push that
    // isn't const.
    backend.Pushed().Add([pushes = pushes](const std::string& channel, const JsonValue& message) mutable {
      pushes.Push(channel, message);
    });
    ServeTestHarness(server, Lumen::App::Paths().Packaged.parent_path() / "files");
    // The backend's last calls may outlive these channels.
    backend.Published().Add(
        [weak = std::weak_ptr(events.Shared())](const std::string& channel, const JsonValue& data) {
          // Once the channels are gone, lock gives null and the message is dropped; otherwise open
          // keeps them alive until it is published.
          if (const auto open = weak.lock()) open->Publish(channel, data);
        });
  }

  Server server{8080, 8443};
  BackendServer backend{server, Lumen::App::Paths().Packaged.parent_path() / "backend",
                        Lumen::App::Paths().Persistent / "sandbox-players.json"};
  FileServer files{server, Lumen::App::Paths().Packaged.parent_path() / "files"};
  PushServer pushes{server};
  Ref<EventServer> events = MakeRef<EventServer>(server);
  ChatServer chat;
};

Sandbox::Sandbox(ApplicationConfigurationStorage& configuration) {
  // This has to be compared before the host is overwritten below.
  if (configuration.EbrixHost != "sandbox") return;
  servers_ = std::make_unique<Servers>(configuration);
  const Server& server = servers_->server;
  // The secure addresses below are certified by the sandbox's own authority, which the app's
  // connections have to accept first.
  Lumen::Tls::Trust(Server::Authority());
  configuration.EbrixHost = server.SecureUrl();
  configuration.PingUrl = server.SecureUrl("/ping");
  configuration.ChatUrl = "wss" + server.SecureUrl("/chat").substr(5);
  configuration.HelpCenterUrl = server.SecureUrl("/files/pages/help.html");
  SignIn::SetAddress(server.SecureUrl());
  Adverts::SetAddress(server.SecureUrl());
  ServerOutputService::SetDefaultServerUrl(server.Url("/logger/logger.php"));

  // Without a window there is no browser, but the backend waits until its pages were looked at.
  Lumen::App::UrlOpened.Add([own = server.Url()](const std::string& address) {
    if (!Lumen::Screen::HasWindow() && address.starts_with(own)) Lumen::WebRequest::Get(address)->Finish();
  });
}

// Stands here because the header only declares Servers, and unique_ptr needs the whole type to
// delete it.
Sandbox::~Sandbox() = default;

void Sandbox::AskForConsent(bool asks) {
  if (!servers_) return;
  servers_->backend.Change([asks](BackendWorld& world) { world.Keep<ConsentCorner>().Asks = asks; });
}

void Sandbox::ShowNotices(bool all) {
  if (!servers_) return;
  servers_->backend.Change([all](BackendWorld& world) { world.Keep<NoticeRules>().ShowAll = all; });
}

void Sandbox::BringLuck(bool brings) {
  if (!servers_) return;
  servers_->backend.Change([brings](BackendWorld& world) { world.Keep<LuckCorner>().IsLucky = brings; });
}

void Sandbox::ExpelPlayers() {
  if (!servers_) return;
  servers_->backend.Change([](BackendWorld& world) {
    for (auto& account : world.Accounts) Expel(world, account);
  });
}

void Sandbox::SetRoundLength(std::optional<std::int64_t> seconds) {
  if (!servers_) return;
  servers_->backend.Change([&](BackendWorld& world) {
    // Without a value the length is taken from freshly made ClubRules, which undoes an earlier
    // setting.
    world.Keep<ClubRules>().RoundLength = seconds.value_or(ClubRules().RoundLength);
  });
}

// The store is asked while the backend stands still.
std::vector<std::string> Sandbox::Audit() {
  if (!servers_) return {};
  // The qualified name is needed: plain Audit would find this method itself.
  return servers_->backend.Change([](BackendWorld& world) { return Veltro::Audit(world, Store::Orders()); });
}

std::vector<std::string> Sandbox::Outstanding(const std::string& platformAccountId) {
  if (!servers_) return {};
  return servers_->backend.Change([&](BackendWorld& world) {
    const auto player = world.FindAccount(&BackendWorld::Account::PlatformAccountId, platformAccountId);
    // An unknown player yields an empty list, just like one to whom nothing is owed.
    return player ? Veltro::Outstanding(world, *player, Store::Orders()) : std::vector<std::string>();
  });
}

// Neither this nor Backend checks for null, so both need a configuration that started the sandbox.
Server& Sandbox::Network() { return servers_->server; }
BackendServer& Sandbox::Backend() { return servers_->backend; }

void Sandbox::BreakOff() {
  // Stops the server but keeps the objects, so Return goes on with the same backend and its world.
  if (servers_) servers_->server.Stop();
}
void Sandbox::Return() {
  if (servers_) servers_->server.Start();
}

}  // namespace Veltro
