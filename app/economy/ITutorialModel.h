#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class ITutorialModel : public virtual IModel {
 public:
  virtual void Load() = 0;

  virtual bool HasSeenTutorial() const = 0;
  virtual void SetTutorialSeen() = 0;
};

}  // namespace Veltro
