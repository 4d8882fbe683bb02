/*
 * Tests the thermometer at two levels. The model test loads configurations from prepared REST
 * answers and publishes an update on the router. The bar tests build a small screen from JSON,
 * raise events on test models and step the world's clock to see the bar fill and cool. Their
 * fixture sets the club, the activation and the configuration before it shows the screen, so the
 * presenter finds all three from the start.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/economy/thermometer/TestThermometer.h"
#include "app/economy/thermometer/ThermometerBar.h"
#include "app/economy/thermometer/ThermometerModel.h"
#include "app/lobby/TestScreens.h"
#include "app/popups/TestPopupModel.h"
#include "app/rest/TestServices.h"
#include "contracts/clubs/Club.h"
#include "framework/ui/widgets/Fills.h"
#include "games/locale/LocaleModel.h"

namespace Veltro {
namespace {

class HeatModels final : public TestServices {
  void CreateModels() override {
    TestServices::CreateModels();
    AddModel<ThermometerModel>();
  }
};

TEST(ThermometerModelTest, IsOnWhileItsConfigurationIsComplete) {
  const auto models = Lumen::Object::Make("Models")->Add<HeatModels>();
  const auto thermometer = models->Get<ThermometerModel>();
  models->StartSession();
  // Each call replaces the prepared answer and loads it into the same model, so a later case also
  // shows that the earlier state is overwritten. An incomplete configuration still fulfils the
  // promise; only the flag goes off.
  const auto load = [&](const std::string& members) {
    models->Answer("/api/thermometer", R"({"thermometer_config":{)" + members + "}}");
    EXPECT_EQ(Settled(thermometer->InitThermometer()), PromiseState::Fulfilled);
    return thermometer->IsActivated().Value();
  };
  // Zero is accepted for these two members, as the first case shows. A zero maximum, a zero
  // interval or a missing interval turns the thermometer off.
  const std::string threshold = R"("threshold_value":0,"decrement_value":0)";
  EXPECT_TRUE(load(threshold + R"(,"max_value":100,"decrement_interval":5)"));
  EXPECT_FALSE(load(threshold + R"(,"max_value":0,"decrement_interval":5)"));
  EXPECT_FALSE(load(threshold + R"(,"max_value":100,"decrement_interval":0)"));
  EXPECT_FALSE(load(threshold + R"(,"max_value":100)"));

  std::int32_t value = 0;
  thermometer->OnThermometerUpdated.Add(thermometer.Get(), [&](std::int32_t now) { value = now; });
  const auto update = MakeRef<ThermometerUpdate>();
  update->CurrentValue = 30;
  // Publishing on the router, instead of calling the model, also covers the model's own
  // subscription.
  models->Context->Router()->Publish<IThermometerUpdate>(update);
  EXPECT_EQ(value, 30);

  models->Answer("/api/thermometer/collect", R"({"award":{"type":"coins","award_data":{"amount":500}}})");
  EXPECT_EQ(Settled(thermometer->Collect(42)), PromiseState::Fulfilled);
  // The id given to Collect travels in the query as prize_id, behind the session's token.
  EXPECT_EQ(models->Last("/api/thermometer/collect"), "GET /api/thermometer/collect?api_token=T&prize_id=42");
}

// Texts read as their keys.
struct BarTexts final : Norvik::LocaleModel {
  // The empty override keeps the base's start-up from running.
  void Initialize() override {}
};

// A player in a club, and a game whose rounds the test plays.
class BarModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<BarTexts>();
    AddModel<TestThermometer>();
    AddModel<TestPopupModel>();
  }
};

class ThermometerBarTest : public testing::Test {
 protected:
  ThermometerBarTest() {
    const auto club = MakeRef<ClubsClient::Club>();
    club->Id = 7;
    models->Get<TestPopupModel>()->Mine = club;
    thermometer->Activated.SetValue(true);
    // With a maximum of 100, a value of 50 fills half the bar, and it lies above the threshold of
    // 40.
    thermometer->Config = ToObject<ThermometerConfig>(*KeptJson::Parse(
        R"({"max_value":100,"threshold_value":40,"decrement_interval":5,"decrement_value":10})"));
    bar = ShowScreen(R"({"name": "Bar", "components": [
        {"class": "Prefabs.Components.InGame.ThermometerBarProperties", "FillThermometer": "#",
         "LanternsLibrary": {"ColorSelectionContainer": ["#FF0000"]},
         "PoppableLantern": "#PoppableLantern", "ListStartingPositions": ["#Left", "#Right"]},
        {"class": "MultiUIImageFillController"}], "children": [
      {"name": "ThermometerTitle", "components": [{"class": "Lumen.Label", "Text": "?"}]},
      {"name": "ThermometerMessage", "components": [{"class": "Lumen.Label", "Text": "?"}]},
      {"name": "MainLantern"}, {"name": "ThermometerLock"}, {"name": "PoppableLantern"},
      {"name": "MainLanternParent"}, {"name": "Left"}, {"name": "Right"},
      {"name": "ShowHideThermometer", "components": [{"class": "Lumen.Animator"}]},
      {"name": "ShowThermometerButton", "components": [{"class": "Lumen.Button"}]}]})");
  }

  float Fill() const { return bar->Get<MultiUIImageFillController>()->GetTotalFill(); }

  // Members are initialised in the order they are declared, so the models must stand before the
  // thermometer that is fetched from them.
  const Lumen::Handle<BarModels> models = Lumen::Object::Make("Models")->Add<BarModels>();
  const Lumen::Handle<TestThermometer> thermometer = models->Get<TestThermometer>();
  Lumen::Handle<Lumen::Object> bar;
};

TEST_F(ThermometerBarTest, PlayHeatsAndRestCools) {
  const auto game = models->Get<TestPopupModel>();
  const auto presenter = bar->Get<ThermometerBarPresenter>();
  thermometer->OnThermometerUpdated.Raise(50);
  EXPECT_FLOAT_EQ(Fill(), 0.5F);
  EXPECT_TRUE(presenter->AreWeHot);
  thermometer->OnThermometerUpdated.Raise(40);  // it falls by cooling alone
  EXPECT_FLOAT_EQ(Fill(), 0.5F);
  EXPECT_TRUE(presenter->AreWeHot);

  Lumen::World::Step(0.5);
  EXPECT_FLOAT_EQ(Fill(), 0.5F);  // nobody has played yet
  // A running round holds the cooling back. It sets in once the round has ended.
  game->RoundStarted.Raise(nullptr);
  Lumen::World::Step(0.5);
  EXPECT_FLOAT_EQ(Fill(), 0.5F);
  game->RoundEnded.Raise(nullptr);
  Lumen::World::Step(0.5);
  // Half a second takes one percent off the present fill, which gives 0.495. One point off the
  // whole scale would give 0.49.
  EXPECT_FLOAT_EQ(Fill(), 0.5F * 0.99F);
  // The fill of 0.495 is still above the threshold of 40 in 100, so being hot does not hang on the
  // threshold alone.
  EXPECT_FALSE(presenter->AreWeHot);
}

TEST_F(ThermometerBarTest, EachPlaceComesOnceBeforeAnyComesAgain) {
  const auto presenter = bar->Get<ThermometerBarPresenter>();
  presenter->InitializeLanternPositions(3);
  // The order within a round is free, but three draws in a row must yield all three places before
  // the next round begins.
  for (int round = 0; round < 5; ++round) {
    // A braced list is evaluated from left to right, so these are three draws in sequence.
    const std::vector<std::int32_t> drawn{presenter->GetNewPosition(), presenter->GetNewPosition(),
                                          presenter->GetNewPosition()};
    EXPECT_THAT(drawn, testing::UnorderedElementsAre(0, 1, 2));
  }
}

}  // namespace
}  // namespace Veltro
