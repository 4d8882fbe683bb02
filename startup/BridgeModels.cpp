/*
 * Adds the models of the bridges to the model locator. Each row ties a key of ModelOrder to the
 * function that adds one model type, and nothing here calls the rows by name: constructing them at
 * static initialisation is what makes them known.
 */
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
#include "startup/Order.h"

namespace Veltro {
namespace {

// A pointer to the member function stands where the service rows have a lambda: it is called on
// the locator itself, so a model that needs no further setup needs no wrapper.
const Row<ModelLocator> telemetry(ModelOrder::Telemetry, &ModelLocator::AddModel<NewRelicModel>);
const Row<ModelLocator> analytics(ModelOrder::Analytics, &ModelLocator::AddModel<Analytics::AnalyticsModel>);
const Row<ModelLocator> support(ModelOrder::HelpCenter, &ModelLocator::AddModel<ZendeskModel>);
const Row<ModelLocator> pushConnection(ModelOrder::PushConnection, &ModelLocator::AddModel<FayeModel>);
const Row<ModelLocator> consentPopup(ModelOrder::Consent, &ModelLocator::AddModel<GDPRModel>);
const Row<ModelLocator> sessionCount(ModelOrder::SessionCount, &ModelLocator::AddModel<SessionModel>);
const Row<ModelLocator> insights(ModelOrder::Insights, &ModelLocator::AddModel<InsightsModel>);
const Row<ModelLocator> loadingFunnel(ModelOrder::LoadingFunnel,
                                      &ModelLocator::AddModel<LoadingFunnelInsightsModel>);

}  // namespace
}  // namespace Veltro
