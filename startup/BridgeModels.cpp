#include "base/Rows.h"
#include "bridges/analytics/AnalyticsModel.h"
#include "bridges/analytics/InsightsModel.h"
#include "bridges/analytics/LoadingFunnelInsightsModel.h"
#include "bridges/analytics/SessionModel.h"
#include "bridges/consent/GDPRModel.h"
#include "bridges/realtime/FayeModel.h"
#include "bridges/support/ZendeskModel.h"
#include "bridges/telemetry/NewRelicModel.h"
#include "framework/mvp/ModelLocator.h"

namespace Veltro {
namespace {

const Row<ModelLocator> telemetry(2, [](ModelLocator& models) { models.AddModel<NewRelicModel>(); });
const Row<ModelLocator> analytics(3,
                                  [](ModelLocator& models) { models.AddModel<Analytics::AnalyticsModel>(); });
const Row<ModelLocator> support(17, [](ModelLocator& models) { models.AddModel<ZendeskModel>(); });
const Row<ModelLocator> pushConnection(18, [](ModelLocator& models) { models.AddModel<FayeModel>(); });
const Row<ModelLocator> consentPopup(40, [](ModelLocator& models) { models.AddModel<GDPRModel>(); });
const Row<ModelLocator> sessionCount(59, [](ModelLocator& models) { models.AddModel<SessionModel>(); });
const Row<ModelLocator> insights(60, [](ModelLocator& models) { models.AddModel<InsightsModel>(); });
const Row<ModelLocator> loadingFunnel(61, [](ModelLocator& models) {
  models.AddModel<LoadingFunnelInsightsModel>();
});

}  // namespace
}  // namespace Veltro
