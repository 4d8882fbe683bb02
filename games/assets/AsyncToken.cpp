/*
 * Stamps a token's state with a new phase and the local time as text, once at the start and once
 * at the end.
 */
#include "games/assets/AsyncToken.h"

#include <cstdio>

#include "base/Clock.h"

namespace Veltro {

std::string AsyncTokenState::TimeText(DateTime time) {
  const TimeSpan clock = time.TimeOfDay();
  char text[64];
  // Hours are turned to a 12-hour clock: 0 gives (0 + 11) % 12 + 1 = 12 with AM, and 13 gives 1
  // with PM.
  std::snprintf(text, sizeof text, "%02d/%02d/%04d %02d:%02d:%02d.%03d %s", time.Month(), time.Day(),
                time.Year(), (clock.Hours() + 11) % 12 + 1, clock.Minutes(), clock.Seconds(),
                clock.Milliseconds(), clock.Hours() < 12 ? "AM" : "PM");
  return text;
}

void AsyncTokenState::SetProgressStarted() {
  Phase = AsyncTokenLifecyclePhase::InProgress;
  StartTime = TimeText(Clock::Current().LocalNow());
}

void AsyncTokenState::End(AsyncTokenLifecyclePhase phase) {
  Phase = phase;
  EndTime = TimeText(Clock::Current().LocalNow());
}

}  // namespace Veltro
