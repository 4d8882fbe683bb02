/*
 * Checks that the plain missions screen reports a way back for a press while it is entered, and
 * none after it has been exited.
 */
#include "app/clubs/missions/MissionsPopup.h"

#include <gtest/gtest.h>

#include "app/lobby/TestScreens.h"

namespace Veltro {
namespace {

class MissionsViewTest : public testing::Test, public WaysOut {};

TEST_F(MissionsViewTest, APressLeadsBackOnlyWhileTheScreenIsEntered) {
  const auto screen =
      ShowScreen(Part("Screen", "Prefabs.Views.MissionsProperties", {Each("Lumen.Button", "BackButton")}));
  Note(screen->Get<MissionsPresenter>()->Back, "back");
  Press(screen, "BackButton");
  // Exiting drops the listener bound to the entered state, so the second press adds nothing to the
  // one "back ".
  for (const auto& component : screen->GetAll<IStateComponent>()) component->ExitState();
  Press(screen, "BackButton");
  EXPECT_EQ(ways, "back ");
}

}  // namespace
}  // namespace Veltro
