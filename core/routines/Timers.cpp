/*
 * Offers two kinds of timer built on routines: Timer waits in seconds on a component the caller
 * names, while FrameTimer counts frames in the scheduler's DefaultGroup. SetInterval and
 * SetTimeout pick the endless or the repeating form and return a timer whose Destroy stops the
 * routine. FrameTimer shares a flag with its waiting routine, which tells Start whether a wait is
 * still pending.
 */
#include "core/routines/Timers.h"

#include <algorithm>

#include "core/routines/CoroutineScheduler.h"

namespace Veltro {
namespace {

// Waits before each call, so the first comes one interval after the start. The count matters only
// when repeating: 3 gives three calls.
Lumen::Routine Tick(std::function<void()> callback, double interval, int repeatCount,
                    TimerBehaviour behaviour) {
  while (behaviour == TimerBehaviour::Infinite || repeatCount >= 1) {
    co_yield Lumen::Seconds{interval};
    --repeatCount;
    callback();
  }
}

Lumen::Routine CountFrames(int frames, std::function<void()> callback) {
  for (; frames > 0; --frames) co_yield Lumen::NextFrame{};
  callback();
}

}  // namespace

Ref<Timer> Timer::CreateRepeatingTimer(const Lumen::Handle<Lumen::Component>& host,
                                       std::function<void()> callback, double interval, int repeatCount) {
  const auto timer = MakeRef<Timer>();
  // No repeats and practically no interval means one call right now, with no routine started. With
  // 0 repeats and 0.5 seconds, the other branch raises the count to 1 and calls once after the
  // wait.
  if (repeatCount == 0 && interval < 1e-6) {
    callback();
  } else {
    timer->coroutine_ = host->StartRoutine(Tick(std::move(callback), std::max(0., interval),
                                                std::max(1, repeatCount), TimerBehaviour::Repeating));
  }
  return timer;
}

Ref<Timer> Timer::CreateInfiniteTimer(const Lumen::Handle<Lumen::Component>& host,
                                      std::function<void()> callback, double interval) {
  const auto timer = MakeRef<Timer>();
  timer->coroutine_ =
      host->StartRoutine(Tick(std::move(callback), std::max(0., interval), 0, TimerBehaviour::Infinite));
  return timer;
}

Ref<ITimer> ViewTimerExtension::SetInterval(const Lumen::Handle<Lumen::Component>& host,
                                            std::function<void()> callback, double interval,
                                            int repeatCount) {
  if (repeatCount == 0) return Timer::CreateInfiniteTimer(host, std::move(callback), interval);
  return Timer::CreateRepeatingTimer(host, std::move(callback), interval, repeatCount);
}

Ref<ITimer> ViewTimerExtension::SetTimeout(const Lumen::Handle<Lumen::Component>& host,
                                           std::function<void()> callback, double delay) {
  // The count of 1 keeps a delay of 0 out of the immediate branch, so the callback comes from the
  // routine.
  return Timer::CreateRepeatingTimer(host, std::move(callback), delay, 1);
}

void FrameTimer::Start(int frames, std::function<void()> callback) {
  if (running_ && *running_) return;
  // A new flag for each run, so the end of an earlier run cannot mark a later one as finished.
  running_ = std::make_shared<bool>(true);
  const auto end = [running = running_, callback = std::move(callback)] {
    *running = false;  // the callback may start the timer again
    callback();
  };
  routine_ = Framework::CoroutineScheduler::Instance()->RunCoroutine(
      CountFrames(frames, end), Framework::CoroutineScheduler::CoroutineGroupType::DefaultGroup);
}

void FrameTimer::Stop() {
  // A stopped routine never reaches the code that clears the flag, and with the flag still set the
  // next Start would be ignored.
  if (running_) *running_ = false;
  routine_.Stop();
}

}  // namespace Veltro
