/*
 * Runs the whole app against the sandbox and checks how it starts, quits, restarts after errors or
 * a long absence, and copes with a lost connection or a full disk. AppTest's constructor starts
 * the app, so whatever must hold before that, such as a test's own clock, comes from a base class
 * named ahead of it. Restarts are followed through the names of the states entered since
 * WatchStates, which has to be called before the restart begins.
 */
#include "startup/AppTest.h"

#include <gmock/gmock.h>

#include "bridges/realtime/IFayeModel.h"
#include "core/log/Log.h"
#include "core/promises/Promise.h"
#include "framework/app/IApplicationModel.h"
#include "framework/mvp/IModelLocator.h"
#include "lumen/device/Files.h"
#include "lumen/ui/Label.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::HasSubstr;
using testing::IsEmpty;

// The states that a restart passes through, in this order. Tests wait for as many entries and then
// compare the names.
constexpr const char* Restart[] = {"ApplicationPreloader", "ConsentCheck",    "NoticesCheck", "AccountCheck",
                                   "LobbyPreloader",       "CategoryChanger", "Lobby"};

TEST_F(AppTest, ThePlayerReachesTheLobbyAndLeavesIt) {
  EXPECT_TRUE(Find("Screen/View_Lobby"));
  EXPECT_FALSE(Find("Screen/View_ApplicationPreloader"));

  PressBack();
  EXPECT_EQ(Find("Popup/Popup_ExitApplication/Panel/Message")->Get<Lumen::Label>()->Text(),
            "Leave the game?");
  // The question can be closed by its No button or by a second press of the back key, and it must
  // open again after either.
  finger.Tap(Find("Popup/Popup_ExitApplication/Panel/Buttons/NoButton"));
  EXPECT_FALSE(Find("Popup/Popup_ExitApplication"));
  PressBack();
  EXPECT_TRUE(Find("Popup/Popup_ExitApplication"));
  PressBack();
  EXPECT_FALSE(Find("Popup/Popup_ExitApplication"));

  PressBack();
  EXPECT_TRUE(IsDimmedBelow("Popup"));
  finger.Tap(Find("Popup/Popup_ExitApplication/Panel/Buttons/YesButton"));
  Wait(1.1);
  Lumen::World::Run();  // returns, since the app has quit
  EXPECT_EQ(Lumen::App::ExitCode(), 0);
}

TEST_F(AppTest, TheBackKeyAsksWhetherToLeaveAndThenStays) {
  const auto pressBack = [] {
    PressBack();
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
    // The exception is thrown inside a promise's handler, where no caller catches it. The app has
    // to log it and show the popup itself.
    promise->Then([] { throw Exception("The reels are stuck"); });
    promise->Dispatch();
  }
  EXPECT_THAT(log, testing::Contains(HasSubstr("The reels are stuck")));
  ASSERT_EQ(Find("Errors")->ChildCount(), 1);
  const auto popup = Find("Errors")->ChildAt(0);
  EXPECT_EQ(popup->Find("Panel/TitleText")->Get<Lumen::Label>()->Text(), "Something went wrong");
  EXPECT_TRUE(IsDimmedBelow("Errors"));

  finger.Tap(popup->Find("Panel/ButtonArea/Button"));
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
  EXPECT_FALSE(IsDimmedBelow("Errors"));
  // Ten failures lead to one popup, and the restart is asked for once, by its button.
  EXPECT_EQ(restarts, 1);
}

TEST_F(AppTest, ThePlayerSeesThatTheConnectionIsLostAndARestartWaitsForIt) {
  WatchStates();
  sandbox->BreakOff();
  Lumen::StepUntil([] { return Find("Network")->ChildCount() == 1; });
  const auto strip = Find("Network")->ChildAt(0);
  EXPECT_EQ(strip->Find("Animator/MessageText")->Get<Lumen::Label>()->Text(),
            "Connection lost. Trying again...");
  // While the connection is lost, the back key doesn't bring up the question about leaving.
  PressBack();
  EXPECT_FALSE(Find("Popup/Popup_ExitApplication"));

  Log::Error("Reels", "They are stuck");
  finger.Tap(Find("Errors")->ChildAt(0)->Find("Panel/ButtonArea/Button"));
  Wait(1);
  // The button has asked for a restart, yet no state may be entered before the connection returns.
  EXPECT_THAT(entered, IsEmpty());
  sandbox->Return();
  Lumen::StepUntil([&] { return entered.size() == std::size(Restart); });
  EXPECT_EQ(Find("Network")->ChildCount(), 0);
  // Another second, so that a second restart would add names and fail the comparison.
  Wait(1);
  EXPECT_THAT(entered, ElementsAreArray(Restart));
}

// Bases are constructed in the order they are named, so the test's clock exists before AppTest
// starts the app, and outlives it.
class AwayTest : public OwnTime, public AppTest {};

TEST_F(AwayTest, WhoComesBackAfterTenMinutesStartsAnewAndPushesAlwaysReachHer) {
  WatchStates();
  int connections = 0;
  const auto pushes = Lumen::World::Find<IModelLocator>()->Get<IFayeModel>();
  pushes->Connected.Add([&] { ++connections; });
  if (!pushes->IsConnected()) Lumen::StepInTime(clock, [&] { return connections == 1; });

  const auto comeBackAfter = [&](double seconds) {
    // The count starts at zero for each return, so reaching one means a new connection and not an
    // earlier one.
    connections = 0;
    Lumen::App::SetPaused(true);
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::App::SetPaused(false);
    Lumen::StepInTime(clock, [&] { return connections == 1; });
  };
  // The limit is exact: after 599 seconds away the app carries on, after 600 it restarts.
  comeBackAfter(599);
  EXPECT_THAT(entered, IsEmpty());
  comeBackAfter(600);
  Lumen::StepInTime(clock, [&] { return entered.size() == std::size(Restart); });
  EXPECT_THAT(entered, ElementsAreArray(Restart));
}

// The disk is full, too.
struct FullDisk : OwnTime {
  // Runs before AppTest's constructor, so the first start already finds the disk full and ends at
  // an error instead of the lobby.
  FullDisk() { Lumen::TestFolders::FillDisk(); }
};
class FullDiskTest : public FullDisk, public AppTest {};

TEST_F(FullDiskTest, TheAppStartsAndStoresItsPlayerOnceThereIsRoom) {
  const auto token = [] {
    return *ApplicationConfigurationStorage::Instance().VeltroContext()->App()->ApiToken();
  };
  ASSERT_EQ(Find("Errors")->ChildCount(), 1) << "A package can't be stored";
  const std::string first = token();

  Lumen::TestFolders::FreeDisk();
  finger.Tap(Find("Errors")->ChildAt(0)->Find("Panel/ButtonArea/Button"));
  Lumen::StepInTime(clock, [] { return IsInLobby(); });
  const Lumen::App::Folders paths = Lumen::App::Paths();
  const auto preferences = paths.Persistent / "preferences.json";
  // Both the sandbox's players and the app's preferences must be on disk before the new start.
  // Otherwise the player could be unknown to one of the two, and the token would differ.
  Lumen::PassUntil(clock, [&] {
    return exists(paths.Persistent / "sandbox-players.json") && exists(preferences) &&
           Lumen::Files::Read(preferences).find("Veltro-PlatformData") != std::string::npos;
  });
  StartAgain();
  EXPECT_EQ(token(), first);
}

}  // namespace
}  // namespace Veltro
