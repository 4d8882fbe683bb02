#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Event.h"
#include "base/Json.h"

struct wl_event_source;

namespace Lumen {

class BrowserProcess;
class BrowserThread;

// What the browser is told: Command("Page.navigate").With("url", address).
class Command {
 public:
  explicit Command(std::string_view method) {
    json_.BeginObject().Key("method").Value(method).Key("params").BeginObject();
  }

  template <class Value>
  Command&& With(std::string_view name, const Value& value) && {
    json_.Key(name).Value(value);
    return std::move(*this);
  }
  // For what is more than one value.
  Veltro::JsonWriter& Add(std::string_view name) { return json_.Key(name); }

 private:
  friend class DevTools;

  Veltro::JsonWriter json_;
};

// The talk with the browser: commands, their answers, and what happens by itself. It belongs to the main
// thread, but for the pipe's ends.
class DevTools {
 public:
  // The result, or why there is none.
  using Answered = Veltro::Listener<Veltro::JsonValue, Veltro::Text>;

  // The thread must not run yet, and no longer when this ends.
  DevTools(BrowserThread& thread, const BrowserProcess& process);
  DevTools(const DevTools&) = delete;
  ~DevTools();

  // A session is a page's; without one the command is for the whole browser. The delay passes even while no
  // frame comes.
  void Send(Command command, const std::string& session = {}, Answered answered = {},
            Veltro::TimeSpan delay = {});

  // Calls whoever waits for an answer that has come, and hands over the events. What can't be understood is a
  // warning.
  void Receive(const std::function<void(const Veltro::JsonValue& event)>& hear);
  // Tells all who still wait, or those of one session, that no answer comes.
  void Fail(const std::string& why, const std::string& session = {});
  void Forget(const std::string& session);  // without a word

  // The pipe has closed: nothing more comes.
  bool Ended() const;
  // What the browser has complained of last.
  std::string LastComplaint() const;

 private:
  struct Message {
    int Answers = 0;        // the command of that number
    Veltro::KeptJson Json;  // null when it can't be read
  };

  // ---- On the thread
  void Write(std::string_view command);
  void Read();
  void Take(std::string_view message);
  void Listen();
  void KeepComplaint(std::string_view line);
  void End();

  BrowserThread& thread_;
  const int commands_;
  const int messages_;
  const int complaints_;
  wl_event_source* writing_ = nullptr;
  wl_event_source* reading_ = nullptr;
  wl_event_source* listening_ = nullptr;
  std::vector<char> buffer_;
  std::string unsent_;
  std::string unread_;
  std::string complaint_;

  mutable std::mutex mutex_;
  std::vector<Message> received_;
  std::size_t receivedBytes_ = 0;
  std::string lastComplaint_;
  bool ended_ = false;

  // ---- On the main thread
  struct Waiting {
    std::string Session;
    DevTools::Answered Answered;
  };
  std::vector<Answered> TakeWaiting(const std::string& session);

  int lastNumber_ = 0;
  std::map<int, Waiting> waiting_;
};

}  // namespace Lumen
