/*
 * Drives the screen through whole frames, in memory or in a window of SDL's dummy driver, which
 * needs no real display. Covers turning, canvases that follow a new size, the room on the display,
 * the screen saver and raising the app from another thread.
 */
#include "lumen/device/Screen.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <thread>

#include "lumen/device/App.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {
namespace {

using enum ScreenOrientation;

TEST(ScreenTest, TurnsAtTheEndOfTheFrame) {
  Screen::Open(40, 20, false);
  EXPECT_EQ(Screen::Orientation(), LandscapeLeft);
  Screen::SetOrientation(Portrait);
  EXPECT_EQ(Screen::Width(), 40);
  World::Step(0.02);
  EXPECT_EQ(Screen::Orientation(), Portrait);
  // 40x20 is landscape, so turning to portrait swaps the sides to 20x40.
  EXPECT_EQ(Screen::Width(), 20);
  EXPECT_EQ(Screen::Capture()->Height(), 40);

  // Automatic turning goes to the first orientation that is allowed, and only where it has to.
  Screen::SetOrientation(Automatic);
  World::Step(0.02);
  EXPECT_EQ(Screen::Orientation(), Portrait);
  // With these three barred, LandscapeRight is the only one left, and 20x40 goes back to 40x20.
  for (const auto one : {Portrait, PortraitUpsideDown, LandscapeLeft}) Screen::SetAllowed(one, false);
  World::Step(0.02);
  EXPECT_EQ(Screen::Orientation(), LandscapeRight);
  EXPECT_EQ(Screen::Width(), 40);
}

TEST(ScreenTest, CanvasesAndTexturesFollowItToAnotherSize) {
  Screen::Open(40, 20, false);
  const auto canvas = Object::Make("Canvas");
  canvas->Add<Canvas>();
  const auto scaler = canvas->Add<CanvasScaler>();
  scaler->SetReferenceResolution({40, 20});
  auto texture = Veltro::MakeRef<Texture>(1, 1);
  texture->SetPixels(std::vector<std::uint8_t>{255, 0, 0, 255});
  canvas->Add<Image>()->SetSprite(Sprite::FromTexture(texture));
  World::Step(0.02);
  EXPECT_EQ(Screen::Capture()->PixelAt(39, 19), (Color{1, 0, 0, 1}));

  Screen::SetResolution(80, 30);
  // 80 pixels are twice the reference width of 40, so the scale is 2 and the height of 30 pixels
  // becomes 15 units.
  EXPECT_EQ(canvas->Rectangle().Rect().Size(), Vector2(40, 15));
  World::Step(0.02);
  EXPECT_EQ(Screen::Capture()->PixelAt(79, 29), (Color{1, 0, 0, 1}));
  EXPECT_EQ(Screen::CurrentResolution(), Screen::Resolutions().front());

  scaler->WidestRatio = 2;
  Screen::SetResolution(160, 40);
  // 160x40 has a ratio of 4, which is beyond 2. The expected 80x20 means a scale of 2, taken from
  // the height (40 / 20) and not from the width (160 / 40).
  EXPECT_EQ(canvas->Rectangle().Rect().Size(), Vector2(80, 20));
}

TEST(ScreenTest, AWindowStaysOnItsDisplay) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  Screen::Open(1000, 600, true);
  SDL_Rect room;
  ASSERT_EQ(SDL_GetDisplayUsableBounds(0, &room), 0);
  // Otherwise the turned window would fit, and nothing would have to shrink.
  ASSERT_LT(room.h, 1000);
  Screen::SetOrientation(Portrait);
  World::Step(0.02);
  EXPECT_EQ(Screen::Height(), room.h);
  // Both sides are scaled by room.h / 1000, so the width of 600 becomes this, rounded down.
  EXPECT_EQ(Screen::Width(), room.h * 600 / 1000);
  Screen::SetOrientation(LandscapeLeft);
  World::Step(0.02);
  EXPECT_EQ(Screen::Width(), 1000);
  EXPECT_EQ(Screen::Height(), 600);
}

TEST(ScreenTest, StaysAwakeAsSoonAsThereIsAWindow) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  // This comes before there is a window, so it is Open that has to tell SDL.
  Screen::SetSleepTimeout(Screen::NeverSleep);
  Screen::Open(40, 20, true);
  EXPECT_FALSE(SDL_IsScreenSaverEnabled());
  Screen::SetSleepTimeout(Screen::SystemSleep);
  EXPECT_TRUE(SDL_IsScreenSaverEnabled());
}

TEST(ScreenTest, AnyThreadBringsTheAppBackToThePlayer) {
  Screen::Open(40, 20, false);
  App::SetPaused(true);
  World::Step(0.02);
  EXPECT_TRUE(App::InBackground());
  std::thread(&Screen::Raise).join();
  World::Step(0.02);
  EXPECT_FALSE(App::InBackground());
}

}  // namespace
}  // namespace Lumen
