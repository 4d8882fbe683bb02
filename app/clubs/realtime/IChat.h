#pragma once

#include <string>
#include <vector>

#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

struct ChatSettings;
using IChatSettings = const ChatSettings;

// The chat room of the player's club.
class IChat : public virtual IModel {
 public:
  Event<std::vector<std::string>, std::vector<std::string>> PublicMessages;  // who wrote, and what
  Event<> Connected;
  Event<> Disconnected;
  Event<std::vector<std::string>, std::vector<bool>> Subscribed;  // rooms, and whether they let us in
  Event<std::vector<std::string>> Unsubscribed;

  virtual bool SendMessage(const std::string& message) = 0;  // false when it can't be sent
  virtual std::int32_t MessageHistory() const = 0;           // how many messages are shown
  // Fulfilled when the player is in the room. A later call takes the place of this one, which then never
  // ends.
  virtual Ref<Promise<>> ChatConnect() = 0;
  virtual void ChatDisconnect() = 0;
  virtual Text UserName() const = 0;  // by which others know the player, and the player the own messages
  virtual Ref<IChatSettings> ChatSettings() const = 0;
};

}  // namespace Veltro
