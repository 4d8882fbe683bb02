#pragma once

#include <cstdint>

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// How often the app has been started on this device.
class ISessionModel : public virtual IModel {
 public:
  virtual std::int64_t SessionCount() = 0;  // with this start
  virtual bool IsFirstSession() = 0;
  virtual void IncrementSessionCount() = 0;
};

}  // namespace Veltro
