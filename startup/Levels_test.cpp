/*
 * Plays rounds that lift the account a level and checks that the coins for it are booked and
 * shown, even when the answer to the collecting call is held back, the player has gone home or the
 * app has started again. SpinUpTo puts the account just below a level and wins one round; Hold and
 * Release then decide when the payment's answer arrives.
 */
#include "sandbox/services/world/Levels.h"

#include <gtest/gtest.h>

#include "app/economy/ILevelUpModel.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

class LevelsTest : public MachineTest {
 protected:
  void SpinUpTo(std::int64_t level, std::int64_t balance) {
    sandbox->Backend().Change([&](BackendWorld& world) {
      // 500 short of the level, as much as the bet that both callers play with.
      world.Accounts[0].Keep<LevelsCorner>().Xp = LevelsCorner::BeginOf(level) - 500;
    });
    SetNextNumbers("[0,0,0]");
    PressSpin();
    Lumen::StepUntil([&] { return Shown() == balance && Get<IApplicationModel>()->UIEnabled().Value(); });
  }
};

TEST_F(LevelsTest, TwoLevelsInTwoQuickRoundsAreBothPaid) {
  Play("Harbour Lights", "500");
  sandbox->Network().Hold("/api/bonuses/collect");
  SpinUpTo(2, 101'100);
  Lumen::StepUntil([&] { return Booked() == 102'100; });
  SpinUpTo(3, 103'200);  // the first level is paid, but its answer hasn't come
  sandbox->Network().Release("/api/bonuses/collect");
  // 103,200 plus 1,500 for level 3; the 1,000 for level 2 was already in the balance after the
  // second round.
  Lumen::StepUntil([] { return Shown() == 104'700; });
  EXPECT_EQ(Booked(), 104'700);
}

TEST_F(LevelsTest, ALevelWhoseCoinsComeInTheLobbyIsOver) {
  Play("Harbour Lights", "500");
  sandbox->Network().Hold("/api/bonuses/collect");
  SpinUpTo(2, 101'100);
  GoHome();
  sandbox->Network().Release("/api/bonuses/collect");
  Lumen::StepUntil([] { return !Get<ILevelUpModel>()->IsPending(); });  // or the next one tells it again
  EXPECT_EQ(Shown(), 102'100);
}

TEST_F(LevelsTest, ALevelThatWasntCollectedBeforeTheEndIsPaidAtTheNextStart) {
  // Grants the bonus straight in the backend, so no round has to be played.
  const auto reach = [this] {
    sandbox->Backend().Change(
        [](BackendWorld& world) { GrantBonus(world, world.Accounts[0], LevelUpBonusType, 1'000); });
  };
  reach();
  StartAgain();
  Lumen::StepUntil([] { return Shown() == 101'000; });
  reach();
  Get<IApplicationModel>()->RestartApplication();
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 102'000; });
  EXPECT_EQ(Booked(), 102'000);
}

}  // namespace
}  // namespace Veltro
