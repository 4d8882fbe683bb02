#include "sandbox/device/Notifications.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "base/Clock.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/device/AndroidHost.h"

namespace Veltro {

// What the app hears.
struct NotificationsListener : Lumen::Component {
  std::vector<std::string> Opened;
  void didReceiveLocalNotification(const std::string& notification) { Opened.push_back(notification); }
};
DESCRIBE(NotificationsListener, (Lumen::Component), (didReceiveLocalNotification))

namespace {

using Lumen::Java;

TEST(NotificationsTest, TheDesktopShowsWhatIsDueInTheBackground) {
  TestClock clock;
  const Lumen::TestFolders folders;
  Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
  const auto listener = Lumen::Object::Make("NotificationsBridge")->Add<NotificationsListener>();
  const auto desktop = folders.Root() / "desktop";
  const auto shown = folders.Root() / "shown";
  Lumen::Files::Write(desktop, "#!/bin/sh\nprintf '%s|' \"$@\" >> " + shown.native() + "\necho default\n");
  permissions(desktop, std::filesystem::perms::owner_all);
  NotificationsPlugin::SetProgram(desktop);

  const auto schedule = [](int seconds, const char* title, int id) {
    Java::CallStatic("com.kelvane.android.NotificationsApi", "scheduleLocalNotification", seconds, "Channel",
                     title, "<b>$(id)</b> & more", id, "", Java::NewMap(TextMap{{"ref", "r"}}), true);
  };
  schedule(10, "Seen by nobody", 0);
  schedule(20, "Cancelled", 2);
  schedule(20, "-Spin", 1);
  clock.Advance(TimeSpan::FromSeconds(10));
  Lumen::World::Step(0.02);
  Lumen::App::SetPaused(true);
  clock.Advance(TimeSpan::FromSeconds(9));
  Lumen::World::Step(0.02);
  EXPECT_FALSE(exists(shown));
  Java::CallStatic("com.kelvane.android.NotificationsApi", "cancelLocalNotification", 2);

  clock.Advance(TimeSpan::FromSeconds(1));
  Lumen::StepUntil([&] { return !listener->Opened.empty(); });
  EXPECT_FALSE(Lumen::App::InBackground());
  EXPECT_EQ(Lumen::Files::Read(shown),
            "--app-name=Veltro|--action=default=Open|--|-Spin|"
            "&lt;b&gt;$(id)&lt;/b&gt; &amp; more|");
  EXPECT_THAT(listener->Opened,
              testing::ElementsAre(R"({"id":1,"title":"-Spin","text":"<b>$(id)</b> & more",)"
                                   R"("notification_profile":"","user_data":{"ref":"r"}})"));
}

}  // namespace
}  // namespace Veltro
