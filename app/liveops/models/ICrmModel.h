#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The campaigns that come by themselves.
class ICrmModel : public virtual IModel {
 public:
  // Of all campaigns. While they are disabled they wait.
  virtual bool IsEnabled() const = 0;
  virtual void SetIsEnabled(bool isEnabled) = 0;
};

}  // namespace Veltro
