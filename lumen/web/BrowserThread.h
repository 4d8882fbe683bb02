#pragma once

#include <atomic>
#include <functional>
#include <map>
#include <mutex>
#include <thread>

#include "base/DateTime.h"

struct wl_display;
struct wl_event_loop;
struct wl_event_source;

namespace Lumen {

// The thread that serves the browser: the pipe on which the two talk, and the screen that it believes to
// have.
class BrowserThread {
 public:
  BrowserThread();
  BrowserThread(const BrowserThread&) = delete;
  ~BrowserThread();

  wl_display* Display() const { return display_; }
  wl_event_loop* Loop() const { return loop_; }

  void Start();
  void Stop();  // returns when nothing runs there any more

  // Runs there, in order, unless it has to wait. On any thread.
  void Post(std::function<void()> work, Veltro::TimeSpan delay = {});

  // Real time since the start, to a tenth of a second.
  Veltro::TimeSpan Running() const { return Veltro::TimeSpan::FromMilliseconds(ticks_ * TickLength); }

 private:
  static constexpr int TickLength = 100;  // ms

  void Run();
  void RunPosted();

  wl_display* const display_;
  wl_event_loop* const loop_;
  const int wakeUp_;
  wl_event_source* waking_ = nullptr;
  wl_event_source* ticking_ = nullptr;
  std::atomic<int> ticks_ = 0;
  std::atomic<bool> stops_ = false;
  std::mutex mutex_;
  std::multimap<Veltro::TimeSpan, std::function<void()>> posted_;  // by when they are due
  std::thread thread_;
};

}  // namespace Lumen
