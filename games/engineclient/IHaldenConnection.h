#pragma once

#include <functional>
#include <string>

namespace Veltro {

// The lobby's way to games that run in a web page.
class IHaldenConnection {
 public:
  virtual ~IHaldenConnection() = default;

  // Command, answer and values are those of the kit.
  virtual std::string MessageFromLobby(const std::string& command, const std::string& payload) = 0;
  virtual void SetCallbackHandler(std::function<void(const char* event, const char* values)> callback) = 0;
};

}  // namespace Veltro
