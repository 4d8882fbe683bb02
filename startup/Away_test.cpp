/*
 * Leaves the app for ten minutes while a gift is on the screen, then checks that the gift comes
 * back and is paid once.
 */
#include <gtest/gtest.h>

#include "startup/MachineTest.h"

namespace Veltro {
namespace {

// A new player whom the house's campaigns greet.
class GreetedAwayTest : public OwnTime, public MachineTest {
 protected:
  GreetedAwayTest() {
    // The rules change before the new start, so the app's session begins with campaigns on.
    sandbox->Backend().Change([](BackendWorld& world) { world.Keep<CampaignRules>().AreOff = false; });
    StartAgain();
  }

  template <class Condition>
  void Await(Condition holds) {
    Lumen::StepInTime(clock, holds);
  }
};

TEST_F(GreetedAwayTest, AGiftOnTheScreenIsThereAgainAfterTenMinutesAndPaysOnce) {
  constexpr const char* gift = "Popup/Popup_LiveOpsDisplay";
  const auto isInLobby = [&] { return IsInLobby() && !Find(gift); };
  Await([&] { return Find(gift) && Calls("/api/crm_action") > 0; });
  WatchStates();
  Lumen::App::SetPaused(true);
  clock.Advance(TimeSpan::FromMinutes(10));
  Lumen::App::SetPaused(false);
  Await([&] { return std::ranges::count(entered, "Lobby") > 0 && Find(gift); });

  Press(gift, "Face");
  // 100'000 at the start and 2'500 for the gift.
  Await([&] { return isInLobby() && Shown() == 102'500; });
  // The wait gives a second payment time to show.
  const auto since = clock.Steady();
  Await([&] { return clock.Steady() - since > TimeSpan::FromSeconds(20); });  // others have their turn
  EXPECT_TRUE(isInLobby());
  EXPECT_EQ(Shown(), 102'500);
  EXPECT_EQ(Booked(), 102'500);
}

}  // namespace
}  // namespace Veltro
