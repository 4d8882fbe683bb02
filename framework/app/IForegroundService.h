#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Marks a model that works by itself.
class IService : public virtual IModel {};

// Rests the pushes while the app is in the background, unless it is disabled: an advert, too, puts the app
// there.
class IForegroundService : public virtual IService {
 public:
  virtual bool Enabled() const = 0;
  virtual void SetEnabled(bool enabled) = 0;
};

}  // namespace Veltro
