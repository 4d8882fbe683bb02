/*
 * Checks drawing by its pixels, read back through Capture or from the surface of a window under
 * SDL's dummy driver. Some tests know the colours to expect; others compare, either a frame with
 * an earlier one or, through Mistaken, the changed areas with a frame painted whole. The random
 * scenes depend on nothing but their seed, so a failure can be repeated from the number in its
 * message.
 */
#include "lumen/drawing/Painter.h"

#include <SDL.h>
#include <dlfcn.h>
#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <random>

#include "base/Classes.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Camera.h"
#include "lumen/drawing/LumenFrame.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

// Opaque red as the frame holds it, with alpha in the top byte.
constexpr std::uint32_t Red = 0xffff0000;

// As a native library does it: one more pixel of the lowest row at each event.
void PaintNext(std::int32_t event) {
  // Looks the function up by name at run time, so the test also needs the program to export it
  // under exactly this name.
  const auto lend = reinterpret_cast<bool (*)(LumenFrame*)>(dlsym(RTLD_DEFAULT, "lumenFrame"));
  LumenFrame frame;
  if (event != 1 || !lend(&frame)) return;
  // The pitch is in bytes and the pointer counts pixels of four. For 4 by 2 pixels that is 1 * 16
  // / 4, the fifth pixel, where the lowest row starts.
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
  // Each step renders the camera once and so paints one pixel. The second turns red only if the
  // first is still there to be skipped.
  World::Step(.02);
  World::Step(.02);

  const auto picture = Screen::Capture();
  EXPECT_EQ(picture->PixelAt(0, 0), (Color{1, 0, 0, 1}));
  EXPECT_EQ(picture->PixelAt(1, 0), (Color{1, 0, 0, 1}));
  // What the library left alone stays clear and shows the camera's blue.
  EXPECT_EQ(picture->PixelAt(2, 0), (Color{0, 0, 1, 1}));
  EXPECT_EQ(picture->PixelAt(0, 1), (Color{0, 0, 1, 1}));

  LumenFrame frame;
  // No event is running any more, so there are no pixels to lend.
  EXPECT_FALSE(lumenFrame(&frame));
}

TEST(PainterTest, APictureThatStaysLooksTheSameInEachFrameUntilItChanges) {
  Painter painter(200, 100);
  Mesh2D mesh;
  mesh.Picture = Veltro::MakeRef<Texture>(64, 32);
  const auto paint = [&](int shade) {
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < 64 * 32; ++i) {
      // Red grows by column and green by row, so a flip or a shift shows. Alpha goes through 55,
      // 155 and 255, so blending twice would show as well.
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
  // A negative width or height mirrors the picture: as it is, upside down, sideways, and both.
  for (const Rect& part : {Rect{0, 0, 1, 1}, {0, 1, 1, -1}, {1, 0, -1, 1}, {1, 1, -1, -1}}) {
    mesh.Vertices.clear();
    mesh.Add({10, 5, 170, 90}, part, White);
    paint(50);
    const auto first = draw();
    draw();
    // The third frame is compared, after two in which nothing was different.
    EXPECT_EQ(draw(), first) << ToText(part);
    paint(250);
    EXPECT_NE(draw(), first) << ToText(part);
  }
}

// Scenes that change a little from frame to frame.
class AnyScene {
 public:
  explicit AnyScene(unsigned seed) : random_(seed) {
    // Pictures come first, since MakeThing picks from them.
    for (int i = 0; i < 6; ++i) pictures_.push_back(MakePicture());
    for (int i = 0; i < 25; ++i) things_.push_back(MakeThing());
  }

  void Change() {
    // None to two changes, so some frames stay as they were.
    for (int changes = Below(3); changes > 0; --changes) {
      Thing& thing = things_[static_cast<std::size_t>(Below(25))];
      const auto& picture = pictures_[static_cast<std::size_t>(Below(6))];
      switch (Below(8)) {
        case 0:
          thing = MakeThing();
          break;
        case 1:
          thing.Tint = MakeColor();
          break;
        case 2:
          thing.Clip = MakeArea();
          break;
        case 3:
          Paint(*picture);
          break;
        case 4:
          // Changes what lies above what, while the things themselves stay the same.
          std::swap(thing, things_.front());
          break;
        case 5:
          // Things that show the old picture keep it; only those made later can get the new one.
          if (Below(4) == 0) pictures_[static_cast<std::size_t>(Below(6))] = MakePicture();
          break;
        case 6:
          if (Below(4) == 0) picture->Destroy();
          break;
        default:
          // Moves by fractions of a pixel, so edges snap now to one side and now to the other.
          thing.Place.Origin = thing.Place.Origin + Vector2(Part(), Part() * 3);
      }
    }
  }

  void Draw(Painter& painter) {
    for (const Thing& thing : things_) {
      painter.SetClip(thing.Clip);
      painter.Draw(thing.Mesh, thing.Place, thing.Tint);
      const auto& picture = thing.Mesh.Picture;
      // What was drawn earlier in the frame must keep the old pixels, which is why Upload then
      // makes another copy.
      if (picture && !picture->Destroyed() && Below(100) == 0) Paint(*picture);  // the next ones show it
    }
  }

 private:
  struct Thing {
    Mesh2D Mesh;
    Placement Place;
    Color Tint;
    Rect Clip;
  };

  // The standard fixes the numbers of minstd_rand but not those of its distributions, so the
  // remainder gives the same scenes with each library.
  int Below(int end) { return static_cast<int>(random_() % static_cast<unsigned>(end)); }
  float Part() { return static_cast<float>(Below(1001)) / 1000; }
  // Half the colours are plain white, and many others opaque, so that drawing with and without
  // blending both occur.
  Color MakeColor() { return Below(2) ? White : Color{Part(), Part(), Part(), Below(2) ? 1 : Part()}; }
  Rect MakeArea() {
    if (Below(3) == 0) return {0, 0, 300, 200};
    // May reach beyond the 300 by 200 pixels of the target, so cutting at its edges is tried too.
    return {Part() * 250, Part() * 150, Part() * 200, Part() * 150};
  }
  void Paint(Texture& picture) {
    if (picture.Destroyed()) return;
    const bool isOpaque = Below(2);
    std::vector<std::uint8_t> bytes(static_cast<std::size_t>(picture.Width() * picture.Height()) * 4);
    for (std::size_t i = 0; i < bytes.size(); ++i)
      bytes[i] = i % 4 == 3 && isOpaque ? 255 : static_cast<std::uint8_t>(random_());
    picture.SetPixels(bytes);
  }
  Veltro::Ref<Texture> MakePicture() {
    auto picture = Veltro::MakeRef<Texture>(1 + Below(90), 1 + Below(90));
    Paint(*picture);
    return picture;
  }
  Thing MakeThing() {
    Thing thing{{}, {}, MakeColor(), MakeArea()};
    if (Below(4)) thing.Mesh.Picture = pictures_[static_cast<std::size_t>(Below(6))];
    for (int parts = 1 + Below(3); parts > 0; --parts) {
      Rect area = MakeArea();
      Rect part{0, 0, 1, 1};
      if (Below(3) == 0) part = {Part() / 2, Part() / 2, Part() / 2, Part() / 2};
      // Mirrors the part without moving it: from .25 with a width of .5 it becomes .75 with -.5.
      if (Below(4) == 0) part = {part.Max().X, part.Y, -part.Width, part.Height};
      if (thing.Mesh.Picture && Below(3) == 0) {
        // Shows the picture at its own size, one pixel for one.
        area.Width = static_cast<float>(thing.Mesh.Picture->Width());
        area.Height = static_cast<float>(thing.Mesh.Picture->Height());
        part = {0, 0, 1, 1};
      }
      thing.Mesh.Add(area, part, MakeColor());
    }
    // A slanted axis makes the thing go through the triangles instead of the upright rectangles.
    if (Below(5) == 0) thing.Place.X = {Part(), Part()};
    // Light begins with the second quadrilateral; a thing with only one has none.
    if (Below(5) == 0) thing.Mesh.LightFrom = 4;
    return thing;
  }

  std::minstd_rand random_;
  std::vector<Veltro::Ref<Texture>> pictures_;
  std::vector<Thing> things_;
};

// SCENES=1000 tries more of them.
TEST(PainterTest, WhatChangesLooksAsIfAllWerePaintedAnew) {
  const char* scenes = std::getenv("SCENES");
  for (int seed = 1; seed <= (scenes ? std::atoi(scenes) : 8); ++seed) {
    AnyScene scene(static_cast<unsigned>(seed));
    Painter painter(300, 200);
    int frame = 0;
    painter.Mistaken = [&](const Rect& where) {
      ADD_FAILURE() << "Scene " << seed << ", frame " << frame << " at " << ToText(where);
    };
    // Ends at the first frame with a difference, as later ones would mostly repeat it.
    for (; frame < 30 && !testing::Test::HasFailure(); ++frame) {
      painter.Begin();
      scene.Draw(painter);
      painter.End();
      scene.Change();
    }
  }
}

TEST(PainterTest, APartIsCutToItsTexture) {
  // More than an int can hold, so a spot that isn't cut before its cast would go wrong.
  constexpr float Far = 4e9f;
  const struct {
    Rect Part;
    bool IsSeen;
  } cases[] = {{{0, 0, 1, Far}, true},   {{-Far, -Far, 2 * Far, 2 * Far}, true}, {{Far, 0, 1, 1}, false},
               {{0, -Far, 1, 1}, false}, {{0, 0, INFINITY, 1}, false},           {{0, NAN, 1, 1}, false}};
  Mesh2D mesh;
  mesh.Picture = Veltro::MakeRef<Texture>(8, 8);
  mesh.Picture->SetPixels(std::vector<std::uint8_t>(8 * 8 * 4, 255));
  Painter painter(40, 40);
  for (const auto& [part, isSeen] : cases) {
    // The first placement is upright and the second turned by an eighth, so both ways of drawing
    // are tried. Pixel (20, 20) lies inside either way: turned back, it is at about (14.3, 14.3)
    // of 30 by 30.
    for (const Placement& placement : {Placement(), Placement{{.7f, .7f}, {-.7f, .7f}, {20, 0}}}) {
      mesh.Vertices.clear();
      mesh.Add({0, 0, 30, 30}, part, White);
      painter.Begin();
      painter.Draw(mesh, placement, White);
      painter.End();
      EXPECT_EQ(painter.Capture()->PixelAt(20, 20), isSeen ? White : Black) << ToText(part);
    }
  }
}

TEST(PainterTest, TheSizeMayChangeWithinAFrame) {
  Painter painter(40, 20);
  painter.Begin();
  // Replaces the memory after Begin, while the clip is still the 40 by 20 of the old size.
  painter.Resize(20, 40);
  painter.Fill({0, 0, 40, 20}, {1, 0, 0, 1});
  painter.End();
  EXPECT_EQ(painter.Capture()->PixelAt(19, 0), (Color{1, 0, 0, 1}));
  // The first row above the fill, which has to be black although Begin never ran on the new
  // memory.
  EXPECT_EQ(painter.Capture()->PixelAt(19, 20), Black);
}

TEST(PainterTest, AWindowWithoutAGraphicsChipShowsTheFrame) {
  // Has to be set before the video starts. This driver has no graphics chip, so the painter takes
  // the path through the window's surface.
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
  {
    // Inside a block of their own, the painter goes first, then the window, and both before the
    // video is shut down.
    const std::unique_ptr<SDL_Window, decltype(&SDL_DestroyWindow)> window(
        SDL_CreateWindow("", 0, 0, 200, 100, SDL_WINDOW_RESIZABLE), SDL_DestroyWindow);
    Painter painter(window.get());
    const auto show = [&](const Rect& area) {
      painter.Begin();
      painter.Fill(area, {1, 0, 0, 1});
      painter.End();
    };
    const auto pixel = [&](int x, int y) {
      const SDL_Surface* surface = SDL_GetWindowSurface(window.get());
      // The surface counts rows from the top and its top byte carries no colour, so it is masked
      // out.
      return static_cast<const std::uint32_t*>(surface->pixels)[y * surface->pitch / 4 + x] & 0xffffff;
    };
    show({0, 0, 10, 10});
    // Ten pixels from the bottom of a window 100 high are rows 90 to 99.
    EXPECT_EQ(pixel(9, 99), 0xff0000);
    EXPECT_EQ(pixel(10, 99), 0);
    show({190, 90, 10, 10});
    // The place that was red and is no longer drawn on must be copied as well.
    EXPECT_EQ(pixel(9, 99), 0);
    EXPECT_EQ(pixel(199, 0), 0xff0000);

    // Spoils the window behind the painter's back. The next frame equals the last, so without
    // ShowAgain nothing would count as changed and the green would stay.
    SDL_FillRect(SDL_GetWindowSurface(window.get()), nullptr, 0x00ff00);
    painter.ShowAgain();
    show({190, 90, 10, 10});
    EXPECT_EQ(pixel(9, 99), 0);
    EXPECT_EQ(pixel(199, 0), 0xff0000);
  }
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

}  // namespace
}  // namespace Lumen
