#pragma once

#include "app/liveops/events/ILiveOpsPayments.h"
#include "app/liveops/events/LiveOpsProviders.h"
#include "contracts/rewards/Reward.h"

namespace Veltro {

struct LiveOpsCollectedRewards {
  std::optional<std::int32_t> EventId;
  List<Ref<IReward>> Rewards;  // null where one couldn't be read
};
using ILiveOpsCollectedRewards = const LiveOpsCollectedRewards;

// Does what the event page asks for, and answers by calling the page's functions.
class LiveOpsWebViewListener final : public Tracked, public ILiveOpsWebViewListenerProvider {
 public:
  LiveOpsWebViewListener(Ref<ILiveOpsWebViewServiceProvider> webViews, Ref<ILiveOpsPayments> payments)
      : webViews_(std::move(webViews)), payments_(std::move(payments)) {}

  Event<> OnAssetsLoadedEvent;
  Event<Ref<ILiveOpsCollectedRewards>> OnCollectedRewards;
  Event<> OnPurchaseEvent;  // one has succeeded, maybe after the page was closed

  void OnMessage(const std::string& path, const TextMap& payload) override;

 private:
  void TakeRewards(const TextMap& payload);
  void Purchase(const TextMap& payload);
  void ReloadCatalog(const TextMap& payload);

  void AnswerLater(const Ref<Promise<std::string>>& answer, const std::string& success,
                   const std::string& failure);
  void Call(const std::string& function, const std::string& argument);

  const Ref<ILiveOpsWebViewServiceProvider> webViews_;
  const Ref<ILiveOpsPayments> payments_;
};

}  // namespace Veltro
