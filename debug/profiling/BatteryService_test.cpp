#include "debug/profiling/BatteryService.h"

#include "debug/profiling/DataExchange.h"
#include "debug/profiling/SamplingServiceTest.h"

namespace Veltro {
namespace {

using Lumen::BatteryStatus;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

class BatteryServiceTest : public SamplingServiceTest {
 protected:
  BatteryServiceTest() {
    Lumen::Facts::SetBattery(.07f, BatteryStatus::Discharging);
    BatteryService::Initialize();
    BatteryService::EnableOrDisableService();
  }

  void FallTo(float level) {
    Lumen::Facts::SetBattery(level, BatteryStatus::Discharging);
    Frames(1, 1);
  }
};

TEST_F(BatteryServiceTest, SavesEachChangeWhileItIsNearlyEmpty) {
  DataExchange::CurrentGameState = "Lobby";
  Frames(2, 1.5);
  FallTo(.06f);
  EXPECT_THAT(Saved("Battery"), IsEmpty());
  FallTo(.05f);
  FallTo(.04f);
  ASSERT_THAT(Saved("Battery"), SizeIs(2));
  EXPECT_EQ(Saved("Battery")[1],
            "DateTime\tBattery Status\tBattery Level\tSeconds Since Last Log\tSeconds Since Logging Started\t"
            "State\n"
            "2020-1-1 12-00-00.000000\tDischarging\t7\t0\t0\t\n"
            "2020-1-1 12-00-04.000000\tDischarging\t6\t4\t4\tLobby\n"
            "2020-1-1 12-00-05.000000\tDischarging\t5\t1\t5\tLobby\n"
            "2020-1-1 12-00-06.000000\tDischarging\t4\t1\t6\tLobby\n");
  EXPECT_THAT(log, ElementsAre(HasSubstr("File Saved: "), HasSubstr("File Saved: ")));
}

TEST_F(BatteryServiceTest, NoBatteryIsNoEmptyOne) {
  FallTo(-1);
  EXPECT_EQ(BatteryService::BatteryLogs().back().Level, -100);
  EXPECT_THAT(Saved("Battery"), IsEmpty());
}

TEST_F(BatteryServiceTest, EachPercentIsTold) {
  for (int percent = 0; percent <= 100; ++percent) {
    Lumen::Facts::SetBattery(static_cast<float>(percent) / 100, BatteryStatus::Charging);
    EXPECT_EQ(BatteryService::Level(), percent);
  }
}

}  // namespace
}  // namespace Veltro
