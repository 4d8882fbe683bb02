/*
 * Talks with the browser over pipes, in JSON messages that end with a zero byte. Send numbers a
 * command, keeps its listener and posts the text to the thread, where Write passes it on as the
 * pipe has room. Read cuts what comes into messages and Take queues them under the mutex, until
 * Receive, on the main thread, matches answers with listeners by number and hands over the rest as
 * events. The listeners stay on the main thread; the pipes' buffers stay on the other.
 */
#include "lumen/web/DevTools.h"

#include <unistd.h>
#include <wayland-server-core.h>

#include <cerrno>
#include <charconv>
#include <utility>

#include "lumen/scene/Frames.h"
#include "lumen/web/BrowserProcess.h"
#include "lumen/web/BrowserThread.h"

namespace Lumen {
namespace {

constexpr std::size_t MostBytes = 64 << 20;  // of a message
constexpr std::size_t MostAhead = 4 << 20;   // of messages that the app hasn't taken yet
constexpr std::size_t AtOnce = 1 << 20;      // what a pipe holds
constexpr std::string_view AnswerStart = R"({"id":)";

}  // namespace

DevTools::DevTools(BrowserThread& thread, const BrowserProcess& process)
    : thread_(thread),
      commands_(process.Commands()),
      messages_(process.Messages()),
      complaints_(process.Complaints()),
      buffer_(AtOnce) {
  const auto write = [](int, std::uint32_t state, void* self) {
    auto& talk = *static_cast<DevTools*>(self);
    if (state & (WL_EVENT_HANGUP | WL_EVENT_ERROR)) {
      talk.End();
    } else {
      talk.Write({});
    }
    return 0;
  };
  const auto read = [](int, std::uint32_t, void* self) {
    static_cast<DevTools*>(self)->Read();
    return 0;
  };
  const auto listen = [](int, std::uint32_t, void* self) {
    static_cast<DevTools*>(self)->Listen();
    return 0;
  };
  // With no events asked for, only a hangup or an error is reported. Write asks for more when
  // something is left over.
  writing_ = wl_event_loop_add_fd(thread.Loop(), commands_, 0, write, this);
  reading_ = wl_event_loop_add_fd(thread.Loop(), messages_, WL_EVENT_READABLE, read, this);
  listening_ = wl_event_loop_add_fd(thread.Loop(), complaints_, WL_EVENT_READABLE, listen, this);
}

DevTools::~DevTools() {
  for (wl_event_source* source : {writing_, reading_, listening_}) {
    if (source) wl_event_source_remove(source);
  }
}

// ---- On the main thread

void DevTools::Send(Command command, const std::string& session, Answered answered, Veltro::TimeSpan delay) {
  Veltro::JsonWriter& json = command.json_;
  // The first end closes "params", so that the number and the session land beside it, as in
  // {"method":"Page.enable","params":{},"id":1}. Numbers start at 1, since 0 marks an event.
  json.EndObject().Key("id").Value(++lastNumber_);
  if (!session.empty()) json.Key("sessionId").Value(session);
  json.EndObject();
  if (answered) waiting_.emplace(lastNumber_, Waiting{session, std::move(answered)});
  // The size takes in the text's closing zero, which ends the message.
  thread_.Post([this, text = std::move(json).Text()] { Write({text.c_str(), text.size() + 1}); }, delay);
}

void DevTools::Receive(const std::function<void(const Veltro::JsonValue& event)>& hear) {
  std::vector<Message> received;
  std::size_t bytes = 0;
  {
    const std::scoped_lock lock(mutex_);
    received.swap(received_);
    bytes = std::exchange(receivedBytes_, 0);
  }
  // This is the limit at which Take stops the reading, so it has to be turned on again, unless the
  // pipe has ended meanwhile.
  if (bytes > MostAhead) {
    thread_.Post([this] {
      if (reading_) wl_event_source_fd_update(reading_, WL_EVENT_READABLE);
    });
  }
  for (const Message& message : received) {
    if (message.Answers == 0) {
      Frames::Attempt(nullptr, [&] { hear(*message.Json); });
      continue;
    }
    // Taken out before the call, so that a listener is called once and may itself send or forget.
    // None is found if the command had no listener or was forgotten since.
    const auto answer = waiting_.extract(message.Answers);
    if (!answer) continue;
    const Veltro::JsonValue& json = *message.Json;
    const auto result = json.Find("result");
    const auto error = json.Find("error");
    const Veltro::Text why = result  ? Veltro::Text()
                             : error ? error->TextOf("message")
                                     : Veltro::Text("The answer can't be read");
    Frames::Attempt(nullptr, [&] { answer.mapped().Answered(result.value_or(Veltro::JsonValue()), why); });
  }
}

void DevTools::Fail(const std::string& why, const std::string& session) {
  // All are taken out first, so a command that a listener sends now isn't failed along with them.
  for (const Answered& answered : TakeWaiting(session)) {
    Frames::Attempt(nullptr, [&] { answered(Veltro::JsonValue(), why); });
  }
}

void DevTools::Forget(const std::string& session) {
  // TakeWaiting would take an empty session for all of them.
  if (!session.empty()) TakeWaiting(session);
}

std::vector<DevTools::Answered> DevTools::TakeWaiting(const std::string& session) {
  std::vector<Answered> taken;
  std::erase_if(waiting_, [&](auto& entry) {
    const bool isMeant = session.empty() || entry.second.Session == session;
    if (isMeant) taken.push_back(std::move(entry.second.Answered));
    return isMeant;
  });
  return taken;
}

bool DevTools::Ended() const {
  const std::scoped_lock lock(mutex_);
  return ended_;
}

std::string DevTools::LastComplaint() const {
  const std::scoped_lock lock(mutex_);
  return lastComplaint_;
}

// ---- On the thread

void DevTools::Write(std::string_view command) {
  if (!writing_) return;
  unsent_ += command;
  std::size_t written = 0;
  while (written < unsent_.size()) {
    const ssize_t count = write(commands_, unsent_.data() + written, unsent_.size() - written);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0 && errno != EAGAIN) return End();
    if (count < 0) break;
    written += static_cast<std::size_t>(count);
  }
  unsent_.erase(0, written);
  // A pipe with room is always writable, so the loop would spin if this stayed on with nothing to
  // send.
  wl_event_source_fd_update(writing_, unsent_.empty() ? 0 : WL_EVENT_WRITABLE);
}

void DevTools::Read() {
  const std::size_t before = unread_.size();
  const ssize_t count = read(messages_, buffer_.data(), buffer_.size());
  if (count < 0 && (errno == EAGAIN || errno == EINTR)) return;
  unread_.append(buffer_.data(), static_cast<std::size_t>(std::max<ssize_t>(count, 0)));
  std::size_t start = 0;
  // The bytes from before hold no zero, so the search begins behind them. With "ab" kept and "c",
  // a zero and "de" read, Take gets "abc" and "de" stays.
  for (std::size_t end = before; (end = unread_.find('\0', end)) != unread_.npos; start = ++end) {
    Take(std::string_view(unread_).substr(start, end - start));
  }
  unread_.erase(0, start);
  if (unread_.size() > MostBytes) {  // it can't be read then, unlike those behind it
    // The front is kept, as Take finds an answer's number there and its listener can still be
    // told.
    unread_.resize(MostBytes);
    unread_.back() = '\n';
  }
  if (count <= 0) End();
}

void DevTools::Take(std::string_view text) {
  Message message;
  if (text.starts_with(AnswerStart)) {
    std::from_chars(text.data() + AnswerStart.size(), text.data() + text.size(), message.Answers);
  }
  // An answer goes on even without its JSON, or its listener would wait in vain; an event is
  // dropped.
  try {
    message.Json = Veltro::KeptJson::Parse(text);
  } catch (const Veltro::JsonException&) {
    if (message.Answers == 0) return;  // half a character in a page's text, for instance
  }
  const std::scoped_lock lock(mutex_);
  received_.push_back(std::move(message));
  receivedBytes_ += text.size();
  // A page that floods the app has to wait for it.
  if (receivedBytes_ > MostAhead) wl_event_source_fd_update(reading_, 0);
}

void DevTools::Listen() {
  ssize_t count = 0;
  while ((count = read(complaints_, buffer_.data(), buffer_.size())) > 0) {
    complaint_.append(buffer_.data(), static_cast<std::size_t>(count));
    std::size_t start = 0;
    for (std::size_t end = 0; (end = complaint_.find('\n', start)) != complaint_.npos; start = end + 1) {
      KeepComplaint(std::string_view(complaint_).substr(start, end - start));
    }
    complaint_.erase(0, start);
    if (complaint_.size() > MostBytes) complaint_.clear();
  }
  // At its end a pipe stays readable and would wake the loop again and again.
  if (count == 0 && listening_) wl_event_source_remove(std::exchange(listening_, nullptr));
}

void DevTools::KeepComplaint(std::string_view line) {
  // "[12:ERROR] No screen" becomes "No screen".
  const std::size_t prefix = line.starts_with('[') ? line.find("] ") : line.npos;  // when and where it was
  if (prefix != line.npos) line.remove_prefix(prefix + 2);
  if (line.empty()) return;
  const std::scoped_lock lock(mutex_);
  lastComplaint_ = line;
}

void DevTools::End() {
  // Several ways lead here, but only the first call counts. From then on Write drops what it is
  // given.
  if (!reading_) return;
  wl_event_source_remove(std::exchange(writing_, nullptr));
  wl_event_source_remove(std::exchange(reading_, nullptr));
  Listen();  // why it has ended
  // Locked only now, since KeepComplaint takes the same mutex. Whoever sees the end then finds the
  // last complaint in place.
  const std::scoped_lock lock(mutex_);
  ended_ = true;
}

}  // namespace Lumen
