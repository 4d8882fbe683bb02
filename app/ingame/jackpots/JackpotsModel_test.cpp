/*
 * Runs JackpotsModel against real services and hand-fed backend answers, and checks the values,
 * cards and requests that come out. The fixture puts the services into one context and notes the
 * cards it is told of in the order they come. A test starts a session, feeds values with Answer,
 * settles requests with ebrix->Reply or ebrix->Refuse, and then lets time pass. Values count up
 * with the time given to World::Step, while repeated requests follow the clock and need a short
 * Step after it to be sent. The last two tests use JackpotTierDecorator directly, without a model.
 */
#include "app/ingame/jackpots/JackpotsModel.h"

#include "app/ingame/jackpots/TestJackpots.h"
#include "app/ingame/notifications/GameNotifications.h"
#include "app/ingame/notifications/NotificationsModel.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/TestUser.h"
#include "framework/mvp/ModelLocator.h"
#include "games/catalogue/GameModel.h"
#include "games/catalogue/IBetConfiguration.h"
#include "games/packages/pictures/DownloadImageModel.h"
#include "lumen/scene/Object.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

// A bet fixed by its line bet, with a total of ten times that: JackpotBet(5) has a line bet of 5
// and a total of 50. The change methods do nothing, so a test that raises the bet passes a new
// object.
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

// Leaves the moment at which a picture arrives, or fails to, to the test.
struct WinnersPictures final : Model, virtual IDownloadImageModel {
  // Hands out a new promise for each request and keeps the latest in Answer. A test has to settle
  // one before the next request replaces it here. A missing address is noted as an empty string.
  Ref<Promise<Ref<Lumen::Texture>>> DownloadImageWithUrl(const Text& url) override {
    Asked.push_back(url.value_or(""));
    return Answer = MakeRef<Promise<Ref<Lumen::Texture>>>();
  }

  std::vector<std::string> Asked;
  // Null until the first request, which lets a test check that nothing was asked for.
  Ref<Promise<Ref<Lumen::Texture>>> Answer;
};

class JackpotsModelTest : public JackpotsTest {
 protected:
  class Models final : public ModelLocator {
    void CreateModels() override {
      AddModel<JackpotsModel>();
      AddModel<NotificationsModel>();
      AddModel<BrumFixed::GameModel>();
      AddModel<WinnersPictures>();
    }
  };

  // The services must be registered and the context handed over before the first Get, since the
  // model finds its services through that context. Notifications are switched on before a test can
  // cause a card.
  JackpotsModelTest() {
    context->Register<IEbrixService>(ServiceType::Public, ebrix);
    context->Register<IDataRouterService>(ServiceType::Public, router);
    context->Register<IJackpotsService>(ServiceType::Public, jackpots);
    context->Register<IGameUpdateService>(ServiceType::Public, updates);
    context->Register<IUserService>(ServiceType::Public, MakeRef<TestUser>());
    models->SetVeltroContext(context);
    model = models->Get<IJackpotsModel>();

    const auto notifications = models->Get<INotificationsModel>();
    notifications->SetIsEnabled(true);
    notifications->Subscribe<JackpotQualifyingNotification>(
        {this, [this](const auto& card) {
           // Writes the total bet, not the line bet: a line bet of 1 gives "10 qualifies".
           cards.push_back(Format("{0} {1}", card.TotalBet, card.IsQualifying ? "qualifies" : "doesn't"));
         }});
    // This card carries the line bet, so the same number means something else here than in a
    // qualifying card.
    notifications->Subscribe<JackpotScalableNotification>(
        {this, [this](const auto& card) { cards.push_back(Format("{0} multiplies", card.LineBet)); }});
    notifications->Subscribe<JackpotWinNotification>(
        {this, [this](const auto& card) {
           cards.push_back(Format("{0} won in {1}", card.PlayerName(), card.Game->GameId));
         }});
  }
  // Reads the tiers as they are shown in the lobby, without a bet. The game must still have a
  // jackpot, because the result of TryGetJackpotGame is used unchecked.
  std::vector<std::int64_t> Shown() {
    std::vector<std::int64_t> values;
    for (const auto& tier : model->TryGetJackpotGame(game)->GetAllTiers(Jackpots::NoBet)) {
      values.push_back(tier->TickerValue());
    }
    return values;
  }

  // Built before the constructor's body runs, as are the context and the locator that the body
  // uses.
  const Ref<IGameConfiguration> game = GameWith(12, {1});
  const Ref<VeltroContext> context = MakeRef<VeltroContext>();
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  Lumen::Handle<IJackpotsModel> model;
  std::vector<std::string> cards;  // that the player has seen
};

TEST_F(JackpotsModelTest, ValuesCountUpUntilTheNextUpdateAndDropAtOnceAfterAWin) {
  StartSession({JackpotFor("wap", 1, 1, 9, {"mini", "grand"})}, {game});
  EXPECT_EQ(model->JackpotsLoadDisplayInterval(), 35);
  // The first values are shown at once, with no step in between.
  Answer({}, {StatusOf(1, {1000, 5'000'000})});
  EXPECT_THAT(Shown(), testing::ElementsAre(1000, 5'000'000));

  int redrawn = 0;
  model->TryGetJackpotGame(game)->TiersChanged.Add(this, [&] { ++redrawn; });
  // The first tier rises by 350, the second falls from 5,000,000 to 20,000. A fall means that
  // somebody has won, so that tier has nothing to count up to.
  Answer({}, {StatusOf(1, {1350, 20'000})});
  EXPECT_EQ(model->LastJackpotsUpdateTime(), clock.LocalNow());
  // Half of the 35 seconds brings half of the rise: 1000 + 350 / 2 = 1175.
  Lumen::World::Step(17.5);
  EXPECT_THAT(Shown(), testing::ElementsAre(1175, 20'000));
  Lumen::World::Step(17.5);
  EXPECT_THAT(Shown(), testing::ElementsAre(1350, 20'000));
  // One redraw for each of the two steps.
  EXPECT_EQ(redrawn, 2);
}

TEST_F(JackpotsModelTest, RoundsOfOneGameLeaveTheOthersValuesWhereTheyAre) {
  const auto other = GameWith(13, {2});
  StartSession({JackpotFor("wap", 1, 1, 9, {"mini"}), JackpotFor("wap", 2, 1, 9, {"mini"})}, {game, other});
  Answer({}, {StatusOf(1, {1000}), StatusOf(2, {1000})});
  // The first call for a game also makes its shown values exist before the next answer, so that
  // they have something to count up from.
  const auto valueOf = [&](const Ref<IGameConfiguration>& shown) {
    return model->TryGetJackpotGame(shown)->GetAllTiers(Jackpots::NoBet).front()->TickerValue();
  };
  EXPECT_EQ(valueOf(game) + valueOf(other), 2000);
  Answer({}, {StatusOf(1, {1350}), StatusOf(2, {1350})});
  Lumen::World::Step(17.5);
  EXPECT_EQ(valueOf(other), 1175);

  // Without a current game the service would drop the rounds published below.
  jackpots->SetCurrentGame(game);
  const auto settle = [&](std::vector<Ref<IJackpotStatus>> statuses) {
    const auto round = MakeRef<BetSettledData>();
    round->JackpotStatuses = MakeList(std::move(statuses));
    router->Publish<IBetSettledData>(round);
  };
  settle({StatusOf(1, {1400})});
  // A step of no length lets the model take in the round without any counting, which would show a
  // jump in the other game's value.
  Lumen::World::Step(0);
  EXPECT_EQ(valueOf(other), 1175);
  Lumen::World::Step(17.5);
  // The round starts a new 35 second count for the other game too, from where it stood: 1175 +
  // (1350 - 1175) / 2 = 1262.5, shown as 1263.
  EXPECT_EQ(valueOf(other), 1263);
  settle({});  // tells nothing, so the values run on
  // Had the empty round started another count, the other value would now be near 1306 and not at
  // its goal of 1350.
  Lumen::World::Step(17.5);
  EXPECT_EQ(valueOf(game), 1400);
  EXPECT_EQ(valueOf(other), 1350);
}

// InitializeJackpots makes the first call and StartGame the second. When the lobby's answer
// arrives after the game has begun, setting up the regular requests must not abort the one made
// for the game.
TEST_F(JackpotsModelTest, AFirstAnswerThatComesLateTakesNoGameItsUpdates) {
  StartSession({JackpotFor("wap", 1, 1, 9, {"mini"})}, {game});
  model->InitializeJackpots();
  model->StartGame(game, MakeRef<JackpotBet>(1));
  ebrix->Reply(MakeRef<GameUpdate>());
  EXPECT_FALSE(ebrix->Calls.at(1).Outcome->Aborted());
}

TEST_F(JackpotsModelTest, TheFirstValuesAreAskedForAndThenKeptUpToDate) {
  StartSession({}, {});
  std::string outcome;
  model->InitializeJackpots()->Fail([&](const Failure& why) { outcome = why->what(); });
  ebrix->Refuse("busy");
  EXPECT_EQ(outcome, "busy");
  // The regular requests begin after a first success. Half a minute after a refusal there is still
  // the one call, and the caller has to initialize again.
  clock.Advance(TimeSpan::FromSeconds(30));
  Lumen::World::Step(0.02);
  EXPECT_EQ(ebrix->Calls.size(), 1);

  model->InitializeJackpots()->Then([&] { outcome = "done"; });
  ebrix->Reply(MakeRef<GameUpdate>());
  EXPECT_EQ(outcome, "done");
  clock.Advance(TimeSpan::FromSeconds(30));
  Lumen::World::Step(0.02);
  // The refused call, the repeated one, and the first regular one 30 seconds after the success.
  EXPECT_EQ(ebrix->Calls.size(), 3);
}

TEST_F(JackpotsModelTest, AfterAGameTheLobbysJackpotsAreAskedForAgain) {
  StartSession({JackpotFor("wap", 1, 1, 9, {"mini"})}, {game});
  // Gives the game that a call asked about, where nullopt stands for the lobby.
  const auto askedFor = [&](std::size_t call) {
    return ebrix->Calls.at(call).Argument<Ref<GameUpdateRequest>>()->GameId;
  };
  // The clock decides whether a request is due, and the short step gives the model a frame in
  // which to notice.
  const auto wait = [&](int seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  };
  model->StartGame(game, MakeRef<JackpotBet>(1));
  EXPECT_EQ(askedFor(0), 12);
  wait(20);
  model->StopGame();
  // The game's request is still open when the game stops, and its answer would be of no use in the
  // lobby.
  EXPECT_TRUE(ebrix->Calls.at(0).Outcome->Aborted());
  // 49 seconds after the game's request there is still no second one, so the 30 seconds are
  // counted from StopGame.
  wait(29);
  EXPECT_EQ(ebrix->Calls.size(), 1);
  wait(1);
  EXPECT_EQ(askedFor(1), std::nullopt);
}

TEST_F(JackpotsModelTest, ABetCanChangeWhatTheGameShows) {
  const auto rich = GameWith(13, {1, 2});
  // The third and fourth arguments bound the total bet that qualifies: from 100 for the first
  // jackpot and from 500 for the second.
  StartSession({JackpotFor("wap", 1, 100, 9000, {"mini"}), JackpotFor("wap", 2, 500, 9000, {"mini"})},
               {rich});
  // CurrentBetChanged returns whether what the game shows has to change. Line bets of 2, 10, 20
  // and 50 are totals of 20, 100, 200 and 500.
  const auto changed = [&](std::int64_t lineBet) {
    return model->CurrentBetChanged(rich, MakeRef<JackpotBet>(lineBet));
  };
  // A game without jackpots has nothing to change.
  EXPECT_FALSE(model->CurrentBetChanged(GameWith(14, {}), MakeRef<JackpotBet>(1)));
  model->StartGame(rich, MakeRef<JackpotBet>(1));
  EXPECT_FALSE(changed(2));  // neither qualifies
  EXPECT_TRUE(changed(2));   // the same bet again
  EXPECT_TRUE(changed(10));  // qualifies
  // A total of 200 qualifies for the first jackpot, just as 100 did, so nothing changes.
  EXPECT_FALSE(changed(20));
  EXPECT_TRUE(changed(50));  // for the other jackpot
  // Reaching the second jackpot changes the tiers but brings no further card, since the player
  // already qualified.
  EXPECT_THAT(cards, testing::ElementsAre("10 doesn't", "100 qualifies"));
}

TEST_F(JackpotsModelTest, ACardTellsThatABetMultipliesTheJackpot) {
  const auto named = MakeRef<GameJackpotTemplate>();
  named->Id = 1;
  // Keyed by line bet. Going from 1 to 5 keeps the multiplier at 1, so nothing changes, while 10
  // doubles the jackpot.
  named->ScalableMultipliers = MakeRef<const std::map<std::int64_t, std::int64_t>>(
      std::map<std::int64_t, std::int64_t>{{1, 1}, {5, 1}, {10, 2}});
  const auto scaled = GameWith(12, {});
  scaled->GameJackpotTemplates = MakeList<Ref<IGameJackpotTemplate>>({named});
  StartSession({JackpotFor("wap", 1, 1, 9000, {"mini"}, R"(, "scalable": true)")}, {scaled});
  model->StartGame(scaled, MakeRef<JackpotBet>(1));
  EXPECT_FALSE(model->CurrentBetChanged(scaled, MakeRef<JackpotBet>(5)));
  EXPECT_TRUE(model->CurrentBetChanged(scaled, MakeRef<JackpotBet>(10)));
  // The first 10 is the total of a line bet of 1, the second is the line bet of 10 itself.
  EXPECT_THAT(cards, testing::ElementsAre("10 qualifies", "10 multiplies"));
}

TEST_F(JackpotsModelTest, OthersWinsAreToldWithTheirPicture) {
  const auto known = GameWith(12, {1});
  known->InternalName = "harbour_lights";
  known->CoinDenominations = MakeList<Ref<ICoinDenomination>>({MakeRef<CoinDenomination>()});
  // The card names a game, which has to be found in the catalogue by its id.
  router->Publish<IGamesConfiguration>(Catalogue({known}));
  const auto pictures = models->Get<WinnersPictures>();
  // Raises the service's event directly and so passes by the checks that the service makes before
  // it tells of a win.
  const auto hearOf = [&](std::int32_t gameId) {
    const auto win = MakeRef<JackpotWinInfo>();
    win->Name = "Ann";
    win->Image = "ann.png";
    win->GameId = gameId;
    WinInfoNotification news;
    news.WinInfo = win;
    jackpots->OtherPlayerJackpotWinsReceived.Raise(news);
  };
  hearOf(12);
  EXPECT_FALSE(pictures->Answer);  // no session yet

  StartSession({}, {});
  // A second session must not make the model listen twice, or a single win would ask for two
  // pictures.
  StartSession({}, {});
  hearOf(12);
  // The card waits for its picture.
  EXPECT_THAT(cards, testing::IsEmpty());
  pictures->Answer->Dispatch(MakeRef<Lumen::Texture>(1, 1));
  hearOf(12);
  // Without a picture there is no card.
  pictures->Answer->ReportFail(MakeFailure<Exception>("404"));
  // The picture is asked for before the game is looked up, so the unknown game 99 shows up in
  // Asked but gets no card.
  hearOf(99);
  pictures->Answer->Dispatch(MakeRef<Lumen::Texture>(1, 1));
  EXPECT_THAT(pictures->Asked, testing::ElementsAre("ann.png", "ann.png", "ann.png"));
  EXPECT_THAT(cards, testing::ElementsAre("Ann won in 12"));

  models->ResetModels();
  hearOf(12);
  // After a reset the model no longer listens, so the count stays at three.
  EXPECT_EQ(pictures->Asked.size(), 3);
}

TEST_F(JackpotsModelTest, WinsAreCollectedOneAfterTheOther) {
  // Hands the manager a list with one win, as a round would.
  const auto win = [&](auto won, std::int32_t id, std::int64_t value) {
    won->Id = id;
    won->Value = value;
    manager->Update(MakeList<Ref<IJackpotWin>>({won}));
  };
  std::string outcome;
  const auto collect = [&] {
    // Writes "held" if wins of this kind were still there when the promise was kept. The expected
    // "paid" shows that they are consumed before the caller hears of it.
    model->CollectAndConsumeJackpotWins<IJackpotSingleWin>()
        ->Then([&] { outcome += model->HasJackpotWins<IJackpotSingleWin>() ? "held " : "paid "; })
        ->Fail([&](const Failure& why) { outcome += why->what(); });
  };
  const auto ids = [&] {
    std::vector<std::int32_t> asked;
    for (const auto& call : ebrix->Calls) asked.push_back(call.Argument<std::int32_t>());
    return asked;
  };
  // With nothing to collect the promise is kept at once, and no call is made.
  collect();
  EXPECT_EQ(outcome, "paid ");

  win(MakeRef<JackpotSingleWin>(), 1, 1000);
  win(MakeRef<JackpotSingleWin>(), 2, 2500);
  win(MakeRef<JackpotSingleWin>(), 2, 2500);  // its round has been finished after a restart
  win(MakeRef<JackpotMultiTierWin>(), 3, 9000);
  // The repeated win 2 counts once and the multi-tier win belongs to another kind: 1000 + 2500 =
  // 3500.
  EXPECT_EQ(model->GetJackpotWinsTotal<IJackpotSingleWin>(), 3500);
  collect();
  // The call for win 2 waits until win 1 has been answered.
  EXPECT_THAT(ids(), testing::ElementsAre(1));
  ebrix->Reply(MakeRef<JackpotWinCollectedData>());
  EXPECT_THAT(ids(), testing::ElementsAre(1, 2));
  ebrix->Reply(MakeRef<JackpotWinCollectedData>());
  EXPECT_EQ(outcome, "paid paid ");
  EXPECT_TRUE(model->HasJackpotWins<IJackpotMultiTierWin>());

  // A failure ends in a restart, after which the backend lists the wins again.
  for (const std::int32_t id : {4, 5}) win(MakeRef<JackpotSingleWin>(), id, 100);
  collect();
  ebrix->Refuse("busy");
  EXPECT_EQ(outcome, "paid paid busy");
  // Win 5 is never asked for, because the first failure ends the row.
  EXPECT_THAT(ids(), testing::ElementsAre(1, 2, 4));
  EXPECT_FALSE(model->HasJackpotWins<IJackpotSingleWin>());
}

TEST_F(JackpotsModelTest, AWheelsPicturesAreThoseOfItsJackpot) {
  // The single quotes let the XML stand inside a JSON string without escapes. A path is put
  // together as folder, name and type: packs/wheel/reel.png.
  const std::string xml = R"(<assets path='packs/wheel'><asset name='reel' type='png'/></assets>)";
  StartSession({JackpotFor("multi_tier", 1, 1, 9, {"mini"}, Format(R"(, "assets_xml": "{0}")", xml)),
                JackpotFor("single", 2, 1, 9)},
               {game});
  const auto picturesOf = [&](std::int32_t templateId) {
    const auto win = MakeRef<JackpotMultiTierWin>();
    win->TemplateId = templateId;
    return model->TryGetAssetBundlesForWin(win);
  };
  EXPECT_THAT(picturesOf(1), testing::ElementsAre("packs/wheel/reel.png"));
  // A jackpot without pictures and an unknown one, as in the next line, both give an empty list.
  EXPECT_THAT(picturesOf(2), testing::IsEmpty());
  EXPECT_THAT(picturesOf(3), testing::IsEmpty());
  StartSession({JackpotFor("multi_tier", 1, 1, 9, {"mini"})}, {game});
  // A new session replaces the templates, so pictures of the old one must not linger.
  EXPECT_THAT(picturesOf(1), testing::IsEmpty());
}

TEST_F(JackpotsModelTest, AJackpotThatEndsTakesItsGameAlong) {
  StartSession({JackpotFor("single", 1, 1, 9)}, {game});
  const auto shown = model->TryGetJackpotGame(game);
  int removed = 0;
  // Adding up the id shows two things at once: 12 means that the event came once and that the id
  // could still be read.
  shown->JackpotRemoved.Add(this, [&] { removed += shown->GameId(); });
  EXPECT_EQ(shown->GetAllTiers(5).size(), 1);
  // A lobby answer that names no jackpots ends them all.
  Answer({}, {});
  EXPECT_EQ(removed, 12);
  EXPECT_FALSE(shown->IsValid());
  // A view may still hold the removed game, so it keeps answering, with a multiplier of 1 and no
  // tiers.
  EXPECT_EQ(shown->GetScalableMultiplier(1), 1);
  EXPECT_TRUE(shown->GetAllTiers(5).empty());
  EXPECT_FALSE(model->TryGetJackpotGame(game));
}

TEST_F(JackpotsModelTest, AListenerThatFailsCostsNoOtherGame) {
  const auto other = GameWith(13, {1});
  StartSession({JackpotFor("wap", 1, 1, 9, {"mini"})}, {game, other});
  const auto broken = model->TryGetJackpotGame(game), whole = model->TryGetJackpotGame(other);
  std::string told;
  // The failing listeners sit on the first game, and the second must hear of the change and of the
  // removal all the same.
  const auto fail = [] { throw Exception("It broke"); };
  broken->TiersChanged.Add(fail);
  broken->JackpotRemoved.Add(fail);
  whole->TiersChanged.Add([&] { told += "changed "; });
  whole->JackpotRemoved.Add([&] { told += "removed"; });
  Answer({}, {StatusOf(1, {100})});
  Lumen::World::Step(1);
  Answer({}, {});
  EXPECT_EQ(told, "changed removed");
  // The throwing listener doesn't keep its own game from being removed either.
  EXPECT_FALSE(broken->IsValid());
}

TEST_F(JackpotsModelTest, ARestartForgetsWinsAndWhatWasShown) {
  StartSession({JackpotFor("single", 1, 1, 9)}, {game});
  const auto before = model->TryGetJackpotGame(game);
  manager->Update(MakeList<Ref<IJackpotWin>>({MakeRef<JackpotSingleWin>(), MakeRef<JackpotWapWin>()}));
  model->StartGame(game, MakeRef<JackpotBet>(1));
  models->ResetModels();
  EXPECT_FALSE(jackpots->UserWins()->HasJackpotWins<IJackpotSingleWin>());
  EXPECT_FALSE(jackpots->UserWins()->HasJackpotWins<IInGameProgressiveJackpotWin>());
  // The old game is still held by before, so a new one can't have its address by chance.
  EXPECT_NE(model->TryGetJackpotGame(game), before);
  Answer({}, {StatusOf(1, {5})});  // the lobby's, since no game is played any more
  EXPECT_THAT(Shown(), testing::ElementsAre(5));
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
    // A copy, so that the starting fund can be set.
    const auto status = MakeRef<JackpotStatus>(*StatusOf(1, {value}));
    status->StartingFund = 10;
    Jackpots::Jackpot jackpot(JackpotFor("single", 1, 1, 9));
    JackpotTierDecorator tier(jackpot.TryGetTier(0), percents);
    // Before the first status there is no value to take a share of.
    EXPECT_EQ(tier.TickerValue(), 0);
    jackpot.Update(status);
    tier.Update(jackpot.TryGetTier(0));
    EXPECT_EQ(tier.TickerValue(), start);
    // Tick takes the part of the way to go, from 0 to 1, and not seconds.
    tier.Tick(1);
    EXPECT_EQ(tier.TickerValue(), value);
  }
}

// The same tier goes through both rounds. It starts at 5000 on its way to 5070, and half way it
// shows 5035. The next value of 1070 is lower, which tells of a win, so the count begins again at
// the new fund of 1000 and reaches 1035.
TEST(JackpotTierDecoratorTest, AValueCountsAtOnceWhenItIsNewAndWhenItWasWon) {
  Jackpots::Jackpot jackpot(JackpotFor("single", 1, 1, 9));
  JackpotTierDecorator tier(jackpot.TryGetTier(0), 0);
  for (const std::int64_t start : {5000, 1000}) {
    const auto status = MakeRef<JackpotStatus>(*StatusOf(1, {start + 70}));
    status->StartingFund = start;
    jackpot.Update(status);
    tier.Update(jackpot.TryGetTier(0));
    EXPECT_EQ(tier.TickerValue(), start);
    tier.Tick(.5);
    EXPECT_EQ(tier.TickerValue(), start + 35);
  }
}

}  // namespace
}  // namespace Veltro
