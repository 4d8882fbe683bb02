#include "games/engineclient/tools/DebugUtils.h"

namespace Veltro {

std::string DebugUtils::TimeText(DateTime time) {
  constexpr std::int64_t Parts = 10'000;  // of a second
  const std::int64_t part =
      time.TimeOfDay().Ticks() % TimeSpan::TicksPerSecond / (TimeSpan::TicksPerSecond / Parts);
  return time.TimeText() + "." + std::to_string(Parts + part).substr(1);
}

}  // namespace Veltro
