#pragma once

#include "app/liveops/campaigns/ICrmListeners.h"

namespace Veltro {

// There is one where campaigns that are web pages can be shown.
class IDynamicCrmProvider {
 public:
  virtual ~IDynamicCrmProvider() = default;
};

// Receives the backend's campaigns and hands them on. Until the session's configuration has come, listeners
// and campaigns are forgotten.
class ICrmService : public ICrmListeners {
 public:
  virtual bool IsEnabled() const = 0;  // while it isn't, campaigns wait
  virtual void SetIsEnabled(bool isEnabled) = 0;
  virtual Ref<IDynamicCrmProvider> DynamicCrmProvider() const = 0;  // may be none
};

}  // namespace Veltro
