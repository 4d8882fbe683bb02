/*
 * Drives the presenters of the loading screen, the running game, the low-on-coins popup and the
 * touch area against fake models, with a game that writes down what it is told. A test raises an
 * event or a loading status on Host, steps the world by a frame where time matters, and then
 * compares what was recorded: the calls in Told, the errors that the player dismisses, the
 * restarts and the ways out of a screen. The models are built before any presenter. The
 * preloader's tests get their game from Host::CreateGame once Start is dispatched, while the tests
 * of the running game and of touches put one into Host beforehand.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/economy/topbar/TopBarButtons.h"
#include "app/ingame/GameInputHandler.h"
#include "app/ingame/GamePreloader.h"
#include "app/ingame/GameScreen.h"
#include "app/ingame/LowOnCoinsScreen.h"
#include "app/ingame/jackpots/TestJackpotsModel.h"
#include "app/lobby/TestScreens.h"
#include "bridges/analytics/LoadingFunnelInsightsModel.h"
#include "framework/app/OrientationModel.h"
#include "framework/app/TestModels.h"
#include "framework/errors/AssetError.h"
#include "framework/errors/GameError.h"
#include "framework/errors/TestErrors.h"
#include "framework/mvp/LocaleModel.h"
#include "framework/statemachine/PrefabObject.h"
#include "games/catalogue/GameConfigurationModel.h"
#include "games/catalogue/TestGameSession.h"
#include "games/kit/game/TestPavexGame.h"
#include "games/kit/host/TestPavexModel.h"
#include "games/kit/native/PavexError.h"
#include "games/kit/payloads/GameLifePayloads.h"
#include "games/packages/IGameAssetsModel.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Writes calls down as text, so that one comparison covers both what was told and in which order.
class Game final : public TestPavexGame {
 public:
  std::vector<std::string> Told;
  PavexGamePlatform Platform = PavexGamePlatform::Pavex;

  PavexGamePlatform GamePlatform() const override { return Platform; }

  void SetEnabledState(bool enabled) override { Told.emplace_back(enabled ? "enable" : "disable"); }
  void ProcessInput(const PavexTouch& touch) override {
    // Gives lines such as "4: 100, 1000 0": the finger, the place in the game's coordinates and
    // the phase as its number.
    Told.push_back(Format("{0}: {1}, {2} {3}", touch.Id, touch.X, touch.Y, static_cast<int>(touch.Phase)));
  }
};

class Host final : public TestPavexModel {
 public:
  // Replaced by each StartGame, so after reopening a screen a test has to settle the new promise.
  Ref<Promise<>> Start;
  // Null until CreateGame has succeeded, unless a fixture puts a game here itself.
  Ref<Game> Current;
  std::vector<std::string> Told;
  Failure Refusal;  // of the next game
  bool IsWaiting = false;
  bool IsBooking = false;  // what has been shown
  Ref<IErrorPayload> Fatal;

  Ref<Promise<>> StartGame(const Ref<IGameSession>& session) override {
    Session = session;
    // The promise is handed out unsettled. The test decides when the game may be created, or that
    // it fails.
    return Start = MakeRef<Promise<>>();
  }
  void CreateGame(const Ref<IPavexGame>&) override {
    // Thrown before Current is replaced, so a refused game leaves the host as it was.
    if (Refusal) throw Exception(Refusal->what());
    Current = MakeRef<Game>();
    Current->State->SetPavexGameRunningState(PavexGameLoadedState::NotLoaded);
  }
  // Shares its list with StopWaitingForLobby, so a game that is ended where it should go on shows
  // up in the same comparison.
  void EndGame(bool) override { Told.emplace_back("end"); }
  void StopWaitingForLobby() override { Told.emplace_back("go on"); }
  bool IsWaitingForLobby() const override { return IsWaiting; }
  bool CanBeEnabled() const override { return !IsBooking; }
  Ref<IErrorPayload> FatalError() const override { return Fatal; }
  Ref<IPavexGame> CurrentGame() const override { return Current; }
  Ref<IPavexGameState> CurrentGameState() const override { return Current ? Current->State : nullptr; }
  // Writes to a property that is handed out for reading. The cast holds only as long as the object
  // behind that reference really is a mutable property.
  void Reach(LoadingStatus status) {
    static_cast<MutableBindableProperty<LoadingStatus>&>(CurrentLoadingStatus()).Set(status);
  }
};

// Has no packages at all: lookups give null, nothing counts as loaded and there is no promise to
// wait for. RecoveryFileLocation has to return a reference and has none to give, so it throws.
class Packages final : public Model, public virtual IGameAssetsModel {
 public:
  const Brum::Utilities::IO::IAbsolutePath& RecoveryFileLocation() const override { throw Exception(); }
  List<Ref<ICommonAsset>> CommonAssets() const override { return nullptr; }
  Ref<ICommonAsset> DefaultCommonAsset() const override { return nullptr; }
  Ref<IGameZipAsset> GetZipAsset(const Ref<IGameConfiguration>&) const override { return nullptr; }
  Ref<IGameZipAsset> GetZipAsset(const Ref<ICommonAsset>&) const override { return nullptr; }
  bool IsLatestAssetLoaded(const Ref<IGameConfiguration>&) const override { return false; }
  bool IsLatestAssetLoaded(const Ref<ICommonAsset>&) const override { return false; }
  Ref<Promise<>> LoadAsset(const Ref<IGameConfiguration>&, bool) override { return nullptr; }
  Ref<Promise<>> LoadAsset(const Ref<ICommonAsset>&, bool) override { return nullptr; }
  Ref<Promise<>> LoadAsset(const Ref<IGameZipAsset>&, bool) override { return nullptr; }
  void DistrustAssets(const Ref<IGameConfiguration>&) override {}
};

// Counts how often the followed jackpots are stopped, which leaving a game has to cause.
class FollowedJackpots final : public Model, public TestJackpotsModel {
 public:
  int Stops = 0;

  void StopGame() override { ++Stops; }
};

// Lets a test place the game's canvas on a screen of a fixed 2400 by 1080. The expected bars
// further down are worked out from that size, so they change with it.
class Canvas final : public PallowGameConfigurationModel {
 public:
  Lumen::Rect Rect;

  const Lumen::Rect& CanvasRect() const override { return Rect; }
  Veltro::ScreenSize ScreenSize() const override { return {2400, 1080}; }
};

class GameTexts final : public Framework::LocaleModel {
  void Initialize() override { locale_ = {{"POPUP_LOW_ON_COINS_MESSAGE", "Too few coins"}}; }
};

class GameModels : public TestModels {
 protected:
  void CreateModels() override {
    // The base adds the wallet, the network and the other common models first. Those below are
    // what these screens need in addition.
    TestModels::CreateModels();
    AddModel<Host>();
    AddModel<Packages>();
    AddModel<Canvas>();
    AddModel<FollowedJackpots>();
    AddModel<LoadingFunnelInsightsModel>();
    AddModel<OrientationModel>();
    AddModel<GameTexts>();
  }
};

class InGameScreensTest : public testing::Test {
 protected:
  InGameScreensTest() {
    application->RestartRequired.Add([this] { ++restarts; });
  }

  // Declared first because the handles below are taken from it, and members are initialised in the
  // order of their declaration.
  const Lumen::Handle<GameModels> models = Lumen::Object::Make("Models")->Add<GameModels>();
  const Lumen::Handle<Host> host = models->Get<Host>();
  const Lumen::Handle<IErrorModel> errors = models->Get<IErrorModel>();
  const Lumen::Handle<IApplicationModel> application = models->Get<IApplicationModel>();
  // Counts RestartRequired, by which a screen says that the app must start afresh after an error.
  int restarts = 0;
};

// ---- Loading a game

class GamePreloaderTest : public InGameScreensTest {
 protected:
  GamePreloaderTest() { Open(); }

  // The payload and the listeners are in place before Initialize, so nothing that happens during
  // the start is missed. A test may call this again after Close to play a second visit. The host
  // and its records stay the same.
  void Open() {
    const auto game = MakeRef<GameConfiguration>();
    game->DisplayName = "Harbour Lights";
    preloader = Lumen::Object::Make("Preloader")->Add<Norvik::GamePreloaderPresenter>();
    preloader->SetPayload(SessionOf(game));
    preloader->Completed.Add([this] { left += "completed "; });
    preloader->CompletedWithRecovery.Add([this] { left += "recovers "; });
    preloader->Failed.Add([this] { left += "given up "; });
    preloader->Initialize();
    preloader->OnStartState();
  }
  void Close() {
    preloader->Dispose();
    preloader->Owner().Destroy();
  }

  Lumen::Handle<Norvik::GamePreloaderPresenter> preloader;
  // Collects the ways out in order, each with a space after it. Open doesn't clear it, so a second
  // visit appends to the first.
  std::string left;
};

TEST_F(GamePreloaderTest, AGameIsShownOneFrameAfterItHasLoaded) {
  EXPECT_EQ(preloader->LoadingGame().Value(), "Harbour Lights");
  EXPECT_EQ(preloader->LoadingType().Value(), LoadType::Game);
  host->Start->Dispatch();
  host->Progress.Raise(MakeRef<ILoadingProgressPayload>(.5f));
  EXPECT_EQ(preloader->LoadingProgress().Value(), .5f);
  host->Reach(LoadingStatus::Complete);
  // Reaching Complete isn't enough to leave. The screen is left during the next step of the world,
  // which gives a pending way out one frame in which it can still be called off.
  EXPECT_EQ(left, "");
  Lumen::World::Step(.02);
  EXPECT_EQ(left, "completed ");
  Close();
  EXPECT_THAT(host->Told, IsEmpty()) << "The game goes on";

  // A second visit, now with a recovered round. Both statuses arrive within one frame and must
  // give a single "recovers ", behind the "completed " of the first visit.
  Open();
  host->Start->Dispatch();
  host->Reach(LoadingStatus::RecoveryEntered);
  host->Reach(LoadingStatus::RecoveryComplete);
  Lumen::World::Step(.02);
  EXPECT_EQ(left, "completed recovers ");
}

TEST_F(GamePreloaderTest, WebHostedGamesCountTheirProgressInPercent) {
  host->Start->Dispatch();
  // The game exists only after Start has been dispatched, so its platform can't be set any
  // earlier. It decides how the number below is read: 37.5 becomes .375 here, while .5 stays .5 in
  // the test above.
  host->Current->Platform = PavexGamePlatform::Halden;
  host->Progress.Raise(MakeRef<ILoadingProgressPayload>(37.5f));
  EXPECT_EQ(preloader->LoadingProgress().Value(), .375f);
}

TEST_F(GamePreloaderTest, EachFailureToStartHasItsText) {
  const auto response = MakeRef<TextResponse>();
  const auto refusal = [&](EbrixError error) { return MakeFailure<EbrixException>(response, Text(), error); };
  // The last two have no text of their own and fall back to the general one: a refusal by the
  // service that isn't singled out, and an exception of no special type.
  const std::pair<Failure, Ref<const Error>> cases[] = {
      {MakeFailure<LoadingException>(LoadingError::GameNotConfiguredCorrectly),
       GameError::GameNotConfiguredCorrectly},
      {MakeFailure<AssetException>(GameAssetError::DeviceStorageFull), AssetError::DeviceStorageFull},
      {refusal(EbrixError::GameRemoved), GameError::GameDoesntExist},
      {refusal(EbrixError::NotEnoughBalanceToPerformOperation), GameError::UnhandledGameError},
      {MakeFailure<Exception>("No idea"), GameError::UnhandledGameError}};
  for (const auto& [failure, error] : cases) {
    restarts = 0;
    // Fails before CreateGame has run, so leaving must not end anything. Told is never cleared, so
    // the check in the next pass also covers the Close of this one.
    host->Start->ReportFail(failure);
    EXPECT_THAT(DismissErrors(*models), ElementsAre(error->Description));
    EXPECT_EQ(restarts, 1);
    EXPECT_THAT(host->Told, IsEmpty()) << "There is no game to end";
    Close();
    Open();
  }
}

TEST_F(GamePreloaderTest, TheKitsOwnErrorsAreKnownByRecord) {
  // Both payloads carry the same code, but only the first is the very object
  // PavexError::LoadingError. The copy gets the general text, so while loading it is the object
  // that counts and not its code.
  const std::pair<Ref<IErrorPayload>, Ref<const Error>> cases[] = {
      {PavexError::LoadingError, GameError::LoadFailed},
      {MakeRef<IErrorPayload>(PavexError::LoadingError->Code, "From the engine", true),
       GameError::UnhandledGameError}};
  for (const auto& [payload, error] : cases) {
    host->Start->Dispatch();
    host->Error.Raise(payload);
    // DismissErrors below gives exactly one text, so this second error must not add another.
    host->Error.Raise(PavexError::RenderError);  // no news any more
    // A game that finishes loading after its error must not open: left stays empty even when the
    // frame has passed.
    host->Reach(LoadingStatus::Complete);
    Lumen::World::Step(.02);
    EXPECT_EQ(left, "") << "The player reads why there is no game";
    EXPECT_THAT(DismissErrors(*models), ElementsAre(error->Description));
    // Even a started game is ended on Close when an error came before. The two passes make the two
    // "end" that are expected after the loop.
    host->Reach(LoadingStatus::Started);
    Close();
    Open();
  }
  EXPECT_THAT(host->Told, ElementsAre("end", "end"));
}

TEST_F(GamePreloaderTest, AGameThatIsRefusedLeavesNobodyWaiting) {
  // Has to be set before the dispatch, since CreateGame runs within it. Its exception must turn
  // into an error for the player and a restart, and not get lost in the promise.
  host->Refusal = MakeFailure<Exception>("No canvas");
  host->Start->Dispatch();
  EXPECT_THAT(DismissErrors(*models), ElementsAre(GameError::UnhandledGameError->Description));
  EXPECT_EQ(restarts, 1);
}

TEST_F(GamePreloaderTest, AnErrorOfARecoveredRoundOutlivesThisScreen) {
  host->Start->Dispatch();
  host->Reach(LoadingStatus::RecoveryEntered);
  Lumen::World::Step(.02);
  host->Error.Raise(PavexError::PlaceBetFailed);
  // Closed before the error is dismissed. The restart must still follow, so it can't depend on the
  // preloader being alive.
  Close();
  EXPECT_THAT(DismissErrors(*models), ElementsAre(GameError::PlaceBetFailed->Description));
  EXPECT_EQ(restarts, 1);
}

TEST_F(GamePreloaderTest, WhoLeavesWhileItLoadsEndsTheGame) {
  host->Start->Dispatch();
  // No status has been reached, so the game counts as unfinished and is ended. After Complete and
  // a frame, the first test of this fixture expects no "end".
  Close();
  EXPECT_THAT(host->Told, ElementsAre("end"));
}

TEST_F(GamePreloaderTest, ThePlayerMayGoBackAtAnyTime) {
  preloader->GiveUp();  // while its packages are missing
  Close();
  Open();
  host->Start->Dispatch();
  host->Reach(LoadingStatus::Complete);
  // Comes between Complete and the next frame, so the waiting "completed " must be dropped. The
  // result is one "given up " for each visit and nothing else.
  preloader->GiveUp();
  Lumen::World::Step(.02);
  Close();
  EXPECT_EQ(left, "given up given up ");
  EXPECT_THAT(host->Told, ElementsAre("end", "end"));
  EXPECT_EQ(models->Get<FollowedJackpots>()->Stops, 2) << "The lobby needs all of them";
}

// ---- Playing

class GameScreenTest : public InGameScreensTest {
 protected:
  // The game is in place before Initialize, because this screen shows one that runs already and
  // doesn't create it.
  GameScreenTest() {
    host->Current = MakeRef<Game>();
    screen->Initialize();
    screen->EnterState();
    screen->OnStartState();
  }

  // Member initialisers run before the constructor's body, so the component is added while Host
  // has no game yet. It must not look for one before Initialize.
  Lumen::Handle<Norvik::GamePresenter> screen = Lumen::Object::Make("Game")->Add<Norvik::GamePresenter>();
};

TEST_F(GameScreenTest, TheBalanceCatchesUpAtTheEndOfEachRound) {
  // While the screen is shown, a waiting game is answered at once: the wallet synchronises and the
  // game is told to go on.
  host->WaitingForLobby.Raise();
  EXPECT_EQ(models->Get<TestWallet>()->Calls, "synchronise ");
  EXPECT_THAT(host->Told, ElementsAre("go on"));

  // The event comes while a popup covers the screen, and IsWaiting still says so on the way back.
  // Together they must cause one more synchronisation and one more "go on", neither none nor two.
  screen->ExitState();  // for a popup, within a round
  host->IsWaiting = true;
  host->WaitingForLobby.Raise();
  screen->EnterState();
  EXPECT_EQ(models->Get<TestWallet>()->Calls, "synchronise synchronise ");
  EXPECT_THAT(host->Told, ElementsAre("go on", "go on"));
}

TEST_F(GameScreenTest, ThePlayerLeavesOnlyBetweenRounds) {
  // Built apart from the game screen. The two share nothing but the models, so the lock during a
  // round has to travel through those.
  const auto button = PrefabObject::Instantiate(
      MakeRef<Lumen::Template>("home.prefab", KeptJson::Parse(R"({"name": "HomeButton",
        "components": [{"class": "Prefabs.Components.TopBar.HomeButtonProperties"}],
        "children": [{"name": "Button", "components": [{"class": "Lumen.Button"}]},
                     {"name": "Text", "components": [{"class": "Lumen.Label"}]}]})")),
      {}, false, true, true);
  const auto home = button->Find("Button")->Get<Lumen::Button>();
  EXPECT_TRUE(home->Interactable());
  host->PlayStarted.Raise(nullptr);
  EXPECT_FALSE(home->Interactable());
  host->PlayEnded.Raise();
  EXPECT_TRUE(home->Interactable());

  std::vector<GameCategory> shown;
  // Without a listener the click must do no harm. The list at the end holds the second click only.
  home->Clicked.Raise();  // leads nowhere yet
  button->Get<HomeButtonPresenter>()->Home.Add([&](GameCategory category) { shown.push_back(category); });
  home->Clicked.Raise();
  EXPECT_THAT(shown, ElementsAre(GameCategory::Featured));
}

TEST_F(GameScreenTest, AGameThatStillPlaysKeepsTheButtonsOff) {
  // Switched off first, so that a start which wrongly switches the buttons on again is noticed
  // while the game still plays.
  application->DisableUI();
  host->Current->State->SetPavexGamePlayingState(PavexGamePlayState::Playing);
  screen->OnStartState();
  EXPECT_FALSE(application->UIEnabled().Value());
}

TEST_F(GameScreenTest, OnlyAConnectedGameCanBePlayed) {
  models->Network->ReachabilityChanged.Raise(false);
  models->Network->ReachabilityChanged.Raise(true);
  // From here on the host doesn't allow the game to be enabled, so even a returning connection
  // must give "disable".
  host->IsBooking = true;
  models->Network->ReachabilityChanged.Raise(true);
  screen->ExitState();
  models->Network->ReachabilityChanged.Raise(true);
  screen->Dispose();
  // The first three are the start, the lost connection and its return, and the fourth is the
  // return while booking. Leaving, the late event and Dispose may add just one "disable" between
  // them, so a screen that was left no longer enables its game.
  EXPECT_THAT(host->Current->Told, ElementsAre("enable", "disable", "enable", "disable", "disable"));
  // Comes from Dispose. ExitState alone keeps the game, as a popup within a round needs.
  EXPECT_THAT(host->Told, ElementsAre("end"));
}

TEST_F(GameScreenTest, ErrorsAreKnownByCodeWhileTheGameIsShown) {
  // A new object with a known code is enough here, unlike in the preloader, where a copy of a
  // known error gets the general text.
  host->Error.Raise(MakeRef<IErrorPayload>(PavexError::InvalidBalanceError->Code, "From the engine", true));
  EXPECT_THAT(DismissErrors(*models), ElementsAre(GameError::InvalidBalance->Description));
  host->Error.Raise(PavexError::GameAlreadySpinning);
  EXPECT_THAT(DismissErrors(*models), ElementsAre(GameError::UnhandledGameError->Description));
  EXPECT_EQ(restarts, 2);
  screen->ExitState();
  // A screen that was left reports nothing. What still matters has to be found in FatalError when
  // it is entered again.
  host->Error.Raise(PavexError::LoadingError);
  EXPECT_FALSE(errors->Any());
  host->Fatal = PavexError::LoadingError;
  screen->EnterState();
  // Raised after the fatal error has been reported and must not add to it: a single text is
  // dismissed.
  host->Error.Raise(PavexError::SettleBetFailed);
  EXPECT_THAT(DismissErrors(*models), ElementsAre(GameError::LoadFailed->Description));
}

TEST_F(GameScreenTest, BarsCoverWhatTheCanvasLeavesFree) {
  struct Case {
    Lumen::Rect Canvas;
    float BarWidth;  // of both, in the template
    float ShownWidth, Left, Bottom;
  };
  // A bar has to reach one unit over the canvas. Left of 336 that makes 337: a bar of 300 is
  // widened to it, and one of 400 keeps its width and moves by 337 - 400 = -63. Left of 660 a bar
  // of 700 moves by 661 - 700 = -39, and below a height of 900 there are 1080 - 900 = 180 to
  // cover. A canvas as wide as the screen gets no bars, not even below it.
  const Case cases[] = {{{336, 0, 1728, 1080}, 300, 337, 0, 0},
                        {{336, 0, 1728, 1080}, 400, 400, -63, 0},
                        {{660, 0, 1080, 900}, 700, 700, -39, 180},
                        {{0, 0, 2400, 900}, 300, 300, 0, 0},
                        {{}, 300, 300, 0, 0}};  // of an upright game
  host->Current->Platform = PavexGamePlatform::Halden;
  for (const Case& shown : cases) {
    models->Get<Canvas>()->Rect = shown.Canvas;
    const auto view = Lumen::Object::Make("View");
    view->Rectangle().SetSize({2400, 1080});
    const auto game = view->Add<Prefabs::Views::GameProperties>();
    const auto part = [&](const char* name, Lumen::Vector2 size) {
      const auto object = Lumen::Object::Make(name, view);
      object->Rectangle().SetAnchorMax({0, 0});
      object->Rectangle().SetSize(size);
      // Images and panels start switched off, so finding them on proves that the view has done it.
      object->Add<Lumen::Image>()->SetEnabled(false);
      return Lumen::Handle<Lumen::RectTransform>(&object->Rectangle());
    };
    game->LeftSideBarTransform = part("Left", {shown.BarWidth, 1080});
    game->RightSideBarTransform = part("Right", {shown.BarWidth, 1080});
    game->BottomBarTransform = part("Bottom", {2400, 50});
    game->SideBarPanel = Lumen::Object::Make("Sides", view);
    game->BottomBarPanel = Lumen::Object::Make("Foot", view);
    game->SideBarPanel->SetActive(false);
    game->BottomBarPanel->SetActive(false);
    view->Add<Norvik::GamePresenter>()->Initialize();
    view->Add<GameView>()->Initialize();

    EXPECT_EQ(game->LeftSideBarTransform->Rect().Width, shown.ShownWidth);
    EXPECT_EQ(game->LeftSideBarTransform->AnchoredPosition().X, shown.Left);
    EXPECT_EQ(game->RightSideBarTransform->AnchoredPosition().X, -shown.Left);
    const bool isCovered = shown.Canvas.Width > 0 && shown.Canvas.Width < 2400;
    EXPECT_EQ(game->SideBarPanel->Active(), isCovered);
    EXPECT_EQ(game->RightSideBarTransform->Owner().Get<Lumen::Image>()->Enabled(), isCovered);
    EXPECT_EQ(game->BottomBarPanel->Active(), shown.Bottom > 0);
    // 50 is the height from the template, which must stay when nothing has to be covered below.
    EXPECT_EQ(game->BottomBarTransform->Rect().Height, shown.Bottom > 0 ? shown.Bottom : 50);

    const auto covered = [&] {  // on the left, with a unit more than needed
      // A hidden panel counts as the spare unit over a gap of zero, so that the sum below also
      // holds for a canvas that fills the width.
      if (!game->SideBarPanel->Active()) return 1.f;
      return game->LeftSideBarTransform->Rect().Width + game->LeftSideBarTransform->AnchoredPosition().X;
    };
    const float before = covered();
    // The view grows by 200 and the canvas doesn't, so each side has 100 more to cover: 337
    // becomes 437. For the canvas of 2400 the hidden bars must appear, which takes 1 to 101.
    // Without a canvas nothing changes.
    view->Rectangle().SetSize({2600, 1080});
    Lumen::World::Step(.02);
    EXPECT_NEAR(covered(), before + (shown.Canvas.Width > 0 ? 100 : 0), .01);
  }
}

TEST_F(InGameScreensTest, WhoIsLowOnCoinsGoesBackOrToTheShop) {
  const auto popup = ShowScreen(R"({"name": "Popup_LowOnCoins",
    "components": [{"class": "Prefabs.Popups.LowOnCoinsProperties"}], "children": [
      {"name": "Title", "components": [{"class": "Lumen.Label"}]},
      {"name": "SubTitle", "components": [{"class": "Lumen.Label"}]},
      {"name": "Header", "components": [{"class": "Lumen.Label"}]},
      {"name": "Message", "components": [{"class": "Lumen.Label"}]},
      {"name": "ConfirmationButton", "components": [{"class": "Lumen.Button"}]},
      {"name": "ConfirmationButtonText", "components": [{"class": "Lumen.Label"}]},
      {"name": "CloseButton", "components": [{"class": "Lumen.Button"}]}]})");
  EXPECT_EQ(TextOf(popup, "Message"), "Too few coins");
  std::string left;
  popup->Get<LowOnCoinsPresenter>()->Closed.Add([&] { left += "back "; });
  popup->Get<LowOnCoinsPresenter>()->OpenShop.Add([&] { left += "shop "; });
  // Presses both buttons in a fixed order, so a popup that listens adds "back shop " and one that
  // was left adds nothing.
  const auto press = [&] {
    popup->Find("CloseButton")->Get<Lumen::Button>()->Clicked.Raise();
    popup->Find("ConfirmationButton")->Get<Lumen::Button>()->Clicked.Raise();
  };
  press();
  // Covers all components with a state. The middle press must find no listener, and after
  // EnterState each button must count once and not twice.
  for (const auto& component : popup->GetAll<IStateComponent>()) component->ExitState();
  press();
  for (const auto& component : popup->GetAll<IStateComponent>()) component->EnterState();
  press();
  EXPECT_EQ(left, "back shop back shop ");
}

// ---- Touching

class GameInputTest : public InGameScreensTest {
 protected:
  GameInputTest() {
    host->Current = MakeRef<Game>();
    // Opened before Initialize, because the handler maps touches to the screen that it was started
    // on. The screen outlives a fixture, so the destructor closes it for the next test.
    Lumen::Screen::Open(1920, 1080, false);
    input = Lumen::Object::Make("Area")->Add<GameInputHandlerPresenter>();
    input->Initialize();
  }
  ~GameInputTest() override { Lumen::Screen::Close(); }

  // A touch that lies over the input area itself. A release elsewhere needs an event with another
  // object.
  Lumen::PointerEvent At(int finger, Lumen::Vector2 place) { return {finger, place, &input->Owner()}; }

  Lumen::Handle<GameInputHandlerPresenter> input;
};

TEST_F(GameInputTest, OneFingerPlaysAtATime) {
  input->SetPointerDown(At(4, {100, 80}));
  input->SetPointerDown(At(5, {300, 80}));
  input->SetPointerMove(At(5, {300, 90}));
  input->SetPointerUp(At(5, {300, 90}));
  input->SetPointerMove(At(4, {110, 80}));
  input->SetPointerUp(At(4, {110, 80}));
  // The game counts from the other edge: 1080 - 80 = 1000. The phases are 0 for down, 1 for a move
  // and 3 for up. Finger 5 came while 4 was down, so none of its three events gets through.
  EXPECT_THAT(host->Current->Told, ElementsAre("4: 100, 1000 0", "4: 110, 1000 1", "4: 110, 1000 3"));
}

TEST_F(GameInputTest, AFingerThatLeavesPressesNothing) {
  input->SetPointerDown(At(0, {100, 80}));
  // Released over another object. Instead of a lift, which could press something, the game gets a
  // move to a place far outside, and the next move of that finger is ignored.
  input->SetPointerUp({0, {100, 80}, Lumen::Object::Make("Popup")});
  input->SetPointerMove(At(0, {100, 80}));
  EXPECT_THAT(host->Current->Told, ElementsAre("0: 100, 1000 0", "0: -1000, -1000 1"));
}

TEST_F(GameInputTest, TheKitKnowsOnlyTheScreenThatItWasStartedOn) {
  Lumen::Screen::SetResolution(1080, 1920);
  Lumen::World::Step(.02);
  // The middle of the turned screen, 1080 by 1920, must arrive as the middle of the first one,
  // 1920 by 1080.
  input->SetPointerDown(At(0, {540, 960}));
  EXPECT_THAT(host->Current->Told, ElementsAre("0: 960, 540 0"));
}

}  // namespace
}  // namespace Veltro
