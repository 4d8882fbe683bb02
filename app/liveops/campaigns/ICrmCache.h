#pragma once

#include <vector>

#include "contracts/campaigns/Crm.h"
#include "core/promises/Tuple.h"

namespace Veltro {

// Campaigns that come back after a restart, each with the time when it was first due.
class ICrmCache {
 public:
  using Entry = Ref<ITuple<Ref<ICrm>, DateTime>>;

  virtual ~ICrmCache() = default;

  virtual void Store(const Ref<ICrm>& crm, DateTime shownTime) = 0;
  virtual bool Exists(const Text& offerId) const = 0;
  virtual Entry Get(const Text& offerId) const = 0;  // to be asked for only if it exists
  virtual void Remove(const Ref<ICrm>& crm) = 0;
  virtual void Clear() = 0;
  virtual std::vector<Entry> Crms() const = 0;  // in the order of their times
};

}  // namespace Veltro
