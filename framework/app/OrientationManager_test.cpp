/*
 * Runs turns as routines of a scene object and steps the world by hand, so that each test decides
 * how many frames pass. The callbacks note the orientation they find, which shows both the order
 * of the turns and where each one ended.
 */
#include "framework/app/OrientationManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Exception.h"
#include "framework/app/OrientationModel.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using Lumen::Screen;
using testing::ElementsAre;
using enum Lumen::ScreenOrientation;

class Caller : public Lumen::Component {};

class OrientationManagerTest : public testing::Test {
 protected:
  OrientationManagerTest() {
    // The tests ask for LandscapeLeft, so starting from LandscapeRight shows whether the saved
    // orientation or the requested one was taken. InitializeOrientations reads the screen, hence
    // the step before it.
    Screen::SetOrientation(LandscapeRight);
    Lumen::World::Step(0.02);
    manager.InitializeOrientations();
  }

  // Notes how the screen is once it has turned.
  void Turn(Lumen::ScreenOrientation orientation, bool save = false) {
    caller->StartRoutine(manager.ChangeOrientation(
        orientation, [this] { seen.push_back(Screen::Orientation()); }, save));
  }
  static void Pass() {
    for (int i = 0; i < 10; ++i) Lumen::World::Step(0.02);
  }

  OrientationManager manager;
  std::vector<Lumen::ScreenOrientation> seen;
  const Lumen::Handle<Caller> caller = Lumen::Object::Make("Caller")->Add<Caller>();
};

// The second turn is started while the first is still under way and must wait. It asks for
// LandscapeLeft but ends in LandscapeRight, the orientation saved by the first.
TEST_F(OrientationManagerTest, TurnsOneAfterTheOtherAndComesBackToWhereItWas) {
  Turn(Portrait, true);
  Turn(LandscapeLeft);
  Pass();
  EXPECT_THAT(seen, ElementsAre(Portrait, LandscapeRight));
  EXPECT_TRUE(Screen::Allows(LandscapeLeft));
  EXPECT_FALSE(Screen::Allows(Portrait));
}

TEST_F(OrientationManagerTest, DoesNothingWhereNothingIsToBeTurned) {
  Turn(LandscapeLeft);
  // No frame has passed yet: where nothing needs turning, the callback runs while the routine is
  // being started.
  EXPECT_THAT(seen, ElementsAre(LandscapeRight));
  Turn(PortraitUpsideDown);  // isn't supported
  Pass();
  EXPECT_THAT(seen, ElementsAre(LandscapeRight));
}

// The exception leaves through the guard's destructor. Without that the busy flag would stay set
// and the second routine would wait for ever.
TEST_F(OrientationManagerTest, AFailingCallbackDoesntHoldUpTheNextTurn) {
  caller->StartRoutine(manager.ChangeOrientation(
      Portrait, [] { throw InvalidOperationException("No"); }, false));
  Turn(LandscapeLeft);
  Pass();
  EXPECT_THAT(seen, ElementsAre(LandscapeRight));
}

TEST_F(OrientationManagerTest, TheModelAllowsOnePair) {
  OrientationModel model;
  for (const bool portrait : {true, false}) {
    model.SetOrientationPortrait(portrait);
    Pass();
    EXPECT_EQ(Screen::Allows(PortraitUpsideDown), portrait);
    EXPECT_EQ(Screen::Allows(LandscapeRight), !portrait);
    EXPECT_EQ(OrientationManager::IsPortait(Screen::Orientation()), portrait);
  }
}

}  // namespace
}  // namespace Veltro
