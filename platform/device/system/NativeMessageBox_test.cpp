#include "platform/device/system/NativeMessageBox.h"

#include <gtest/gtest.h>

#include "core/threads/Scheduler.h"
#include "lumen/device/App.h"
#include "lumen/device/Java.h"
#include "lumen/device/TestFolders.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/TestPanel.h"

namespace Veltro {
namespace {

TEST(NativeMessageBoxTest, EachPressSettlesItsOwnBoxOnTheMainThread) {
  TestClock clock;
  const Lumen::TestFolders folders;
  Lumen::Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
  NativeMessageBox boxes(Scheduler::Instance());
  std::string pressed;
  for (const char* name : {"one", "two", "three"}) {
    boxes.ShowMessageBox("", "Please read", name)->Then([&pressed, name] {
      EXPECT_TRUE(Lumen::World::OnMainThread());
      pressed += name;
    });
  }
  PressOnPanel(clock, "two");
  EXPECT_EQ(pressed, "two");
  PressOnPanel(clock, "one");
  PressOnPanel(clock, "three");
  EXPECT_EQ(pressed, "twoonethree");
}

TEST(NativeMessageBoxTest, SystemsWithoutBoxesGoOnAtOnce) {
  Lumen::App::SetPlatform(Lumen::RuntimePlatform::IPhone);
  const auto pressed = NativeMessageBox(Scheduler::Instance()).ShowMessageBox("", "Please read", "Ok");
  EXPECT_EQ(pressed->State(), PromiseState::Fulfilled);
}

}  // namespace
}  // namespace Veltro
