#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/economy/ITutorialModel.h"
#include "app/economy/IWalletModel.h"
#include "backend/routing/MockDataRouter.h"
#include "backend/routing/TestUser.h"
#include "contracts/configuration/SessionSettings.h"
#include "debug/fakes/CharmsTestSetTrigger.h"
#include "debug/fakes/MockModelLocator.h"
#include "framework/mvp/IAssetsModel.h"
#include "games/locale/ILocaleModel.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

class NoAssets final : public Lumen::Component, public virtual Norvik::IAssetsModel {
  void Initialize(IModelLocator&, const Ref<IVeltroContext>&) override {}
  Ref<Lumen::Asset> LoadFromCache(std::string_view, const std::type_info&) const override { return {}; }
};

TEST(MockModelLocatorTest, HasTextsAndTheTutorialAlone) {
  const auto context = MakeRef<VeltroContext>();
  context->Register<IDataRouterService>(ServiceType::Public, MakeRef<MockDataRouter>());
  context->Register<IUserService>(ServiceType::Public, MakeRef<TestUser>());
  const auto models = Lumen::Object::Make("Models")->Add<MockModelLocator>();
  models->SetVeltroContext(context);
  Lumen::Object::Make("Assets", &models->Owner())->Add<NoAssets>();

  EXPECT_EQ(models->Get<ITranslator>()->Translate("HELP"), "[HELP]");
  const auto tutorial = models->Get<ITutorialModel>();
  context->Router()->Publish<ITutorialConfiguration>(MakeRef<TutorialConfiguration>());
  EXPECT_FALSE(tutorial->HasSeenTutorial()) << "the router brings nothing";
  EXPECT_THROW(models->Get<IWalletModel>(), KeyNotFoundException);
}

TEST(CharmsTestSetTriggerTest, SetsOffTheAnimatorBesideIt) {
  const auto graph = MakeRef<Lumen::AnimationGraph>();
  graph->States = {{"Dark", {}}, {"On", {}}, {"Bright", {}}};
  graph->Changes = {{.From = "Dark", .To = "On", .Trigger = "Switch"},
                    {.From = "On", .To = "Bright", .Flag = "Full"}};
  for (const auto& [flag, state] : {std::pair("", "On"), {"Full", "Bright"}}) {
    const auto lamp = Lumen::Object::Make("Lamp");
    const auto animator = lamp->Add<Lumen::Animator>();
    animator->Graph = graph;
    const auto setter = lamp->Add<CharmsTestSetTrigger>();
    setter->triggerToSet = "Switch";
    setter->boolToSet = flag;
    for (int frame = 0; frame < 5; ++frame) Lumen::World::Step(.1);
    EXPECT_EQ(animator->State(), state);
  }
}

}  // namespace
}  // namespace Veltro
