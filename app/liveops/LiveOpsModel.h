#pragma once

#include <vector>

#include "app/liveops/ILiveOpsModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// The first item in is the first out. It leaves as soon as it is triggered, wherever it stands.
class LiveOpsModel : public Model, public virtual ILiveOpsModel {
 public:
  void Initialize() override;
  void Reset() override { Clear(); }

  bool HasPendingItem() const override { return !pendingItems_.empty(); }
  Ref<ILiveOpsItem> GetPendingItem() const override;
  void QueueItem(const Ref<ILiveOpsItem>& item) override;

 protected:
  std::vector<Ref<ILiveOpsItem>> Clear();  // returns what was in the queue

 private:
  void WhenTriggered(const Ref<ILiveOpsItem>& item);

  std::vector<Ref<ILiveOpsItem>> pendingItems_;
};

// The app's own queue: a restart closes what the player has not seen yet.
class PallowLiveOpsModel final : public LiveOpsModel {
 public:
  void Reset() override;
};

}  // namespace Veltro
