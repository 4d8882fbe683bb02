#pragma once

#include <string_view>

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Reports what goes wrong to the monitoring.
class INewRelicModel : public virtual IModel {
 public:
  virtual void ReportException(std::string_view message, std::string_view trace) = 0;
};

}  // namespace Veltro
