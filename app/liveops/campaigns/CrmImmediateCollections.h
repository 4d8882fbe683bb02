#pragma once

#include <vector>

#include "app/liveops/campaigns/CrmConfiguration.h"
#include "app/liveops/campaigns/ICrmCollection.h"
#include "core/utilities/Time.h"

namespace Veltro {

// What lies in the lobby doesn't wait for its turn: it is shown as soon as it is due and somebody listens.
class CrmImmediateCollection : public ICrmCollection, public Tracked {
 public:
  CrmImmediateCollection(const Campaigns::CrmConfiguration& configuration, Ref<const ITime> time);

  void Add(const Ref<CrmItem>& item) override;
  void Remove(const Ref<CrmItem>& item) override;
  void Suspend(const Ref<CrmItem>& item) override;
  void CheckItemsWithoutListeners() override;
  std::vector<Ref<CrmItem>> Clear() override;

  bool IsEnabled() const override { return isEnabled_; }
  void SetIsEnabled(bool isEnabled) override;

 protected:
  using Items = std::vector<Ref<CrmItem>>;

  const Items& All() const { return items_; }  // the oldest first
  const Items& Suspended() const { return suspended_; }
  DateTime Now() const { return time_->Now(); }
  void Discard(const Ref<CrmItem>& item);

 private:
  virtual void SuspendFromAdd(const Ref<CrmItem>& item) { Suspend(item); }
  void ShowIfEnabled(const Ref<CrmItem>& item);

  const Ref<IDeferredCallFactory> deferredCall_;
  const Ref<const ITime> time_;
  bool isEnabled_;
  Items items_;
  Items suspended_;  // until the collection is enabled
  Items itemsWithoutListeners_;
};

// While they can't be shown, one banner of each class waits.
class CrmBannersCollection final : public CrmImmediateCollection {
 public:
  using CrmImmediateCollection::CrmImmediateCollection;

  void Suspend(const Ref<CrmItem>& item) override;
  Ref<CrmItem> Find(CrmDeliveryType type) const;  // the oldest that is due

 private:
  void SuspendFromAdd(const Ref<CrmItem>& item) override;
};

class CrmTilesCollection final : public CrmImmediateCollection {
 public:
  using CrmImmediateCollection::CrmImmediateCollection;

  // The oldest whose offer's id contains the text. Those with a delay are left out.
  Ref<CrmItem> TryGetFirstItemLikeOfferId(const Text& text) const;
};

}  // namespace Veltro
