/*
 * Tests what canvases paint by reading back single pixels of a small screen. The helpers build
 * canvases and areas whose units are pixels, step the world by one frame and turn a row of the
 * picture into letters. An expected string thus shows from left to right which colour ended up on
 * top. The cases cover order and layers, cameras, tints and fades, clipping, group alphas and
 * kinds of images, and at last compare the picture in memory with that of a window.
 */
#include "lumen/ui/Canvas.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "lumen/assets/Bundle.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/drawing/Camera.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/ClipRect.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {
namespace {

constexpr Color Red{1, 0, 0, 1};
constexpr Color Green{0, 1, 0, 1};
constexpr Color Blue{0, 0, 1, 1};

class CanvasTest : public testing::Test {
 protected:
  CanvasTest() { Screen::Open(20, 20, false); }
  ~CanvasTest() override { Screen::Close(); }

  static Handle<Object> MakeCanvas(int order = 0) {
    const auto canvas = Object::Make("Canvas");
    canvas->Add<Canvas>()->Order = order;
    return canvas;
  }
  // An area in pixels from the parent's bottom left.
  static Handle<Object> MakeArea(const Handle<Object>& parent, const Rect& area) {
    const auto object = Object::Make("Area", parent);
    RectTransform& rectangle = object->Rectangle();
    // With the upper anchor in the parent's bottom left corner too, the offsets are plain
    // distances from there.
    rectangle.SetAnchorMax({0, 0});
    rectangle.SetOffsetMin(area.Min());
    rectangle.SetOffsetMax(area.Max());
    return object;
  }
  static Handle<Image> MakeImage(const Handle<Object>& parent, const Rect& area, const Color& color) {
    const auto image = MakeArea(parent, area)->Add<Image>();
    image->SetColor(color);
    return image;
  }
  static Veltro::Ref<Texture> Draw() {
    // Time moves on by 0.02 s with each picture, which the fades below count on.
    World::Step(0.02);
    return Screen::Capture();
  }
  // The colours of a row, one letter for each pixel.
  static std::string Row(const Texture& texture, int y) {
    std::string row;
    for (int x = 0; x < texture.Width(); ++x) {
      const Color color = texture.PixelAt(x, y);
      // Colours have to match exactly; a blended one shows as a question mark.
      row += color == Red ? 'R' : color == Green ? 'G' : color == Blue ? 'B' : color == Black ? '.' : '?';
    }
    return row;
  }
};

TEST_F(CanvasTest, LaterSiblingsAndHigherOrdersLieOnTop) {
  const auto above = MakeCanvas(1);
  const auto below = MakeCanvas(0);
  MakeImage(above, {0, 0, 4, 20}, Red);
  const auto parent = MakeImage(below, {2, 0, 10, 20}, Green);
  MakeImage(&parent->Owner(), {0, 0, 6, 20}, Blue);
  MakeImage(below, {10, 0, 4, 20}, Red);
  // Blue starts at its parent's 2 and ends before 8, green shows up to 10, where its later sibling
  // covers it. The red canvas was made first but has the higher order, so it hides columns 2 and 3
  // of both.
  EXPECT_EQ(Row(*Draw(), 10), "RRRRBBBBGGRRRR......");
  above->Get<Canvas>()->Order = -1;
  EXPECT_EQ(Row(*Draw(), 10), "RRBBBBBBGGRRRR......");
}

TEST_F(CanvasTest, LayersComeBeforeOrdersAndNestedCanvasesMayLeaveTheirPlace) {
  const TestFolders folders;
  create_directories(App::Paths().Packaged);
  // The list of layers has to be found as a resource; without it all names would count as layer 0.
  Files::Write(App::Paths().Packaged / "resources",
               Bundle::Pack({{"Resources/SortingLayers.asset",
                              R"({"class": "Lumen.SortingLayers", "Layers": ["Screens", "Popups"]})"}}));
  const auto popups = MakeCanvas(0);
  const auto screens = MakeCanvas(9);
  MakeImage(popups, {0, 0, 10, 20}, Red);
  MakeImage(screens, {4, 0, 10, 20}, Green);
  // Without a layer the order decides, 9 over 0.
  EXPECT_EQ(Row(*Draw(), 10), "RRRRGGGGGGGGGG......");
  popups->Get<Canvas>()->SortingLayer = "Popups";
  EXPECT_EQ(Row(*Draw(), 10), "RRRRRRRRRRGGGG......");

  const auto nested = MakeArea(screens, {0, 0, 20, 20});
  nested->Add<Canvas>()->SortingLayer = "Popups";
  MakeImage(nested, {8, 0, 10, 20}, Blue);
  // The nested canvas does not override the sorting, so its layer has no effect and it stays below
  // the popups with its screen.
  EXPECT_EQ(Row(*Draw(), 10), "RRRRRRRRRRBBBBBBBB..");
  nested->Get<Canvas>()->Order = 1;
  EXPECT_EQ(Row(*Draw(), 10), "RRRRRRRRRRBBBBBBBB..");
  nested->Get<Canvas>()->OverrideSorting = true;
  // Now it has a sheet of its own, in the same layer as the popups but with order 1 over their 0.
  EXPECT_EQ(Row(*Draw(), 10), "RRRRRRRRBBBBBBBBBB..");
}

TEST_F(CanvasTest, CamerasFillTheirViewportBelowAllCanvases) {
  MakeImage(MakeCanvas(-5), {8, 0, 4, 20}, Red);
  const auto right = Object::Make("Right")->Add<Camera>();
  const auto all = Object::Make("All")->Add<Camera>();
  right->ClearColor = Blue;
  right->Viewport = {.5f, 0, .5f, 1};
  right->Depth = 2;
  all->ClearColor = Green;
  // The camera with the greater depth paints its half over the other, though it was made first.
  // Even a canvas with order -5 lies above both.
  EXPECT_EQ(Row(*Draw(), 10), "GGGGGGGGRRRRBBBBBBBB");

  right->Owner().Transform().SetPosition({100, 50});
  right->HalfHeight = 10;  // a unit is a pixel
  // The middle of the right half is pixel (15, 10) and shows (100, 50), so two pixels higher is
  // 52.
  EXPECT_EQ(right->ScreenToWorld({15, 12, 0}), Vector3(100, 52));
  // Five units above the middle of a view 20 units high: 0.5 + 5 / 20.
  EXPECT_EQ(right->WorldToViewport({100, 55, 0}), Vector3(.5f, .75f));
}

TEST_F(CanvasTest, ATintMultipliesTheColourHoweverSlowTheGameRuns) {
  // Stops the time of the game; the fade has to go on all the same.
  FrameTime::SetScale(0);
  const auto image = MakeImage(MakeCanvas(), {0, 0, 20, 20}, {1, .5f, 0, 1});
  image->FadeTo({0, 1, 1, .5f}, .04f);
  // The tint is halfway from white to its goal, (0.5, 1, 1, 0.75), and 0.5 times 0.75 over black
  // gives 0.375.
  const Color half = Draw()->PixelAt(5, 5);  // after 0.02 s: (0.5, 0.5, 0) with an alpha of 0.75
  EXPECT_NEAR(half.R, .375f, .01f);
  EXPECT_NEAR(half.G, .375f, .01f);
  // The fade has ended: green is 0.5 with an alpha of 0.5.
  EXPECT_NEAR(Draw()->PixelAt(5, 5).G, .25f, .01f);
  // A fade changes the tint alone, not the image's own colour.
  EXPECT_EQ(image->Color(), (Color{1, .5f, 0, 1}));
  image->FadeTo(White, 0);
  EXPECT_NEAR(Draw()->PixelAt(5, 5).R, 1, .01f);
}

TEST_F(CanvasTest, ClipsWithinClipsIntersect) {
  const auto outer = MakeArea(MakeCanvas(), {2, 2, 10, 10});
  outer->Add<ClipRect>();
  const auto inner = MakeArea(outer, {5, -5, 20, 10});  // 7 to 27 and -3 to 7 on the screen
  inner->Add<ClipRect>();
  MakeImage(inner, {-20, -20, 60, 60}, Red);
  const auto drawn = Draw();
  EXPECT_EQ(Row(*drawn, 1), "....................");
  // Both clips leave 7 to 12 across and 2 to 7 upwards, so row 6 is the last one with red.
  EXPECT_EQ(Row(*drawn, 2), ".......RRRRR........");
  EXPECT_EQ(Row(*drawn, 6), ".......RRRRR........");
  EXPECT_EQ(Row(*drawn, 7), "....................");
}

TEST_F(CanvasTest, AlphasOfGroupsMultiply) {
  const auto canvas = MakeCanvas();
  canvas->Add<CanvasGroup>()->Alpha = .5f;
  const auto inner = MakeArea(canvas, {0, 0, 20, 20});
  inner->Add<CanvasGroup>()->Alpha = .5f;
  const auto image = MakeImage(inner, {0, 0, 20, 20}, White);
  EXPECT_NEAR(Draw()->PixelAt(5, 5).R, .25f, .01f);
  image->Owner().SetActive(false);
  EXPECT_EQ(Draw()->PixelAt(5, 5).R, 0);
}

TEST_F(CanvasTest, ASlicedSpriteKeepsItsBorder) {
  auto texture = Veltro::MakeRef<Texture>(3, 1);
  texture->SetPixels(std::vector<std::uint8_t>{255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255});
  const auto sprite = Sprite::FromTexture(texture);
  // One pixel on the left and one on the right keep their size; the single green one between them
  // is stretched over the other ten.
  sprite->Border = {1, 0, 1, 0};
  const auto image = MakeImage(MakeCanvas(), {2, 0, 12, 20}, White);
  image->SetSprite(sprite);
  EXPECT_EQ(Row(*Draw(), 10), "..RGGGGGGGGGGB......");

  texture->Destroy();  // counts as none
  // Without a texture the area is filled with the plain colour of the image.
  EXPECT_EQ(Draw()->PixelAt(5, 5), White);
}

TEST_F(CanvasTest, AFilledImageShowsItsPart) {
  const auto image = MakeImage(MakeCanvas(), {0, 0, 20, 20}, Red);
  image->SetKind(ImageKind::Filled);
  image->SetFillAmount(.25f);
  // A quarter of 20 pixels, from the left.
  EXPECT_EQ(Row(*Draw(), 10), "RRRRR...............");
  image->SetFillAmount(7);
  EXPECT_EQ(image->FillAmount(), 1);
}

// A picture as it is, turned by a quarter, and mirrored and cut off.
TEST_F(CanvasTest, DrawsTheSamePixelsInAWindowAsInMemory) {
  // SDL chooses its driver when video starts, so this must come before the window is opened.
  setenv("SDL_VIDEODRIVER", "dummy", 1);  // a window that nobody sees
  auto texture = Veltro::MakeRef<Texture>(4, 4);
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < 4; ++y) {
    for (int x = 0; x < 4; ++x) {
      const bool red = y < 2 && x < 2;
      pixels.insert(pixels.end(), {std::uint8_t(red ? 255 : 0), std::uint8_t(x >= 2 ? 255 : 0),
                                   std::uint8_t(x < 2 && !red ? 255 : 0), 255});
    }
  }
  texture->SetPixels(pixels);
  const auto canvas = MakeCanvas();
  const auto clip = MakeArea(canvas, {0, 0, 15, 20});
  clip->Add<ClipRect>();
  // The mirrored picture spans 13 to 17, but the clip ends at 15 and leaves only its green half.
  for (const auto& [x, angle, scale] : {std::tuple{1, 0, 1}, {7, 90, 1}, {13, 0, -1}}) {
    const auto picture = MakeArea(clip, {float(x), 4, 4, 4});
    picture->Add<RawImage>()->SetTexture(texture);
    picture->Transform().SetLocalAngle(angle);
    picture->Transform().SetLocalScale({float(scale), 1, 1});
  }
  const auto inMemory = Draw();
  // The objects outlive the change of screen, so both pictures show the same scene.
  Screen::Open(20, 20, true);
  const auto inWindow = Draw();
  EXPECT_EQ(Row(*inMemory, 4), ".RRGG..BBRR..GG.....");
  for (int y = 0; y < 20; ++y) EXPECT_EQ(Row(*inMemory, y), Row(*inWindow, y));
}

}  // namespace
}  // namespace Lumen
