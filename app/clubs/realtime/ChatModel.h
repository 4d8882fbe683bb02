/*
 * Declares the model behind IChat, which is also the listener of its own ChatClient. Callers use
 * the public half; the client answers through the private overrides, which turn its news into
 * IChat's events and into the state below. Initialize has to run before the other calls, since it
 * creates the client they use.
 */
#pragma once

#include "app/clubs/realtime/ChatClient.h"
#include "app/clubs/realtime/IChat.h"
#include "core/threads/IDeferredCall.h"
#include "framework/mvp/Model.h"

namespace Veltro {

struct InitData;
class IClubsModel;

// Where the chat service is, and which of its applications we are.
struct ChatService {
  std::string Url;
  // Given to Connect as the application id when the environment is Production.
  std::string ProductionChatToken;
  std::string DebugChatToken;  // for every other environment
};

// IChatListener is a private base, so outsiders can't feed the model false news; Initialize, being
// a member, can still pass it on as a listener.
class ChatModel final : public Model, public virtual IChat, private IChatListener {
 public:
  explicit ChatModel(ChatService service) : service_(std::move(service)) {}

  void Initialize() override;
  void Dispose() override;

  bool SendMessage(const std::string& message) override;
  std::int32_t MessageHistory() const override { return messageHistory_; }
  Ref<Promise<>> ChatConnect() override;
  void ChatDisconnect() override;
  Text UserName() const override;
  Ref<IChatSettings> ChatSettings() const override { return chatSettings_; }

 private:
  void OnInitData(const Ref<const InitData>& data);
  // Clears shouldReconnect_ too, so the chat doesn't come back by itself for the new owner.
  void OnOwnerChanged(const std::string&, const std::string&) { ChatDisconnect(); }
  void OnPause(bool paused);
  void OnReachabilityChanged(bool reachable);
  Text Channel() const;  // of the player's club

  void OnConnected() override;
  void OnDisconnected() override;
  void OnChatStateChange(ChatState state) override;
  void OnGetMessages(const std::string& channel, const std::vector<std::string>& senders,
                     const std::vector<std::string>& messages) override;
  void OnSubscribed(const std::vector<std::string>& channels, const std::vector<bool>& results) override;
  void OnUnsubscribed(const std::vector<std::string>& channels) override;
  void OnWarning(const std::string& message) override;

  const ChatService service_;
  std::int32_t messageHistory_ = 0;
  Ref<ChatClient> client_;
  Lumen::Handle<IClubsModel> clubs_;
  Ref<IDeferredCall> pump_;
  // Starts as a real promise, so OnSubscribed has one to settle whatever came before.
  Ref<Promise<>> connectedAndSubscribed_ = MakeRef<Promise<>>();
  // Set once the room has let us in, cleared by OnUnsubscribed.
  Text subscribedChannel_;
  Text connectedName_;  // with which the connection was made that stands
  // Also set by a resumption that no pause preceded, see OnPause.
  bool wasPaused_ = false;
  bool shouldReconnect_ = false;
  // Arrives with the init data; until then ChatSettings() has nothing to give.
  Ref<IChatSettings> chatSettings_;
};

}  // namespace Veltro
