#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class ISocialSignInModel : public virtual IModel {
 public:
  virtual bool IsAnyAccountConnected() const = 0;
};

}  // namespace Veltro
