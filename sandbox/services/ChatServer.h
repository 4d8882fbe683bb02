#pragma once

#include <memory>
#include <string>
#include <vector>

#include "sandbox/server/Server.h"
#include "sandbox/services/BackendServer.h"

namespace Veltro {

// The clubs' chat, as the websocket "/chat". Rooms come into being when somebody enters them. With a backend
// they are kept with its world, and whoever writes is answered.
class ChatServer {
 public:
  ChatServer(Server& server, std::vector<std::string> applicationIds,
             std::optional<BackendServer> backend = {});

  void Write(const std::string& room, const std::string& user, const std::string& message);
  void Refuse(const std::string& room);  // lets nobody in from now on
  void Drop();                           // every connection

 private:
  struct State;
  std::shared_ptr<State> state_;
};

}  // namespace Veltro
