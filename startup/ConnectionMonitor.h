#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {
class Label;
}

namespace Veltro {

class IChat;
class IVeltroContext;

// A panel for developers: who plays, which connections stand, and the end of the log. With the panel, the
// slot tournaments are asked for from here, since no screen does.
class ConnectionMonitor final : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Object> Panel;
  Lumen::Handle<Lumen::Label> Player;
  Lumen::Handle<Lumen::Label> Connections;
  Lumen::Handle<Lumen::Label> Log;

  // Else it does its work without the panel. The audit names what is wrong with payments.
  static void Show(std::function<std::vector<std::string>()> audit);

 protected:
  void WhenCreated() override;

 private:
  Lumen::Routine Watch();
  void WatchPushes(const IVeltroContext& context);
  void WatchChat();
  void ShowLog();
  void ShowConnections(const IVeltroContext& context);
  bool ArePaymentsInOrder();

  bool hasPushes_ = false;
  bool isInClubRoom_ = false;
  Lumen::Handle<IChat> chat_;
  std::vector<std::string> differences_;
};

}  // namespace Veltro
