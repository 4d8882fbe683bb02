/*
 * Plays rounds of a slot game in a real browser page against sandbox servers and compares what the
 * app shows, what the server has booked and how often each address was called. A test sets the
 * speed and the stops, starts the game, presses, and steps frames until a condition holds. Answers
 * can be held, cut or replaced in between, which separates the moment a round is booked from the
 * moment the page learns of it. Speed has to be set before the game starts, since a running game
 * keeps its own.
 */
#include <gmock/gmock.h>

#include <csignal>
#include <map>

#include "games/engineclient/host/CallbackInterface.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/kit/host/IPavexModel.h"
#include "lumen/sound/AudioSource.h"
#include "lumen/web/TestPage.h"
#include "sandbox/services/world/GameServer.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

constexpr const char* Game = "Copper Canyon";

// A game that runs in a real browser, whose reels turn in real time.
class WebGameTest : public MachineTest {
 protected:
  WebGameTest() {
    // Five stops make a spin, so this is room for eleven: the one that starts the free spins, then
    // ten padded with zeros.
    FreeSpins.resize(5 * 11);
    SetSpeed(20);
  }

  // Of the games that are started from now on.
  void SetSpeed(double speed) {
    sandbox->Backend().Change([=](BackendWorld& world) { world.Keep<GameServerRules>().Speed = speed; });
  }
  void SetStops(const std::vector<std::int64_t>& stops) {
    sandbox->Backend().Change([&](BackendWorld& world) { world.Keep<GameServerRules>().NextStops = stops; });
  }

  // Which wins 250.
  void Spin() {
    SetStops({0, 0, 0, 0, 0});
    PressSpin();
    // The stake leaves the balance first, 100'000 - 100 = 99'900; the win of 250 is added only
    // when the round has been shown.
    Lumen::StepUntil([] { return Shown() != 100'000; });
    EXPECT_EQ(Shown(), 99'900);
  }
  // Up to where it is booked, but the page doesn't know.
  void SpinWithoutAnswer() {
    Play(Game, "100");
    // Holding begins before the press, or the answer could reach the page before the accident.
    sandbox->Network().Hold(Round);
    Spin();
    Lumen::StepUntil([&] { return Booked() != 100'000; });
  }
  // After an accident, when the game starts again.
  void ExpectRoundToBeShown() {
    EXPECT_EQ(Shown(), 100'150);
    // Counted before the game starts again, so that the comparison below proves the old round was
    // replayed and no new one was bought.
    const std::size_t rounds = Calls(Round);
    Play(Game, "100");
    Lumen::StepUntil([&] { return Calls("/gs/seen") == 1; });
    GoHome();
    EXPECT_EQ(Calls(Round), rounds);
    EXPECT_EQ(Shown(), 100'150);
    EXPECT_EQ(Booked(), 100'150);
  }

  // Since the servers were started.
  std::ptrdiff_t Downloads() {
    // The manifest and the packs are counted this way; other engine files, such as scripts, are
    // left out.
    return std::ranges::count_if(sandbox->Network().Requests("/files/engine/*"), [](const auto& request) {
      return request.Target.find("/resources/") != std::string::npos;
    });
  }

  static constexpr const char* Round = "/gs/spin";
  std::vector<std::int64_t> FreeSpins{11, 18, 15, 0, 0};  // and ten more, each of which wins 250
};

TEST_F(WebGameTest, ADayInTheCanyon) {
  Play(Game, "100");
  EXPECT_EQ(Downloads(), 2) << "a manifest and a pack";
  EXPECT_EQ(Shown(), 100'000);
  Picture("Copper Canyon, at rest");
  // With the answer held back, the reels are sure to be still turning when the second picture is
  // taken.
  sandbox->Network().Hold(Round);
  Spin();
  Picture("Copper Canyon, turning");
  sandbox->Network().Release(Round);
  Lumen::StepUntil([] { return Shown() != 99'900; });
  EXPECT_EQ(Shown(), 100'150);
  Picture("Copper Canyon, winning");
  Lumen::StepUntil([&] { return Calls("/gs/seen") == 1; });
  GoHome();
  EXPECT_EQ(Booked(), 100'150);
  EXPECT_EQ(Calls(Round), 1);
  EXPECT_EQ(Calls("/api/process_spin"), 0);

  Play(Game, "100");
  // Still the two from the first start: opening the game again in the same session fetches nothing
  // new.
  EXPECT_EQ(Downloads(), 2);
  StartAgain();
  EXPECT_EQ(Shown(), 100'150);
  Play(Game, "100");
  // The count began anew with the restart, so zero means that the resources outlived the session
  // in the browser's storage.
  EXPECT_EQ(Downloads(), 0);
}

// At the second speed the reels alone would take minutes.
TEST_F(WebGameTest, APressHurriesWhateverIsShown) {
  SpeakFrench();
  StartAgain();  // games learn of it in the next session
  std::vector<std::string> told;
  const auto note = [&](auto& event, const char* name) {
    // The name is copied because it is a parameter that ends with this call, while the list lives
    // as long as the test body.
    event.Add([&told, name](const auto&...) { told.emplace_back(name); });
  };
  const auto host = Get<IPavexModel>();
  note(host->PlayStarted, "play");
  note(host->RoundEnded, "booked");
  note(host->FeatureStarted, "free spins");
  note(host->FeatureEnded, "no more free spins");
  note(host->PlayEnded, "seen");

  // At 20 the round runs to its end untouched; at .01 it gets there only because the loop below
  // taps at each step. Both must report the same events in the same order.
  for (const double speed : {20., .01}) {
    SetSpeed(speed);
    Play(Game, "100");
    SetStops(FreeSpins);
    told.clear();
    PressSpin();
    Lumen::StepUntil([&] {
      if (speed < 1) {
        finger.Down({640, 330});
        finger.Up();
      }
      return !told.empty() && told.back() == "seen";
    });
    EXPECT_THAT(told, testing::ElementsAre("play", "booked", "free spins", "no more free spins", "seen"));
    Picture(Format("Copper Canyon in French, speed {0}", speed));
    GoHome();
  }
  // Each round wins 2'520, of which the ten free spins bring 10 * 250 = 2'500, and costs 100. Two
  // rounds end at 104'840.
  EXPECT_EQ(Shown(), 100'000 + 2 * (2'520 - 100));
}

TEST_F(WebGameTest, ThreePressesShowTheSumHoweverLateTheAnswerComes) {
  SetSpeed(.01);
  Play(Game, "100");
  SetStops({0, 0, 0, 0, 0});
  sandbox->Network().Hold(Round);
  // The first press buys the round and the other two only hurry it, although no answer is there
  // yet; the single call counted at the end proves it.
  for (int press = 0; press < 3; ++press) PressSpin();
  Lumen::StepUntil([&] { return Booked() != 100'000; });
  sandbox->Network().Release(Round);
  Lumen::StepUntil([&] { return Calls("/gs/seen") == 1; });
  EXPECT_EQ(Calls(Round), 1);
}

TEST_F(WebGameTest, ARoundCanBeFollowedWithTheEyesClosed) {
  std::map<std::string, std::string> names;  // of sounds, by what objects that play them are called
  for (const char* name : {"music", "click", "reels", "stop", "stopHigh", "count", "counted", "freeSpins"}) {
    // The page's sound objects carry the hash as text, so this map leads from the hash back to a
    // readable name.
    names[ToText(StringHash::Calculate(name))] = name;
  }
  SetSpeed(1);
  Play(Game, "100");
  SetStops(FreeSpins);
  PressSpin();
  std::map<std::int64_t, std::string> heard;  // in the order in which the page has begun them
  const auto wasHeard = [&](const char* name) {
    return std::ranges::any_of(heard, [=](const auto& sound) { return sound.second == name; });
  };
  const auto listen = [&] {
    for (const auto& source : Lumen::AudioSource::AllRunning()) {
      const std::string object = source->Owner().Name();
      const auto parts = Split(object, '_');
      if (parts.size() == 3 && source->Clip) {
        // Keyed by the sound's number, one that runs over many steps is entered once. An unknown
        // hash yields an empty name, which the comparison of the order would reveal.
        heard[ParseInteger(parts[1]).value()] = names[std::string(parts[2])];
      }
    }
  };
  Lumen::StepUntil([&] {
    listen();
    return wasHeard("freeSpins") && wasHeard("count");
  });
  std::vector<std::string> order;
  for (const auto& [number, name] : heard) {
    // Only the first start of each sound matters. Counting is left out because its place in the
    // order is not fixed; the loop above has already made sure it was heard.
    if (name != "count" && std::ranges::count(order, name) == 0) order.push_back(name);
  }
  EXPECT_THAT(order,
              testing::ElementsAre("music", "click", "reels", "stop", "stopHigh", "counted", "freeSpins"));

  // Forgets the click of the first press, which would otherwise end the next wait at once.
  heard.clear();
  PressSpin();  // which hurries the free spins
  Lumen::StepUntil([&] {
    listen();
    return wasHeard("click");
  });
}

TEST_F(WebGameTest, ALostAnswerIsAskedForAgain) {
  std::vector<std::string> told;
  Get<IPavexModel>()->ConnectionDropped.Add([&](const auto&) { told.emplace_back("dropped"); });
  Get<IPavexModel>()->ConnectionRecovered.Add([&](const auto&) { told.emplace_back("recovered"); });
  Play(Game, "100");
  sandbox->Network().CutNext(Round, 10);
  Spin();
  GoHome();
  EXPECT_THAT(told, testing::ElementsAre("dropped", "recovered"));
  // Two calls but one stake and one win: asking again returns the booked round instead of playing
  // another.
  EXPECT_EQ(Calls(Round), 2);
  EXPECT_EQ(Shown(), 100'150);
  EXPECT_EQ(Booked(), 100'150);
}

TEST_F(WebGameTest, ALostScriptIsAskedForAgain) {
  Play(Game, "100");
  std::string script;
  for (const auto& request : sandbox->Network().Requests("/files/engine/*")) {
    if (request.Path().ends_with("/reels.js")) script = request.Path();
  }
  GoHome();
  // Without this the second start could take the script from the browser's storage and never meet
  // the 503.
  Lumen::WebPage::ClearData();
  sandbox->Network().AnswerNext(script, {.Status = 503});
  Play(Game, "100");
  // The first start, the refused request and its repetition.
  EXPECT_EQ(Calls(script), 3);
}

TEST_F(WebGameTest, AnAnswerWithoutARoundEndsTheGame) {
  SetSpeed(.01);
  Play(Game, "100");
  bool isThere = false;
  Get<IPavexModel>()->ConnectionRecovered.Add([&](const auto&) { isThere = true; });
  for (int answer = 0; answer < 2; ++answer) sandbox->Network().AnswerNext(Round, {200, "{}"});
  sandbox->Network().CutNext(Round, 1);
  PressSpin();
  // The second press must wait for the recovery; at this speed the reels would otherwise turn for
  // minutes.
  Lumen::StepUntil([&] { return isThere; });
  PressSpin();  // so that the reels stop
  RestartByError();
  EXPECT_EQ(Shown(), 100'000);
}

TEST_F(WebGameTest, AServerThatNeverAnswersEndsTheGame) {
  Play(Game, "100");
  // Unlike a single prepared answer, this one holds for each further request, so repeating can't
  // help.
  sandbox->Network().Serve(Round, [](const ServerRequest&) { return ServerAnswer{503}; });
  // Each frame of the page is a quarter of a second.
  CallbackInterface::Instance()->QueueOutboundCommand(
      "((next, now) => { requestAnimationFrame = draw => next(() => draw(now += 250)) })"
      "(requestAnimationFrame, performance.now())");
  // Four frames now count as a second for whatever the page times by its frames, which shortens
  // the wait until it gives up.
  PressSpin();
  RestartByError();
  EXPECT_EQ(Shown(), 100'000);
}

TEST_F(WebGameTest, ARoundOutlivesItsPage) {
  SpinWithoutAnswer();
  // A killed browser can't save or report anything, so the round can come back only from the
  // server.
  kill(Lumen::FindBrowser(), SIGKILL);
  RestartByError();
  sandbox->Network().Release(Round);
  ExpectRoundToBeShown();
}

TEST_F(WebGameTest, ARoundOutlivesTheApp) {
  SpinWithoutAnswer();
  StartAgain();
  ExpectRoundToBeShown();
}

}  // namespace
}  // namespace Veltro
