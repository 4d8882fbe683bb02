#include <gmock/gmock.h>

#include "sandbox/device/AndroidClass.h"
#include "sandbox/device/Attribution.h"
#include "sandbox/device/ServiceLog.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

class BrokenServicesTest : public MachineTest, public testing::WithParamInterface<AndroidClass::Outage> {};

TEST_P(BrokenServicesTest, KeepNobodyFromPlaying) {
  const std::vector<std::string> services{"NewRelic", "Notifications"};  // as the ServiceLog calls them
  StartAgain([&] {
    for (const auto& service : services) AndroidClass::Break(service, GetParam());
    GetParam() == AndroidClass::Outage::Throws ? Attribution::Break() : Attribution::Hold();
  });
  Play("Harbour Lights", "100");
  SetNextNumbers("[0,0,0]");
  PressSpin();
  Lumen::StepUntil([] { return Shown() == 100'220; });
  GoHome();
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
  for (const auto& service : services)
    EXPECT_THAT(ServiceLog::Lines(service), testing::Not(testing::IsEmpty()));
}

INSTANTIATE_TEST_SUITE_P(Outages, BrokenServicesTest,
                         testing::Values(AndroidClass::Outage::Throws, AndroidClass::Outage::Silent));

}  // namespace
}  // namespace Veltro
