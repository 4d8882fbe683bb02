#include "app/ingame/jackpots/GameUpdateService.h"

#include "app/ingame/jackpots/TestJackpots.h"
#include "backend/api/RequestRecords.h"

namespace Veltro {
namespace {

class GameUpdateServiceTest : public JackpotsTest {
 protected:
  void StartSession() {
    JackpotsTest::StartSession({JackpotFor("wap", 1, 1, 9, {"a"}), JackpotFor("sap", 2, 1, 9, {"a"})},
                               {shared, own});
  }
  void Wait(double seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  }
  std::optional<std::int32_t> LastGame() const {
    return ebrix->Calls.back().Argument<Ref<GameUpdateRequest>>()->GameId;
  }

  const Ref<IGameConfiguration> shared = GameWith(12, {1, 2}), own = GameWith(13, {2});
};

TEST_F(GameUpdateServiceTest, TheTimeBetweenRequestsCountsFromTheAnswer) {
  updates->StartJackpotUpdate(nullptr, true);
  EXPECT_EQ(ebrix->Calls.size(), 0);  // the backend hasn't told how often
  StartSession();
  updates->StartJackpotUpdate(nullptr, false);
  // One second short of the interval of 30, so the scheduled request isn't sent. The start below
  // replaces that wait and asks at once.
  Wait(29);
  EXPECT_EQ(ebrix->Calls.size(), 0);
  updates->StartJackpotUpdate(shared, true);
  ASSERT_EQ(ebrix->Calls.size(), 1);
  EXPECT_EQ(LastGame(), 12);
  // However long the answer takes, no second request goes out before it.
  Wait(100);
  EXPECT_EQ(ebrix->Calls.size(), 1);
  ebrix->Refuse("busy");
  // The refusal counts as an answer: 29 seconds later nothing has happened, and the thirtieth
  // brings the second call.
  Wait(29);
  EXPECT_EQ(ebrix->Calls.size(), 1);
  Wait(1);
  EXPECT_EQ(ebrix->Calls.size(), 2);
}

TEST_F(GameUpdateServiceTest, AGameThatNobodySharesIsPlayedWithoutRequests) {
  StartSession();
  updates->StartJackpotUpdate(own, true);
  Wait(100);
  EXPECT_EQ(ebrix->Calls.size(), 0);
  Answer(13, {});  // counts, since that game is played
  EXPECT_FALSE(jackpots->TryGetJackpotGame(*own));
}

TEST_F(GameUpdateServiceTest, AStopEndsWhatIsUnderWay) {
  StartSession();
  updates->StartJackpotUpdate(shared, true);
  updates->StopJackpotUpdate();
  EXPECT_TRUE(ebrix->Calls[0].Outcome->Aborted());
  // Here the stop meets a wait instead of a request, and the count stays at one.
  updates->StartJackpotUpdate(nullptr, false);
  updates->StopJackpotUpdate();
  Wait(100);
  EXPECT_EQ(ebrix->Calls.size(), 1);

  updates->StartJackpotUpdate(nullptr, false);
  // Dropping the service during a wait must end the loop as well.
  updates = nullptr;
  Wait(100);
  EXPECT_EQ(ebrix->Calls.size(), 1);
}

}  // namespace
}  // namespace Veltro
