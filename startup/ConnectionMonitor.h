#pragma once

#include "backend/realtime/IWebsocketClient.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class Label;
}

namespace Veltro {

class IChat;
class IVeltroContext;

// A panel for developers: who plays, which connections stand, and the end of the log. Live events and the
// club's chat are connected from here, and consent is asked for, since no screen does.
class ConnectionMonitor final : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Object> Panel;
  Lumen::Handle<Lumen::Label> Player;
  Lumen::Handle<Lumen::Label> Connections;
  Lumen::Handle<Lumen::Label> Log;

  static void Show();  // else it does its work without the panel

 protected:
  void WhenCreated() override;

 private:
  Lumen::Routine Watch();
  void WatchPushes(const IVeltroContext& context);
  void ConnectLiveEvents();
  void ConnectChat();
  void ShowLog();
  void ShowConnections(const IVeltroContext& context);

  bool hasPushes_ = false;
  bool isInClubRoom_ = false;
  Ref<IWebsocketClient> liveEvents_;
  bool hearsLiveEvents_ = false;  // or has asked to
  Lumen::Handle<IChat> chat_;
};

}  // namespace Veltro
