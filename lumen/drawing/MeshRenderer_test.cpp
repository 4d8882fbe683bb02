/*
 * Checks pixel by pixel what mesh renderers and cameras put on a tiny screen. Each test places
 * meshes of pure colours, lets the world take a step, and compares the captured screen as rows of
 * letters, so an expected text is a picture of the result.
 */
#include "lumen/drawing/MeshRenderer.h"

#include <gtest/gtest.h>

#include <string>

#include "lumen/device/Screen.h"
#include "lumen/drawing/Camera.h"
#include "lumen/drawing/Painter.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

constexpr Color PureRed{1, 0, 0, 1};
constexpr Color PureGreen{0, 1, 0, 1};
constexpr Color PureBlue{0, 0, 1, 1};

Mesh2D Area(const Rect& area, const Color& color) {
  Mesh2D mesh;
  mesh.Add(area, {}, color);
  return mesh;
}

// A screen of 8x4 pixels, each as large as a unit.
class MeshRendererTest : public testing::Test {
 protected:
  // A half height of 2 spreads 4 units over 4 pixels. With its centre at 4, 2 the camera has the
  // world's origin in the lower left corner, so a unit square at 3, 1 fills the pixel in column 3,
  // second row from below.
  MeshRendererTest() {
    Screen::Open(8, 4, false);
    camera_->HalfHeight = 2;
    camera_->Owner().Transform().SetLocalPosition({4, 2, -10});
  }

  static Handle<MeshRenderer> Make(const Mesh2D& mesh, const Handle<Object>& parent = {}) {
    const auto renderer = Object::Make("Mesh", parent)->Add<MeshRenderer>();
    renderer->Meshes = {mesh};
    return renderer;
  }

  // The rows of the screen, the top one first.
  static std::string Seen() {
    World::Step(.02);
    const auto picture = Screen::Capture();
    std::string seen;
    for (int y = picture->Height() - 1; y >= 0; --y) {
      for (int x = 0; x < picture->Width(); ++x) {
        const Color color = picture->PixelAt(x, y);
        // The comparison is exact, so a blended or smoothed pixel turns up as a question mark.
        seen += color == PureRed     ? 'R'
                : color == PureGreen ? 'G'
                : color == PureBlue  ? 'B'
                : color == Black     ? '.'
                                     : '?';
      }
      seen += '\n';
    }
    return seen;
  }

  const Handle<Camera> camera_ = Object::Make("Camera")->Add<Camera>();
};

TEST_F(MeshRendererTest, LiesWhereItsObjectAndThoseAboveAre) {
  Mesh2D mesh = Area({0, 0, 1, 1}, PureRed);
  mesh.Add({1, 0, 1, 1}, {}, PureGreen);

  struct Case {
    const char* What;
    Vector3 ParentPosition;
    float ParentAngle;
    Vector3 ParentScale;
    Vector3 Position;
    const char* Seen;
  };
  // In "scaled" the child's 1, 0 is doubled and added to 1, 1, so red starts at 3, 1 and is two
  // pixels wide and high. In "turned" the child's 1, 1 becomes -1, 1 and ends at 2, 1; the mesh's
  // x axis points up, which puts green above red.
  const Case cases[] = {
      {"plain", {0, 0}, 0, {1, 1, 1}, {0, 0}, "........\n........\n........\nRG......\n"},
      {"moved twice", {3, 1}, 0, {1, 1, 1}, {1, 1}, "........\n....RG..\n........\n........\n"},
      {"scaled", {1, 1}, 0, {2, 2, 1}, {1, 0}, "........\n...RRGG.\n...RRGG.\n........\n"},
      {"mirrored", {5, 0}, 0, {-1, 1, 1}, {1, 1}, "........\n........\n..GR....\n........\n"},
      {"turned", {3, 0}, 90, {1, 1, 1}, {1, 1}, "........\n.G......\n.R......\n........\n"},
  };
  const auto parent = Object::Make("Parent");
  const auto renderer = Make(mesh, parent);
  for (const Case& one : cases) {
    // The same two objects serve all cases, so position, angle and scale are set each time.
    parent->Transform().SetLocalPosition(one.ParentPosition);
    parent->Transform().SetLocalAngle(one.ParentAngle);
    parent->Transform().SetLocalScale(one.ParentScale);
    renderer->Owner().Transform().SetLocalPosition(one.Position);
    EXPECT_EQ(Seen(), one.Seen) << one.What;
  }
}

TEST_F(MeshRendererTest, TheNearestIsOnTopWhateverItsPlaceInTheTree) {
  const auto near = Make(Area({0, 0, 2, 1}, PureRed));
  const auto far = Make(Area({0, 0, 3, 1}, PureGreen));
  const auto asFar = Make(Area({2, 0, 2, 1}, PureBlue));
  // The red mesh was made first and would lie lowest at equal depth; being nearer lifts it. Blue
  // covers green in column 2 because it came later at the same depth.
  near->Owner().Transform().SetLocalPosition({0, 0, -.02f});
  EXPECT_EQ(Seen(), "........\n........\n........\nRRBB....\n");
  near->Owner().Transform().SetLocalPosition({0, 0, .02f});
  EXPECT_EQ(Seen(), "........\n........\n........\nGGBB....\n");
}

TEST_F(MeshRendererTest, ACameraShowsItsLayersInItsPartOfTheScreen) {
  camera_->Layers = 1;
  const auto other = Object::Make("Other")->Add<Camera>();
  other->Layers = 1 << 16;
  other->HalfHeight = 1;
  other->ClearColor = PureBlue;
  // Columns 4 and 5 of the two lower rows. This camera looks at the origin and sees from -1 to 1,
  // so the green mesh fills its lower row and must not spill out to the left.
  other->Viewport = {.5f, 0, .25f, .5f};
  Make(Area({0, 0, 8, 1}, PureRed));
  const auto renderer = Make(Area({-9, -1, 10, 1}, PureGreen));
  renderer->Owner().SetLayer(16);
  EXPECT_EQ(Seen(), "........\n........\n....BB..\nRRRRGGRR\n");
  // Starts in the middle of the viewport and reaches far beyond it, yet green stays within.
  renderer->Clip = {.5f, 0, 7, 1};
  EXPECT_EQ(Seen(), "........\n........\n....BB..\nRRRRBGRR\n");
  renderer->Clip = {.5f, 0, 0, 1};
  EXPECT_EQ(Seen(), "........\n........\n....BB..\nRRRRBBRR\n");
}

TEST_F(MeshRendererTest, TintsItsMeshesAndLeavesOutThoseWithoutTheirPicture) {
  Mesh2D gone = Area({0, 0, 8, 4}, White);
  gone.Picture = Veltro::MakeRef<Texture>(1, 1);
  const auto renderer = Make(Area({0, 0, 2, 1}, White));
  renderer->Meshes.push_back(gone);
  // The renderer's copy of the mesh shares this texture. If it were still drawn, it would cover
  // the whole screen.
  gone.Picture->Destroy();
  renderer->Tint = PureGreen;
  EXPECT_EQ(Seen(), "........\n........\n........\nGG......\n");
}

class Dot : public Component {
  void WhenCameraRendered() override { Screen::Painter()->Fill({7, 3, 1, 1}, PureRed); }
};

TEST_F(MeshRendererTest, WhatACamerasObjectDrawsLiesAboveAndIsNotClipped) {
  camera_->Owner().Add<Dot>();
  const auto renderer = Make(Area({0, 0, 8, 4}, PureBlue));
  // The top quarter, one row of four. The dot at 7, 3 lies above the blue there, and with the next
  // clip it shows outside.
  renderer->Clip = {0, .75f, 1, .25f};
  EXPECT_EQ(Seen(), "BBBBBBBR\n........\n........\n........\n");
  renderer->Clip = {0, 0, .25f, 1};
  EXPECT_EQ(Seen(), "BB.....R\nBB......\nBB......\nBB......\n");
}

}  // namespace
}  // namespace Lumen
