#pragma once

#include "app/liveops/campaigns/ICrmListeners.h"

namespace Veltro {

namespace Campaigns {
struct CrmConfiguration;
}

// Takes the backend's campaigns and decides when each of them reaches the player.
class ICrmManager : public ICrmListeners {
 public:
  virtual void OnConfiguration(const Campaigns::CrmConfiguration& configuration) = 0;
  virtual bool IsConfigured() const = 0;

  // These throw before the configuration. What is disabled waits.
  virtual bool IsEnabled() const = 0;
  virtual void SetIsEnabled(bool isEnabled) = 0;
  virtual void Add(const Ref<ICrm>& crm, bool isTopPriority) = 0;  // which goes before all others
};

}  // namespace Veltro
