/*
 * Serves the websocket "/events", where clients subscribe to channels and get what Publish() sends
 * there. Each request is answered under its own number, and a client that leaves pings unanswered
 * is closed. Tests can disturb this: Hold() gathers answers until Release() sends them in a chosen
 * order, Refuse() closes a channel, and IgnorePings() stops the reading. The socket handlers share
 * State and its mutex with the public methods, and the ping timer holds it weakly.
 */
#include "sandbox/services/EventServer.h"

#include <algorithm>
#include <condition_variable>
#include <map>
#include <mutex>
#include <set>

#include "base/Clock.h"
#include "base/Json.h"

namespace Veltro {
namespace {

constexpr TimeSpan PingPeriod = TimeSpan::FromSeconds(10);
constexpr int PingTimeout = 20'000;  // in milliseconds
constexpr int MostPingsUnanswered = 2;
constexpr const char* Ping = "#1";

}  // namespace

struct EventServer::State : std::enable_shared_from_this<State> {
  struct Client {
    std::set<std::string> channels;
    int pingsUnanswered = 0;
    bool isIgnored = false;
  };

  void Take(ServerSocket& socket, const std::string& text);
  void Answer(ServerSocket& socket, std::string text);
  void StartPinging();
  void PingAll();

  std::mutex mutex;
  // Serves two kinds of waiting, Take for isIgnored and Release for answers, so notify_all is
  // needed to reach the right one.
  std::condition_variable changed;
  std::map<ServerSocket*, Client> clients;
  int clientCount = 0;  // since the start
  std::set<std::string> refused;
  std::vector<std::pair<ServerSocket*, std::string>> answers;
  bool holds = false;
};

EventServer::EventServer(Server& server) : state_(std::make_shared<State>()) {
  server.ServeSocket("/events", [state = state_](const Ref<ServerSocket>& socket) {
    ServerSocket* self = socket.Get();
    const std::scoped_lock lock(state->mutex);
    // Creates the entry at once, so a client is pinged even before its handshake.
    state->clients[self];
    // Takes no lock here, since Take needs one of its own that it can give up while it waits.
    socket->TextReceived.Add([state, self](const std::string& text) { state->Take(*self, text); });
    socket->Closed.Add([state, self] {
      const std::scoped_lock last(state->mutex);
      state->clients.erase(self);
      // Answers held for this socket go too, or Release would send to a pointer that is no longer
      // valid.
      std::erase_if(state->answers, [self](const auto& answer) { return answer.first == self; });
    });
  });
  // Not possible in State's constructor: weak_from_this() works only once a shared_ptr owns the
  // object.
  state_->StartPinging();
}

EventServer::~EventServer() {
  const std::scoped_lock lock(state_->mutex);
  // Nothing else clears isIgnored, so without this a Take that waits would never return.
  for (auto& [socket, client] : state_->clients) client.isIgnored = false;
  state_->changed.notify_all();
}

void EventServer::State::Take(ServerSocket& socket, const std::string& text) {
  std::unique_lock lock(mutex);
  Client& client = clients[&socket];
  // Nothing is read as long as this call lasts, so the socket's own pings stay unanswered too.
  changed.wait(lock, [&] { return !client.isIgnored; });
  // Must come before the parsing, as a ping is not a JSON object.
  if (text == Ping) return void(client.pingsUnanswered = 0);

  const KeptJson frame = KeptJson::Parse(text);
  const std::string event = (*frame)["event"].AsString();
  JsonWriter answer;
  // Echoes the request's number, by which a client can match answers that come out of order.
  answer.BeginObject().Key("rid").Value((*frame)["cid"]);
  if (event == "#handshake") {
    answer.Key("data").BeginObject();
    answer.Key("id").Value("client" + std::to_string(++clientCount));
    answer.Key("pingTimeout").Value(PingTimeout).EndObject();
  } else if (event == "#subscribe") {
    const std::string channel = (*frame)["data"].AsString();
    if (refused.contains(channel)) {
      answer.Key("error").BeginObject();
      answer.Key("message").Value("The channel is closed").Key("name").Value("ClosedError").EndObject();
    } else {
      client.channels.insert(channel);
    }
  }
  // Other events get an answer with nothing but the number.
  Answer(socket, answer.EndObject().Text());
}

void EventServer::State::Answer(ServerSocket& socket, std::string text) {
  if (!holds) return socket.Send(std::move(text));
  answers.emplace_back(&socket, std::move(text));
  changed.notify_all();
}

void EventServer::State::StartPinging() {
  Clock::Current().StartTimer(PingPeriod, [weak = weak_from_this()] {
    if (const auto self = weak.lock()) self->PingAll();
  });
}

void EventServer::State::PingAll() {
  // The timer runs once, so each round starts the next.
  StartPinging();
  const std::scoped_lock lock(mutex);
  for (auto& [socket, client] : clients) {
    // Counts before it decides: a silent client gets pings after 10 and 20 seconds and is closed
    // after 30.
    client.pingsUnanswered++ < MostPingsUnanswered ? socket->Send(Ping) : socket->Close();
  }
}

void EventServer::Publish(const std::string& channel, const JsonValue& data) {
  JsonWriter frame;
  frame.BeginObject().Key("event").Value("#publish").Key("data").BeginObject();
  frame.Key("channel").Value(channel).Key("data").Value(data).EndObject().EndObject();
  const std::scoped_lock lock(state_->mutex);
  for (const auto& [socket, client] : state_->clients) {
    if (client.channels.contains(channel)) socket->Send(frame.Text());
  }
}

void EventServer::Refuse(const std::string& channel) {
  const std::scoped_lock lock(state_->mutex);
  // Looked at only when somebody subscribes; those already in the channel still get what is
  // published.
  state_->refused.insert(channel);
}

void EventServer::Hold() {
  const std::scoped_lock lock(state_->mutex);
  state_->holds = true;
}

void EventServer::Release(const std::vector<std::size_t>& order) {
  std::unique_lock lock(state_->mutex);
  const auto& answers = state_->answers;
  // The order {2, 0} needs three answers, the highest index plus one. An empty order waits for
  // none and sends what is there as it came.
  const std::size_t atLeast = order.empty() ? 0 : std::ranges::max(order) + 1;
  // In real time, since a test's own clock stands still while it waits.
  if (!state_->changed.wait_for(lock, std::chrono::seconds(10), [&] { return answers.size() >= atLeast; })) {
    throw Exception("Only " + std::to_string(answers.size()) + " answers wait");
  }
  state_->holds = false;
  // Empties the queue under the lock, so answers made afterwards go out directly and behind these.
  const auto released = std::exchange(state_->answers, {});
  const auto send = [](const auto& answer) { answer.first->Send(answer.second); };
  if (order.empty()) std::ranges::for_each(released, send);
  // Answers whose index is not in the order are never sent.
  for (const std::size_t number : order) send(released[number]);
}

void EventServer::Drop() {
  const std::scoped_lock lock(state_->mutex);
  for (const auto& [socket, client] : state_->clients) socket->Drop();
}

void EventServer::IgnorePings() {
  const std::scoped_lock lock(state_->mutex);
  for (auto& [socket, client] : state_->clients) {
    // Set before the ping goes out, so a client's reply to it is already caught in Take.
    client.isIgnored = true;
    socket->Send(Ping);
  }
}

}  // namespace Veltro
