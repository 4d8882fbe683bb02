/*
 * Builds a small main scene from JSON and checks that errors and a lost network from before the
 * popups were known are still shown. The fake models are added through static rows, the services
 * through a context kept in the configuration storage. Making the scene wakes the locator, which
 * creates the models and hands out the popups; the test then looks at what hangs in each layer.
 */
#include "framework/app/ApplicationModelLocator.h"

#include <gtest/gtest.h>

#include "backend/routing/DataRouterService.h"
#include "backend/transport/PingConnectivity.h"
#include "base/Rows.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "framework/app/TestModels.h"
#include "framework/mvp/IAssetsModel.h"
#include "games/kit/host/TestPavexModel.h"
#include "lumen/assets/Template.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

// Has every template, named after its path, and finds something wrong with all of them.
class Assets final : public Model, public Norvik::IAssetsModel {
 public:
  // Runs while the locator is still making models, so the error is posted before the error watcher
  // has been given its prefab.
  void Initialize() override { Get<IErrorModel>()->Post(Error::GenericError); }

 protected:
  // Names the template after the path asked for, which lets the test tell from a popup's name
  // which prefab it was made from.
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info&) const override {
    return MakeRef<Lumen::Template>(std::string(path), KeptJson::Parse(Format(R"({"name": "{0}"})", path)));
  }
};

// Records whether the locator passed the debug console setting on.
struct Games final : TestPavexModel {
  void EnablePavexLoggerOutput() override { ToldToLog = true; }

  bool ToldToLog = false;
};

// These rows stand at namespace scope, so they are in place before the test body runs, and the
// locator's CreateModels picks them up with AddAll.
const Row<ModelLocator> games(12, [](ModelLocator& models) { models.AddModel<Games>(); });
const Row<ModelLocator> assets(58, [](ModelLocator& models) { models.AddModel<Assets>(); });
const Row<ModelLocator> application(4,
                                    [](ModelLocator& models) { models.AddModel<PallowApplicationModel>(); });
const Row<ModelLocator> configuration(5, [](ModelLocator& models) { models.AddModel<TestConfiguration>(); });
const Row<ModelLocator> errors(1, [](ModelLocator& models) { models.AddModel<ErrorModel>(); });

TEST(ApplicationModelLocatorTest, WhatGoesWrongBeforeTheSceneStandsIsShown) {
  const Lumen::TestFolders folders;
  const auto context = MakeRef<VeltroContext>();
  // The services must be registered before the scene is made, because the locator takes this
  // context over as soon as it is created.
  context->Register<IDataRouterService>(ServiceType::Public, MakeRef<DataRouterService>());
  context->Register<IEbrixService>(ServiceType::Public, MakeRef<TestEbrix>());
  context->Register<INetworkReachability>(ServiceType::Public, MakeRef<TestNetwork>());
  ApplicationConfigurationStorage::Instance().SetVeltroContext(context);
  ApplicationConfigurationStorage::Instance().DebugConsoleEnabled = true;
  // The network is gone before the watcher exists, so its popup cannot depend on seeing a change
  // later.
  PingConnectivity::Instance().SetNetworkReachableStatus(NetworkReachabilityState::NotReachable);

  // The locator comes after the watchers it looks for, while the layers that receive the popups
  // are listed last.
  Lumen::MakeScene(*MakeRef<Lumen::Template>("Main.prefab", KeptJson::Parse(R"({"name": "Main", "children": [
      {"name": "Watchers", "components": [{"class": "PallowErrorWatcher", "Parent": "#Errors"},
        {"class": "NetworkStatusWatcher", "Parent": "#Network"}]},
      {"name": "Models", "components": [{"class": "ApplicationModelLocator"}]},
      {"name": "Errors"}, {"name": "Network"}]})")));
  // Each layer must hold exactly one popup, so one that is missing and one that is shown twice
  // both fail. The copy bears its template's name, here the full path, followed by "(clone)".
  for (const auto& [layer, popup] : {std::pair("Errors", "Popup_Error"), {"Network", "Popup_NetworkLoss"}}) {
    const auto shown = Lumen::World::FindRoot(layer);
    ASSERT_EQ(shown->ChildCount(), 1);
    EXPECT_EQ(shown->ChildAt(0)->Name(),
              Format("Assets/AppAssets/Embedded/Prefabs/{0}.prefab(clone)", popup));
  }
  EXPECT_TRUE(Lumen::World::Find<IModelLocator>()->Get<Games>()->ToldToLog);
}

}  // namespace
}  // namespace Veltro
