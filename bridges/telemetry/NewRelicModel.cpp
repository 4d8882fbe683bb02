#include "bridges/telemetry/NewRelicModel.h"

#include "core/log/Log.h"

namespace Veltro {

void NewRelicModel::ReportException(std::string_view message, std::string_view trace) {
  Log::Info(this, "Handled exception: {0}\n{1}", message, trace);
}

}  // namespace Veltro
