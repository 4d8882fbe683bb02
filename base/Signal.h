#pragma once

#include <memory>

#include "base/Clock.h"

namespace Veltro {

// A flag that threads wait for. It stays set until it is reset.
class Signal {
 public:
  Signal();

  void Set();
  void Reset();
  bool IsSet() const;

  // Returns once the flag is set, or when so much time has passed on the clock. Tells whether it is set.
  bool Wait(TimeSpan limit);

 private:
  struct State;
  std::shared_ptr<State> state_;  // shared with the clock, which may call late
};

// Looks after each signal whether something holds by now. Tells whether it did within the limit.
template <class Condition>
bool Await(Signal& news, TimeSpan limit, Condition holds) {
  const TimeSpan end = Clock::Current().Steady() + limit;
  for (;;) {
    news.Reset();
    if (holds()) return true;
    const TimeSpan left = end - Clock::Current().Steady();
    if (left <= TimeSpan()) return false;
    news.Wait(left);
  }
}

}  // namespace Veltro
