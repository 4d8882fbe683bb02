#pragma once

#include <algorithm>
#include <chrono>
#include <source_location>
#include <string>
#include <thread>

#include "base/Clock.h"
#include "base/Exception.h"
#include "lumen/scene/World.h"

namespace Lumen {

// Runs frames until something holds that other threads bring about. Throws when it doesn't within two minutes
// of real time, whatever the test's own clock says: on a busy machine a browser takes that long.
template <class Condition>
void StepUntil(Condition holds, double seconds = 0.02,
               const std::source_location& caller = std::source_location::current()) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
  while (!holds()) {
    if (std::chrono::steady_clock::now() > end) {
      throw Veltro::Exception(std::string("It never came to that: ") + caller.file_name() + ":" +
                              std::to_string(caller.line()));
    }
    World::Step(seconds);
    std::this_thread::yield();
  }
}

// The same while the test's time goes on, for what starts its time on another thread.
template <class Condition>
void PassUntil(Veltro::TestClock& clock, Condition holds) {
  StepUntil([&] {
    clock.Advance(Veltro::TimeSpan::FromSeconds(0.1));
    return holds();
  });
}

// The same where it goes on four times as fast as in earnest: who waits for both a server and the clock gets
// on, and the server still has seconds to answer. While the machine has no time for the test, its clock
// stands.
template <class Condition>
void StepInTime(Veltro::TestClock& clock, Condition holds) {
  auto last = std::chrono::steady_clock::now();
  StepUntil([&] {
    const auto now = std::chrono::steady_clock::now();
    const double passed = std::chrono::duration<double>(now - last).count();
    clock.Advance(Veltro::TimeSpan::FromSeconds(4 * std::min(passed, 0.02)));
    last = now;
    return holds();
  });
}

}  // namespace Lumen
