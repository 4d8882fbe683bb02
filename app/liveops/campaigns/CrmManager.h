#pragma once

#include <array>
#include <map>
#include <memory>

#include "app/liveops/campaigns/CrmConfiguration.h"
#include "app/liveops/campaigns/CrmImmediateCollections.h"
#include "app/liveops/campaigns/CrmQueue.h"
#include "app/liveops/campaigns/ICrmCache.h"
#include "app/liveops/campaigns/ICrmManager.h"

namespace Veltro {

// Where the campaigns are. Everybody else asks the manager.
struct CrmStore {
  CrmStore(const Campaigns::CrmConfiguration& configuration, const Ref<const ITime>& time)
      : Queue(configuration, time), Banners(configuration, time), Tiles(configuration, time) {}

  CrmQueue Queue;
  CrmBannersCollection Banners;
  CrmTilesCollection Tiles;

  std::array<ICrmCollection*, 3> All() { return {&Queue, &Banners, &Tiles}; }
};

class CrmManager final : public ICrmManager, public std::enable_shared_from_this<CrmManager> {
 public:
  CrmManager(Ref<const ITime> time, Ref<ICrmCache> crmCache);

  Event<Failure> InvocationError;  // what a listener has thrown

  void OnConfiguration(const Campaigns::CrmConfiguration& configuration) override;
  bool IsConfigured() const override { return static_cast<bool>(store_); }
  bool IsEnabled() const override { return store_->Queue.IsEnabled(); }
  void SetIsEnabled(bool isEnabled) override;
  void Add(const Ref<ICrm>& crm, bool isTopPriority) override;
  void AddListener(CrmMoment moment, const CrmKind& kind, CrmListener listener) override;
  void RemoveListener(CrmMoment moment, const CrmKind& kind, const CrmListener& listener) override;

  // All campaigns go, also those that come back after a restart. The backend hears nothing of it.
  void Clear();

  // For the campaigns themselves.
  const Campaigns::CrmConfiguration& Configuration() const { return configuration_; }
  CrmStore& Store() const { return *store_; }
  DateTime Now() const { return time_->Now(); }
  DateTime NextArrival();  // later than all before it, however quickly campaigns come
  bool HasListenersFor(const CrmKind& kind) const;
  bool Show(const Ref<CrmItem>& item);  // false when a listener has thrown
  void Remove(const Ref<CrmItem>& item);

 private:
  // None for a campaign that the player hasn't had yet.
  std::optional<DateTime> ShownTimeOf(const Ref<ICrm>& crm) const;
  template <class Call>
  bool Guard(const Call& call) const;

  const Ref<const ITime> time_;
  const Ref<ICrmCache> crmCache_;
  Campaigns::CrmConfiguration configuration_;
  Ref<CrmStore> store_;
  DateTime latestArrival_;
  std::map<std::pair<CrmMoment, CrmKind>, Event<Ref<ICrmItem>>> listeners_;
};

}  // namespace Veltro
