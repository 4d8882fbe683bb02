#include "startup/Sandbox.h"

#include "framework/app/ApplicationConfigurationStorage.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/net/Tls.h"
#include "lumen/net/WebRequest.h"
#include "sandbox/services/BackendServer.h"
#include "sandbox/services/ChatServer.h"
#include "sandbox/services/EventServer.h"
#include "sandbox/services/FileServer.h"
#include "sandbox/services/PushServer.h"
#include "sandbox/services/world/Consent.h"
#include "sandbox/services/world/Jackpots.h"

namespace Veltro {

struct Sandbox::Servers {
  explicit Servers(const ApplicationConfigurationStorage& configuration)
      : chat(server, {configuration.ProductionChatToken, configuration.DebugChatToken}) {
    backend.Pushed().Add([pushes = pushes](const std::string& channel, const JsonValue& message) mutable {
      pushes.Push(channel, message);
    });
  }

  Server server{8080, 8443};
  BackendServer backend{server, Lumen::App::Paths().Packaged.parent_path() / "backend",
                        Lumen::App::Paths().Persistent / "sandbox-players.json"};
  FileServer files{server, Lumen::App::Paths().Packaged.parent_path() / "files"};
  PushServer pushes{server};
  EventServer events{server};
  ChatServer chat;
};

Sandbox::Sandbox(ApplicationConfigurationStorage& configuration) {
  if (configuration.EbrixHost != "sandbox") return;
  servers_ = std::make_unique<Servers>(configuration);
  const Server& server = servers_->server;
  Lumen::Tls::Trust(Server::Authority());
  configuration.EbrixHost = server.SecureUrl();
  configuration.PingUrl = server.SecureUrl("/ping");
  const std::string sockets = "wss" + server.SecureUrl().substr(5);
  configuration.ChatUrl = sockets + "/chat";
  configuration.LiveEventsUrl = sockets + "/events";

  // Without a window there is no browser, but the backend waits until its pages were looked at.
  Lumen::App::UrlOpened.Add([own = server.Url()](const std::string& address) {
    if (!Lumen::Screen::HasWindow() && address.starts_with(own)) Lumen::WebRequest::Get(address)->Finish();
  });
}

Sandbox::~Sandbox() = default;

void Sandbox::AskForConsent(bool asks) {
  if (!servers_) return;
  servers_->backend.Change([asks](BackendWorld& world) { world.Keep<ConsentCorner>().Asks = asks; });
}

void Sandbox::BringLuck(bool brings) {
  if (!servers_) return;
  servers_->backend.Change([brings](BackendWorld& world) { world.Keep<LuckCorner>().IsLucky = brings; });
}

Server& Sandbox::Network() { return servers_->server; }
BackendServer& Sandbox::Backend() { return servers_->backend; }

void Sandbox::BreakOff() {
  if (servers_) servers_->server.Stop();
}
void Sandbox::Return() {
  if (servers_) servers_->server.Start();
}

}  // namespace Veltro
