#pragma once

#include <vector>

#include "base/Ref.h"

namespace Veltro {

class CrmItem;

// Holds campaigns until they are closed, and shows each when its time has come.
class ICrmCollection {
 public:
  virtual ~ICrmCollection() = default;

  virtual void Add(const Ref<CrmItem>& item) = 0;
  virtual void Remove(const Ref<CrmItem>& item) = 0;
  // It was to be shown, but the collection is disabled by now, or nobody listens any more.
  virtual void Suspend(const Ref<CrmItem>& item) = 0;
  virtual void CheckItemsWithoutListeners() = 0;
  virtual std::vector<Ref<CrmItem>> Clear() = 0;  // gives what it held

  virtual bool IsEnabled() const = 0;
  virtual void SetIsEnabled(bool isEnabled) = 0;
};

}  // namespace Veltro
