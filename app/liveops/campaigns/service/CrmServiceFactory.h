#pragma once

#include "app/liveops/campaigns/ICrmService.h"

namespace Veltro {

class ICrmAdsLoader;
class IInternalContext;

// Make the services of the campaigns out of those that the context has.

class CrmAdsLoaderFactory {
 public:
  static Ref<ICrmAdsLoader> Create(const IInternalContext& context);  // none without adverts
};

class CrmServiceFactory {
 public:
  // The pictures of tiles are kept in memory or in files. With payments, a purchase ends the special offer if
  // the backend wants that.
  static Ref<ICrmService> Create(const IInternalContext& context, bool keepsTilesInFiles);
};

}  // namespace Veltro
