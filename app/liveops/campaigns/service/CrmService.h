/*
 * Joins the campaign manager to the data router, so that configurations and campaigns published
 * there reach the manager, and lets the game listen for the moments of a campaign or switch
 * campaigns on and off. The fields of the service are const; whether campaigns are on is asked of
 * the manager, its model. The action logger stands apart: it is one of the tools, handed to the
 * service inside the configuration.
 */
#pragma once

#include "app/liveops/campaigns/CrmConfiguration.h"
#include "app/liveops/campaigns/ICrmManager.h"
#include "app/liveops/campaigns/ICrmService.h"
#include "backend/routing/BaseService.h"

namespace Veltro {

struct PromotionCrm;
struct ServerConfiguration;
class IAnalyticsEventService;

class CrmService final : public BaseServiceOf<ICrmManager>, public ICrmService {
 public:
  // The tools are what the campaigns work with; their limits come from the backend.
  CrmService(Ref<ICrmManager> manager, Ref<IDataRouterService> router, Campaigns::CrmConfiguration tools,
             Ref<IDynamicCrmProvider> dynamicCrmProvider);

  void AddListener(CrmMoment moment, const CrmKind& kind, CrmListener listener) override;
  void RemoveListener(CrmMoment moment, const CrmKind& kind, const CrmListener& listener) override;

  // Asks for the configuration first: switching on with SetIsEnabled before a fitting
  // configuration has come still gives false.
  bool IsEnabled() const override { return Model()->IsConfigured() && Model()->IsEnabled(); }
  void SetIsEnabled(bool isEnabled) override;
  Ref<IDynamicCrmProvider> DynamicCrmProvider() const override { return dynamicCrmProvider_; }

  void Add(const Ref<ICrm>& crm, bool isTopPriority);

 private:
  void OnConfiguration(const Ref<const ServerConfiguration>& configuration);
  void AddCrm(const Ref<ICrm>& crm) { Add(crm, false); }
  void AddPromotionCrm(const Ref<const PromotionCrm>& promotion);

  const Campaigns::CrmConfiguration tools_;
  // Null if the platform offers no web views.
  const Ref<IDynamicCrmProvider> dynamicCrmProvider_;
};

// Tells the backend what the player does with campaigns, and the analytics what else becomes of them.
class CrmActionLogger final : public ICrmActionLogger {
 public:
  explicit CrmActionLogger(Ref<IAnalyticsEventService> analytics) : analytics_(std::move(analytics)) {}

  Ref<Promise<Ref<ICrmActionLoggedData>>> Log(const Text& eventName, const Text& offerId,
                                              const Ref<TextMap>& details, const Text& token) override;
  Ref<Promise<>> LogEvent(const Text& eventName, const Text& offerId) override;

 private:
  const Ref<IAnalyticsEventService> analytics_;
};

}  // namespace Veltro
