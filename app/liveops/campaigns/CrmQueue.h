#pragma once

#include <vector>

#include "app/liveops/campaigns/CrmConfiguration.h"
#include "app/liveops/campaigns/ICrmCollection.h"
#include "core/utilities/Time.h"

namespace Veltro {

// Popups come one at a time, the most urgent first, with a pause after each. When too many wait, the last are
// forgotten.
class CrmQueue final : public ICrmCollection, public Tracked {
 public:
  CrmQueue(const Campaigns::CrmConfiguration& configuration, Ref<const ITime> time);

  void Add(const Ref<CrmItem>& item) override;
  void Remove(const Ref<CrmItem>& item) override;
  void Suspend(const Ref<CrmItem>& item) override;
  void CheckItemsWithoutListeners() override { ShowNext(); }
  std::vector<Ref<CrmItem>> Clear() override;

  bool IsEnabled() const override { return isEnabled_; }
  void SetIsEnabled(bool isEnabled) override;

 private:
  using Items = std::vector<Ref<CrmItem>>;

  void ShowNext();
  Items TakeStaleItems(DateTime now);
  void TryAgainAfter(TimeSpan wait);

  const std::size_t limit_;
  const TimeSpan interval_;
  const Ref<IDeferredCallFactory> deferredCall_;
  const Ref<const ITime> time_;
  bool isEnabled_;
  Items queue_;
  Ref<CrmItem> current_;  // is loading, or with the player
  bool isPausing_ = false;
  Ref<IDeferredCall> timer_;  // until the next look
};

}  // namespace Veltro
