/*
 * Drives the fake engine by method names, as the lobby does, and compares the events that come
 * before each answer. The fixture's callback writes them into a shared list, which Call empties
 * after every call, so each check sees one call's events. The last test is about PavexTesting,
 * which asks its questions through PavexNative and a platform with answers set by the test.
 */
#include "games/kit/native/FakePavexPlatform.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "games/kit/native/PavexNative.h"
#include "games/kit/native/PavexTesting.h"
#include "games/kit/native/TestPlatform.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class FakePavexPlatformTest : public testing::Test {
 protected:
  FakePavexPlatformTest() {
    // The list outlives the fixture, so what an earlier test left must go.
    told.clear();
    platform.LumenSetEventCallbackFunction(
        [](const char* name, const char* values) { told.push_back(std::string(name) + " " + values); });
  }

  // What it tells before it answers.
  std::vector<std::string> Call(const std::string& method, const std::string& parameters = "") {
    // The answer is the same for known and unknown methods.
    EXPECT_EQ(platform.LumenHandleCall(method, parameters), R"({"r": true})");
    return std::exchange(told, {});
  }

  // Static, because the callback captures nothing and can't reach a member of the fixture.
  static inline std::vector<std::string> told;
  FakePavexPlatform platform;
};

// betIndex is left out and so is 0, which picks the only bet, 10.
TEST_F(FakePavexPlatformTest, EachRoundIsLostAtOnce) {
  EXPECT_THAT(Call("createGame", R"({"sessionId": "S", "initialRoundToken": 7, "bets": [10]})"),
              ElementsAre(R"(loaded {"success": true})"));
  EXPECT_THAT(
      Call("spin"),
      ElementsAre(
          R"(roundStarted {"pavex_session_id":"S","signature":"","token":7,"wager":10,"wager_per_level":[]})",
          R"(roundEnded {"pavex_session_id":"S","signature":"","token":7,"wager":10,"win":0})",
          "roundPresented "));
  // The token went up by one with the first round.
  EXPECT_THAT(Call("spin")[1], testing::HasSubstr(R"("token":8)"));
}

// Starts at level 1 with limits 1 and 2. The second step up stays at 2, and levels 0 and 3 are not
// reached. The last spin wagers 30, the bet at level 2.
TEST_F(FakePavexPlatformTest, BetsStayWithinTheirLimits) {
  Call("createGame", R"({"bets": [10, 20, 30, 40], "betIndex": 1, "minBetLevel": 1, "maxBetLevel": 2})");
  for (const auto& [method, level] : {std::pair("decrementBet", "1"),
                                      {"incrementBet", "2"},
                                      {"incrementBet", "2"},
                                      {"decrementBet", "1"},
                                      {"maxBet", "2"}}) {
    EXPECT_THAT(Call(method), ElementsAre(Format(R"(stakeChanged {"value": {0}})", level))) << method;
  }
  EXPECT_THAT(Call("spin")[0], testing::HasSubstr(R"("wager":30)"));
}

TEST_F(FakePavexPlatformTest, WithoutABetNothingHappens) {
  // No game at all, a level beyond the only bet, and a game without bets. The "loaded" of
  // createGame is taken out by its own Call and doesn't disturb the checks.
  for (const char* game : {"", R"({"bets": [10], "betIndex": 1})", "{}"}) {
    if (*game) Call("createGame", game);
    for (const char* method : {"spin", "incrementBet", "decrementBet", "maxBet", "setPaused", "dance", ""}) {
      EXPECT_THAT(Call(method), IsEmpty()) << game << method;
    }
  }
}

TEST(PavexTestingTest, AsksThroughTheChannelOfTheGame) {
  EXPECT_THROW(PavexTesting(nullptr), ArgumentException);
  const auto platform = MakeRef<TestPlatform>();
  PavexTesting testing(MakeRef<PavexNative>(platform, MakeRef<FakePavexRenderer>(), nullptr));
  platform->Answer = R"({"r": "2.1"})";
  EXPECT_EQ(testing.PavexVersion(), "2.1");
  // Known without asking: no such call is in the list below.
  EXPECT_EQ(testing.GetDevicePlatform(), "android");
  // The answer is still the text "2.1", which is no number, so the index is 0.
  EXPECT_EQ(testing.GetBetIndex(), 0);
  platform->Answer = R"({"r": 3})";
  EXPECT_EQ(testing.GetBetIndex(), 3);
  testing.SetRandomNumbers("[1,2,3]", true);
  testing.SetSeed(.5, 1, -2);
  // The flag goes before the numbers, the other way round than in the method's arguments.
  EXPECT_THAT(platform->Calls, ElementsAre("pavexVersion ", "getBetIndex ", "getBetIndex ",
                                           "setRandomNumbers [true,[1,2,3]]", "seed [0.5,1,-2]"));
  // Not JSON, so reading the answer throws.
  platform->Answer = "none";
  EXPECT_THROW(testing.GetSystemInfo(), JsonException);
}

}  // namespace
}  // namespace Veltro
