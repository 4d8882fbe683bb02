#pragma once

#include "app/liveops/ILiveOpsItem.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The items that wait to be shown, one at a time.
class ILiveOpsModel : public virtual IModel {
 public:
  Event<> PendingItem;  // the oldest item has changed, and can be shown

  virtual bool HasPendingItem() const = 0;
  virtual Ref<ILiveOpsItem> GetPendingItem() const = 0;  // the oldest; throws where there is none
  virtual void QueueItem(const Ref<ILiveOpsItem>& item) = 0;
};

}  // namespace Veltro
