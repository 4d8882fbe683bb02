/*
 * Drives the model through a ModelLocator, as the app would, with a recording service in place of
 * the real one. Promises are settled by hand, and the record shows what the model made of each.
 */
#include "bridges/telemetry/NewRelicModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "bridges/telemetry/TestMonitoring.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/scene/Object.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using enum NewRelicInteraction;

class MonitoredModels : public ModelLocator {
  void CreateModels() override { AddModel<NewRelicModel>(); }
};

class NewRelicModelTest : public testing::Test {
 protected:
  // The members below are initialized before this body runs. The service is registered before the
  // models get the context, so a model that looks for it there finds it.
  NewRelicModelTest() {
    const auto context = MakeRef<VeltroContext>();
    context->Register<INewRelicService>(ServiceType::Public, monitoring);
    models->SetVeltroContext(context);
  }

  const Ref<TestMonitoring> monitoring = MakeRef<TestMonitoring>();
  const Lumen::Handle<MonitoredModels> models = Lumen::Object::Make("Models")->Add<MonitoredModels>();
};

TEST_F(NewRelicModelTest, AStepIsMeasuredUntilItsPromiseSettles) {
  const auto first = MakeRef<Promise<>>();
  const auto second = MakeRef<Promise<>>();
  const auto model = models->Get<NewRelicModel>();
  model->StartInteraction(DownloadLobbyAssets, first);
  first->Dispatch();
  model->StartInteraction(InitializeJackpots, second);
  second->ReportFail(MakeFailure<Exception>("No jackpots"));
  // The fulfilled step ends in Completed and a stop. The failed one ends in Failed with the
  // message as its error, and no stop follows.
  EXPECT_THAT(monitoring->Interactions,
              ElementsAre("DownloadLobbyAssets", "DownloadLobbyAssets.Started",
                          "DownloadLobbyAssets.Completed", "stop", "InitializeJackpots",
                          "InitializeJackpots.Started", "InitializeJackpots.Failed error=No jackpots"));
}

}  // namespace
}  // namespace Veltro
