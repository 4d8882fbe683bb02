#pragma once

#include <functional>

#include "core/threads/ActionQueue.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// Brings the kit's events to the main thread, and calls back later. It lives on an object of its own, which
// goes with its scene. Who expects events asks for that object before: other threads can't make it.
class PavexScheduler : public Lumen::Component {
 public:
  static Lumen::Handle<PavexScheduler> Instance();

  // At once on the main thread, else in the next frame, in order. What an action throws ends that frame's
  // share, and the others wait for the next.
  static void ScheduleActionOnMainThread(std::function<void()> action);
  // One action for each time that the app comes back from a pause.
  static void ScheduleActionForAfterUnpaused(std::function<void()> action);

  static Lumen::RoutineHandle AfterFrame(std::function<void()> callback);  // after the drawing
  static Lumen::RoutineHandle AfterSeconds(double delay, std::function<void()> callback);  // of game time
  static Lumen::RoutineHandle NextFrame(std::function<void()> callback);
  static Lumen::RoutineHandle Immediately(Lumen::Routine routine);
  static void Stop(const Lumen::RoutineHandle& routine);

 protected:
  void EachFrame() override;
  void WhenPaused(bool paused) override;

 private:
  ActionQueue afterUnpaused_;
};

}  // namespace Veltro
