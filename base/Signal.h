#pragma once

#include <memory>

#include "base/DateTime.h"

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

}  // namespace Veltro
