/*
 * Checks how the camera fits a game into a rectangle of the screen and how it turns points on the
 * screen back into places on the page. The full page is 1680 by 1050 units with y counted
 * downwards, while screen points and viewports count from the bottom. Each test opens a screen
 * first, sets the game's rectangle and then compares what the TovianCamera reports with what it
 * has set on its Lumen camera.
 */
#include "games/engineclient/render/TovianCamera.h"

#include <gtest/gtest.h>

#include "core/log/LogTargets.h"
#include "games/engineclient/render/RenderCommands.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using Lumen::Object;
using Lumen::Rect;
using Lumen::Screen;
using Lumen::Vector2;
using Lumen::Vector3;

void ExpectNear(const Vector2& value, const Vector2& expected, const std::string& what) {
  EXPECT_NEAR(value.X, expected.X, .01) << what;
  EXPECT_NEAR(value.Y, expected.Y, .01) << what;
}

struct TovianCameraTest : testing::Test {
  // The Camera member is made before this body runs, so the Lumen camera can be added to the same
  // object here.
  TovianCameraTest() { Camera->Camera = Camera->Owner().Add<Lumen::Camera>(); }

  const Lumen::Handle<TovianCamera> Camera = Object::Make("Camera")->Add<TovianCamera>();
};

TEST_F(TovianCameraTest, ShowsTheGameInItsPartOfTheScreen) {
  struct Case {
    std::string What;
    Vector2 Screen;
    Rect Game;  // from the top
    float HalfHeight;
    Rect Viewport;
    Vector2 Root;       // where the game's root lies
    Vector2 LowerLeft;  // of the game on the screen, from the bottom
    Vector2 UpperRight;
    float Top;  // the page's place there
  };
  // Half heights are in page units: 1920 by 1080 pixels show 1680 * 1080 / 1920 = 945 of them,
  // half of which is 472.5, and the upper 1050 - 945 = 105 are cut off. The part that begins 100
  // from the top and is 500 high starts 1000 - 600 = 400 from the bottom, .4 of the screen. Where
  // the game hangs over an edge, the viewport stays the whole screen and the root moves instead:
  // 100 pixels are 100 * 1680 / 1600 = 105 units.
  const Case cases[] = {
      {"the whole of a wide phone",
       {1920, 1080},
       {0, 0, 1920, 1080},
       472.5f,
       {0, 0, 1, 1},
       {0, 0},
       {0, 0},
       {1920, 1080},
       105},
      {"a part of it",
       {1600, 1000},
       {160, 100, 800, 500},
       525,
       {.1f, .4f, .5f, .5f},
       {0, 0},
       {160, 400},
       {960, 900},
       0},
      {"partly left of it",
       {1600, 1000},
       {-100, 0, 1600, 1000},
       525,
       {0, 0, 1, 1},
       {-105, 0},
       {-100, 0},
       {1500, 1000},
       0},
      {"partly right of it",
       {1600, 1000},
       {200, 0, 1600, 1000},
       525,
       {0, 0, 1, 1},
       {210, 0},
       {200, 0},
       {1800, 1000},
       0},
      {"partly below it",
       {1600, 1000},
       {0, 100, 1600, 1000},
       525,
       {0, 0, 1, 1},
       {0, -105},
       {0, -100},
       {1600, 900},
       0},
  };
  for (const Case& one : cases) {
    // All rounds share one camera, so each sets the screen and the rectangle anew before it looks.
    Screen::Open(static_cast<int>(one.Screen.X), static_cast<int>(one.Screen.Y), false);
    const auto& [x, y, width, height] = one.Game;
    Camera->SetGameViewRectangle(x, y, width, height);
    EXPECT_FLOAT_EQ(Camera->Camera->HalfHeight, one.HalfHeight) << one.What;
    ExpectNear(Camera->Camera->Viewport.Min(), one.Viewport.Min(), one.What);
    ExpectNear(Camera->Camera->Viewport.Max(), one.Viewport.Max(), one.What);
    ExpectNear(Camera->ScreenToGamePosition(one.LowerLeft), {0, 1050}, one.What);
    ExpectNear(Camera->ScreenToGamePosition(one.UpperRight), {1680, one.Top}, one.What);

    const auto root = Object::Make("Root");
    Camera->RegisterRenderRoot(root);
    ExpectNear(root->Transform().Position().Flat(), one.Root, one.What);
    const Vector3 corner = Camera->Camera->WorldToViewport({0, -1050});
    // World y runs upwards, so the page's lower left corner lies at -1050. It is asked for only
    // where the root stays at the origin.
    if (one.Root == Vector2()) ExpectNear(corner.Flat(), {0, 0}, one.What);
  }
}

TEST_F(TovianCameraTest, APortraitGameOnATabletKeepsItsShape) {
  Screen::Open(1536, 2048, false);
  Camera->IsPortrait = true;
  Camera->SetGameViewRectangle(0, 0, 1536, 2048);
  EXPECT_EQ(Camera->Camera->HalfHeight, 525);
  // Upright, the page is shaped 1050 to 1680: a height of 2048 gives a width of 1280, and the 256
  // pixels left over make a bar of 128 on either side. A point within a bar counts as the nearest
  // edge of the page, so x 0 still gives 0.
  ExpectNear(Camera->ScreenToGamePosition({128, 0}), {0, 1050}, "lower left");
  ExpectNear(Camera->ScreenToGamePosition({1408, 2048}), {1680, 0}, "upper right");
  ExpectNear(Camera->ScreenToGamePosition({0, 1024}), {0, 525}, "beside it");
}

TEST_F(TovianCameraTest, AGameKeepsItsShapeInAWindowOfAnotherSize) {
  Screen::Open(1600, 1000, false);
  Camera->SetGameViewRectangle(0, 0, 1600, 1000);
  Screen::Open(800, 700, false);
  // The rectangle isn't set again; this step is what lets the camera follow the window.
  Lumen::World::Step(.02);
  // The game now has 800 by 500 of the 800 by 700 pixels, with 100 free above and below. The press
  // at 225 is 125 above the game's lower edge, a quarter of its height, hence 1050 * 3 / 4 = 787.5
  // from the top.
  ExpectNear(Camera->ScreenToGamePosition({400, 225}), {840, 787.5f}, "pressed");
  ExpectNear(Camera->Camera->WorldToViewport({840, -787.5f}).Flat() * Vector2{800, 500}, {400, 125}, "seen");
  ExpectNear(Camera->Camera->Viewport.Min(), {0, 1 / 7.f}, "from");
  ExpectNear(Camera->Camera->Viewport.Max(), {1, 6 / 7.f}, "to");
}

TEST_F(TovianCameraTest, IgnoresWhatHasNoSize) {
  Screen::Open(1600, 1000, false);
  Camera->SetGameViewRectangle(0, 0, 1600, 800);
  Camera->ProcessCommand({.CameraRect = {0, 0, 1680, 1680}});
  // 1600 by 800 pixels alone show 840 units, half of which is 420. The command's rectangle is 1680
  // / 1050 = 1.6 times as high as the page, and 420 * 1.6 = 672.
  EXPECT_FLOAT_EQ(Camera->Camera->HalfHeight, 672);
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  Camera->SetGameViewRectangle(0, 0, 1600, 0);
  Camera->SetGameViewRectangle(0, 0, 0, 800);
  Camera->ProcessCommand({});
  // Three calls without a size leave three lines in the log and the camera as it was.
  EXPECT_EQ(log.size(), 3);
  EXPECT_FLOAT_EQ(Camera->Camera->HalfHeight, 672);
  ExpectNear(Camera->ScreenToGamePosition({1600, 1000}), {1680, 210}, "");
}

}  // namespace
}  // namespace Veltro
