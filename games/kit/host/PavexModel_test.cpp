/*
 * Exercises the game host model from both sides: the tests play the engine by calling the host's
 * callbacks, and play the backend by answering its pending calls by hand. A recording game notes
 * the orders it gets from the host, while the fixture notes the events the host raises, both as
 * short texts whose order can be compared. A test launches a game, reports what happens in it and
 * then compares the two records. Where one test launches repeatedly, it reports the old game as
 * destroyed before the next launch, since the host refuses a second game while one is present.
 */
#include <gmock/gmock.h>

#include "backend/api/RequestRecords.h"
#include "backend/transport/HttpResponse.h"
#include "contracts/session/GameUpdate.h"
#include "core/log/LogTargets.h"
#include "games/kit/game/TestPavexGame.h"
#include "games/kit/host/HostTest.h"
#include "games/kit/payloads/FeaturePayloads.h"
#include "games/kit/payloads/GameLifePayloads.h"
#include "games/kit/server/TestAnswers.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Writes down what it is told.
struct Machine final : TestPavexGame {
  // Orders in the sequence they came. Launching the same machine again doesn't empty this, so
  // tests clear it before comparing a later stretch.
  std::vector<std::string> Told;
  PavexGamePlatform Platform = PavexGamePlatform::Pavex;
  PavexVersion Version = PavexVersion::Pavex16;

  template <class... Arguments>
  void Note(std::string_view format, const Arguments&... arguments) {
    Told.push_back(Format(format, arguments...));
  }
  // A missing list gives "-" and an empty one gives "", so the expected texts can tell the two
  // apart.
  static std::string Text(const List<std::int64_t>& values) {
    std::vector<std::string> texts;
    if (!values) return "-";
    for (const std::int64_t value : *values) texts.push_back(ToText(value));
    return Join(texts, ",");
  }

  void CreateGame(const Ref<Configuration::IPavexConfiguration>&) override { Note("create"); }
  void RestartGame(const Ref<Configuration::IPavexConfiguration>&) override { Note("restart"); }
  // Marks the state as not loaded but doesn't report back to the host. The test does that through
  // Destroyed(), and so controls how long the host has to wait for the old game.
  void DestroyGame(bool) override {
    Note("destroy");
    State->SetPavexGameRunningState(PavexGameLoadedState::NotLoaded);
  }
  void ChangeBalance(std::int64_t balance) override { Note("balance {0}", balance); }
  void SetEnabledState(bool enabled) override { Note("enabled {0}", enabled); }
  void DeleteRecoveryData() override { Note("round forgotten"); }
  void ChangeJackpots(const Ref<IJackpotUpdatePayload>& jackpots) override {
    Note("jackpots {0}, {1}, {2} s", Text(jackpots->Values), Text(jackpots->TickerValues),
         Text(jackpots->TickingIntervals));
  }
  void JackpotWinAvailable(const Ref<IJackpotWinPayload>& win) override { Note("won {0}", win->WinAmount); }

  PavexGamePlatform GamePlatform() const override { return Platform; }
  PavexVersion GameVersion() const override { return Version; }
};

class PavexModelTest : public HostTest {
 protected:
  // Puts errors, warnings and round events into one list, so that a test can check their order
  // relative to each other.
  PavexModelTest() {
    host->Error.Add(&listener, [this](const Ref<IErrorPayload>& error) { Hear("error {0}", error->Code); });
    host->Warning.Add(&listener, [this](const auto& error) { Hear("warning {0}", error->Code); });
    host->RoundStarted.Add(&listener, [this](const auto&) { Hear("started"); });
    host->RoundEnded.Add(&listener, [this](const auto&) { Hear("ended"); });
    host->WaitingForLobby.Add(&listener, [this] { Hear("waits"); });
  }

  template <class... Arguments>
  void Hear(std::string_view format, const Arguments&... arguments) {
    heard.push_back(Format(format, arguments...));
  }

  // The session used here already has its configuration, so a launch makes no backend call and the
  // tests can count calls from zero.
  void Launch(const Ref<Machine>& one) {
    host->StartGame(SelectedSession());
    host->CreateGame(one);
  }
  void EndRound() { host->RoundEndedCallback(MakeRef<RoundEndedPayload>()); }
  // The wager of 100 is what the display loses at once: 1000 becomes 900.
  void StartRound() {
    const auto round = MakeRef<RoundStartedPayload>();
    round->Wager = 100;
    host->RoundStartedCallback(round);
  }
  void TriggerJackpot() {
    const auto jackpot = MakeRef<JackpotTriggeredPayload>();
    jackpot->OriginalJson = "{}";
    host->JackpotTriggeredCallback(jackpot);
  }
  // The engine's reply to an order to destroy the game; false stands for an engine that failed to
  // do so.
  void Destroyed(bool success = true) { host->DestroyedCallback(MakeRef<IDestroyedPayload>(success)); }
  void Answer(RecoveryStatus status) {
    host->RecoveryStatusChangedCallback(MakeRef<IRecoveryStatusPayload>(status));
  }
  // Calls recorded here stay open until the test replies or refuses, which lets other things
  // happen in between.
  TestEbrix& Backend() { return *lobby->Ebrix; }

  const Lumen::Handle<PlwPavexModel> host = Get<PlwPavexModel>();
  const Ref<Machine> machine = MakeRef<Machine>();
  Tracked listener;
  std::vector<std::string> heard;
};

// ---- Launches

TEST_F(PavexModelTest, ALaunchSelectsTheGameAndThenBringsItsPackages) {
  // A reference, so that loads requested later show up in it.
  const auto& loads = Get<TestGamePackages>()->Loads;
  const auto session = NewSession();
  const auto launch = host->StartGame(session);
  EXPECT_EQ(Backend().Calls.back().Argument<std::int32_t>(), 1);
  // Packages must not be fetched before the backend has accepted the selection.
  EXPECT_THAT(loads, IsEmpty());

  Backend().Reply(MakeRef<SelectedGameConfiguration>(selected));
  EXPECT_EQ(session->Configuration()->GameSession, "session-of-the-game");
  EXPECT_EQ(host->CurrentToken(), 6);
  EXPECT_EQ(Get<TestJackpots>()->Started, 1);
  ASSERT_EQ(loads.size(), 1);
  // The loads run one after the other: the common package is requested only when the game's own
  // has arrived.
  loads.back()->Dispatch();
  ASSERT_EQ(loads.size(), 2);
  loads.back()->Dispatch();
  EXPECT_EQ(launch->State(), PromiseState::Fulfilled);

  // The session has its configuration now, so the selection is skipped: one more load, and still a
  // single backend call.
  host->StartGame(session);  // which is selected by now
  EXPECT_EQ(loads.size(), 3);
  EXPECT_EQ(Backend().Calls.size(), 1);

  // A refusal clears the current session and leaves the count of loads at 3.
  const auto refused = host->StartGame(NewSession());
  Backend().Refuse("No such game");
  EXPECT_EQ(refused->State(), PromiseState::Failed);
  EXPECT_FALSE(host->CurrentGameSession());
  EXPECT_EQ(loads.size(), 3);
}

TEST_F(PavexModelTest, AGivenUpLaunchBringsNothing) {
  const auto launch = host->StartGame(NewSession());
  // Ending the game drops the session while the selection is still open. The reply then finds
  // another current session than its own, so it starts nothing and the launch fails before any
  // package is requested.
  host->EndGame(false);
  Backend().Reply(MakeRef<SelectedGameConfiguration>(selected));
  EXPECT_EQ(launch->State(), PromiseState::Failed);
  EXPECT_FALSE(host->CurrentGameSession());
  EXPECT_THAT(Get<TestGamePackages>()->Loads, IsEmpty());
  EXPECT_EQ(Get<TestJackpots>()->Started, 0);
}

TEST_F(PavexModelTest, AGameWithoutAValidConfigurationIsntMade) {
  // With an empty game session the launch throws and leaves no game behind, which is why the same
  // machine can be launched again below without being destroyed first.
  selected.GameSession = "";
  EXPECT_THROW(Launch(machine), Exception);
  EXPECT_FALSE(host->CurrentGame());
  selected.GameSession = "session";
  Launch(machine);
  EXPECT_TRUE(host->CurrentGame());
}

TEST_F(PavexModelTest, TheNextGameWaitsUntilTheLastOneHasEnded) {
  const auto next = MakeRef<Machine>();
  Launch(machine);
  host->LoadedCallback(MakeRef<ILoadedPayload>(true));
  host->CreateGame(next);  // refused: nobody ends the first
  EXPECT_EQ(host->CurrentLoadingStatus().Value(), LoadingStatus::Complete);

  const auto session = host->CurrentGameSession();
  // From here the next game may queue up. The loading status already belongs to it and goes back
  // to Started, though the old machine is still the current game.
  host->EndGame(false);
  host->StartGame(session);  // the same again, at once
  host->CreateGame(next);
  EXPECT_EQ(host->CurrentLoadingStatus().Value(), LoadingStatus::Started);
  // This comes from the game on its way out, so it must not complete the loading status of the one
  // that waits.
  host->LoadedCallback(MakeRef<ILoadedPayload>(true));
  EXPECT_EQ(host->CurrentLoadingStatus().Value(), LoadingStatus::Started);
  EXPECT_EQ(host->CurrentGame(), machine);
  Destroyed();
  // The waiting game is checked after a step of the world, once the old one has been reported as
  // destroyed.
  Lumen::World::Step(0.02);
  EXPECT_EQ(host->CurrentGame(), next);
  EXPECT_EQ(host->CurrentGameSession(), session);

  host->EndGame(false);
  host->CreateGame(machine);
  // If the old game can't be destroyed, error 5012 is raised and that game stays the current one;
  // the waiting machine doesn't take its place.
  Destroyed(false);
  Lumen::World::Step(0.02);
  EXPECT_THAT(heard, ElementsAre("error 5012"));
  EXPECT_EQ(host->CurrentGame(), next);

  host->EndGame(false);
  host->CreateGame(machine);
  // Ending again while a game is queued drops the queued one, so nothing follows the destroyed
  // game.
  host->EndGame(false);  // it isn't wanted any more
  Destroyed();
  Lumen::World::Step(0.02);
  EXPECT_FALSE(host->CurrentGame());
}

TEST_F(PavexModelTest, ARestartHasToWaitForTheRoundsEnd) {
  Launch(machine);
  // The request only sets a flag; the restart itself clears it.
  host->RestartGameRequired();
  host->RestartGame();
  EXPECT_FALSE(host->IsRestartGameRequired());
  machine->State->SetPavexGamePlayingState(PavexGamePlayState::Playing);
  // During play a restart is refused with error 5007, and the machine isn't told: its list still
  // holds the single restart from before.
  host->RestartGame();
  EXPECT_THAT(heard, ElementsAre("error 5007"));
  EXPECT_THAT(machine->Told, ElementsAre("restart"));

  EndRound();
  host->RoundPresentedCallback(MakeRef<IRoundPresentedPayload>());
  Backend().Reply(BookedAnswer<BetSettledData>());
  machine->Told.clear();
  // With the round settled and shown, the restart goes through even though the host still waits
  // for the lobby. The recovery data is deleted after the restart order, not before it.
  host->RestartGame();
  EXPECT_THAT(machine->Told, ElementsAre("restart", "round forgotten"));
  EXPECT_TRUE(host->IsWaitingForLobby());
}

// ---- Recovery

TEST_F(PavexModelTest, TheLoadingStatusFollowsTheRecovery) {
  using enum LoadingStatus;
  // A recovery point counts as a completed recovery for Pavex14 but leaves the status at Started
  // for Pavex15, and neither sends telemetry. The other rows each send one line with the number of
  // their status, even Unknown, which leaves the loading status alone.
  const struct {
    RecoveryStatus Status;
    PavexVersion Version;
    LoadingStatus Loading;
    std::string Sent;
  } cases[] = {{RecoveryStatus::RecoveryPoint, PavexVersion::Pavex15, Started, ""},
               {RecoveryStatus::RecoveryPoint, PavexVersion::Pavex14, RecoveryComplete, ""},
               {RecoveryStatus::Started, PavexVersion::Pavex16, RecoveryEntered, "recovery status 1"},
               {RecoveryStatus::Completed, PavexVersion::Pavex16, RecoveryComplete, "recovery status 2"},
               {RecoveryStatus::FatalError, PavexVersion::Pavex16, RecoveryFailed, "recovery status -1"},
               {RecoveryStatus::Unknown, PavexVersion::Pavex16, Started, "recovery status -255"}};
  auto& sent = Get<TestTelemetry>()->Sent;
  for (const auto& [status, version, loading, line] : cases) {
    // Each case expects exactly its own line, so what earlier cases sent has to go.
    sent.clear();
    machine->Version = version;
    Launch(machine);
    Answer(status);
    EXPECT_EQ(host->CurrentLoadingStatus().Value(), loading) << line;
    EXPECT_EQ(Join(sent, "; "), line);
    // Without this the next launch would be refused, and the status of this case would be compared
    // with the next row.
    Destroyed();
  }
}

TEST_F(PavexModelTest, ARoundThatCantBeRecoveredGoesToTheServerBeforeItIsDeleted) {
  const auto file = Lumen::App::Paths().Persistent / "recovery/harbour_lights_101.json";
  create_directories(file.parent_path());
  // The pass without the log comes first: the calls aren't cleared, so the counts 0 and then 1
  // hold only in this order, and the last call checked after the loop is the upload.
  for (const bool wanted : {false, true}) {
    const auto kit = MakeRef<DataContracts::PavexConfiguration>();
    kit->PavexRecoveryLogEnabled = wanted;
    const auto settings = MakeRef<ServerConfiguration>();
    settings->Pavex = kit;
    lobby->Context->Router()->Publish<IConfiguration>(settings);
    // Written anew in each pass, because giving up the recovery deletes the file whether or not it
    // was sent.
    Lumen::Files::Write(file, "the round");
    Launch(machine);
    Answer(RecoveryStatus::MaxRetriesReached);
    EXPECT_FALSE(exists(file));
    // Stops the test on a wrong count, so that the check after the loop doesn't read the last
    // element of an empty list.
    ASSERT_EQ(Backend().Calls.size(), wanted ? 1 : 0);
    Destroyed();
  }
  EXPECT_EQ(Backend().Calls.back().Argument<Bytes>().Data, "the round");
}

// ---- Rounds

TEST_F(PavexModelTest, ARoundEndsWhenItIsSettledAndHasBeenShown) {
  // The backend's answer and the end of the presentation can come in either order, and the round
  // must be closed properly in both.
  for (const bool shownFirst : {true, false}) {
    Launch(machine);
    Get<TestWallet>()->Display.SetValue(1000);
    StartRound();
    EXPECT_EQ(Get<TestWallet>()->Display.Value(), 900);
    // The start of a round changes the display but books nothing yet; the bet waits for the
    // round's end.
    EXPECT_THAT(Backend().Calls, IsEmpty());
    EndRound();
    machine->Told.clear();
    const auto show = [this] { host->RoundPresentedCallback(MakeRef<IRoundPresentedPayload>()); };
    if (shownFirst) show();
    // 1150 is 1000 - 100 + 250. The second pass uses another amount, so that its balance can't be
    // mistaken for that of the first.
    Get<TestWallet>()->Server.SetValue(shownFirst ? 1150 : 1300);
    Backend().Reply(BookedAnswer<ProcessedSpinData>());
    if (!shownFirst) show();
    host->StopWaitingForLobby();
    // A round shown before its answer waits for the lobby before it counts as ended; one answered
    // first ends and then waits.
    EXPECT_EQ(Join(heard, " "), shownFirst ? "started waits ended" : "started ended waits");
    EXPECT_THAT(machine->Told, Contains(shownFirst ? "balance 1150" : "balance 1300"));
    // Deleting the recovery data comes last, after the balance has been passed on.
    EXPECT_EQ(machine->Told.back(), "round forgotten");
    heard.clear();
    Backend().Calls.clear();
    Destroyed();
  }
}

TEST_F(PavexModelTest, ABalanceReachesTheGameBetweenPlays) {
  Launch(machine);
  auto& balance = Get<TestWallet>()->Server;
  balance.SetValue(500);
  machine->State->SetPavexGamePlayingState(PavexGamePlayState::Playing);
  // The 400 is held back while the game plays and reaches it once play has ended. The 300 set
  // after the game's end doesn't reach it, so the order to destroy stays the last entry.
  balance.SetValue(400);
  machine->State->SetPavexGamePlayingState(PavexGamePlayState::Idle);
  host->PlayEndedCallback();
  EXPECT_THAT(machine->Told, ElementsAre("balance 500", "balance 400"));
  host->EndGame(false);
  balance.SetValue(300);
  EXPECT_EQ(machine->Told.back(), "destroy");
}

// Ignores what it is given to read; the tests fill in the raw body directly.
struct EmptyResponse final : HttpResponse {
  void Read(const Text&) override {}
};

TEST_F(PavexModelTest, TheBackendsRefusalsBecomeErrorsOfTheKit) {
  const auto exchange = [](const char* body) {
    const auto response = MakeRef<EmptyResponse>();
    response->RawData = body;
    return MakeFailure<Http::HttpException>(response, "Refused", false);
  };
  const auto end = [this] { EndRound(); };
  // Each row gives the engine's report, the failure of the resulting call and the errors expected.
  // A response body of "Insufficient Balance" turns the first of a round's two errors into 5018,
  // while a plain exception with the same words in capitals gives 5009 twice. A round that ends
  // without having started gives 5019.
  const struct {
    std::function<void()> Report;
    Failure Why;
    const char* Heard;
  } cases[] = {{[&] { StartRound(), EndRound(); }, exchange("Insufficient Balance"), "error 5018 error 5009"},
               {[&] { StartRound(), EndRound(); }, MakeFailure<Exception>("INSUFFICIENT BALANCE"),
                "error 5009 error 5009"},
               {end, exchange(""), "error 5019"},
               {[&] { host->FeatureTotalWinChangedCallback(MakeRef<FeatureTotalWinChangedPayload>()); },
                exchange(""), "error 5002"},
               {[&] { TriggerJackpot(); }, exchange(""), "error 5013"},
               {[&] { host->JackpotReadyForCollectionCallback(MakeRef<CollectJackpotWinPayload>()); },
                nullptr, "error 5014"}};
  for (const auto& [report, why, expected] : cases) {
    Launch(machine);
    report();
    // The last row has no failure to report: its error 5014 comes from the callback itself.
    if (why) Backend().Calls.back().Outcome->ReportFail(why);
    EXPECT_EQ(Join(heard, " "), expected);
    // After any of these errors the game has to stay disabled.
    EXPECT_FALSE(host->CanBeEnabled());
    heard.clear();
    host->EndGame(false);
    Destroyed();
  }
}

TEST_F(PavexModelTest, NobodyHearsHowACallEndsThatTheGameHasLeftBehind) {
  Launch(machine);
  StartRound();
  EndRound();
  TriggerJackpot();
  host->EndGame(false);
  // The answer arrives after the game was ended, so neither its round events nor an error may be
  // raised, not even the start of the round.
  Backend().Reply(MakeRef<ProcessedSpinData>());
  EXPECT_THAT(heard, IsEmpty());
}

TEST_F(PavexModelTest, NothingIsBookedOfARoundThatHasBrokenOff) {
  // Two ways to break off: the game is ended, or a jackpot comes up mid-round and the backend
  // refuses the call it leads to. That refusal is reported as 5018, not as the 5013 of a refused
  // jackpot outside a round.
  const std::function<void()> breaks[] = {[this] { host->EndGame(false); },
                                          [this] {
                                            TriggerJackpot();
                                            Backend().Refuse("No bet");
                                          }};
  for (const auto& breakOff : breaks) {
    Launch(machine);
    StartRound();
    breakOff();
    // Drops the call made by breaking off, so that the check below covers just the reports that
    // follow.
    Backend().Calls.clear();
    TriggerJackpot();
    host->FeatureTotalWinChangedCallback(MakeRef<FeatureTotalWinChangedPayload>());
    host->JackpotReadyForCollectionCallback(MakeRef<CollectJackpotWinPayload>());
    EndRound();
    host->RoundPresentedCallback(MakeRef<IRoundPresentedPayload>());
    EXPECT_THAT(Backend().Calls, IsEmpty());
    EXPECT_FALSE(host->IsWaitingForLobby());
    host->EndGame(false);
    Destroyed();
  }
  // One error from two passes: ending the game is silent, and the late reports add nothing.
  EXPECT_THAT(heard, ElementsAre("error 5018"));
  // The recovery data of a broken round is kept, since the round was never settled.
  EXPECT_THAT(machine->Told, testing::Not(Contains("round forgotten")));
}

TEST_F(PavexModelTest, ARestartOfTheAppEndsItsGameAndItsLaunch) {
  Launch(machine);
  host->Reset();
  EXPECT_EQ(machine->Told.back(), "destroy");
  Destroyed();

  host->StartGame(NewSession());
  // The reset comes while the selection is open, so the late reply must not start the jackpots.
  // The launch above didn't start them either, as its session was already selected.
  host->Reset();
  Backend().Reply(MakeRef<SelectedGameConfiguration>(selected));
  EXPECT_EQ(Get<TestJackpots>()->Started, 0);
}

// ---- Jackpots

TEST_F(PavexModelTest, TheGameIsToldOfItsJackpots) {
  const TestClock clock;
  auto& jackpots = *Get<TestJackpots>();
  jackpots.LastUpdate = Clock::Current().LocalNow() - TimeSpan::FromSeconds(10.5);
  jackpots.Tiers = {MakeRef<TestTier>(JackpotTemplateType::Sap),
                    MakeRef<TestTier>(JackpotTemplateType::Wap, true)};
  Launch(machine);
  jackpots.JackpotsUpdated.Raise();
  // The second tier follows the stake: 100000 at 100 becomes 20000 at 20, a fifth. The first stays
  // at 1000.
  host->CurrentBetChangedCallback(MakeRef<IStakeChangedPayload>(20));
  // Now a change of stake sends two messages: first the ticker values in both places, 900 and
  // 90000, then on the next step the actual targets, 1000 and 100000.
  jackpots.BetChangesThem = true;
  host->CurrentBetChangedCallback(MakeRef<IStakeChangedPayload>(100));
  EXPECT_THAT(machine->Told,
              ElementsAre("jackpots 1000,100000, -, 3,24 s", "jackpots 1000,20000, 900,18000, 3,24 s",
                          "jackpots 900,90000, 900,90000, 3,24 s"));
  Lumen::World::Step(0.02);
  EXPECT_EQ(machine->Told.back(), "jackpots 1000,100000, 900,90000, 3,24 s");

  host->CurrentBetChangedCallback(MakeRef<IStakeChangedPayload>(20));
  // Destroyed between the two messages, so the second one is dropped and the ticker values remain
  // the last entry.
  Destroyed();
  Lumen::World::Step(0.02);  // and the rest concerns nobody
  EXPECT_EQ(machine->Told.back(), "jackpots 900,18000, 900,18000, 3,24 s");
}

TEST_F(PavexModelTest, WinsInTheGameGoThere) {
  Launch(machine);
  TriggerJackpot();
  // The first win is of a kind that isn't announced and adds nothing; the other two make 100 + 250
  // = 350.
  std::vector<Ref<IJackpotWin>> wins{MakeRef<const JackpotSingleWin>()};
  for (const std::int64_t value : {100, 250}) {
    const auto win = MakeRef<JackpotSapWin>();
    win->Value = value;
    wins.push_back(win);
  }
  const auto answer = BookedAnswer<JackpotsWinData>();
  answer->JackpotWins = MakeList(std::move(wins));
  Backend().Reply(answer);
  EXPECT_EQ(host->CurrentJackpotWin(), 350);
  EXPECT_THAT(machine->Told, ElementsAre("won 100", "won 250"));
  // A new round resets the jackpot win to 0.
  StartRound();
  EXPECT_EQ(host->CurrentJackpotWin(), 0);
}

// ---- Web-hosted games

TEST_F(PavexModelTest, WebHostedGamesTalkToTheBackendThemselves) {
  TestClock clock;
  // On this platform the round events are raised without waiting for any answer, and no backend
  // call is made.
  machine->Platform = PavexGamePlatform::Halden;
  Launch(machine);
  StartRound();
  EndRound();
  host->RoundPresentedCallback(MakeRef<IRoundPresentedPayload>());
  TriggerJackpot();
  EXPECT_THAT(heard, ElementsAre("started", "ended", "waits"));
  EXPECT_THAT(Backend().Calls, IsEmpty());

  // Each pass is an outage of 2 s followed by 5 s of connection. Recovering sets the count of
  // drops back, so the second pass reports drop 1 again, 5 s after the last recovery.
  for (int i = 0; i < 2; ++i) {
    host->ConnectionDroppedCallback(MakeRef<IConnectionDroppedPayload>());
    clock.Advance(TimeSpan::FromSeconds(2));
    host->ConnectionRecoveredCallback(MakeRef<IConnectionRecoveredPayload>());
    clock.Advance(TimeSpan::FromSeconds(5));
  }
  host->ConnectionDroppedCallback(MakeRef<IConnectionDroppedPayload>());
  // A second drop without a recovery in between raises the count to 2, and its time still runs
  // from the last recovery.
  host->ConnectionDroppedCallback(MakeRef<IConnectionDroppedPayload>());
  EXPECT_THAT(Get<TestTelemetry>()->Sent,
              ElementsAre("drop 1 after 0 s", "connected after 2 s", "drop 1 after 5 s",
                          "connected after 2 s", "drop 1 after 5 s", "drop 2 after 5 s"));

  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  int responses = 0;
  host->ServerResponse.Add(&listener, [&](const auto&) { ++responses; });
  host->ServerResponseCallback(MakeRef<IServerResponsePayload>("settle_bet", R"({"body": {}})"));
  // An unknown kind of response is logged by name and raises no event, so the count stays at 1.
  host->ServerResponseCallback(MakeRef<IServerResponsePayload>("brew_tea", "{}"));
  EXPECT_EQ(responses, 1);
  EXPECT_THAT(log, Contains(HasSubstr("brew_tea")));
}

}  // namespace
}  // namespace Veltro
