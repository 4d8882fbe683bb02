#include "app/ingame/jackpots/JackpotsModel.h"

#include "app/ingame/jackpots/TestJackpots.h"
#include "framework/mvp/ModelLocator.h"
#include "games/catalogue/IBetConfiguration.h"
#include "lumen/scene/Object.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

struct JackpotBet final : IBetConfiguration {
  explicit JackpotBet(std::int64_t lineBet) : Line(lineBet) {}

  List<std::int64_t> AvailableBets() const override { return EmptyList(); }
  std::uint32_t MaxBetLevel() const override { return 0; }
  std::uint32_t MinBetLevel() const override { return 0; }
  std::int64_t TotalBet() const override { return Line * 10; }
  std::int64_t LineBet() const override { return Line; }
  std::int64_t BetMultiplier() const override { return 10; }
  std::uint32_t BetIndex() const override { return 0; }
  void ChangeLevel(std::int32_t) override {}
  void ChangeTotalBet(std::int64_t) override {}

  const std::int64_t Line;
};

class JackpotsModelTest : public JackpotsTest {
 protected:
  class Models final : public ModelLocator {
    void CreateModels() override { AddModel<JackpotsModel>(); }
  };

  JackpotsModelTest() {
    context->Register<IEbrixService>(ServiceType::Public, ebrix);
    context->Register<IDataRouterService>(ServiceType::Public, router);
    context->Register<IJackpotsService>(ServiceType::Public, jackpots);
    context->Register<IGameUpdateService>(ServiceType::Public, updates);
    models->SetVeltroContext(context);
    model = models->Get<IJackpotsModel>();
  }
  std::vector<std::int64_t> Shown() {
    std::vector<std::int64_t> values;
    for (const auto& tier : model->TryGetJackpotGame(game)->GetAllTiers(Jackpots::NoBet)) {
      values.push_back(tier->TickerValue());
    }
    return values;
  }

  const Ref<IGameConfiguration> game = GameWith(12, {1});
  const Ref<VeltroContext> context = MakeRef<VeltroContext>();
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  Lumen::Handle<IJackpotsModel> model;
};

TEST_F(JackpotsModelTest, ValuesCountUpUntilTheNextUpdateAndDropAtOnceAfterAWin) {
  StartSession({JackpotFor("wap", 1, 1, 9, {"mini", "grand"})}, {game});
  EXPECT_EQ(model->JackpotsLoadDisplayInterval(), 35);
  Answer({}, {StatusOf(1, {1000, 5'000'000})});
  EXPECT_THAT(Shown(), testing::ElementsAre(1000, 5'000'000));

  int redrawn = 0;
  model->TryGetJackpotGame(game)->TiersChanged.Add(this, [&] { ++redrawn; });
  Answer({}, {StatusOf(1, {1350, 20'000})});
  EXPECT_EQ(model->LastJackpotsUpdateTime(), clock.LocalNow());
  Lumen::World::Step(17.5);
  EXPECT_THAT(Shown(), testing::ElementsAre(1175, 20'000));
  Lumen::World::Step(17.5);
  EXPECT_THAT(Shown(), testing::ElementsAre(1350, 20'000));
  EXPECT_EQ(redrawn, 2);
}

TEST_F(JackpotsModelTest, TheFirstValuesAreAskedForAndThenKeptUpToDate) {
  StartSession({}, {});
  std::string outcome;
  model->InitializeJackpots()->Fail([&](const Failure& why) { outcome = why->what(); });
  ebrix->Refuse("busy");
  EXPECT_EQ(outcome, "busy");
  clock.Advance(TimeSpan::FromSeconds(30));
  Lumen::World::Step(0.02);
  EXPECT_EQ(ebrix->Calls.size(), 1);

  model->InitializeJackpots()->Then([&] { outcome = "done"; });
  ebrix->Reply(MakeRef<GameUpdate>());
  EXPECT_EQ(outcome, "done");
  clock.Advance(TimeSpan::FromSeconds(30));
  Lumen::World::Step(0.02);
  EXPECT_EQ(ebrix->Calls.size(), 3);
}

TEST_F(JackpotsModelTest, ABetCanChangeWhatTheGameShows) {
  const auto rich = GameWith(13, {1, 2});
  StartSession({JackpotFor("wap", 1, 100, 9000, {"mini"}), JackpotFor("wap", 2, 500, 9000, {"mini"})},
               {rich});
  const auto changed = [&](std::int64_t lineBet) {
    return model->CurrentBetChanged(rich, MakeRef<JackpotBet>(lineBet));
  };
  EXPECT_FALSE(model->CurrentBetChanged(GameWith(14, {}), MakeRef<JackpotBet>(1)));
  model->StartGame(rich, MakeRef<JackpotBet>(1));
  EXPECT_FALSE(changed(2));  // neither qualifies
  EXPECT_TRUE(changed(2));   // the same bet again
  EXPECT_TRUE(changed(10));  // qualifies
  EXPECT_FALSE(changed(20));
  EXPECT_TRUE(changed(50));  // for the other jackpot
}

TEST_F(JackpotsModelTest, AJackpotThatEndsTakesItsGameAlong) {
  StartSession({JackpotFor("single", 1, 1, 9)}, {game});
  const auto shown = model->TryGetJackpotGame(game);
  int removed = 0;
  shown->JackpotRemoved.Add(this, [&] { removed += shown->GameId(); });
  Answer({}, {});
  EXPECT_EQ(removed, 12);
  EXPECT_FALSE(shown->IsValid());
  EXPECT_EQ(shown->GetScalableMultiplier(1), 1);
  EXPECT_TRUE(shown->GetAllTiers(5).empty());
  EXPECT_FALSE(model->TryGetJackpotGame(game));
}

TEST_F(JackpotsModelTest, AListenerThatFailsCostsNoOtherGame) {
  const auto other = GameWith(13, {1});
  StartSession({JackpotFor("wap", 1, 1, 9, {"mini"})}, {game, other});
  const auto broken = model->TryGetJackpotGame(game), whole = model->TryGetJackpotGame(other);
  std::string told;
  const auto fail = [] { throw Exception("It broke"); };
  broken->TiersChanged.Add(fail);
  broken->JackpotRemoved.Add(fail);
  whole->TiersChanged.Add([&] { told += "changed "; });
  whole->JackpotRemoved.Add([&] { told += "removed"; });
  Answer({}, {StatusOf(1, {100})});
  Lumen::World::Step(1);
  Answer({}, {});
  EXPECT_EQ(told, "changed removed");
  EXPECT_FALSE(broken->IsValid());
}

TEST_F(JackpotsModelTest, ARestartForgetsWinsAndWhatWasShown) {
  StartSession({JackpotFor("single", 1, 1, 9)}, {game});
  const auto before = model->TryGetJackpotGame(game);
  manager->Update(MakeList<Ref<IJackpotWin>>({MakeRef<JackpotSingleWin>(), MakeRef<JackpotWapWin>()}));
  models->ResetModels();
  EXPECT_FALSE(jackpots->UserWins()->HasJackpotWins<IJackpotSingleWin>());
  EXPECT_FALSE(jackpots->UserWins()->HasJackpotWins<IInGameProgressiveJackpotWin>());
  EXPECT_NE(model->TryGetJackpotGame(game), before);
}

TEST(JackpotTierDecoratorTest, ANewValueStartsAtAShareOfTheCurrentOne) {
  const struct {
    std::int64_t Value;
    std::int32_t Percents;
    std::int64_t Start;
  } cases[] = {{1'234'567, 80, 987'653},
               {1000, 150, 1000},
               {1000, 0, 10},
               {9'000'000'000'000'000'000, 50, 4'500'000'000'000'000'000}};
  for (const auto& [value, percents, start] : cases) {
    const auto status = MakeRef<JackpotStatus>(*StatusOf(1, {value}));
    status->StartingFund = 10;
    Jackpots::Jackpot jackpot(JackpotFor("single", 1, 1, 9));
    JackpotTierDecorator tier(jackpot.TryGetTier(0), percents);
    EXPECT_EQ(tier.TickerValue(), 0);
    jackpot.Update(status);
    tier.Update(jackpot.TryGetTier(0));
    EXPECT_EQ(tier.TickerValue(), start);
    tier.Tick(1);
    EXPECT_EQ(tier.TickerValue(), value);
  }
}

}  // namespace
}  // namespace Veltro
