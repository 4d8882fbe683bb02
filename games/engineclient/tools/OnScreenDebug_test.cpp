#include "games/engineclient/tools/OnScreenDebug.h"

#include <gmock/gmock.h>

#include "lumen/device/Screen.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

using testing::Contains;
using Params = OnScreenDebug::DisplayParams;

struct OnScreenDebugTest : testing::Test {
  OnScreenDebugTest() { Lumen::Screen::Open(1280, 720, false); }

  const Lumen::Handle<OnScreenDebug> Window = Lumen::Object::Make("Window")->Add<OnScreenDebug>();
};

TEST_F(OnScreenDebugTest, WritesValuesByTheirKind) {
  struct Case {
    float Value;
    Params How;
    std::string Expected;
  };
  const Case cases[] = {
      {1234.5f, {.display_average = true}, "x - 1,234.50 avg 1,234.50 max 1,234.50"},
      {1500, {.display_average = true, .report_in_seconds = true}, "x - 1.50s avg 1.50s max 1.50s"},
      {80, {.report_in_seconds = true}, "x - 0.08s"},
      {7, {.unit = "mb"}, "x - 7mb"},
      {.126f, {.unit = "mb"}, "x - 0.13mb"},
      {-.5f, {.display_average = true}, "x - -0.50 avg -0.50 max -0.50"},
  };
  for (const auto& [value, how, expected] : cases) {
    Lumen::TestLog log;
    EXPECT_EQ(Window->ReportDebugValue("x", value, how).ToString(), expected);
    EXPECT_THAT(log, Contains("Profile: " + expected));
    Window->Clear();
  }
}

TEST_F(OnScreenDebugTest, KeepsAverageAndLargest) {
  Window->ReportDebugValue("mostly", 10);
  EXPECT_FLOAT_EQ(Window->ReportDebugValue("mostly", 20).avg, 10.1f);
  Window->ReportDebugValue("truly", 20, {.persist = true, .true_average = true});
  const auto& truly = Window->ReportDebugValue("truly", 10, {.true_average = true});
  EXPECT_EQ(truly.avg, 15);
  EXPECT_EQ(truly.max, 20);
  Window->IncrementDebugValue("truly", 3);
  EXPECT_EQ(truly.count, 2);
  Window->Clear();
  EXPECT_EQ(Window->GetDebugValue("truly"), 13);
  EXPECT_EQ(Window->GetDebugValue("mostly"), 0);
}

TEST_F(OnScreenDebugTest, AFrameWithoutLengthHasNoRate) {
  Lumen::World::Step(.04);
  Lumen::World::Step(0);
  EXPECT_EQ(Window->GetDebugValue("fps"), 25);
}

}  // namespace
}  // namespace Veltro
