/*
 * Builds the balance display from a JSON template and drives it through the test wallet and the
 * world's clock. One test follows the number on its way up and down; the other checks when a click
 * on the button reaches the shop trigger. The texts come from a tiny locale, so the grouped number
 * can be read off the label.
 */
#include "app/economy/topbar/BalanceScreen.h"

#include <gtest/gtest.h>

#include "framework/app/TestModels.h"
#include "framework/statemachine/PrefabObject.h"
#include "games/locale/LocaleModel.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

class BalanceTexts final : public Norvik::LocaleModel {
  void Initialize() override { locale_ = {{"COMPONENT_BALANCE_COINS", "{0} coins"}}; }
};

class BalanceModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<BalanceTexts>();
  }
};

class BalanceScreenTest : public testing::Test {
 protected:
  std::string Shown() const { return screen->Find("Text")->Get<Lumen::Label>()->Text(); }

  Lumen::Handle<BalanceModels> models = Lumen::Object::Make("Models")->Add<BalanceModels>();
  // The cast is to a reference, so a wallet of another type would throw instead of giving null.
  // This line needs the models, which are therefore declared first.
  MutableBindableProperty<std::int64_t>& balance =
      dynamic_cast<TestWallet&>(*models->Get<IWalletModel>()).Display;
  Lumen::Handle<Lumen::Object> screen = PrefabObject::Instantiate(
      MakeRef<Lumen::Template>("screen.prefab", KeptJson::Parse(R"({"name": "Balance",
          "components": [{"class": "Prefabs.Components.TopBar.BalanceProperties"}], "children": [
            {"name": "Text", "components": [{"class": "Lumen.Label"}]},
            {"name": "Button", "components": [{"class": "Lumen.Button"}]},
            {"name": "BalanceAnimation", "components": [{"class": "BalanceAnimation"}], "children": [
              {"name": "Animator", "components": [{"class": "Lumen.Animator", "Graph": {
                "States": [{"Name": "Still"}, {"Name": "Shining"}],
                "Changes": [{"Trigger": "BalanceUpdated", "To": "Shining"}]}}]}]}]})")),
      {}, false, true, true);
};

TEST_F(BalanceScreenTest, CountsUpWhatIsWonAndShowsLossesAtOnce) {
  EXPECT_EQ(Shown(), "0 coins");
  balance.SetValue(1000);
  Lumen::World::Step(1);
  // A count lasts two seconds, so one second leads halfway from 0 to 1000.
  EXPECT_EQ(Shown(), "500 coins");
  EXPECT_EQ(screen->Find("BalanceAnimation/Animator")->Get<Lumen::Animator>()->State(), "Shining");
  balance.SetValue(5000);  // before it has come to an end
  // The new balance ends the running count at its goal of 1000. The next one starts from there,
  // and after a second it stands midway to 5000, at 3000.
  EXPECT_EQ(Shown(), "1,000 coins");
  Lumen::World::Step(1);
  EXPECT_EQ(Shown(), "3,000 coins");
  Lumen::World::Step(1);
  EXPECT_EQ(Shown(), "5,000 coins");
  balance.SetValue(4000);
  EXPECT_EQ(Shown(), "4,000 coins");

  balance.SetValue(6000);
  // The count to 6000 is ended first, so 5500 is a loss and shows at once. Measured from 4000 it
  // would be a gain, and a second later the label would stand at 4,750.
  balance.SetValue(5500);  // less than it counts to
  Lumen::World::Step(1);
  EXPECT_EQ(Shown(), "5,500 coins");
  balance.SetValue(6000);
  screen->Destroy();  // in the midst of counting
  // The tween was still running when its view went, and this step must not call into it.
  Lumen::World::Step(1);
}

TEST_F(BalanceScreenTest, TheShopOpensWhileButtonsCanBeUsed) {
  const auto button = screen->Find("Button")->Get<Lumen::Button>();
  int opened = 0;
  screen->Get<BalancePresenter>()->OpenShop.Add([&] { ++opened; });
  // The button stays locked until the application model enables the UI.
  EXPECT_FALSE(button->Interactable());
  models->Get<IApplicationModel>()->EnableUI();
  EXPECT_TRUE(button->Interactable());
  button->Clicked.Raise();
  screen->Get<BalanceView>()->ExitState();
  // After ExitState a click no longer reaches the presenter, so the count stays at one.
  button->Clicked.Raise();
  EXPECT_EQ(opened, 1);
}

}  // namespace
}  // namespace Veltro
