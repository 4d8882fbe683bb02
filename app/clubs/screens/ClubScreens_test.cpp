/*
 * Builds each screen from a template with just the parts it needs, presses its buttons and
 * compares the names of the triggers that fired. It also covers how long listeners last: to the
 * view's end on the wall, to the end of the visit for the invitation. For the settings it follows
 * the messages over two visits and the drawer through its states.
 */
#include "app/clubs/screens/ClubScreens.h"

#include <gtest/gtest.h>

#include "app/lobby/TestScreens.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

class ClubScreensTest : public testing::Test, public WaysOut {
 protected:
  // Hands over the ways noted so far and forgets them, so that each check sees only what came
  // after the last.
  std::string Taken() { return std::exchange(ways, ""); }
};

TEST_F(ClubScreensTest, TheWallHasFiveWaysOut) {
  const auto screen = ShowScreen(
      Part("Wall", "Prefabs.Views.ClubWallProperties", {Each("Lumen.Button", "ClubHomeButton LobbyButton")}));
  const auto presenter = screen->Get<ClubWallPresenter>();
  Note(presenter->BackToLobby, "lobby");
  Note(presenter->ClubHome, "home");
  Note(presenter->ClubAdmin, "admin");
  Note(presenter->ClubSettings, "settings");
  Note(presenter->HallOfFame, "hall");
  Press(screen, "LobbyButton");
  Press(screen, "ClubHomeButton");
  const auto view = screen->Get<ClubWallView>();
  // The template has no buttons for these three ways, so the handlers are called directly.
  view->OnClubAdminButtonClicked();
  view->OnClubSettingsButtonClicked();
  view->OnHallOfFameClicked();
  EXPECT_EQ(Taken(), "lobby home admin settings hall ");
  // The button itself is still there, but its listener has gone with the view.
  view->Destroy();
  Press(screen, "LobbyButton");
  EXPECT_EQ(Taken(), "");
}

TEST_F(ClubScreensTest, AnInvitationLeadsBackWhileItIsEntered) {
  const auto screen = ShowScreen(
      Part("Invitation", "Prefabs.Views.InviteUserProperties", {Each("Lumen.Button", "BackButton")}));
  Note(screen->Get<InviteUserPresenter>()->Back, "back");
  Press(screen, "BackButton");
  // Leaving the state ends the listener while view and button live on, so the second press adds no
  // further "back".
  screen->Get<InviteUserView>()->ExitState();
  Press(screen, "BackButton");
  EXPECT_EQ(Taken(), "back ");
}

TEST_F(ClubScreensTest, EachVisitListsTheAdminsMessagesOnce) {
  using enum ClubSettngsMessagesAnimationState;
  // The box to copy lies beside the scroll content and not in it, so it doesn't count among the
  // list's children.
  const auto screen = ShowScreen(R"({"name": "Settings", "components": [
      {"class": "Prefabs.Views.ClubSettingsProperties", "AdminMessagesAnimation": "#", "AdminMessagesGameObject": "#Box"},
      {"class": "ClubSettingsMessagesAnimation", "Animator": "#"},
      {"class": "Lumen.Animator", "Graph": {"States": [{"Name": "Opened"}, {"Name": "Closed"}], "Changes": [
        {"Trigger": "Opened", "To": "Opened"}, {"Trigger": "Closed", "To": "Closed"}]}}],
    "children": [{"name": "AdminMessagesScrollContent"},
      {"name": "Box", "components": [{"class": "Prefabs.AdminMessageBoxProperties"}]}, )" +
                                 Each("Lumen.Button", "BackButton AdminMessagesButton") + "]}");
  const auto list = screen->Find("AdminMessagesScrollContent");
  EXPECT_EQ(list->ChildCount(), 4);
  // A second visit: the four old copies are destroyed and four new ones made, so the count stays
  // at 4.
  screen->Get<ClubSettingsView>()->ExitState();
  screen->Get<ClubSettingsView>()->EnterState();
  EXPECT_EQ(list->ChildCount(), 4);

  const auto animator = screen->Get<Lumen::Animator>();
  const auto press = [&] {
    Press(screen, "AdminMessagesButton");
    // Gives the animator a moment to act on its trigger before its state is read.
    Lumen::World::Step(.02);
    return animator->State();
  };
  EXPECT_EQ(press(), "Closed");
  // The end of the first move hasn't been reported yet, so this press is dropped.
  EXPECT_EQ(press(), "Closed") << "It still moves";
  // Reports the end by hand, since the template's animator has nothing that would. The next press
  // may then open the drawer.
  screen->Get<ClubSettingsMessagesAnimation>()->AnimationComplete(Closed);
  EXPECT_EQ(press(), "Opened");

  Note(screen->Get<ClubSettingsPresenter>()->Closed, "closed");
  Press(screen, "BackButton");
  EXPECT_EQ(Taken(), "closed ");
}

}  // namespace
}  // namespace Veltro
