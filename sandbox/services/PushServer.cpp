/*
 * Speaks the Bayeux protocol with clients that poll or hold a websocket, and passes pushed
 * messages to those who subscribed. Both transports hand their texts to Take with a function that
 * sends the answer, and Take answers each message of the batch under one lock. A handshake creates
 * a client, whose later messages must carry its id. A connect request is held until Release
 * answers it, because messages are there or its timer ran out. Messages for polling clients are
 * kept between their requests, while sockets get them at once.
 */
#include "sandbox/services/PushServer.h"

#include <functional>
#include <map>
#include <mutex>
#include <set>

#include "base/Clock.h"
#include "base/Guid.h"
#include "base/Json.h"

namespace Veltro {
namespace {

constexpr const char* UsualAdvice = R"({"reconnect":"retry","interval":0,"timeout":45000})";
constexpr const char* AdviceToStrangers = R"({"reconnect":"handshake"})";
// Used when the advice that was set names no timeout.
constexpr int UsualTimeout = 45'000;  // in milliseconds

using Send = std::function<void(std::string messages)>;

// The messages are JSON already, so they only need commas and brackets; none give "[]".
std::string Joined(const std::vector<std::string>& messages) {
  std::string all;
  for (const std::string& message : messages) all += (all.empty() ? "" : ",") + message;
  return "[" + all + "]";
}

// The object is left open so that callers can add their keys; they have to end it.
JsonWriter AnswerTo(const JsonValue& message, bool isSuccessful) {
  JsonWriter answer;
  answer.BeginObject().Key("channel").Value(message["channel"]);
  if (const auto id = message.Find("id")) answer.Key("id").Value(*id);
  answer.Key("successful").Value(isSuccessful);
  return answer;
}

}  // namespace

// Timers refer to it weakly, so it must be owned by a shared pointer, as the constructor sees to.
struct PushServer::State : std::enable_shared_from_this<State> {
  // A request for messages. It is answered when there are some or its time has passed.
  struct Wait {
    // The finished answer to the connect request, sent behind any messages.
    std::string answer;
    Send send;
    Clock::TimerId timer = 0;
  };
  struct Client {
    const ServerSocket* socket = nullptr;  // none for one that polls
    // From the handshake. Push uses it for sockets only: a polling client's handshake has had its
    // reply, so messages go out with the Send of its wait.
    Send send;
    std::set<std::string> channels = {};
    std::vector<std::string> messages = {};  // for its next request
    std::optional<Wait> wait = {};
  };

  void Take(const std::string& messages, const ServerSocket* socket, const Send& send);
  std::optional<std::string> Answer(const JsonValue& message, const ServerSocket* socket, const Send& send);
  std::string Welcome(const JsonValue& message, const ServerSocket* socket, const Send& send);
  std::string Subscribe(const JsonValue& message, Client& client);
  void Hold(const JsonValue& message, Client& client, const Send& send);
  static void Dismiss(Client& client);  // whose request for messages is no longer the latest
  void Release(Client& client);

  // Guards everything below; the methods of State other than Take expect it to be locked already.
  std::mutex mutex;
  std::map<std::string, Client> clients;
  std::set<std::string> refused;
  KeptJson advice = KeptJson::Parse(UsualAdvice);
  bool isSilent = false;
};

PushServer::PushServer(Server& server, Transports transports) : state_(std::make_shared<State>()) {
  server.Serve("/faye", [state = state_](const ServerRequest& request, const Server::Reply& reply) {
    if (request.Method != "POST") return reply({400});
    // The reply is kept by value, so a held request can still be answered long after this handler
    // has returned.
    state->Take(request.Body, nullptr, [reply](std::string messages) {
      reply({200, std::move(messages), {{"Content-Type", "application/json"}}});
    });
  });
  if (transports == Transports::LongPolling) return;
  server.ServeSocket("/faye", [state = state_](const Ref<ServerSocket>& socket) {
    ServerSocket* self = socket.Get();
    // The socket keeps this handler, so a strong reference would keep the socket alive through
    // itself. The bare pointer only serves to tell sockets apart.
    socket->TextReceived.Add([state, self, weak = std::weak_ptr(socket.Shared())](const std::string& text) {
      state->Take(text, self, [weak](std::string messages) {
        if (const auto open = weak.lock()) open->Send(std::move(messages));
      });
    });
    socket->Closed.Add([state, self] {
      const std::scoped_lock lock(state->mutex);
      // Timers of these clients may still be running, but they look the client up by its id and
      // then find none.
      std::erase_if(state->clients, [self](const auto& client) { return client.second.socket == self; });
    });
  });
}

void PushServer::State::Take(const std::string& messages, const ServerSocket* socket, const Send& send) {
  const KeptJson batch = KeptJson::Parse(messages);
  const std::scoped_lock lock(mutex);
  // Nothing is even carried out while silent, so a handshake creates no client.
  if (isSilent) return;
  std::vector<std::string> answers;
  bool isHeld = false;
  for (const JsonValue message : batch->EachItem()) {
    auto answer = Answer(message, socket, send);
    isHeld |= !answer;
    if (answer) answers.push_back(std::move(*answer));
  }
  // A batch with only a connect request sends nothing now, as Release will answer it. An empty
  // batch gets "[]".
  if (!answers.empty() || !isHeld) send(Joined(answers));
}

// None for a request that waits.
std::optional<std::string> PushServer::State::Answer(const JsonValue& message, const ServerSocket* socket,
                                                     const Send& send) {
  const std::string channel = message["channel"].AsString();
  // This comes before the lookup, since a client has no id until its handshake is answered.
  if (channel == "/meta/handshake") return Welcome(message, socket, send);
  const auto id = message.Find("clientId");
  const auto known = clients.find(id ? id->AsString() : "");
  if (known == clients.end()) {
    JsonWriter answer = AnswerTo(message, false);
    // The advice makes a client that was dropped or never known start over with a handshake.
    answer.Key("error").Value("401::Unknown client").Key("advice").Value(*KeptJson::Parse(AdviceToStrangers));
    return answer.EndObject().Text();
  }
  if (channel == "/meta/connect") {
    Hold(message, known->second, send);
    return {};
  }
  if (channel == "/meta/subscribe" || channel == "/meta/unsubscribe")
    return Subscribe(message, known->second);
  if (channel != "/meta/disconnect") {
    return AnswerTo(message, false).Key("error").Value("403::Clients don't publish").EndObject().Text();
  }
  // This must come before the erasing: it stops the timer and answers a poll that is still open.
  Dismiss(known->second);
  clients.erase(known);
  return AnswerTo(message, true).EndObject().Text();
}

std::string PushServer::State::Welcome(const JsonValue& message, const ServerSocket* socket,
                                       const Send& send) {
  const std::string id = NewGuid();
  clients[id] = {.socket = socket, .send = send};
  JsonWriter answer = AnswerTo(message, true);
  answer.Key("version").Value("1.0").Key("clientId").Value(id);
  answer.Key("supportedConnectionTypes").BeginArray().Value("long-polling").Value("websocket").EndArray();
  // Null advice leaves out the key altogether.
  if (!advice->IsNull()) answer.Key("advice").Value(*advice);
  return answer.EndObject().Text();
}

std::string PushServer::State::Subscribe(const JsonValue& message, Client& client) {
  const std::string channel = message["subscription"].AsString();
  const bool isWanted = message["channel"].AsString() == "/meta/subscribe";
  // Only new subscriptions are refused; leaving a refused channel still works.
  const bool isRefused = isWanted && refused.contains(channel);
  if (!isWanted) client.channels.erase(channel);
  if (isWanted && !isRefused) client.channels.insert(channel);
  JsonWriter answer = AnswerTo(message, !isRefused);
  answer.Key("clientId").Value(message["clientId"]).Key("subscription").Value(channel);
  if (isRefused) answer.Key("error").Value("403:" + channel + ":The channel is closed");
  return answer.EndObject().Text();
}

void PushServer::State::Hold(const JsonValue& message, Client& client, const Send& send) {
  // A client has at most one waiting request, so the former one has to end before its place is
  // taken.
  Dismiss(client);
  const auto timeout = advice->Find("timeout");
  const TimeSpan longest = TimeSpan::FromMilliseconds(timeout ? timeout->AsInt() : UsualTimeout);
  const std::string id = message["clientId"].AsString();
  client.wait = {AnswerTo(message, true).EndObject().Text(), send};
  // It takes the id rather than the client, which may be erased before the time has passed. The
  // lock is taken anew, because this runs later and outside of Take.
  client.wait->timer = Clock::Current().StartTimer(longest, [weak = weak_from_this(), id] {
    const auto self = weak.lock();
    if (!self) return;
    const std::scoped_lock lock(self->mutex);
    const auto known = self->clients.find(id);
    if (known != self->clients.end() && known->second.wait) self->Release(known->second);
  });
  // Messages that came between two polls go out at once. This has to follow the start of the
  // timer, which Release stops.
  if (!client.messages.empty()) Release(client);
}

void PushServer::State::Dismiss(Client& client) {
  if (!client.wait) return;
  Clock::Current().StopTimer(client.wait->timer);
  // A poll is an open HTTP request that needs some answer, so it gets an empty batch. A socket
  // stays open anyway.
  if (!client.socket) client.wait->send("[]");
  client.wait.reset();
}

void PushServer::State::Release(Client& client) {
  // The client must have a waiting request. It is taken out first, so the client is free for its
  // next one.
  const Wait wait = std::move(*std::exchange(client.wait, {}));
  Clock::Current().StopTimer(wait.timer);
  auto messages = std::exchange(client.messages, {});
  messages.push_back(wait.answer);
  // While silent, the request and the messages taken for it are lost. Otherwise one message m and
  // the answer c give "[m,c]", and a timeout without messages gives "[c]".
  if (!isSilent) wait.send(Joined(messages));
}

void PushServer::Push(const std::string& channel, const JsonValue& data) {
  JsonWriter message;
  message.BeginObject().Key("channel").Value(channel).Key("data").Value(data).EndObject();
  const std::scoped_lock lock(state_->mutex);
  for (auto& [id, client] : state_->clients) {
    // Channels must match exactly; patterns aren't expanded. What is pushed during silence isn't
    // kept for later.
    if (state_->isSilent || !client.channels.contains(channel)) continue;
    if (client.socket) {
      // A connect request held on a socket isn't answered by this; it goes on waiting for its
      // timer.
      client.send(Joined({message.Text()}));
    } else {
      client.messages.push_back(message.Text());
      if (client.wait) state_->Release(client);
    }
  }
}

void PushServer::Refuse(const std::string& channel) {
  const std::scoped_lock lock(state_->mutex);
  // Clients that have already subscribed stay subscribed and keep getting messages.
  state_->refused.insert(channel);
}

void PushServer::SetAdvice(const JsonValue& advice) {
  const std::scoped_lock lock(state_->mutex);
  // Parsing the text again gives the state a value of its own, independent of the caller's.
  state_->advice = KeptJson::Parse(advice.Compact());
}

void PushServer::SetSilent(bool isSilent) {
  const std::scoped_lock lock(state_->mutex);
  state_->isSilent = isSilent;
}

}  // namespace Veltro
