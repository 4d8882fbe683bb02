#pragma once

#include "bridges/attribution/IAppTrackingManager.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Whether the player is to be asked, when the app starts, if it may follow her elsewhere.
class IIdfaModel : public virtual IModel {
 public:
  virtual bool ShouldRequestIdfaOnStartup() const = 0;
  virtual Veltro::AppTrackingStatus AppTrackingStatus() const = 0;
  virtual Ref<Promise<>> RequestAppTrackingPermission() = 0;
};

}  // namespace Veltro
