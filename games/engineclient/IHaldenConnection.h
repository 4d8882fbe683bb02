#pragma once

#include <functional>
#include <string>

namespace Veltro {

class CallbackInterface;

// The lobby's way to games that run in a web page.
class IHaldenConnection {
 public:
  virtual ~IHaldenConnection() = default;

  // Command, answer and values are those of the kit.
  virtual std::string MessageFromLobby(const std::string& command, const std::string& payload) = 0;
  virtual void SetCallbackHandler(std::function<void(const char* event, const char* values)> callback) = 0;

  // From the page's messages: the game has loaded, the page is alive.
  virtual void WatchdogStart() {}
  virtual void WatchdogKick() {}
  virtual void InformGameLoaded() {}

  virtual void SetRecordingMode(bool) {}
  // None until there is a callback handler.
  virtual CallbackInterface* GetCallbackInterface() { return nullptr; }
};

}  // namespace Veltro
