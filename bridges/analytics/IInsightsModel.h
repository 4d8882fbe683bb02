#pragma once

#include "bridges/telemetry/INewRelicService.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Something about the app itself that monitoring is told.
class IInsight {
 public:
  virtual ~IInsight() = default;

  virtual std::string Channel() const = 0;  // the event's name
  virtual std::string Prefix() const = 0;   // of each key
  virtual Attributes ToDictionary() const = 0;
};

class IInsightsModel : public virtual IModel {
 public:
  virtual void LogInsight(const IInsight& insight) = 0;
};

}  // namespace Veltro
