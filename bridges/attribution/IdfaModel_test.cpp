/*
 * Drives IdfaModel with a real router and a fake permission service. One model goes through a
 * table of sessions and statuses, so the rows also show that a new session replaces what the last
 * one said. At the end the permission request is followed from pending to fulfilled.
 */
#include "bridges/attribution/IdfaModel.h"

#include <gtest/gtest.h>

#include "backend/routing/DataRouterService.h"
#include "contracts/configuration/AbTest.h"
#include "contracts/session/InitData.h"
#include "platform/device/consent/IAppTrackingService.h"

namespace Veltro {
namespace {

using enum AppTrackingStatus;

struct Permission final : IAppTrackingService {
  Event<Veltro::AppTrackingStatus> Updated;
  Veltro::AppTrackingStatus Now = Unknown;
  // Handed out unsettled, so the test decides when and how the player answers.
  Ref<Promise<Veltro::AppTrackingStatus>> Request = MakeRef<Promise<Veltro::AppTrackingStatus>>();

  Event<Veltro::AppTrackingStatus>& AppTrackingStatusUpdated() override { return Updated; }
  Veltro::AppTrackingStatus AppTrackingStatus() const override { return Now; }
  Ref<Promise<Veltro::AppTrackingStatus>> RequestAppTrackingPermission() override { return Request; }
};

TEST(IdfaModelTest, TheExperimentDecidesWhetherToAskAtTheStart) {
  const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  const auto permission = MakeRef<Permission>();
  IdfaModel model(router, permission);
  // No session has been published yet, so the model doesn't want to ask.
  EXPECT_FALSE(model.ShouldRequestIdfaOnStartup());
  const struct {
    const char* experiment;
    const char* value;
    AppTrackingStatus status;
    bool asks;
  } rows[] = {{"idfa_onstartup", "enabled", NotDetermined, true},
              {"idfa_onstartup", "enabled", Unknown, true},
              {"idfa_onstartup", "enabled", Denied, false},
              {"idfa_onstartup", "Enabled", Unknown, false},
              {"idfa", "enabled", Unknown, false}};
  // The fourth row fails on the capital letter alone and the fifth on the experiment's name; the
  // third has the right experiment, but the player has already refused.
  for (const auto& row : rows) {
    const auto test = MakeRef<AbTest>();
    test->ExperimentName = row.experiment;
    test->Value = row.value;
    const auto session = MakeRef<InitData>();
    session->AbTesting = MakeList(std::vector<Ref<IAbTest>>{test});
    router->Publish<IInitData>(session);
    // Set after the session is published, which works because the model reads the status when it
    // is asked.
    permission->Now = row.status;
    EXPECT_EQ(model.ShouldRequestIdfaOnStartup(), row.asks) << row.experiment << " " << row.value;
  }

  const auto request = model.RequestAppTrackingPermission();
  EXPECT_EQ(request->State(), PromiseState::Pending);
  // Even a refusal fulfils the model's promise, which says only that the asking is over.
  permission->Request->Dispatch(Denied);
  EXPECT_EQ(request->State(), PromiseState::Fulfilled);
}

}  // namespace
}  // namespace Veltro
