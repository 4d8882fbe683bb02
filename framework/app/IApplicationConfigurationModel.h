#pragma once

#include <string>

#include "core/utilities/Environment.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// What the build was packaged with, and how the canvas is scaled.
class IApplicationConfigurationModel : public virtual IModel {
 public:
  virtual bool Automation() const = 0;
  virtual std::string EbrixVersionNumber() const = 0;
  virtual std::string VersionNumber() const = 0;
  virtual std::string BuildNumber() const = 0;
  virtual bool BuildNumberEnabled() const = 0;
  virtual std::string EbrixHost() const = 0;
  virtual float CanvasScaleFactor() const = 0;  // 0 during the first frame
  virtual float GameXOffset() const = 0;
  virtual float GameYOffset() const = 0;
  virtual EnvironmentType Environment() const = 0;
};

}  // namespace Veltro
