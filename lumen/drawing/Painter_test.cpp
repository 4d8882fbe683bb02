#include "lumen/drawing/Painter.h"

#include <dlfcn.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Camera.h"
#include "lumen/drawing/LumenFrame.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

constexpr std::uint32_t Red = 0xffff0000;

// As a native library does it: one more pixel of the lowest row at each event.
void PaintNext(std::int32_t event) {
  const auto lend = reinterpret_cast<bool (*)(LumenFrame*)>(dlsym(RTLD_DEFAULT, "lumenFrame"));
  LumenFrame frame;
  if (event != 1 || !lend(&frame)) return;
  std::uint32_t* pixel = frame.pixels + (frame.height - 1) * frame.pitch / 4;
  while (*pixel == Red) ++pixel;
  *pixel = Red;
}

class NativePicture : public Component {
  void WhenCameraRendered() override { Screen::Painter()->NativeEvent(PaintNext, 1); }
};

TEST(PainterTest, NativeLibrariesPaintOverTheirCameraAndFindTheirPixelsAgain) {
  Screen::Open(4, 2, false);
  const auto object = Object::Make("Camera");
  object->Add<Camera>()->ClearColor = {0, 0, 1, 1};
  object->Add<NativePicture>();
  World::Step(.02);
  World::Step(.02);

  const auto picture = Screen::Capture();
  EXPECT_EQ(picture->PixelAt(0, 0), (Color{1, 0, 0, 1}));
  EXPECT_EQ(picture->PixelAt(1, 0), (Color{1, 0, 0, 1}));
  EXPECT_EQ(picture->PixelAt(2, 0), (Color{0, 0, 1, 1}));
  EXPECT_EQ(picture->PixelAt(0, 1), (Color{0, 0, 1, 1}));

  LumenFrame frame;
  EXPECT_FALSE(lumenFrame(&frame));
}

TEST(PainterTest, APictureThatStaysLooksTheSameInEachFrameUntilItChanges) {
  Painter painter(200, 100);
  Mesh2D mesh;
  mesh.Picture = Veltro::MakeRef<Texture>(64, 32);
  const auto paint = [&](int shade) {
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < 64 * 32; ++i) {
      for (const int part : {i % 64 * 4, i / 64 * 8, shade, i % 3 * 100 + 55}) {
        pixels.push_back(static_cast<std::uint8_t>(part));
      }
    }
    mesh.Picture->SetPixels(pixels);
  };
  const auto draw = [&] {
    painter.Begin();
    painter.Fill({0, 0, 200, 100}, {.2f, .4f, .6f, 1});
    painter.Draw(mesh, {}, {.9f, .5f, .7f, .8f});
    painter.End();
    const auto frame = painter.Capture();
    std::vector<Color> colors;
    for (int i = 0; i < 200 * 100; ++i) colors.push_back(frame->PixelAt(i % 200, i / 200));
    return colors;
  };
  for (const Rect& part : {Rect{0, 0, 1, 1}, {0, 1, 1, -1}, {1, 0, -1, 1}, {1, 1, -1, -1}}) {
    mesh.Vertices.clear();
    mesh.Add({10, 5, 170, 90}, part, White);
    paint(50);
    const auto first = draw();
    draw();
    EXPECT_EQ(draw(), first) << ToText(part);
    paint(250);
    EXPECT_NE(draw(), first) << ToText(part);
  }
}

}  // namespace
}  // namespace Lumen
