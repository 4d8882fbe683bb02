/*
 * A flag that threads can set, reset and await for a limited time. Its state is shared, so a
 * timer's callback can still use it when the Signal is gone.
 */
#include "base/Signal.h"

#include <condition_variable>
#include <mutex>

#include "base/Clock.h"

namespace Veltro {

struct Signal::State {
  std::mutex mutex;
  std::condition_variable changed;
  bool set = false;
};

Signal::Signal() : state_(std::make_shared<State>()) {}

void Signal::Set() {
  const std::scoped_lock lock(state_->mutex);
  state_->set = true;
  state_->changed.notify_all();
}

void Signal::Reset() {
  const std::scoped_lock lock(state_->mutex);
  state_->set = false;
}

bool Signal::IsSet() const {
  const std::scoped_lock lock(state_->mutex);
  return state_->set;
}

bool Signal::Wait(TimeSpan limit) {
  if (limit <= TimeSpan()) return IsSet();
  const auto over = std::make_shared<bool>(false);
  // Started before the lock is taken, since the callback locks the same mutex.
  const auto timer = Clock::Current().StartTimer(limit, [state = state_, over] {
    const std::scoped_lock lock(state->mutex);
    *over = true;
    state->changed.notify_all();
  });
  std::unique_lock lock(state_->mutex);
  // Looks at both flags before sleeping, so an earlier Set or timeout is not missed.
  state_->changed.wait(lock, [&] { return state_->set || *over; });
  const bool set = state_->set;
  lock.unlock();
  Clock::Current().StopTimer(timer);
  return set;
}

}  // namespace Veltro
