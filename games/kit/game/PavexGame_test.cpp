/*
 * Drives a whole game from both sides: the tests call it as a lobby would, and let a test platform
 * answer and tell events as an engine would. A host notes the callbacks it gets and the platform
 * notes the calls it gets, and reading either list empties it, so an expectation covers what came
 * since the last look. Time passes only when the tests step the world, which makes delays exact.
 * Most tests begin with Start, which creates the game in its engine.
 */
#include "games/kit/game/PavexGame.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "games/kit/host/TestPavexModel.h"
#include "games/kit/native/PavexError.h"
#include "games/kit/native/PavexLogger.h"
#include "games/kit/native/PavexNative.h"
#include "games/kit/native/TestPlatform.h"
#include "lumen/device/Files.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Notes what it hears, and lets go of a game that is destroyed.
class GameHost final : public TestPavexModel {
 public:
  // Holds the game for the tests. After a successful end it is null, so a test has to call
  // MakeGame before it uses Game() again.
  Ref<PavexGame> Game;

  // Makes PlayStartedCallback throw before it notes anything, so such a play leaves no trace in
  // the list.
  bool FailsAtPlays = false;

  std::vector<std::string> Heard() { return std::exchange(heard_, {}); }

  void DestroyedCallback(const Ref<IDestroyedPayload>& end) override {
    heard_.emplace_back(end->Success ? "destroyed" : "not destroyed");
    // Lets go of the game while it is still telling of its end. After a failed end the game stays,
    // since the engine still has it.
    if (end->Success) Game = nullptr;
  }
  void ErrorCallback(const Ref<IErrorPayload>& error) override {
    heard_.push_back(Format("error {0}", error->Code));
  }
  void LoadedCallback(const Ref<ILoadedPayload>&) override { heard_.emplace_back("loaded"); }
  void PlayStartedCallback(const Ref<IPlayStartedPayload>& play) override {
    if (FailsAtPlays) throw Exception("No play");
    heard_.emplace_back(play->AutoPlayEnabled ? "automatic play started" : "play started");
  }
  void PlayEndedCallback() override { heard_.emplace_back("play ended"); }
  void RoundStartedCallback(const Ref<IRoundStartedPayload>&) override {
    heard_.emplace_back("round started");
  }
  void RoundEndedCallback(const Ref<IRoundEndedPayload>&) override { heard_.emplace_back("round ended"); }
  void RestartStartedCallback() override { heard_.emplace_back("restart started"); }
  void RestartEndedCallback() override { heard_.emplace_back("restart ended"); }
  void RecoveryStatusChangedCallback(const Ref<IRecoveryStatusPayload>& recovery) override {
    heard_.push_back(Format("{0} {1}", recovery->Status, recovery->Code));
  }

 private:
  std::vector<std::string> heard_;
};

// Gives each test a new host, platform and game. The game isn't created in its engine until the
// test asks for it.
class PavexGameTest : public testing::Test {
 protected:
  PavexGameTest() { MakeGame(); }

  // Also replaces the platform, so a test that still needs the earlier engine has to keep its own
  // reference first.
  void MakeGame() {
    platform_ = MakeRef<TestPlatform>();
    host_.Game = MakeRef<PavexGame>(host_, PavexVersion::Pavex16, nullptr, platform_);
  }
  // Leaves the game created and enabled with the createGame call removed from the list. The
  // engine's loaded event isn't told, as the game can be played without it.
  void Start() {
    Game().CreateGame(configuration_);
    Wait(0);
    platform_->Calls.clear();
  }
  // Ends in the middle of a round with automatic play on. Both lists are emptied, so the spin and
  // the callbacks of getting there don't show up in the test.
  void StartPlayingByItself() {
    Start();
    platform_->Tell("autoPlayToggled", "{}");
    platform_->Tell("roundStarted", Round);
    host_.Heard();
    Calls();
  }

  // Two frames and what lies between them.
  static void Wait(double seconds) {
    // The short first frame runs what was put off to the next frame, so that a timer begun there
    // gets the whole second step. Wait(0) is therefore enough for deferred work, and Wait(.9)
    // lasts 0.901 s.
    Lumen::World::Step(.001);
    Lumen::World::Step(seconds);
  }
  PavexGame& Game() const { return *host_.Game; }
  IPavexGameState& State() const { return *Game().PavexGameState(); }
  std::vector<std::string> Calls() const { return std::exchange(platform_->Calls, {}); }

  // Serves as the payload of both roundStarted and roundEnded.
  static constexpr const char* Round =
      R"({"token":7,"pavex_session_id":"a","signature":"b","wager":100,"win":250})";

  // Has to stand above the configuration, which takes the folder's path when it is initialised.
  const Lumen::TestFolders folders_;
  // The name "reels" and the "42" of the session come back in the keys and file names under which
  // the game keeps things, such as recoveryreels42.
  const Ref<Configuration::IPavexConfiguration> configuration_ = MakeRef<Configuration::IPavexConfiguration>(
      "reels", folders_.Root(), "en-US", 1280, 720, PavexRect{0, 0, 1280, 720},
      MakeRef<IPavexAssetConfiguration>(), MakeRef<IPavexSessionConfiguration>("42", 1000, "session"),
      MakeRef<IPavexBetConfiguration>(0, MakeList<std::int64_t>({20, 100}), 0, 1, 5));
  GameHost host_;
  Ref<TestPlatform> platform_;
};

TEST_F(PavexGameTest, WhatTheLobbyAsksReachesTheEngine) {
  Start();
  const auto jackpots = [](std::vector<std::int64_t> values) {
    return MakeRef<IJackpotUpdatePayload>(MakeList(std::move(values)));
  };
  // Too large for 32 bits, so a balance cut short on its way to the engine would be noticed.
  Game().ChangeBalance(5000000000);
  Game().ChangeBetIndex(2);
  Game().ChangeBetLevelToMaximum();
  Game().ChangeMinimumBetLevel(1);
  Game().ChangeMaximumBetLevel(3);
  Game().ChangeJackpots(jackpots({100, 2500}));
  // An empty list and a null one are both left out: the engine gets a single updateJackpotLevels.
  Game().ChangeJackpots(jackpots({}));
  Game().ChangeJackpots(nullptr);
  Game().ChangeVolume(.5);
  Game().DecrementBetLevel();
  Game().IncrementBetLevel();
  // The 0 in the middle reaches the engine as 1, while the other two numbers stay as they are.
  Game().JackpotWinAvailable(MakeRef<IJackpotWinPayload>(9, 0, 5000));
  Game().JackpotWinAvailable(nullptr);
  Game().RestartGame();
  Game().SaveRecoveryData();
  Game().SetEnabledState(true);
  Game().SetMutedState(true);
  Game().SetOptionalAssetsAvailableState(true);
  Game().SetPausedState(true);
  Game().Spin();
  Game().TriggerFeature(4);
  Game().SetTimerModifier(50);
  Game().ReconnectSocket();  // this engine has none
  EXPECT_THAT(Calls(),
              ElementsAre("setBalance [5000000000]", "setBet [2]", "maxBet ", "updateMinBetLevel [1]",
                          "updateMaxBetLevel [3]", "updateJackpotLevels [100,2500]", "setVolume [0.5]",
                          "decrementBet ", "incrementBet ", "jackpotWinAvailable [9,1,5000]",
                          HasSubstr(R"(restartGame {"gameName":"reels")"), "recoverySaved ",
                          "setEnabled [true]", "setMuted [true]", "setOptionalAssetsAvailable [true]",
                          "setPaused [true]", "spin ", "trigger [4]", "setTimerModifier [50]"));
  // These three settings are kept in the state as well as sent to the engine.
  EXPECT_TRUE(State().IsMuted() && State().AreOptionalAssetsAvailable() && State().IsPaused());
}

// ---- From its creation to its end

TEST_F(PavexGameTest, IsCreatedInTheNextFrameAndTellsWhenItHasLoaded) {
  // A count left over from earlier loads, which a successful load has to set back to 0.
  Lumen::Preferences::SetInteger("recoveryreels42", 2);
  Game().CreateGame(configuration_);
  EXPECT_THAT(Calls(), IsEmpty());
  Wait(0);
  EXPECT_THAT(Calls(), ElementsAre(HasSubstr(R"(createGame {"gameName":"reels")")));
  // The state counts as loaded as soon as the engine has accepted createGame, before it tells that
  // it has loaded.
  EXPECT_TRUE(State().IsLoadedAndEnabled());
  // Asking again for a game that exists must not reach the engine a second time.
  Game().CreateGame(configuration_);
  Wait(0);
  EXPECT_THAT(Calls(), IsEmpty());

  // With the disk full while the game loads, the lobby must still hear of it and the count must
  // still read 0.
  Lumen::TestFolders::FillDisk();
  platform_->Tell("loaded", R"({"success": true})");
  Lumen::TestFolders::FreeDisk();
  EXPECT_THAT(host_.Heard(), ElementsAre("loaded"));
  EXPECT_EQ(Lumen::Preferences::GetInteger("recoveryreels42"), 0);
}

TEST_F(PavexGameTest, AGameThatCanNotBeCreatedIsAnErrorAndEnds) {
  // A copy, since the other cases need the shared configuration with its name intact.
  const auto invalid = MakeRef<Configuration::PavexConfiguration>(*configuration_);
  invalid->Name = "";
  // The invalid configuration fails with its own error although the engine would agree. A refusal
  // and an unreadable answer from the engine give the same error.
  for (const auto& [configuration, answer, error] :
       std::vector<std::tuple<Ref<Configuration::IPavexConfiguration>, Text, std::string>>{
           {invalid, R"({"r": true})", "error 5012"},
           {configuration_, R"({"r": false})", "error 5000"},
           {configuration_, "no JSON", "error 5000"}}) {
    MakeGame();
    platform_->Answer = answer;
    Game().CreateGame(configuration);
    // Each wait lasts 0.191 s. The error has to come within the first and the end within the
    // second, so the lobby hears of the error some time before it loses the game.
    Wait(.19);
    EXPECT_THAT(host_.Heard(), ElementsAre(error));
    Wait(.19);
    EXPECT_THAT(host_.Heard(), ElementsAre("destroyed"));
    // Looks at the last call alone, because a configuration that got as far as the engine leaves a
    // createGame before it.
    EXPECT_EQ(Calls().back(), "destroyGame ");
  }
}

TEST_F(PavexGameTest, EndsOnceHoweverOftenItIsAskedAndTold) {
  Start();
  // Kept because MakeGame puts another platform in its place, and the old engine still has
  // something to tell later.
  const auto engine = platform_;
  Game().DestroyGame(false);
  Game().DestroyGame(false);
  // The state changes at once, while the engine hasn't been asked yet.
  EXPECT_FALSE(State().IsLoaded());
  EXPECT_THAT(Calls(), IsEmpty());
  Wait(.1);
  EXPECT_THAT(Calls(), ElementsAre("destroyGame "));
  EXPECT_THAT(host_.Heard(), IsEmpty());
  // After the false the host keeps the game, which is how the true that follows can still be
  // heard.
  for (const char* success : {"false", "true"}) {
    engine->Tell("destroyed", Format(R"({"success": {0}})", success));
  }
  EXPECT_THAT(host_.Heard(), ElementsAre("not destroyed", "destroyed"));

  // What the engine still tells of it doesn't end the next game, nor does the timer.
  MakeGame();
  Game().CreateGame(configuration_);
  // The old engine tells of its end twice, once before the new game is created and once after. The
  // wait of a second between them leaves time for a timer of the first game to run out.
  for (const double seconds : {1, 0}) {
    engine->Tell("destroyed", R"({"success": true})");
    Wait(seconds);
  }
  platform_->Tell("loaded", R"({"success": true})");
  EXPECT_THAT(host_.Heard(), ElementsAre("loaded"));
  // An immediate end is heard without another frame.
  Game().DestroyGame(true);
  EXPECT_THAT(host_.Heard(), ElementsAre("destroyed"));
  EXPECT_THAT(engine->Calls, IsEmpty());
}

TEST_F(PavexGameTest, IsNotCreatedOnceItIsToEnd) {
  Game().CreateGame(configuration_);
  // Both requests fall into the same frame, so createGame must be missing from the calls. The
  // lobby hears of the end although the engine tells nothing.
  Game().DestroyGame(false);
  Wait(.2);
  EXPECT_THAT(Calls(), ElementsAre("destroyGame "));
  EXPECT_THAT(host_.Heard(), ElementsAre("destroyed"));
}

TEST_F(PavexGameTest, AFaultWhileItDrawsEndsIt) {
  struct : IPavexRenderer {
    void Render(PavexRenderFunction, std::int32_t) override { throw Exception("No picture"); }
  } broken;
  platform_->RenderFunction = [](std::int32_t) {};
  // The deleter does nothing, because the renderer is a local variable that the game must not
  // delete.
  host_.Game = MakeRef<PavexGame>(host_, PavexVersion::Pavex16, nullptr, platform_,
                                  std::shared_ptr<IPavexRenderer>(&broken, [](auto*) {}));
  // Before the game is created nothing is drawn, so the broken renderer can't cause an error yet.
  Game().RenderGame();
  EXPECT_THAT(host_.Heard(), IsEmpty());
  Start();
  Game().RenderGame();
  // The first fault has ended the game, so drawing once more must not bring a second error.
  Game().RenderGame();
  EXPECT_THAT(host_.Heard(), ElementsAre("error 5008"));
}

// ---- Rounds

TEST_F(PavexGameTest, APlayLastsFromItsFirstRoundUntilTheLobbyHasSettled) {
  // There is no game in the engine yet, which makes this an error instead of a settled round.
  Game().DeleteRecoveryData();
  EXPECT_THAT(host_.Heard(), ElementsAre("error 5006"));
  Start();
  platform_->Tell("roundStarted", Round);
  platform_->Tell("roundEnded", Round);
  // A second round before the lobby has settled belongs to the same play, so "play started" isn't
  // heard again.
  platform_->Tell("roundStarted", Round);
  EXPECT_THAT(host_.Heard(), ElementsAre("play started", "round started", "round ended", "round started"));
  Game().DeleteRecoveryData();
  // The play ends in the next frame, not within the call.
  EXPECT_THAT(host_.Heard(), IsEmpty());
  Wait(0);
  EXPECT_THAT(host_.Heard(), ElementsAre("play ended"));
  EXPECT_THAT(Calls(), ElementsAre("clearRecoveryData "));
}

TEST_F(PavexGameTest, WhoFailsAtThePlayCostsNoRound) {
  Start();
  // A callback that throws must not keep the rounds from being told. "play started" is missing
  // because the host throws before noting it.
  host_.FailsAtPlays = true;
  platform_->Tell("roundStarted", Round);
  platform_->Tell("roundEnded", Round);
  EXPECT_THAT(host_.Heard(), ElementsAre("round started", "round ended"));
}

TEST_F(PavexGameTest, SpinsByItselfOneSecondAfterEachRound) {
  Start();
  // A payload without "enabled" flips automatic play, here to on, and the first spin comes at
  // once.
  platform_->Tell("autoPlayToggled", "{}");
  EXPECT_THAT(Calls(), ElementsAre("notifyAutoPlay [true]", "spin "));
  platform_->Tell("roundStarted", Round);
  Game().TriggerFeature(3);  // which waits for its turn
  // The feature takes the first turn and the plain spin the second, which shows that it is used up
  // after one turn.
  for (const char* next : {"trigger [3]", "spin "}) {
    Game().DeleteRecoveryData();
    // At 0.901 s the delay of one second isn't over. The next wait brings the total to 1.102 s,
    // and the spin must have come by then.
    Wait(.9);
    EXPECT_THAT(Calls(), ElementsAre("clearRecoveryData "));
    Wait(.2);
    EXPECT_THAT(Calls(), ElementsAre(next));
  }
  Game().TriggerFeature(3);
  // The engine now refuses the feature, so a plain spin has to follow in the same turn or
  // automatic play would stand still.
  platform_->Answer = R"({"r": false})";
  Game().DeleteRecoveryData();
  Wait(1.1);
  EXPECT_THAT(Calls(), ElementsAre("clearRecoveryData ", "trigger [3]", "spin "));
  // "play started" was heard once for all these turns, since automatic play is one long play.
  EXPECT_THAT(host_.Heard(), ElementsAre("automatic play started", "round started"));
}

TEST_F(PavexGameTest, WhenAutomaticPlayStopsThePlayEnds) {
  struct Case {
    const char* why;
    std::function<void()> stop;
  };
  // Each way of stopping is tried after the lobby has settled, while the wait for the next spin is
  // running.
  const std::vector<Case> cases{
      {"switched off", [this] { platform_->Tell("autoPlayToggled", R"({"enabled": false})"); }},
      {"a popup keeps the player from the game",
       [this] { State().SetPavexGameRunningState(PavexGameLoadedState::LoadedButUiDisabled); }},
      {"too few coins, after a look at the rules", [this] {
         for (const bool active : {true, false}) {
           platform_->Tell("notifyGameRulesActive", Format(R"({"activeState": "{0}"})", active));
         }
         // Lasts 1.001 s, so the delay has passed before the engine finds that 5 coins don't cover
         // a stake of 100.
         Wait(1);
         platform_->Tell("balanceInsufficient", R"({"balance": 5, "stake": 100})");
       }}};
  for (const auto& [why, stop] : cases) {
    MakeGame();
    StartPlayingByItself();
    Game().DeleteRecoveryData();
    stop();
    // Longer than the delay of one second, so a stop that takes effect when the spin is due has
    // shown itself too.
    Wait(1.1);
    EXPECT_THAT(host_.Heard(), ElementsAre("play ended")) << why;
    // The calls before this one differ between the cases, so the last one alone is compared.
    EXPECT_EQ(Calls().back(), "notifyAutoPlay [false]") << why;
  }
}

TEST_F(PavexGameTest, SwitchedOffAndOnItStillSpinsOnce) {
  StartPlayingByItself();
  Game().DeleteRecoveryData();
  // Automatic play is on, so the first event switches it off and the second on again, while the
  // wait for a spin is already running. Two waits side by side would give two spins, and one is
  // expected.
  for (int i = 0; i < 2; ++i) platform_->Tell("autoPlayToggled", "{}");
  Wait(1.1);
  EXPECT_THAT(Calls(),
              ElementsAre("clearRecoveryData ", "notifyAutoPlay [false]", "notifyAutoPlay [true]", "spin "));
}

TEST_F(PavexGameTest, RestartsAfterThePlayWhereThatIsPending) {
  Start();
  // Set directly in the state, where the game looks for it once the play is over.
  State().SetPavexGameMiscellaneousFlags(PavexGameMiscellaneousFlags::PendingRestart);
  platform_->Tell("roundStarted", Round);
  Game().DeleteRecoveryData();
  Wait(0);
  // The play has to be closed before the restart begins.
  EXPECT_THAT(host_.Heard(), ElementsAre("play started", "round started", "play ended", "restart started"));
  EXPECT_THAT(Calls(), ElementsAre("clearRecoveryData ", HasSubstr("restartGame {")));
  // During a restart the same loaded event is told as "restart ended" instead of "loaded", and it
  // clears the pending flag.
  platform_->Tell("loaded", R"({"success": true})");
  EXPECT_THAT(host_.Heard(), ElementsAre("restart ended"));
  EXPECT_FALSE(State().IsPendingRestart());
  // Failing to load is an error of its own, with no "loaded" for the lobby.
  platform_->Tell("loaded", R"({"success": false})");
  EXPECT_THAT(host_.Heard(), ElementsAre("error 5007"));
}

TEST_F(PavexGameTest, KeepsWhatTheGameWantsKeptAndARoundEndsWithoutIt) {
  Start();
  // The first argument becomes the data of this game, the second the data shared between games.
  const auto end = [this](const char* own, const char* shared) {
    platform_->Tell("roundEnded",
                    Format(R"({"token":7,"pavex_session_id":"a","signature":"b","wager":1,"win":0,)"
                           R"("persistent_game_data":{0},"persistent_global_data":{1}})",
                           own, shared));
  };
  end(R"({"updated":true,"persistent_data":"best"})", R"({"updated":true,"persistent_data":"all"})");
  // Without an update the files must stay as the first round left them.
  end(R"({"updated":false})", R"({"updated":false})");
  Lumen::TestFolders::FillDisk();
  // "better" can't be written, so "best" is still in the file at the end. The round is told as
  // ended all the same.
  end(R"({"updated":true,"persistent_data":"better"})", R"({"updated":false})");
  Lumen::TestFolders::FreeDisk();
  EXPECT_THAT(host_.Heard(), ElementsAre("round ended", "round ended", "round ended"));
  EXPECT_EQ(Lumen::Files::Read(folders_.Root() / "reels_42_persistent_data.dat"), "best");
  EXPECT_EQ(Lumen::Files::Read(folders_.Root() / "42_global_persistent_data.dat"), "all");
}

TEST_F(PavexGameTest, TheHostSeesEachRecoveryStart) {
  Start();
  // The first thing this engine tells is a failure. The host gets a start before it, so it doesn't
  // hear of the end of a recovery that never began.
  platform_->Tell("recoveryStatus", R"({"status": -3, "data": "blob", "flags": 0})");
  EXPECT_THAT(host_.Heard(), ElementsAre("Started 1", "MaxRetriesReached -3"));
  EXPECT_TRUE(State().HasFailedRecovery());

  MakeGame();
  Start();
  // The second status leads to "play started" without a roundStarted, since the recovery goes on
  // with a play that was begun earlier. The last one completes the recovery.
  for (const int status : {1, 0, 2}) {
    platform_->Tell("recoveryStatus", Format(R"({"status": {0}, "data": "blob", "flags": 0})", status));
  }
  EXPECT_THAT(host_.Heard(), ElementsAre("Started 1", "RecoveryPoint 0", "play started", "Completed 2"));
  EXPECT_THAT(Calls(), ElementsAre("recoverySaved ", "recoverySaved "));
}

TEST_F(PavexGameTest, AWebHostedGameTellsItselfWhenAPlayStarts) {
  // Has to exist before the game does its work, as the test reads the engine's calls from this
  // log.
  const Lumen::TestLog log;
  // No platform is given, so the version decides on the engine.
  host_.Game = MakeRef<PavexGame>(host_, PavexVersion::Halden, MakeRef<PavexLogger>(Enums::LogLevel::Debug));
  EXPECT_EQ(Game().GamePlatform(), PavexGamePlatform::Halden);
  Game().SetEnabledState(true);
  // A round alone doesn't start a play here, unlike with the other engine. The play begins with
  // the engine's own playStarted.
  PavexNative::EventCallbackHandler("roundStarted", Round);
  EXPECT_THAT(host_.Heard(), ElementsAre("round started"));
  PavexNative::EventCallbackHandler("playStarted", R"({"autoPlayEnabled": true})");
  EXPECT_THAT(host_.Heard(), ElementsAre("automatic play started"));
  // Not passed on to this engine, which is why the log must not contain clearRecoveryData.
  Game().DeleteRecoveryData();
  Game().ReconnectSocket();
  EXPECT_THAT(log, Contains("PavexNative::PavexInfo: Publish: reconnectSocket, "));
  EXPECT_THAT(log, Not(Contains(HasSubstr("clearRecoveryData"))));
}

// ---- Input

TEST_F(PavexGameTest, FollowsTheFirstFingerElseTheMouse) {
  Start();
  // Handles the input of the present frame once and returns the calls this caused.
  const auto look = [this] {
    Game().ProcessInput();
    return Calls();
  };
  // The engine counts y from the other edge of the screen, so on a height of 720 a y of 20 would
  // be sent as 700.
  const int height = Lumen::Screen::Height();
  // The finger keeps its number 3 in the calls, while the mouse is sent as 0.
  Lumen::TestFinger finger(3);
  Lumen::TestFinger mouse(Lumen::Input::Mouse);
  EXPECT_THAT(look(), IsEmpty());
  mouse.Down({10, 20});
  EXPECT_THAT(look(), ElementsAre(Format(R"(startTouch {"id":0,"x":10,"y":{0}})", height - 20)));
  Lumen::World::Step(.02);
  // The mouse hasn't moved, but a button held down is sent as a move in the next frame.
  EXPECT_THAT(look(), ElementsAre(Format(R"(moveTouch {"id":0,"x":10,"y":{0}})", height - 20)));
  // The mouse is still down. From here on the finger goes first and the mouse is no longer
  // followed.
  finger.Down({30, 40});
  EXPECT_THAT(look(), ElementsAre(Format(R"(startTouch {"id":3,"x":30,"y":{0}})", height - 40)));
  Lumen::World::Step(.02);
  // A finger that rests sends nothing, unlike the mouse held still above.
  EXPECT_THAT(look(), IsEmpty());
  finger.Up();
  // While the game is disabled the lifted finger must not reach the engine.
  Game().SetEnabledState(false);
  // Throws away the setEnabled call, so that look() returns what the input caused and nothing
  // else.
  Calls();
  EXPECT_THAT(look(), IsEmpty());
  Game().SetEnabledState(true);
  Calls();
  // No frame has passed since the finger was lifted, so its end is still there to be sent once the
  // game is enabled again.
  EXPECT_THAT(look(), ElementsAre(Format(R"(endTouch {"id":3,"x":30,"y":{0}})", height - 40)));
}

}  // namespace
}  // namespace Veltro
