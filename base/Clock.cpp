#include "base/Clock.h"

#include <algorithm>
#include <atomic>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/thread_pool.hpp>
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <thread>
#include <unordered_map>

#include "base/ProcessState.h"

namespace Veltro {
namespace {

using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;

// One count for all clocks: whoever stops a timer of a clock that is gone must not hit another one's.
Clock::TimerId NextTimerId() {
  static std::atomic<Clock::TimerId> last = 0;
  return ++last;
}

// A century is long enough for every wait, and sums with it stay within their 64 bits.
TimeSpan Bounded(TimeSpan delay) { return std::clamp(delay, TimeSpan(), TimeSpan::FromDays(36525)); }

// A few threads, so that a slow callback doesn't hold up the others. At the end of the process callbacks
// under way are finished and the others dropped. The object itself stays: what ends later may still use it.
boost::asio::thread_pool& Threads() {
  static auto& threads = *new boost::asio::thread_pool(4);
  [[maybe_unused]] static const int registered = std::atexit([] {
    Threads().stop();
    Threads().join();
  });
  return threads;
}

class SystemClock final : public Clock {
 public:
  DateTime UtcNow() override {
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime::FromUnixSeconds(0) + Span(sinceEpoch);
  }

  TimeSpan UtcOffset(DateTime utc) override {
    const std::time_t seconds = utc.UnixSeconds();
    std::tm local{};
    localtime_r(&seconds, &local);
    return TimeSpan::FromTicks(local.tm_gmtoff * TimeSpan::TicksPerSecond);
  }

  TimeSpan Steady() override { return Span(std::chrono::steady_clock::now() - start_); }

  void Sleep(TimeSpan length) override { std::this_thread::sleep_for(Ticks(Bounded(length).Ticks())); }

  TimerId StartTimer(TimeSpan delay, std::function<void()> due) override {
    const TimerId id = NextTimerId();
    const std::lock_guard lock(mutex_);
    Timer& timer = timers_.try_emplace(id, Threads(), std::move(due)).first->second;
    timer.wait.expires_after(Ticks(Bounded(delay).Ticks()));
    timer.wait.async_wait([this, id](const boost::system::error_code&) {
      if (const auto timer = Take(id)) timer.mapped().due();
    });
    return id;
  }

  void StopTimer(TimerId timer) override { Take(timer); }

  void StopAllTimers() {
    std::unordered_map<TimerId, Timer> stopped;
    const std::lock_guard lock(mutex_);
    stopped.swap(timers_);
  }

 private:
  struct Timer {
    Timer(boost::asio::thread_pool& threads, std::function<void()> callback)
        : wait(threads), due(std::move(callback)) {}

    boost::asio::steady_timer wait;
    std::function<void()> due;
  };

  template <class Duration>
  static TimeSpan Span(Duration length) {
    return TimeSpan::FromTicks(std::chrono::floor<Ticks>(length).count());
  }

  // The caller ends the timer without the lock: what its callback holds may use the clock as it goes.
  std::unordered_map<TimerId, Timer>::node_type Take(TimerId timer) {
    const std::lock_guard lock(mutex_);
    return timers_.extract(timer);
  }

  const std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
  std::mutex mutex_;
  std::unordered_map<TimerId, Timer> timers_;
};

SystemClock& System() {
  static SystemClock& clock = *new SystemClock;
  return clock;
}

// Steady time counts from the start of the process, not from the first question.
[[maybe_unused]] const Clock& startsEarly = System();

const ProcessState runningTimers([] { System().StopAllTimers(); });

constinit std::atomic<Clock*> inPlace = nullptr;

}  // namespace

Clock& Clock::Current() {
  Clock* clock = inPlace;
  return clock ? *clock : System();
}

ClockInPlace::ClockInPlace(Clock& clock) : before_(Clock::Current()) { inPlace = &clock; }

ClockInPlace::~ClockInPlace() { inPlace = &before_; }

void TestClock::Advance(TimeSpan length) {
  const TimeSpan end = Steady() + length;
  auto timer = MoveToNextTimer(end);
  if (!timer) return;
  std::thread([&] {
    for (; timer; timer = MoveToNextTimer(end)) {
      const auto due = std::move(timer.mapped().due);
      due();
    }
  }).join();
}

TestClock::Timers::node_type TestClock::MoveToNextTimer(TimeSpan end) {
  const std::lock_guard lock(mutex_);
  const auto next = timers_.begin();
  const bool isDue = next != timers_.end() && next->first <= end;
  const TimeSpan steady = std::max(steady_, isDue ? next->first : end);
  now_ = now_ + (steady - steady_);
  steady_ = steady;
  return isDue ? timers_.extract(next) : Timers::node_type();
}

void TestClock::SetUtcNow(DateTime now) {
  const std::lock_guard lock(mutex_);
  now_ = now;
}

void TestClock::SetUtcOffset(TimeSpan offset) {
  const std::lock_guard lock(mutex_);
  offset_ = offset;
}

DateTime TestClock::UtcNow() {
  const std::lock_guard lock(mutex_);
  return now_;
}

TimeSpan TestClock::UtcOffset(DateTime) {
  const std::lock_guard lock(mutex_);
  return offset_;
}

TimeSpan TestClock::Steady() {
  const std::lock_guard lock(mutex_);
  return steady_;
}

Clock::TimerId TestClock::StartTimer(TimeSpan delay, std::function<void()> due) {
  const std::lock_guard lock(mutex_);
  const TimerId id = NextTimerId();
  timers_.emplace(steady_ + Bounded(delay), Timer{id, std::move(due)});
  return id;
}

void TestClock::StopTimer(TimerId timer) {
  Timers::node_type stopped;
  const std::lock_guard lock(mutex_);
  const auto found = std::ranges::find(timers_, timer, [](const auto& entry) { return entry.second.id; });
  if (found != timers_.end()) stopped = timers_.extract(found);
}

}  // namespace Veltro
