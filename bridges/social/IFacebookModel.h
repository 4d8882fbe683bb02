#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class IFacebookModel : public virtual IModel {
 public:
  virtual bool IsAttemptingLogin() const = 0;
};

}  // namespace Veltro
