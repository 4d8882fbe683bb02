#pragma once

#include <memory>
#include <string>

#include "sandbox/server/Server.h"

namespace Veltro {

// The live-operations server's channels, as the websocket "/events".
class EventServer {
 public:
  explicit EventServer(Server& server);
  ~EventServer();

  void Publish(const std::string& channel, const JsonValue& data);  // to its subscribers
  void Refuse(const std::string& channel);                          // from now on

  // Answers wait from now on, until they are released: all of them, or those with these numbers in this
  // order, while the others get lost. It waits until they are there.
  void Hold();
  void Release(const std::vector<std::size_t>& order = {});

  // Those that are connected now:
  void Drop();         // lose their connection without a farewell
  void IgnorePings();  // get no sign of life any more, as long as this object stands

 private:
  struct State;
  std::shared_ptr<State> state_;
};

}  // namespace Veltro
