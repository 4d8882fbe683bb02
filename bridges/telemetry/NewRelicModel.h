#pragma once

#include "bridges/telemetry/INewRelicModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Writes the reports to the log.
class NewRelicModel final : public Model, public virtual INewRelicModel {
 public:
  void ReportException(std::string_view message, std::string_view trace) override;
};

}  // namespace Veltro
