#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <variant>

#include "base/Ref.h"

namespace Lumen {

class Wait;

// Something that frames ask whether it is done: a web request, a bundle that loads.
class Waitable {
 public:
  virtual ~Waitable() = default;
  virtual bool Done() const = 0;
};

// Steps that frames resume: a function that yields what it waits for.
//
//   Routine Blink() {
//     for (;;) {
//       Toggle();
//       co_yield Seconds{0.5};
//     }
//   }
//
// Copies mean the same routine. It is never a capturing lambda: the captures die before its second step.
class Routine {
 public:
  struct promise_type;

  Routine() = default;

  // Runs one step by hand. False once the routine has ended; what the step throws comes out here and ends it.
  bool Advance();
  // What the last step yielded.
  const Wait& Yielded() const;

  bool Started() const;
  bool Ended() const;
  // Ends it in silence, also from inside its own step.
  void Stop();

  explicit operator bool() const { return static_cast<bool>(state_); }
  bool operator==(const Routine&) const = default;

 private:
  struct State;

  explicit Routine(std::shared_ptr<State> state) : state_(std::move(state)) {}

  std::shared_ptr<State> state_;
};

// A routine that runs is known by itself.
using RoutineHandle = Routine;

struct NextFrame {};   // never the frame in which it is yielded
struct EndOfFrame {};  // after the drawing
struct Seconds {       // of game time: due in the first frame at or after it
  double Length = 0;
};

class Wait {
 public:
  Wait() = default;
  Wait(NextFrame) {}
  Wait(EndOfFrame wait) : for_(wait) {}
  Wait(Seconds wait) : for_(wait) {}
  Wait(Routine routine) : for_(std::move(routine)) {}
  template <std::derived_from<Waitable> T>
  Wait(const Veltro::Ref<T>& waitable) : for_(Veltro::Ref<Waitable>(waitable)) {}

  const std::variant<NextFrame, EndOfFrame, Seconds, Routine, Veltro::Ref<Waitable>>& For() const {
    return for_;
  }

 private:
  std::variant<NextFrame, EndOfFrame, Seconds, Routine, Veltro::Ref<Waitable>> for_;
};

struct Routine::promise_type {
  Wait yielded;
  std::exception_ptr thrown;

  Routine get_return_object();
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  std::suspend_always yield_value(Wait wait) {
    yielded = std::move(wait);
    return {};
  }
  void return_void() {}
  void unhandled_exception() { thrown = std::current_exception(); }
};

}  // namespace Lumen
