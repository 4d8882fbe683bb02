/*
 * Writes the attributes of a loading step and refuses a screen state without a name.
 */
#include "bridges/analytics/Insights.h"

#include "base/Format.h"

namespace Veltro {

Attributes LoadingFunnelInsight::ToDictionary() const {
  Attributes values{{"source", source_}, {"status", ToText(status_)}};
  // A beginning has no duration yet. Later a 0 is still told.
  if (status_ != LoadingFunnelStatus::Beginning) values.Set("seconds_taken", secondsTaken_);
  if (!message_.value_or("").empty()) values.Set("message", message_);
  // Negative means not reported; 0 is real progress.
  if (progress_ >= 0) values.Set("progress", static_cast<double>(progress_));
  return values;
}

StateMachineInsight::StateMachineInsight(std::string state) : state_(std::move(state)) {
  // Checks the member, because the parameter has been moved from.
  if (state_.empty()) throw ArgumentException("state is missing");
}

}  // namespace Veltro
