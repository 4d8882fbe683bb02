#pragma once

#include <functional>

#include "base/Ref.h"
#include "lumen/scene/Component.h"

namespace Veltro {

class ITimer {
 public:
  virtual ~ITimer() = default;
  virtual void Destroy() = 0;
};

enum class TimerBehaviour { Repeating, Infinite };

// Calls back at an interval, on a component that runs it and ends it when it goes itself.
class Timer final : public ITimer {
 public:
  static Ref<Timer> CreateRepeatingTimer(const Lumen::Handle<Lumen::Component>& host,
                                         std::function<void()> callback, double interval, int repeatCount);
  static Ref<Timer> CreateInfiniteTimer(const Lumen::Handle<Lumen::Component>& host,
                                        std::function<void()> callback, double interval);

  void Destroy() override { coroutine_.Stop(); }

 private:
  Lumen::RoutineHandle coroutine_;
};

namespace ViewTimerExtension {

// 0 repeats: for ever.
Ref<ITimer> SetInterval(const Lumen::Handle<Lumen::Component>& host, std::function<void()> callback,
                        double interval, int repeatCount);
Ref<ITimer> SetTimeout(const Lumen::Handle<Lumen::Component>& host, std::function<void()> callback,
                       double delay);

}  // namespace ViewTimerExtension

// Calls back after a number of frames.
class FrameTimer {
 public:
  FrameTimer(int frames, std::function<void()> callback) { Start(frames, std::move(callback)); }

  void Start(int frames, std::function<void()> callback);  // ignored while it runs
  void Stop();

 private:
  std::shared_ptr<bool> running_;
  Lumen::RoutineHandle routine_;
};

}  // namespace Veltro
