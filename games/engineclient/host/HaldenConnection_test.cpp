/*
 * Plays whole games against HaldenConnection, from the kit's request to what the page is told and
 * what the kit hears back. The fixture serves the game's files from a local server, and a
 * TestEnginePage stands where the browser page would be; only the first test starts a real
 * browser. Tests reach a stage with Create, Open or Play, speak for the page through page.Tell and
 * page.Post, and for the kit through Ask. Calls to the page normally leave at the end of a frame,
 * so Told steps the world before it looks, and the kit's events gather in heard.
 */
#include "games/engineclient/host/HaldenConnection.h"

#include <gmock/gmock.h>

#include <chrono>
#include <mutex>
#include <thread>

#include "base/Clock.h"
#include "core/log/LogTargets.h"
#include "core/log/Logger.h"
#include "games/engineclient/IGameTouchArea.h"
#include "games/engineclient/host/TestEnginePage.h"
#include "games/engineclient/host/TovianNativeFactory.h"
#include "games/engineclient/packs/PackWriter.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/engineclient/packs/TestArchive.h"
#include "games/engineclient/tools/GzipFile.h"
#include "games/engineclient/tools/OnScreenDebug.h"
#include "games/engineclient/tools/TLXRecorder.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/drawing/Texture.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/TestFinger.h"
#include "lumen/web/BrowserSettings.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using Lumen::BrowserSettings;
using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using testing::StartsWith;

// What the kit hears of a game whose files lie on a server of the test.
class WebGameTest : public testing::Test {
 protected:
  WebGameTest() {
    Lumen::Screen::Open(1280, 800, false);
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    // 3.0 is below 3.1, so in these tests a bet level of -1 is replaced by its limit unless a test
    // serves another version.
    ServeManifest("3.0");
    Connect();
  }

  // Without a platform it has no packs.
  void ServeManifest(const std::string& version, const std::string& platforms = "") {
    Serve("/e/resources/tovian_manifest.json",
          Format(R"({"manifest": {"name": "canyon", "version": "{0}", "platforms": [{1}] } })", version,
                 platforms));
  }
  void Serve(const std::string& path, const std::string& body) {
    server.Serve(path, [=, this](const ServerRequest& request) {
      // The lock guards asked, which the server's handlers fill and TakeAsked empties.
      const std::scoped_lock lock(mutex);
      asked.push_back(request.Target);
      return ServerAnswer{.Body = body, .Headers = {{"Content-Type", "text/html"}}};
    });
  }
  std::vector<std::string> TakeAsked() {
    const std::scoped_lock lock(mutex);
    return std::exchange(asked, {});
  }

  void Connect() {
    connection = TovianNativeFactory::Setup(Lumen::RuntimePlatform::Android, false);
    // Each event becomes one line, its name and its values with a space between, which is the form
    // that the tests compare.
    connection->SetCallbackHandler(
        [this](const char* event, const char* values) { heard.push_back(Format("{0} {1}", event, values)); });
  }

  // As the kit writes it; later members count.
  std::string Configuration(const std::string& members = "") const {
    // Extra members begin with a comma and may repeat a key from above to override it, as in a
    // second "minBetLevel".
    return Format(R"({"gameName": "canyon", "gameWidth": 1280, "gameHeight": 800, "gameX": 0, "gameY": 0,
      "game-cache-path": "{0}", "clear-game-cache": false, "halden-url": "{1}",
      "service-url": "http://127.0.0.1:8080/gs", "game-session-id": "s1", "player-id": 77, "game-id": 12,
      "client": "android", "bets": [20, 40], "betIndex": 1, "minBetLevel": -1, "maxBetLevel": -1,
      "balance": 1000, "clearRecoveryData": false{2}})",
                  (folders.Root() / "packs").native(), server.Url("/e/frontend.js"), members);
  }
  void Create(const std::string& members = "") {
    EXPECT_EQ(connection->MessageFromLobby("createGame", Configuration(members)), R"({"r":"true"})");
  }
  // Until its page is there.
  void Open(const std::string& members = "") {
    Create(members);
    page.WaitForLoad();
  }
  // Until it can be played.
  void Play(const std::string& members = "") {
    Open(members);
    page.Tell("loaded", R"({"success":true})");
    // The frame sends out what waited for the game to load, such as setMuted. Calls and events are
    // then thrown away, so that a test sees only its own.
    Lumen::World::Step(.02);
    page.TakeCalls();
    heard.clear();
  }
  std::string Ask(const std::string& command, const std::string& parameters = "") {
    return connection->MessageFromLobby(command, parameters);
  }
  // What the page is told in the next frame.
  std::vector<std::string> Told() {
    // The connection flushes its queue in AfterUpdates, so without a step there would be nothing
    // to take.
    Lumen::World::Step(.02);
    return page.TakeCalls();
  }

  const Lumen::TestFolders folders;
  std::mutex mutex;
  std::vector<std::string> asked;
  // Declared after mutex and asked, and so destroyed before them, since its handlers use both.
  Server server;
  TestEnginePage page;
  Ref<IHaldenConnection> connection;
  std::vector<std::string> heard;
};

// ---- How a game begins and ends

// Where many browsers start at once, each needs the processor, and minutes.
template <class Condition>
void WaitForBrowser(const Condition& holds) {
  // When the time is up this simply returns. The expectation that follows in the test then fails
  // and shows what was heard.
  const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(5);
  while (!holds() && std::chrono::steady_clock::now() < end) {
    Lumen::World::Step(.02);
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
}

TEST_F(WebGameTest, TheFirstStartDownloadsThePackAndLaterOnesOnlyThePage) {
  ServeManifest("3.0", R"({"platform": "android", "files": [
      {"file": "main.tovian", "size": 9, "compressedFile": "main.tovian.tgz"}]})");
  Serve("/e/resources/android/main.tovian.tgz", TarGzWith({{"main.tovian", "the pack"}}));
  // The page plays its part for real: it offers the one function that the kit's setMuted ends in,
  // and reports back what it was called with.
  Serve("/e/mobile.html", R"(<script>
      const tell = (command, payload) => app.post('sendMessage,0,0,' + JSON.stringify({command, payload}));
      window.halden = {Game: {gameClient: {legacy: {setMuted: on => tell('heard', {on})}}}};
      app.post('bootCompleted,0,0');
      tell('loading', {percentage: 100});
      tell('loaded', {success: true});</script>)");
  IEnginePage::SetOpener(nullptr);  // the browser's own
  TestClock patience;
  // As long as WaitForBrowser waits, so the browser doesn't give up on a slow start earlier than
  // the test.
  BrowserSettings::Current().LongestLoad = BrowserSettings::Current().LongestSilence =
      TimeSpan::FromMinutes(5);
  const std::string jackpots = R"(, "deviceWidth": 1280, "deviceHeight": 800, "muted": true,
      "jackpotTickingIntervals": [60000], "jackpotTypes": ["MINI"])";
  // The configuration's -1 levels appear as 0 and 9, the interval of 60000 as 60, and the types
  // with encoded quotes.
  const std::string address =
      "/e/mobile.html?server_host=http://127.0.0.1:8080/gs&game_session_id=s1&platform_account_id=77"
      "&game_id=12&client_type=android&device_type=phone&gameWidth=1680&gameHeight=1050&gameX=0&gameY=0"
      "&bets=[20,40]&betIndex=1&minBetLevel=0&maxBetLevel=9&balance=1000&clearRecoveryData=False"
      "&runtime_device=&jackpotLevels=[]&jackpotTickerLevels=[]&jackpotTickingIntervals=[60]"
      "&jackpotTypes=[%22MINI%22]";

  Create(jackpots);
  // Four events: the first 50 stems from the download, as the second start, which has none, brings
  // only three. The page's own 100 arrives as 100, and setMuted comes last because it waits for
  // loaded.
  WaitForBrowser([this] { return heard.size() == 4; });
  EXPECT_THAT(heard, ElementsAre(R"(loading {"percentage":50})", R"(loading {"percentage":100})",
                                 R"(loaded {"success":true})", R"(heard {"on":1})"));
  EXPECT_THAT(TakeAsked(), ElementsAre("/e/resources/tovian_manifest.json",
                                       "/e/resources/android/main.tovian.tgz", address));
  std::vector<std::string> files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folders.Root() / "packs")) {
    if (entry.is_regular_file()) files.push_back(entry.path().filename());
  }
  // The archive was unpacked, and isn't kept beside its content.
  EXPECT_THAT(files, testing::UnorderedElementsAre("tovian_manifest.json", "main.tovian"));

  EXPECT_EQ(Ask("destroyGame"), R"({"r":"true"})");
  // The destroyed connection has lost its owner and answers no more, so the second start needs a
  // new one.
  Connect();
  heard.clear();
  Create(jackpots);
  WaitForBrowser([this] { return heard.size() == 3; });
  EXPECT_THAT(TakeAsked(), ElementsAre(address));
}

TEST_F(WebGameTest, ThePageLearnsHowItIsPlayed) {
  struct Case {
    std::string Version, Members, Expected;
  };
  // Each row changes one thing and looks for its trace in the address. With 3.1 the -1 stays; with
  // 3.0 a level that is given stays, while the other still becomes 9. 1500 and -1500 milliseconds
  // show that seconds are cut towards zero, and "a b" shows the encoded space.
  const Case cases[] = {
      {"3.1", "", "&minBetLevel=-1&maxBetLevel=-1&"},
      {"3.0", R"(, "minBetLevel": 2)", "&minBetLevel=2&maxBetLevel=9&"},
      {"3.0", R"(, "device": "watch")", "&device_type=watch&"},
      {"3.0", R"(, "deviceWidth": 1024, "deviceHeight": 768)", "&device_type=tablet&"},
      {"3.0", R"(, "jackpotTickingIntervals": [60000, 1500, -1500])", "&jackpotTickingIntervals=[60,1,-1]&"},
      {"3.0", R"(, "jackpotTypes": ["MINI", "MAJOR"])", "&jackpotTypes=[%22MINI%22,%22MAJOR%22]"},
      {"3.0", R"(, "game-session-id": "a b", "variation": "94")", "game_session_id=a%20b&"},
      {"3.0", R"(, "variation": "94")", "&jackpotTypes=[]&variation=94"}};
  for (const auto& [version, members, expected] : cases) {
    ServeManifest(version);
    // Without clearing the cache, the manifest of the case before would still be used, and its
    // version with it.
    Open(members + R"(, "clear-game-cache": true)");
    EXPECT_THAT(page.Addresses.back(), HasSubstr(expected));
  }
  // Here the kit names a folder rather than the script, so the page's name is appended.
  Serve("/e/game/resources/tovian_manifest.json", R"({"manifest": {"name": "", "version": "3.0"}})");
  Open(Format(R"(, "halden-url": "{0}")", server.Url("/e/game")));
  EXPECT_THAT(page.Addresses.back(), StartsWith(server.Url("/e/game/mobile.html?server_host=")));
}

TEST_F(WebGameTest, EachGameHasAConnectionOfItsOwn) {
  EXPECT_EQ(Ask("pavexVersion"), R"({"r":"1.0.0.0"})");
  // As long as its game isn't destroyed, Setup hands out the connection that exists already.
  EXPECT_EQ(TovianNativeFactory::Setup(Lumen::RuntimePlatform::Android, false), connection);
  Play();
  const auto last = connection;
  EXPECT_EQ(Ask("destroyGame"), R"({"r":"true"})");
  EXPECT_FALSE(page.IsOpen());
  EXPECT_FALSE(TovianNativeFactory::Destroy());

  Connect();
  Play();
  // The old connection refuses each of these, even destroyGame, which would otherwise end the game
  // of its successor.
  for (const char* command : {"destroyGame", "createGame", "spin"}) {
    EXPECT_EQ(last->MessageFromLobby(command, ""), R"({"r":"false"})") << command;
  }
  EXPECT_TRUE(page.IsOpen());
}

TEST_F(WebGameTest, ASecondGameTakesThePlaceOfTheFirst) {
  Play();
  const auto count = [] { return Lumen::World::FindRoot("Halden")->GetAllBelow<Lumen::Component>().size(); };
  // Counted while the first game plays, so that anything the second leaves behind or adds twice
  // would show.
  const std::size_t components = count();
  Ask("setEnabled", "[false]");
  Play(R"(, "balance": 5)");
  Lumen::World::Step(.02);
  EXPECT_EQ(count(), components);
  EXPECT_THAT(page.Addresses, SizeIs(2));
  // The first game had been told the same. Were its state carried over, this call would be dropped
  // as a repetition and the page would hear nothing.
  EXPECT_EQ(Ask("setEnabled", "[false]"), R"({"r":"true"})");
  EXPECT_THAT(Told(), ElementsAre(EndsWith("setEnabled(0)"))) << "it begins enabled";
}

TEST_F(WebGameTest, AGameMayEndWhileItTellsSomething) {
  Open();
  // The handler ends the game from inside the event. The interface that is just calling it is
  // disposed of, but has to stay alive until the call has returned.
  connection->SetCallbackHandler([this](const char* event, const char*) {
    heard.emplace_back(event);
    Ask("destroyGame");
  });
  page.Tell("assetUpdate", R"({"load":true,"asset":"nowhere.tovian"})");
  Lumen::World::Step(.02);
  // A single error, and nothing after it: a disposed interface tells the kit no more.
  EXPECT_THAT(heard, ElementsAre("error"));
}

TEST_F(WebGameTest, ARecordedGameIsWrittenDownFromItsFirstMessageOn) {
  const auto recording = [] {
    const std::filesystem::path all = Lumen::App::Paths().Persistent / TLXRecorder::RecordingsFolder;
    for (const auto& entry : std::filesystem::directory_iterator(all)) {
      if (entry.path().filename().native().starts_with("canyon")) return entry.path();
    }
    throw Exception("The game hasn't been recorded");
  };
  // Set before Connect, because the flag reaches the interface when the handler is set.
  TovianNativeFactory::RecordingMode = true;
  Connect();
  Create();
  Lumen::StepUntil([this] { return page.IsOpen(); });
  // Posted before the page has been loaded to its end. It has to be in the recording all the same.
  page.Post("bootCompleted,0,0");
  page.WaitForLoad();
  page.Tell("loaded", R"({"success":true})");
  // A second game ends the first, and with it the recording. The other name keeps the two apart
  // for the search above.
  Create(R"(, "gameName": "gorge")");
  EXPECT_THAT(GzipFile::Read(recording() / "stream_0.json.gz"),
              testing::ContainsRegex("bootCompleted,0,0(.|\n)*sendMessage,0,0,.*loaded"));
  // The two are bootCompleted and the sendMessage with loaded.
  EXPECT_THAT(Lumen::Files::Read(recording() / TLXRecorder::OutroFile), HasSubstr(R"("message_count": 2)"));
}

TEST_F(WebGameTest, ARecordingThatCantBeginCostsAWarning) {
  // A file where the folder should be keeps the recorder from making it. The game has to play on
  // regardless.
  Lumen::Files::Write(Lumen::App::Paths().Persistent / TLXRecorder::RecordingsFolder, "in the way");
  TovianNativeFactory::RecordingMode = true;
  Connect();
  const Lumen::TestLog log;
  Play();
  EXPECT_THAT(log, Contains(HasSubstr(TLXRecorder::RecordingsFolder)));
  EXPECT_EQ(Ask("spin"), R"({"r":"true"})");
}

TEST_F(WebGameTest, DevelopersSeeWhatThePageDoes) {
  const auto window = Lumen::Object::Make("Window")->Add<OnScreenDebug>();
  window->ReportDebugValue("of the last game", 1);
  Play();
  page.Tell("connectionDropped");
  page.Tell("connectionDropped");
  page.Tell("connectionRecovered");
  // Creating a game clears the window, so the value set before Play is gone.
  EXPECT_EQ(window->GetDebugValue("of the last game"), 0);
  // Events of the same name add up instead of replacing each other.
  EXPECT_EQ(window->GetDebugValue("connectionDropped"), 2);
  EXPECT_EQ(window->GetDebugValue("connectionRecovered"), 1);
}

// ---- What becomes of pages

TEST_F(WebGameTest, APageThatNeverPlaysIsAnError) {
  TestClock clock;
  const auto errors = [&] {
    Lumen::World::Step(.02);
    return std::exchange(heard, {});
  };
  Create();
  // The page does load, but with an error status, which counts as a failure from 400 on.
  page.WaitForLoad(404);
  EXPECT_THAT(errors(),
              ElementsAre(R"(error {"fatal":true, "code":0, "message":"The game's page answers 404"})"));

  Open();
  page.Fail("net::\"ERR\"");
  // The quotes in the browser's text must be escaped, or the kit would get broken JSON.
  EXPECT_THAT(errors(), ElementsAre(HasSubstr(R"("message":"net::\"ERR\""})")));

  Create();
  Lumen::StepUntil([this] { return !page.Addresses.empty() && page.IsOpen(); });
  // Twice the allowed silence, but the page hasn't finished loading, so the count hasn't begun.
  clock.Advance(TimeSpan::FromMinutes(1));
  EXPECT_THAT(errors(), IsEmpty()) << "a browser that starts isn't a silent page";
  page.WaitForLoad();
  // One second short of the limit of 30.
  clock.Advance(TimeSpan::FromSeconds(29));
  page.Tell("loading");
  EXPECT_THAT(errors(), ElementsAre(R"(loading {"percentage":50})"));
  Lumen::App::SetPaused(true);
  clock.Advance(TimeSpan::FromHours(1));
  Lumen::App::SetPaused(false);
  clock.Advance(TimeSpan::FromSeconds(29));
  // A second load must not start the count afresh. It still runs from the return to the
  // foreground, so 29 seconds and the one below make the 30 that bring the error.
  page.WaitForLoad();  // by itself, once more
  EXPECT_THAT(errors(), IsEmpty());
  clock.Advance(TimeSpan::FromSeconds(1));
  EXPECT_THAT(errors(), ElementsAre(HasSubstr("keeps silent")));

  Play();
  // After loaded the silence is no longer counted, and without "watchdog-timer" nothing else
  // watches the page.
  clock.Advance(TimeSpan::FromHours(1));
  EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(WebGameTest, AGameWithoutAWebAddressIsAnError) {
  Create(R"(, "halden-url": "canyon/frontend.js")");
  Lumen::StepUntil([this] { return !heard.empty(); });
  EXPECT_THAT(heard.front(), StartsWith(R"(error {"fatal":true)"));
  // No page was ever asked to load anything.
  EXPECT_THAT(page.Addresses, IsEmpty());
}

TEST_F(WebGameTest, InTheBackgroundThePageHearsOfItAtOnce) {
  Play();
  Ask("setPaused", "[true]");
  // The call is queued and would go out at the end of the next frame, which doesn't come in the
  // background.
  EXPECT_THAT(page.Calls, IsEmpty());
  Lumen::App::SetPaused(true);
  EXPECT_THAT(page.TakeCalls(), ElementsAre("window.halden.Game.gameClient.legacy.setPaused(1)"));
}

TEST_F(WebGameTest, ALostPageIsReplacedByOneThatKnowsAll) {
  Play(R"(, "watchdog-timer": true, "webkit-autorecovery": true, "muted": true)");
  // Two balances, of which the new page may hear only the later one. It must not hear the spin
  // again at all.
  Ask("setBalance", "[700]");
  Ask("setBalance", "[600]");
  Ask("setEnabled", "[false]");
  Ask("setMuted", "[false]");
  Ask("spin");
  Told();
  // Twelve seconds are more than two windows of the watchdog, yet a message each second keeps the
  // page.
  for (int i = 0; i < 12; ++i) {
    page.Post("bootCompleted,0,0");
    Lumen::World::Step(1);
  }
  EXPECT_EQ(page.Opened, 1);
  // Now nobody posts any more, until the watchdog gives up and a second page is opened.
  Lumen::StepUntil([this] { return page.Opened == 2; });
  // Asked between the two pages, so it has to wait for the new one to load its game.
  Ask("setBalance", "[500]");
  page.WaitForLoad();
  EXPECT_THAT(Told(), IsEmpty());
  page.Tell("loaded", R"({"success":true})");
  const std::string to = "window.halden.Game.gameClient.legacy.";
  // First the last state of each repeated call, in the sorted order of the kit's names setBalance,
  // setEnabled and setMuted, then what came in the meantime. setMuted(0) is the kit's later wish
  // and not the "muted": true of the configuration.
  EXPECT_THAT(Told(), ElementsAre(to + "updateBalance(600)", to + "setEnabled(0)", to + "setMuted(0)",
                                  to + "updateBalance(500)"));
  // The kit hears nothing of the loss, only that a game has loaded.
  EXPECT_THAT(heard, ElementsAre(R"(loaded {"success":true})"));

  // The same silence without "webkit-autorecovery" ends in an error.
  Play(R"(, "watchdog-timer": true)");
  Lumen::StepUntil([this] { return !heard.empty(); });
  EXPECT_THAT(heard, ElementsAre(HasSubstr("Connection to webkit instance lost")));
}

// ---- Fingers

class Area final : public Lumen::Component, public IGameTouchArea {};

TEST_F(WebGameTest, WhatLiesAboveTheGameTakesItsTouches) {
  Play();
  const auto canvas = Lumen::Object::Make("Canvas");
  canvas->Add<Lumen::Canvas>();
  canvas->Add<Lumen::EventSystem>();
  const auto place = [&](const char* name, const Lumen::Rect& at) {
    const auto object = Lumen::Object::Make(name, canvas);
    object->Add<Lumen::Image>();
    // Anchors and pivot at the lower left corner make the rectangle's position and size plain
    // screen units.
    object->Rectangle().SetAnchorMin({0, 0});
    object->Rectangle().SetAnchorMax({0, 0});
    object->Rectangle().SetPivot({0, 0});
    object->Rectangle().SetAnchoredPosition(at.Min());
    object->Rectangle().SetSize(at.Size());
    return object;
  };
  // The area covers the left half of the screen. The button is made later and lies above its
  // corner; to the right of both lies nothing.
  place("Area", {0, 0, 640, 800})->Add<Area>();
  const auto button = place("Button", {0, 0, 100, 100})->Add<Lumen::Button>();
  int clicks = 0;
  button->Clicked.Add([&] { ++clicks; });
  Lumen::World::Step(.02);

  Lumen::TestFinger finger;
  finger.Tap({50, 50});
  EXPECT_EQ(clicks, 1);
  // It begins on the button and ends above the area. The beginning decides, so neither this drag
  // nor the tap reaches the page.
  finger.Down({50, 50});
  finger.MoveTo({320, 400});
  finger.Up();
  EXPECT_THAT(Told(), IsEmpty());

  const auto click = [](int state, int x) {
    // Doubled braces stand for single ones in Format. y is 525 because the taps below are at 400,
    // and 400 * 1050 / 800 = 525.
    return Format(
        "window.halden.Game.gameClient.userInput.onMouseClick({{ buttonState: {0}, "
        "position: {{ x:{1}, y:525 }} }})",
        state, x);
  };
  finger.Tap({320, 400});
  // 320 * 1680 / 1280 = 420. State 0 is sent when the finger goes down, 1 when it goes up.
  EXPECT_THAT(Told(), ElementsAre(click(0, 420), click(1, 420)));
  // The mouse takes the same way as a finger, and a place with no interface above it belongs to
  // the game: 960 becomes 1260.
  Lumen::TestFinger mouse(Lumen::Input::Mouse);
  mouse.Tap({960, 400});
  EXPECT_THAT(Told(), ElementsAre(click(0, 1260), click(1, 1260))) << "where nothing lies";
  // The reverse of the drag above: begun on the area, it stays with the game although it ends on
  // the button.
  finger.Down({320, 400});
  finger.MoveTo({50, 50});
  finger.Up();
  EXPECT_THAT(Told(), ElementsAre(click(0, 420), StartsWith(click(1, 65).substr(0, 79))));
}

// ---- What page and kit tell each other

TEST_F(WebGameTest, TheKitHearsThePage) {
  Play();
  // The page's percentage fills the second half of the kit's: 40 becomes 50 + 40 / 2 = 70, and
  // none counts as 0 and gives 50. The other rows show members that are renamed, replaced or
  // added, and an absent payload that becomes {}.
  const std::pair<std::string, std::string> cases[] = {
      {R"({"command":"loading","payload":{"percentage":40}})", R"(loading {"percentage":70})"},
      {R"({"command":"loading"})", R"(loading {"percentage":50})"},
      {R"({"command":"stakeChanged","payload":{"stake":200}})", R"(stakeChanged {"value":200})"},
      {R"({"command":"roundStarted","payload":{"wager":100}})",
       R"(roundStarted {"wager":100,"token":0,"pavex_session_id":"","signature":""})"},
      {R"({"command":"playStarted"})", R"(playStarted {"autoplayActive":false})"},
      {R"({"command":"playStarted","payload":{"autoplayActive":true}})",
       R"(playStarted {"autoplayActive":true})"},
      {R"({"command":"loaded"})", R"(loaded {"success":false})"},
      {R"({"command":"playEnded"})", "playEnded {}"}};
  for (const auto& [message, event] : cases) {
    page.Post("sendMessage,0,0," + message);
    // Both spellings of the message have to lead to the same event.
    page.Post("JsendMessage,0,0," + message);
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre(event, event));
  }
}

TEST_F(WebGameTest, ThePageHearsTheKit) {
  Play();
  const Lumen::TestLog log;
  struct Case {
    std::string Command, Parameters, Call, Warning;
  };
  // Call is what the page gets and Warning the end of the one line in the log. Warnings name the
  // page's function, so a bad setBalance complains about updateBalance. The last row has neither:
  // the kit is told true, though the page hears nothing.
  const Case cases[] = {
      {"setBalance", "[1500]", "updateBalance(1500)", ""},
      {"setBalance", "[]", "", "invalid input (uint64) to updateBalance"},
      {"setBalance", "[-1]", "", "invalid input (uint64) to updateBalance"},
      {"setMuted", "[True]", "setMuted(1)", ""},
      {"setPaused", "[1]", "", "invalid input (bool) to setPaused"},
      {"setVolume", "[0.5]", "setVolume(0.5)", ""},
      {"setVolume", "[-1]", "", "invalid input (positive float) to setVolume"},
      {"spin", "", "spin()", ""},
      {"maxBet", "", "", "unknown command: maxBet"},
      {"setTimerModifier", "[2]", "", "unknown command: setTimerModifier"},
      {"updateMinBetLevel", "7", "", "cannot parse payload for updateMinBetLevel"},
      {"updateMaxBetLevel", "[-1]", "updateMaxBetLevel(-1)", ""},
      {"updateJackpotLevels", R"({"jackpotLevels":[1,2],"tickerLevels":[3,4],"tickingIntervals":[5,6]})",
       "updateJackpotLevels([1,2], [], [5,6])", ""},
      {"updateJackpotLevels", "[1]", "", "invalid input to updateJackpotLevels"},
      {"clearRecoveryData", "", "", ""}};
  for (const auto& [command, parameters, call, warning] : cases) {
    // The log goes on through all cases, so its length is noted to tell this case's lines from
    // earlier ones.
    const std::size_t lines = log.size();
    EXPECT_EQ(Ask(command, parameters), warning.empty() ? R"({"r":"true"})" : R"({"r":"false"})") << command;
    const auto told = Told();
    if (call.empty()) {
      EXPECT_THAT(told, IsEmpty());
    } else {
      EXPECT_THAT(told, ElementsAre("window.halden.Game.gameClient.legacy." + call));
    }
    const std::vector<std::string> warnings(log.begin() + static_cast<std::ptrdiff_t>(lines), log.end());
    if (warning.empty()) {
      EXPECT_THAT(warnings, IsEmpty());
    } else {
      EXPECT_THAT(warnings, ElementsAre(EndsWith(warning)));
    }
  }
}

TEST_F(WebGameTest, ThePageIsEnabledOrNot) {
  Play();
  // The page counts as enabled from the start, so the first [true] is dropped. [maybe] can't be
  // read, and of each later pair only the first changes anything.
  for (const char* on : {"[true]", "[maybe]", "[false]", "[false]", "[true]", "[true]"})
    Ask("setEnabled", on);
  EXPECT_THAT(Told(), ElementsAre(EndsWith("setEnabled(0)"), EndsWith("setEnabled(1)")));
}

TEST_F(WebGameTest, CallsWaitForTheGameToLoad) {
  Create();
  Ask("setBalance", "[900]");
  page.WaitForLoad();
  Ask("setBalance", "[800]");
  EXPECT_THAT(Told(), IsEmpty());
  page.Tell("loaded", R"({"success":true})");
  // setMuted was queued by createGame itself and so comes first. 900 was asked before the page had
  // loaded and 800 after, and they keep that order. They go out with loaded, without another
  // frame.
  EXPECT_THAT(page.TakeCalls(), ElementsAre(EndsWith("setMuted(0)"), EndsWith("updateBalance(900)"),
                                            EndsWith("updateBalance(800)")));
}

TEST_F(WebGameTest, WhatThePagePostsTooEarlyIsHeardLater) {
  Create();
  Lumen::StepUntil([this] { return page.IsOpen(); });
  page.Tell("playEnded");
  EXPECT_THAT(heard, IsEmpty());
  page.WaitForLoad();
  // Kept while the page was loading, and heard as soon as it is done.
  EXPECT_THAT(heard, ElementsAre("playEnded {}"));
}

// ---- A page that lies

TEST_F(WebGameTest, ItCantAskForWhatTestPagesDo) {
  Play();
  const Lumen::TestLog log;
  page.Tell("preloadAssets", Format(R"({"serverurl": "{0}"})", server.Url("/elsewhere")));
  page.Tell("testDestroyGame");
  // The connection never makes its interface a local build, so each of the two is refused with a
  // warning, and the game plays on.
  EXPECT_THAT(log, ElementsAre(EndsWith("Only a test page may ask for preloadAssets"),
                               EndsWith("Only a test page may ask for testDestroyGame")));
  EXPECT_THAT(heard, IsEmpty());
}

TEST_F(WebGameTest, GarbledMessagesCostAWarningEach) {
  // Without a "compressedFile" the pack is fetched under its own name, as served below.
  ServeManifest("3.1", R"({"platform": "android", "files": [{"file": "main.tovian", "size": 9}]})");
  PackWriter pack;
  // One pixel of four bytes, all at their highest, gives a white texture that is easy to find on
  // the screen.
  pack.AddTexture("white", {.Width = 1, .Height = 1, .Pixels = std::string(4, '\xff')});
  Serve("/e/resources/android/main.tovian", pack.Bytes());
  Play();
  page.Tell("assetUpdate", R"({"load":true,"asset":"main.tovian"})");
  ASSERT_THAT(heard, IsEmpty());

  const Lumen::TestLog log;
  // 5000 whole numbers are more than the 4096 that the interface has room for.
  std::string large = "render,5000,1";
  for (int i = 0; i < 5000; ++i) large += ",0";
  const std::string place = "1,0,0,0,0,1,0,0,0,0,1,0,100,50,1,";
  const std::string lies[] = {large + ",0",
                              "render,-1,1,0,0",
                              "render,x,1,0,0",
                              "render,7,22,1,0,4097,0,4000000000,1,1," + place + "0,0,0,0,0,0,0",
                              "render,9,16,1,0,4096,5,0,7,1,1,0," + place + "99",
                              "render,4,4,1,0,4101,0,0,0,0,0",
                              "sendMessage,0,0,{",
                              "sendMessage,0,0,{\"command\":\"stakeChanged\"}",
                              "dance,0,0"};
  for (const std::string& lie : lies) {
    const std::size_t lines = log.size();
    page.Post(lie);
    // Exactly one line for each: the message is dropped with a warning, and no second one follows
    // from it.
    EXPECT_EQ(log.size() - lines, 1) << lie.substr(0, 80);
  }
  EXPECT_THAT(heard, IsEmpty());
  EXPECT_THAT(log, Not(Contains(HasSubstr("Error"))));

  // After all the bad messages a good one must still be drawn, so none of them has left the
  // renderer in a broken state.
  page.Post(Format("render,9,23,1,0,4096,{0},0,7,1,1,0,{1}0,100,100,1,0,0,1,1",
                   StringHash::Calculate("white"), place));
  Lumen::World::Step(.02);
  const auto screen = Lumen::Screen::Capture();
  // The middle is (150, 100) in units of the game. 150 * 1280 / 1680 gives 114 and 100 * 800 /
  // 1050 gives 76, which is taken from 799 because the rows of the picture count from the other
  // end.
  EXPECT_EQ(screen->PixelAt(114, 799 - 76), Lumen::White);  // the middle of 100 units from (100, 50) on
  EXPECT_EQ(screen->PixelAt(10, 10), Lumen::Black);
}

}  // namespace
}  // namespace Veltro
