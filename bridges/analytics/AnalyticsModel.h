#pragma once

#include "bridges/analytics/IAnalyticsModel.h"
#include "framework/mvp/Model.h"

namespace Veltro::Framework::Analytics {

// Writes the events to the log.
class AnalyticsModel : public Model, public virtual IAnalyticsModel {
 public:
  void LogApplicationBackgrounded() override;
  void LogApplicationForegrounded() override;
  void LogHandledErrorShown(std::string_view error) override;
};

}  // namespace Veltro::Framework::Analytics
