/*
 * Checks the layout of packaged scenes without starting the app. Each test opens a screen of a
 * given size, puts a scene's canvas on it and measures rectangles there.
 */
#include <gtest/gtest.h>

#include "framework/ui/widgets/RectTransformResize.h"
#include "lumen/assets/Resources.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

// The canvas of a packaged scene, without all that works beside it.
Lumen::Handle<Lumen::Object> ShowCanvas(const std::string& scene, int width, int height) {
  // The screen is opened first, so that the canvas meets its final size.
  Lumen::Screen::Open(width, height, false);
  return Lumen::Instantiate(
      Lumen::Resources::Load<Lumen::Template>("Scenes/" + scene)->Original()->Find("Canvas"));
}

TEST(ScenesTest, TheSplashPictureFitsEachScreen) {
  const std::pair<int, int> sizes[] = {{1024, 768}, {1280, 720}, {2400, 1080}};
  for (const auto& [width, height] : sizes) {
    const auto canvas = ShowCanvas("Startup", width, height);
    const auto pixels = [&](const std::string& path) {
      return canvas->Get<Lumen::Canvas>()->PixelRect(canvas->Find(path)->Rectangle());
    };
    // The picture is twice as wide as high: 1024 by 512 leaves room on a screen 768 high, while
    // 2400 by 1200 is higher than its 1080.
    EXPECT_EQ(pixels("Splash").Size(), Lumen::Vector2(width, width / 2)) << width;
    const Lumen::Rect logo = pixels("Splash/GameLogo");
    EXPECT_NEAR(logo.Width / logo.Height, 1000 / 480., .01) << width;  // the shape of its picture
    EXPECT_LT(logo.Max().Y, height) << width;
    // The next size starts without this canvas.
    canvas->Destroy();
  }
}

TEST(ScenesTest, FramesOfPicturesFollowTheCanvas) {
  const auto frame = Lumen::Object::Make("Frame", ShowCanvas("Main", 1280, 720)->Find("Popup"));
  frame->Rectangle().SetAnchorMax({0, 0});
  const auto resize = frame->Add<RectTransformResize>();
  resize->percentage = 50;
  resize->RectTransfrom = &frame->Rectangle();
  // The expected size is half of 1920 by 1080, not of the screen's 1280 by 720, and it isn't
  // square like the size given here.
  resize->ReSizeFrame({100, 100});
  EXPECT_EQ(frame->Rectangle().SizeDelta(), Lumen::Vector2(960, 540));
}

}  // namespace
}  // namespace Veltro
