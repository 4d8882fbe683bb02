/*
 * Flies lanterns built from a small prefab and taps them, with a thermometer whose answer the test
 * gives by hand. Fly puts a lantern under the shared sky, Tap sends the request and Answer settles
 * it, so a test can look at the lantern between the two. The results are read from the lantern's
 * text, its movement flags and the wallet's shown balance.
 */
#include "app/ingame/LanternItem.h"

#include <gtest/gtest.h>

#include "app/economy/thermometer/TestThermometer.h"
#include "framework/app/TestModels.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/ui/effects/LanternMovement.h"
#include "framework/ui/widgets/LanternActions.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

class LanternModels final : public TestModels {
  void CreateModels() override {
    // The base brings the wallet, so just the thermometer is missing.
    TestModels::CreateModels();
    AddModel<TestThermometer>();
  }
};

class LanternItemTest : public testing::Test {
 protected:
  Lumen::Handle<LanternItemView> Fly() const {
    const auto lantern = PrefabObject::Instantiate<LanternItemView>(
        MakeRef<Lumen::Template>("lantern.prefab", KeptJson::Parse(R"({"name": "Lantern",
            "components": [{"class": "Prefabs.Views.LanternItemProperties", "PopButton": "#",
                            "LanternMovementScript": "#", "LanternActionsScript": "#"},
                           {"class": "Lumen.Button"}, {"class": "LanternMovement"}, {"class": "Lumen.CanvasGroup"},
                           {"class": "LanternActions", "_mainCanvasGroup": "#"}], "children": [
              {"name": "_points"},
              {"name": "_pointsText", "components": [{"class": "Lumen.Label", "Text": "?"}]},
              {"name": "_lantern", "components": [{"class": "Lumen.Image"}]},
              {"name": "_shadow", "components": [{"class": "Lumen.Image"}]},
              {"name": "_tassle", "components": [{"class": "Lumen.Image"}]},
              {"name": "_particles", "components": [{"class": "ParticleAttractor"}], "children": [
                {"name": "ParticleSystem", "components": [{"class": "Lumen.Particles"}]}]}]})")),
        sky);
    // Just the id is set, since it is all that a tap sends. The test of the tap expects the 42
    // again.
    ThermometerPrizeUpdate prize;
    prize.CollectId = 42;
    lantern->Initialize(MakeRef<ILanternItemDecorator>(prize), &sky->Rectangle(), {1, 0, 0});
    return lantern;
  }
  static void Tap(const Lumen::Handle<LanternItemView>& lantern) {
    lantern->Prefab()->PopButton->WhenClicked({});
  }
  static std::string Shown(const Lumen::Handle<LanternItemView>& lantern) {
    return lantern->Prefab()->LanternActionsScript->_pointsText->Text();
  }
  static bool Burns(const Lumen::Handle<LanternItemView>& lantern) {
    return lantern->Prefab()->LanternMovementScript->IsPopping;
  }
  // Needs a tap before it, which asks for the promise. The answer goes through JSON, so the
  // award's type is read from its name as well.
  void Answer(const char* json) const {
    thermometer->Answer->Dispatch(ToObject<PrizeCollectResponse>(*KeptJson::Parse(json)));
  }

  const Lumen::Handle<LanternModels> models = Lumen::Object::Make("Models")->Add<LanternModels>();
  const Lumen::Handle<TestThermometer> thermometer = models->Get<TestThermometer>();
  const Lumen::Handle<TestWallet> wallet = models->Get<TestWallet>();
  const Lumen::Handle<Lumen::Object> sky = Lumen::Object::Make("Sky");
};

TEST_F(LanternItemTest, ATapCollectsThePrizeOnceAndBurnsTheLantern) {
  const auto lantern = Fly();
  const auto& parts = *lantern->Prefab();
  EXPECT_EQ(parts.LanternActionsScript->_lantern->Color(), Lumen::Color(1, 0, 0));
  EXPECT_TRUE(parts.LanternMovementScript->IsMoving);
  Tap(lantern);
  // The second tap must not ask again: the button was switched off by the first, and Asked holds a
  // single 42.
  Tap(lantern);
  EXPECT_EQ(thermometer->Asked, std::vector<std::int64_t>{42});
  EXPECT_FALSE(parts.LanternMovementScript->IsMoving);
  // Between tap and answer the lantern neither moves nor burns.
  EXPECT_FALSE(Burns(lantern));
  Answer(R"({"award": {"type": "coins", "award_data": {"amount": 5000}}})");
  EXPECT_TRUE(Burns(lantern));
  EXPECT_EQ(Shown(lantern), "5,000");
  EXPECT_EQ(wallet->Display.Value(), 5000);
}

TEST_F(LanternItemTest, OnlyCoinsReachTheBalance) {
  // Points and gems show their amount, and an award without data shows 0. A missing award counts
  // as a failure and leaves the text empty, although the request itself was answered.
  const struct {
    const char *Json, *Expected;
  } answers[] = {{R"({"award": {"type": "award_points", "award_data": {"amount": 70}}})", "70"},
                 {R"({"award": {"type": "gems", "award_data": {"amount": 3}}})", "3"},
                 {R"({"award": {"type": "random"}})", "0"},
                 {R"({"award": null})", ""}};
  for (const auto& [json, expected] : answers) {
    const auto lantern = Fly();
    Tap(lantern);
    Answer(json);
    EXPECT_TRUE(Burns(lantern));
    EXPECT_EQ(Shown(lantern), expected);
  }
  // A request that fails ends like the missing award. The balance is checked once for all five
  // lanterns, since any wrong booking would still show in it.
  const auto lantern = Fly();
  Tap(lantern);
  thermometer->Answer->ReportFail(MakeFailure<Exception>("Nobody answers"));
  EXPECT_TRUE(Burns(lantern));
  EXPECT_EQ(Shown(lantern), "");
  EXPECT_EQ(wallet->Display.Value(), 0);
}

TEST_F(LanternItemTest, ALanternFliesForSevenToFourteenSeconds) {
  for (int i = 0; i < 50; ++i) Fly();
  // 6.9 is just below the shortest flight of 7 seconds, so all 50 are still there. After 6.9 + 7.2
  // = 14.1 even the longest, 14, is over. Fifty lanterns make it likely that different durations
  // occur.
  Lumen::World::Step(6.9);
  EXPECT_EQ(sky->ChildCount(), 50);
  Lumen::World::Step(7.2);
  EXPECT_EQ(sky->ChildCount(), 0);
}

TEST_F(LanternItemTest, CoinsCountEvenWhenTheLanternHasGone) {
  const auto lantern = Fly();
  Tap(lantern);
  // Destroyed between tap and answer, so the booking must not rely on the view or its presenter.
  lantern->Owner().Destroy();
  Answer(R"({"award": {"type": "coins", "award_data": {"amount": 5000}}})");
  EXPECT_EQ(wallet->Display.Value(), 5000);
}

}  // namespace
}  // namespace Veltro
