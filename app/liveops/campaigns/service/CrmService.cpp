/*
 * Connects the backend's messages to the campaign manager. The constructor subscribes to
 * configurations, campaigns and promotions; the first configuration with campaign limits sets up
 * the manager, and from then on calls are passed through to it. The logger at the end takes the
 * opposite way and reports to analytics what became of a campaign.
 */
#include "app/liveops/campaigns/service/CrmService.h"

#include "backend/api/IAnalyticsEventService.h"
#include "contracts/campaigns/PromotionCrm.h"
#include "contracts/session/ServerConfiguration.h"

namespace Veltro {

CrmService::CrmService(Ref<ICrmManager> manager, Ref<IDataRouterService> router,
                       Campaigns::CrmConfiguration tools, Ref<IDynamicCrmProvider> dynamicCrmProvider)
    : BaseServiceOf(std::move(manager), nullptr, std::move(router)),
      tools_(std::move(tools)),
      dynamicCrmProvider_(std::move(dynamicCrmProvider)) {
  Router()->Subscribe<IConfiguration>(this, &CrmService::OnConfiguration);
  Router()->Subscribe<ICrm>(this, &CrmService::AddCrm);
  Router()->Subscribe<IPromotionCrm>(this, &CrmService::AddPromotionCrm);
}

void CrmService::AddListener(CrmMoment moment, const CrmKind& kind, CrmListener listener) {
  if (Model()->IsConfigured()) Model()->AddListener(moment, kind, std::move(listener));
}

void CrmService::RemoveListener(CrmMoment moment, const CrmKind& kind, const CrmListener& listener) {
  if (Model()->IsConfigured()) Model()->RemoveListener(moment, kind, listener);
}

void CrmService::SetIsEnabled(bool isEnabled) {
  // A switch made before the configuration is lost too; the manager then starts with the IsEnabled
  // that tools_ carries.
  if (Model()->IsConfigured()) Model()->SetIsEnabled(isEnabled);
}

void CrmService::Add(const Ref<ICrm>& crm, bool isTopPriority) {
  if (Model()->IsConfigured()) Model()->Add(crm, isTopPriority);
}

void CrmService::AddPromotionCrm(const Ref<IPromotionCrm>& promotion) { Add(promotion->Crm, true); }

// The first one counts, until the app ends.
void CrmService::OnConfiguration(const Ref<IConfiguration>& configuration) {
  const auto& limits = configuration->Crm;
  // A configuration without limits leaves the manager as it is, so a later one can still set it
  // up.
  if (!limits || Model()->IsConfigured()) return;
  // Works on a copy: the session gives the three limits, and all else, such as the logger, comes
  // from tools_.
  auto campaigns = tools_;
  campaigns.QueueLimit = limits->MaxCrmQueue;
  campaigns.Interval = limits->IntervalTime;
  campaigns.AvailableFor = limits->AvailableFor;
  Model()->OnConfiguration(campaigns);
}

Ref<Promise<Ref<ICrmActionLoggedData>>> CrmActionLogger::Log(const Text& eventName, const Text& offerId,
                                                             const Ref<TextMap>& details, const Text& token) {
  return analytics_->LogCrmAction(eventName, offerId, details, token);
}

Ref<Promise<>> CrmActionLogger::LogEvent(const Text& eventName, const Text& offerId) {
  return analytics_->SendAnalyticsEvent(eventName, "offer_id", offerId);
}

}  // namespace Veltro
