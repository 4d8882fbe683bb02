/*
 * Runs a Wayland event loop on a thread of its own and lets other threads hand it work. Post files
 * the work by its due time and wakes the loop through an eventfd; a timer's tick moves the clock
 * on and finds what was delayed. Both end in RunPosted, on the loop's thread.
 */
#include "lumen/web/BrowserThread.h"

#include <pthread.h>
#include <sys/eventfd.h>
#include <unistd.h>
#include <wayland-server-core.h>

#include <csignal>

namespace Lumen {

BrowserThread::BrowserThread()
    : display_(wl_display_create()),
      loop_(wl_display_get_event_loop(display_)),
      wakeUp_(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
  const auto wake = [](int file, std::uint32_t, void* self) {
    eventfd_t count = 0;
    eventfd_read(file, &count);
    static_cast<BrowserThread*>(self)->RunPosted();
    return 0;
  };
  const auto tick = [](void* self) {
    auto& thread = *static_cast<BrowserThread*>(self);
    ++thread.ticks_;
    thread.RunPosted();
    // The timer fires once for each setting, so it has to be set again.
    return wl_event_source_timer_update(thread.ticking_, TickLength);
  };
  waking_ = wl_event_loop_add_fd(loop_, wakeUp_, WL_EVENT_READABLE, wake, this);
  ticking_ = wl_event_loop_add_timer(loop_, tick, this);
  wl_event_source_timer_update(ticking_, TickLength);
}

BrowserThread::~BrowserThread() {
  Stop();
  wl_event_source_remove(ticking_);
  wl_event_source_remove(waking_);
  wl_display_destroy(display_);
  close(wakeUp_);
}

void BrowserThread::Start() {
  thread_ = std::thread([this] { Run(); });
}

void BrowserThread::Stop() {
  if (!thread_.joinable()) return;
  // The loop sleeps without limit, so the flag alone wouldn't end it.
  stops_ = true;
  eventfd_write(wakeUp_, 1);
  thread_.join();
}

void BrowserThread::Post(std::function<void()> work, Veltro::TimeSpan delay) {
  {
    const std::scoped_lock lock(mutex_);
    posted_.emplace(Running() + delay, std::move(work));
  }
  eventfd_write(wakeUp_, 1);
}

void BrowserThread::Run() {
  sigset_t broken;  // of a pipe: writing to it fails anyway
  sigemptyset(&broken);
  sigaddset(&broken, SIGPIPE);
  pthread_sigmask(SIG_BLOCK, &broken, nullptr);

  while (!stops_) {
    // What is queued for the clients has to leave before the loop sleeps.
    wl_display_flush_clients(display_);
    wl_event_loop_dispatch(loop_, -1);
  }
}

void BrowserThread::RunPosted() {
  std::multimap<Veltro::TimeSpan, std::function<void()>> due;
  {
    const std::scoped_lock lock(mutex_);
    // Work due at this very tick counts too. With a delay of 250 ms, what is posted at 1200 is due
    // at 1450 and runs at the tick of 1500.
    const auto later = posted_.upper_bound(Running());
    while (posted_.begin() != later) due.insert(due.end(), posted_.extract(posted_.begin()));
  }
  // Without the lock, so that the work may post more.
  for (const auto& [time, work] : due) work();
}

}  // namespace Lumen
