#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include <boost/describe/enum.hpp>

namespace Veltro {

BOOST_DEFINE_FIXED_ENUM_CLASS(ChatState, std::int32_t, Uninitialized, ConnectingToFrontEnd,
                              ConnectedToFrontEnd, Disconnected)

BOOST_DEFINE_FIXED_ENUM_CLASS(ChatDisconnectCause, std::int32_t, None, ByClient, ByServer, Timeout, Refused,
                              ConnectionLost)

// Told what happens in the chat.
class IChatListener {
 public:
  virtual ~IChatListener() = default;

  virtual void OnConnected() = 0;
  virtual void OnDisconnected() = 0;
  virtual void OnChatStateChange(ChatState state) = 0;
  virtual void OnGetMessages(const std::string& channel, const std::vector<std::string>& senders,
                             const std::vector<std::string>& messages) = 0;
  virtual void OnSubscribed(const std::vector<std::string>& channels, const std::vector<bool>& results) = 0;
  virtual void OnUnsubscribed(const std::vector<std::string>& channels) = 0;
  virtual void OnWarning(const std::string& message) = 0;
};

// A connection to the chat service.
class IChatClient {
 public:
  virtual ~IChatClient() = default;

  // Takes the place of a connection that stands; nobody is told of that one's end.
  virtual void Connect(std::string applicationId, std::string version, std::string userId) = 0;
  virtual void Service() = 0;  // to be called again and again: it tells what has happened meanwhile
  virtual void Subscribe(std::vector<std::string> channels, std::int32_t pastMessages) = 0;
  virtual bool Publish(const std::string& channel, const std::string& message) = 0;  // false outside of it
  virtual void Disconnect() = 0;
  virtual ChatDisconnectCause DisconnectedCause() const = 0;
};

}  // namespace Veltro
