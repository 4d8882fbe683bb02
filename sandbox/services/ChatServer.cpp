/*
 * Serves a JSON chat over the websocket "/chat", each frame naming its operation in "op". A socket
 * first connects with a known application and a user name, then subscribes to rooms, gets their
 * latest messages and may publish to the rooms it is in. One State holds users and rooms behind
 * one mutex: socket handlers, the timer and the public methods lock it, and State's own methods
 * expect it locked. With a backend, a room is read from its world when first opened and stored
 * after each message.
 */
#include "sandbox/services/ChatServer.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <mutex>
#include <set>

#include "base/Clock.h"
#include "base/Json.h"
#include "sandbox/services/world/Chat.h"

namespace Veltro {
namespace {

constexpr std::size_t KeptMessages = 100;
constexpr std::size_t LongestMessage = 10'000;  // with its writer's name: all of them travel together
constexpr TimeSpan TimeToAnswer = TimeSpan::FromSeconds(3);

// Leaves the object open, so callers add their keys and must end with EndObject().
JsonWriter Frame(const char* op) {
  JsonWriter json;
  json.BeginObject().Key("op").Value(op);
  return json;
}

}  // namespace

struct ChatServer::State : std::enable_shared_from_this<State> {
  struct Room {
    std::vector<ChatLine> messages;
    // Raw pointers, valid only because the Closed handler takes a socket out of each room.
    std::set<ServerSocket*> members;
    // Checked only on entry: members already inside stay and can go on writing.
    bool isClosed = false;
  };

  void Take(ServerSocket& socket, const JsonValue& frame);
  void Enter(ServerSocket& socket, const JsonValue& frame);
  void Leave(ServerSocket& socket, const JsonValue& frame);
  Room& Open(const std::string& name);
  void Write(const std::string& name, ChatLine message);
  void AnswerLater(const std::string& name);
  static void Send(ServerSocket& socket, const std::string& room, const std::vector<ChatLine>& messages,
                   std::size_t count);

  std::optional<BackendServer> backend;
  std::mutex mutex;
  std::vector<std::string> applicationIds;
  // An entry here is what marks a socket as connected.
  std::map<ServerSocket*, std::string> users;
  std::map<std::string, Room> rooms;
};

ChatServer::ChatServer(Server& server, std::vector<std::string> applicationIds,
                       std::optional<BackendServer> backend)
    : state_(std::make_shared<State>()) {
  state_->backend = std::move(backend);
  state_->applicationIds = std::move(applicationIds);
  server.ServeSocket("/chat", [state = state_](const Ref<ServerSocket>& socket) {
    // The handlers hang on the socket itself, so they capture a plain pointer; a Ref would make
    // the socket keep itself alive.
    ServerSocket* self = socket.Get();
    socket->TextReceived.Add([state, self](const std::string& text) {
      const KeptJson frame = KeptJson::Parse(text);
      const std::scoped_lock lock(state->mutex);
      state->Take(*self, *frame);
    });
    socket->Closed.Add([state, self] {
      const std::scoped_lock lock(state->mutex);
      state->users.erase(self);
      for (auto& [name, room] : state->rooms) room.members.erase(self);
    });
  });
}

void ChatServer::State::Take(ServerSocket& socket, const JsonValue& frame) {
  const std::string op = frame["op"].AsString();
  if (op == "connect") {
    const std::string user = frame["user"].AsString();
    const bool known = std::ranges::count(applicationIds, frame["app"].AsString()) > 0;
    if (!known || user.empty()) {
      const char* cause = known ? "Nobody has no name" : "There is no such application";
      socket.Send(Frame("refused").Key("cause").Value(cause).EndObject().Text());
      return socket.Close();
    }
    users[&socket] = user;
    return socket.Send(Frame("connected").EndObject().Text());
  }
  // Whatever comes before a successful connect ends the connection.
  if (!users.contains(&socket)) return socket.Close();
  if (op == "subscribe") return Enter(socket, frame);
  if (op == "unsubscribe") return Leave(socket, frame);
  if (op != "publish") return;
  const std::string room = frame["channel"].AsString();
  if (!Open(room).members.contains(&socket)) return;
  Write(room, {users[&socket], frame["message"].AsString()});
  AnswerLater(room);
}

// Acknowledges first, with one result per channel in the order asked, and only then sends the
// histories, so a client knows where it got in before messages arrive.
void ChatServer::State::Enter(ServerSocket& socket, const JsonValue& frame) {
  const JsonValue channels = frame["channels"];
  JsonWriter answer = Frame("subscribed");
  answer.Key("channels").Value(channels).Key("results").BeginArray();
  for (const JsonValue channel : channels.EachItem()) answer.Value(!Open(channel.AsString()).isClosed);
  socket.Send(answer.EndArray().EndObject().Text());
  // A negative number becomes 0 before the cast; -1 would otherwise turn into a huge count and
  // send the whole room.
  const auto history = static_cast<std::size_t>(std::max(0, frame["history"].AsInt()));
  for (const JsonValue channel : channels.EachItem()) {
    const std::string name = channel.AsString();
    Room& room = Open(name);
    if (room.isClosed) continue;
    room.members.insert(&socket);
    Send(socket, name, room.messages, history);
  }
}

void ChatServer::State::Leave(ServerSocket& socket, const JsonValue& frame) {
  const JsonValue channels = frame["channels"];
  for (const JsonValue channel : channels.EachItem()) Open(channel.AsString()).members.erase(&socket);
  socket.Send(Frame("unsubscribed").Key("channels").Value(channels).EndObject().Text());
}

ChatServer::State::Room& ChatServer::State::Open(const std::string& name) {
  // A reference to a room stays valid while others are added, since map nodes do not move. isNew
  // limits the backend's read to the first opening.
  const auto [place, isNew] = rooms.try_emplace(name);
  if (isNew && backend) {
    place->second.messages = backend->Change([&](BackendWorld& world) { return ReadChat(world, name); });
  }
  return place->second;
}

void ChatServer::State::Write(const std::string& name, ChatLine message) {
  // Sizes are in bytes: "Ann" leaves 9,997 for the text. Anything longer is dropped without an
  // answer.
  if (message.User.size() + message.Text.size() > LongestMessage) return;
  Room& room = Open(name);
  room.messages.push_back(std::move(message));
  if (room.messages.size() > KeptMessages) room.messages.erase(room.messages.begin());
  if (backend) backend->Change([&](BackendWorld& world) { KeepChat(world, name, room.messages); });
  // A count of 1 sends just the line added above, to its writer as well.
  for (ServerSocket* member : room.members) Send(*member, name, room.messages, 1);
}

void ChatServer::State::AnswerLater(const std::string& name) {
  if (!backend) return;
  // The weak pointer lets the timer outlast the chat: if the state is gone by then, nothing
  // happens.
  Clock::Current().StartTimer(TimeToAnswer, [weak = weak_from_this(), name] {
    const auto self = weak.lock();
    if (!self) return;
    try {
      const std::scoped_lock lock(self->mutex);
      const auto answer =
          self->backend->Change([&](BackendWorld& world) { return AnswerInChat(world, name); });
      // Goes through Write and not Take, so an answer is kept and sent like other lines but does
      // not call for another answer.
      if (answer) self->Write(name, *answer);
    } catch (const std::exception& exception) {
      std::fprintf(stderr, "Nobody answers in the chat: %s\n", exception.what());
    }
  });
}

void ChatServer::State::Send(ServerSocket& socket, const std::string& room,
                             const std::vector<ChatLine>& messages, std::size_t count) {
  // With 3 messages, a count of 100 starts at 0 and a count of 1 at 2; min keeps the subtraction
  // from wrapping. An empty range sends no frame at all.
  const std::size_t first = messages.size() - std::min(count, messages.size());
  if (first == messages.size()) return;
  JsonWriter frame = Frame("messages");
  frame.Key("channel").Value(room).Key("senders").BeginArray();
  for (std::size_t i = first; i < messages.size(); ++i) frame.Value(messages[i].User);
  frame.EndArray().Key("messages").BeginArray();
  for (std::size_t i = first; i < messages.size(); ++i) frame.Value(messages[i].Text);
  socket.Send(frame.EndArray().EndObject().Text());
}

void ChatServer::Write(const std::string& room, const std::string& user, const std::string& message) {
  const std::scoped_lock lock(state_->mutex);
  state_->Write(room, {user, message});
}

void ChatServer::Refuse(const std::string& room) {
  const std::scoped_lock lock(state_->mutex);
  // Opens the room if need be, so it can be closed before anybody has entered.
  state_->Open(room).isClosed = true;
}

void ChatServer::Drop() {
  const std::scoped_lock lock(state_->mutex);
  for (const auto& [socket, user] : state_->users) socket->Drop();
}

}  // namespace Veltro
