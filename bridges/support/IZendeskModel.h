#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class IZendeskModel : public virtual IModel {
 public:
  virtual void ShowHelpCenter() = 0;  // over the app, if there is one
};

}  // namespace Veltro
