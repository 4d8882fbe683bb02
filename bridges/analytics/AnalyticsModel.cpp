#include "bridges/analytics/AnalyticsModel.h"

#include "core/log/Log.h"

namespace Veltro::Framework::Analytics {

void AnalyticsModel::LogApplicationBackgrounded() { Log::Info(this, "app_backgrounded"); }
void AnalyticsModel::LogApplicationForegrounded() { Log::Info(this, "app_foregrounded"); }
void AnalyticsModel::LogHandledErrorShown(std::string_view error) {
  Log::Info(this, "error_popup_shown: {0}", error);
}

}  // namespace Veltro::Framework::Analytics
