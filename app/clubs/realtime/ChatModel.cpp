/*
 * Keeps the player in the chat room of the club. ChatConnect starts a connection, OnConnected asks
 * for the club's channel and OnSubscribed settles the promise that ChatConnect gave out. The
 * client's news arrives through the pump, a timer that calls Service and arms itself again.
 * shouldReconnect_ links the rest: connecting and disconnecting set it, and a resumed app or a
 * returning network connects again while it holds.
 */
#include "app/clubs/realtime/ChatModel.h"

#include "app/clubs/IClubsModel.h"
#include "app/economy/IProfileModel.h"
#include "backend/routing/DataRouterService.h"
#include "base/Format.h"
#include "contracts/clubs/Club.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/threads/DeferredCall.h"
#include "lumen/device/EngineLog.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/facts/DeviceOwner.h"
#include "platform/device/network/INetworkReachability.h"

namespace Veltro {
namespace {

using Lumen::EngineLog;

// News from the client can wait about this long before the listeners hear it.
constexpr TimeSpan PumpInterval = TimeSpan::FromMilliseconds(300);
// Serves both as the answer of MessageHistory() and as the number of past messages asked for on
// subscribing.
constexpr std::int32_t ShownMessages = 100;
constexpr const char* ChatVersion = "2";

}  // namespace

void ChatModel::Initialize() {
  messageHistory_ = ShownMessages;
  clubs_ = Get<IClubsModel>();
  VeltroContext()->Router()->Subscribe<IInitData>(this, &ChatModel::OnInitData);
  client_ = MakeRef<ChatClient>(static_cast<IChatListener&>(*this), service_.Url);
  pump_ = SystemDeferredCall::Make(PumpInterval, [this, life = Life()] {
    // The timer may fire once more after the model's life has ended, and client_ must not be
    // touched then.
    if (life.Ended()) return;
    client_->Service();
    // Service calls listeners, and one of them may dispose this model, so pump_ is looked at again
    // before it is armed for the next round.
    if (pump_) pump_->Reset();
  });
  DeviceOwner::Changed.Add(this, &ChatModel::OnOwnerChanged);
  ModelLocator().OnPause.Add(this, &ChatModel::OnPause);
  VeltroContext()->NetworkReachability()->ReachabilityChanged.Add(this, &ChatModel::OnReachabilityChanged);
}

void ChatModel::Dispose() { StopTimer(pump_); }

void ChatModel::OnInitData(const Ref<IInitData>& data) { chatSettings_ = data->Settings->ChatSettings; }

// The club's id as text, so club 42 talks in channel "42". Empty without a club, and also for a
// club that has no id.
Text ChatModel::Channel() const {
  const auto club = clubs_->Club();
  return club && club->Id ? Text(ToText(*club->Id)) : Text();
}

// The room knows the player by her old name until she enters it anew.
Text ChatModel::UserName() const {
  if (connectedName_) return connectedName_;
  const auto profile = Get<IProfileModel>()->ProfileInfo();
  return profile ? profile->Name : Text();
}

// Without a club the promise fails at once and the client is left as it is. Otherwise it stays
// open until OnSubscribed hears whether the room let the player in.
Ref<Promise<>> ChatModel::ChatConnect() {
  const auto promise = MakeRef<Promise<>>();
  connectedAndSubscribed_ = promise;
  if (const Text channel = Channel()) {
    EngineLog::Information(Format("ChatConnect: Club ID - {0}", channel));
    const bool production = VeltroContext()->App()->Environment() == EnvironmentType::Production;
    // UserName() prefers connectedName_, so the old name has to go first or a reconnection would
    // keep it.
    connectedName_.reset();
    connectedName_ = UserName();
    client_->Connect(production ? service_.ProductionChatToken : service_.DebugChatToken, ChatVersion,
                     UserName().value_or(""));
  } else {
    promise->ReportFail(MakeFailure<Exception>("Not in a club!"));
  }
  return promise;
}

// Whoever leaves without a connection doesn't want the next one either.
void ChatModel::ChatDisconnect() {
  shouldReconnect_ = false;
  client_->Disconnect();
}

// Losing the connection doesn't clear subscribedChannel_, so after that it is Publish that has to
// answer false.
bool ChatModel::SendMessage(const std::string& message) {
  return client_->Publish(subscribedChannel_.value_or(""), message);
}

// The engine tells of a resumption once after the start.
void ChatModel::OnPause(bool paused) {
  // Told false, true, false from the start on, the first call just sets the flag, the second sets
  // it again and the third clears it and may connect.
  if (paused || !wasPaused_) {
    wasPaused_ = true;
    return;
  }
  wasPaused_ = false;
  if (shouldReconnect_) ChatConnect();
}

void ChatModel::OnReachabilityChanged(bool reachable) {
  if (reachable && shouldReconnect_) ChatConnect();
}

void ChatModel::OnConnected() {
  // From here on a resumption or a returning network connects again, even over a connection that
  // stands, which Connect then replaces.
  shouldReconnect_ = true;
  EngineLog::Information("OnConnected");
  if (const Text channel = Channel()) {
    // Comes before Connected is raised, so a listener that throws can't keep the player from
    // subscribing.
    client_->Subscribe({*channel}, messageHistory_);
  } else {
    EngineLog::Warning("SubscribeToClubChannel: We have no club Id, cannot subscribe to any channel!");
  }
  Connected.Raise();
}

void ChatModel::OnDisconnected() {
  // From now on UserName() reads the profile again.
  connectedName_.reset();
  const ChatDisconnectCause cause = client_->DisconnectedCause();
  // Decides, but doesn't connect. A timeout or a lost connection calls for a new one, and leaving
  // by choice doesn't. Other causes count as network trouble just when there is no internet:
  // ByServer sets the flag while offline and clears it while online.
  shouldReconnect_ = cause == ChatDisconnectCause::Timeout || cause == ChatDisconnectCause::ConnectionLost ||
                     (cause != ChatDisconnectCause::ByClient &&
                      !VeltroContext()->NetworkReachability()->IsInternetReachable());
  EngineLog::Warning(Format("OnDisconnected: {0}", cause));
  Disconnected.Raise();
}

void ChatModel::OnChatStateChange(ChatState state) { EngineLog::Information(ToText(state)); }

void ChatModel::OnGetMessages(const std::string& channel, const std::vector<std::string>& senders,
                              const std::vector<std::string>& messages) {
  EngineLog::Information(Format("OnGetMessages: {0} Messages Count: {1}", channel, messages.size()));
  PublicMessages.Raise(senders, messages);
}

void ChatModel::OnSubscribed(const std::vector<std::string>& channels, const std::vector<bool>& results) {
  // Guards the calls of front() below. The first entry is enough, as OnConnected subscribes to a
  // single channel.
  if (channels.empty()) return;
  if (!results.front()) {
    const std::string refusal = Format("Unable to subscribe to {0}", channels.front());
    EngineLog::Warning(refusal);
    return connectedAndSubscribed_->ReportFail(MakeFailure<Exception>(refusal));
  }
  EngineLog::Information("Subscribed to: " + channels.front());
  // Set before the promise is fulfilled, so whoever waited for it can send a message right away.
  subscribedChannel_ = channels.front();
  connectedAndSubscribed_->Dispatch();
  Subscribed.Raise(channels, results);
}

void ChatModel::OnUnsubscribed(const std::vector<std::string>& channels) {
  subscribedChannel_.reset();
  Unsubscribed.Raise(channels);
}

void ChatModel::OnWarning(const std::string& message) { EngineLog::Warning("Warning: " + message); }

}  // namespace Veltro
