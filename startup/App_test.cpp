#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/ProcessState.h"
#include "core/promises/Promise.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "framework/app/IApplicationModel.h"
#include "framework/mvp/IModelLocator.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/Java.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/TestFrames.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/TestFinger.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"
#include "sandbox/device/AndroidHost.h"
#include "startup/Sandbox.h"

namespace Veltro {
namespace {

using testing::HasSubstr;

// The app with its real content and the sandbox, from the first scene on.
class AppTest : public testing::Test {
 protected:
  AppTest() {
    Lumen::App::Folders paths = Lumen::App::Paths();
    paths.Packaged = packaged;
    Start(paths);
  }
  ~AppTest() override { Lumen::Screen::Close(); }

  void Start(const Lumen::App::Folders& paths) {
    Lumen::App::SetPaths(paths);
    Lumen::Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
    Lumen::Screen::Open(1280, 720, false);
    sandbox.emplace(ApplicationConfigurationStorage::Instance());
    Lumen::World::Load(0);
    Lumen::StepUntil([] { return Lumen::World::FindRoot("Canvas") && Find("Screen/View_Lobby"); });
  }

  static void Wait(double seconds) {
    for (; seconds > 0; seconds -= 0.1) Lumen::World::Step(0.1);
  }

  // On a layer of the canvas.
  static Lumen::Handle<Lumen::Object> Find(const std::string& path) {
    return Lumen::World::FindRoot("Canvas")->Find(path);
  }

  // Whether what lies below a layer is dimmed.
  static bool IsDimmedBelow(const std::string& layer) {
    return Find(layer + "Shade")->Get<Lumen::Image>()->Enabled();
  }

  const std::filesystem::path packaged = Lumen::App::Paths().Packaged;  // those of this build
  const Lumen::TestFolders folders;
  std::optional<Sandbox> sandbox;
  Lumen::TestLog log;
  Lumen::TestFinger finger;
};

TEST_F(AppTest, ThePlayerReachesTheLobbyAndLeavesIt) {
  EXPECT_TRUE(Find("Screen/View_Lobby"));
  EXPECT_FALSE(Find("Screen/View_ApplicationPreloader"));

  const auto pressBack = [] {
    Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Key, .Key = Lumen::Key::Escape});
    Lumen::World::Step(0.02);
  };
  pressBack();
  EXPECT_EQ(Find("Popup/Popup_ExitApplication/Message")->Get<Lumen::Label>()->Text(), "Leave the game?");
  finger.Tap(Find("Popup/Popup_ExitApplication/NoButton"));
  EXPECT_FALSE(Find("Popup/Popup_ExitApplication"));
  pressBack();
  EXPECT_TRUE(Find("Popup/Popup_ExitApplication"));
  pressBack();
  EXPECT_FALSE(Find("Popup/Popup_ExitApplication"));

  finger.Tap(Find("Screen/View_Lobby/Leave"));
  EXPECT_TRUE(IsDimmedBelow("Popup"));
  finger.Tap(Find("Popup/Popup_ExitApplication/YesButton"));
  Wait(1.1);
  Lumen::World::Run();  // returns, since the app has quit
  EXPECT_EQ(Lumen::App::ExitCode(), 0);
}

TEST_F(AppTest, TheBackKeyAsksWhetherToLeaveAndThenStays) {
  const auto pressBack = [] {
    Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Key, .Key = Lumen::Key::Escape});
    Lumen::World::Step(0.02);
    Wait(0.2);
  };
  pressBack();
  EXPECT_TRUE(Find("Popup/Popup_ExitApplication"));
  pressBack();
  EXPECT_FALSE(Find("Popup/Popup_ExitApplication"));
  pressBack();
  EXPECT_TRUE(Find("Popup/Popup_ExitApplication"));
}

TEST_F(AppTest, ManyFailuresGiveOnePopupThatAsksForARestart) {
  int restarts = 0;
  Lumen::World::Find<IModelLocator>()->Get<IApplicationModel>()->RestartRequired.Add([&] { ++restarts; });
  for (int i = 0; i < 10; ++i) {
    const auto promise = MakeRef<Promise<>>();
    promise->Then([] { throw Exception("The reels are stuck"); });
    promise->Dispatch();
  }
  EXPECT_THAT(log, testing::Contains(HasSubstr("The reels are stuck")));
  ASSERT_EQ(Find("Errors")->ChildCount(), 1);
  const auto popup = Find("Errors")->ChildAt(0);
  EXPECT_EQ(popup->Find("TitleText")->Get<Lumen::Label>()->Text(), "Something went wrong");
  EXPECT_TRUE(IsDimmedBelow("Errors"));

  finger.Tap(popup->Find("ButtonArea/Button"));
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
  EXPECT_FALSE(IsDimmedBelow("Errors"));
  EXPECT_EQ(restarts, 1);
}

// The disk is full before the app starts.
struct FullDisk {
  FullDisk() { Lumen::TestFolders::FillDisk(); }
  TestClock clock;
};
class FullDiskTest : public FullDisk, public AppTest {};

TEST_F(FullDiskTest, TheAppStartsAndStoresItsPlayerOnceThereIsRoom) {
  const auto token = [] {
    return *ApplicationConfigurationStorage::Instance().VeltroContext()->App()->ApiToken();
  };
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
  const std::string first = token();

  Lumen::TestFolders::FreeDisk();
  const Lumen::App::Folders paths = Lumen::App::Paths();
  const auto preferences = paths.Persistent / "preferences.json";
  Lumen::PassUntil(clock, [&] {
    return exists(paths.Persistent / "sandbox-players.json") && exists(preferences) &&
           Lumen::Files::Read(preferences).find("Veltro-PlatformData") != std::string::npos;
  });
  sandbox.reset();
  ResetForTests();
  Start(paths);
  EXPECT_EQ(token(), first);
}

}  // namespace
}  // namespace Veltro
