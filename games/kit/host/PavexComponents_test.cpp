/*
 * Puts the renderer and the input handler into a small Lumen world and checks what reaches the
 * model behind them. SomeHost takes the model's place and writes down frames and touches, and
 * Models hands it out through the locator. Each test sets up its component, steps the world and
 * then compares the record.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/mvp/ModelLocator.h"
#include "games/kit/game/TestPavexGame.h"
#include "games/kit/host/BasicPavexInputHandler.h"
#include "games/kit/host/PavexNativeRenderer.h"
#include "games/kit/host/TestPavexModel.h"
#include "games/kit/native/PavexTouch.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Camera.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

struct SomeGame final : TestPavexGame {
  PavexVersion GameVersion() const override { return Version; }

  // Not const, so that a test can turn the running game into one of another version halfway
  // through.
  PavexVersion Version = PavexVersion::Pavex16;
};

struct SomeHost final : TestPavexModel {
  Ref<IPavexGame> CurrentGame() const override { return Game; }
  void RenderGame() override { ++Frames; }
  void ProcessInput(const PavexTouch& touch) override {
    Touches.push_back(
        Format("{0}: {1} {2}, {3}", touch.Id, touch.X, touch.Y, static_cast<std::int32_t>(touch.Phase)));
  }

  const Ref<SomeGame> Game = MakeRef<SomeGame>();
  int Frames = 0;
  std::vector<std::string> Touches;
};

class PavexComponentsTest : public testing::Test {
 protected:
  class Models final : public ModelLocator {
    void CreateModels() override { AddModel<SomeHost>(); }
  };

  // The touch test reckons with this height of 720.
  PavexComponentsTest() { Lumen::Screen::Open(1280, 720, false); }

  const Lumen::Handle<SomeHost> host = Lumen::Object::Make("Models")->Add<Models>()->Get<SomeHost>();
};

TEST_F(PavexComponentsTest, AGameIsDrawnOverWhatItsCameraHasDrawn) {
  const auto camera = Lumen::Object::Make("Camera");
  camera->Add<Lumen::Camera>();
  camera->Add<PavexNativeRenderer>();
  Lumen::World::Step(0.02);
  Lumen::World::Step(0.02);
  EXPECT_EQ(host->Frames, 2);
}

TEST_F(PavexComponentsTest, TheFirstFingerPlays) {
  using Kind = Lumen::Input::Happening::Kind;
  Lumen::Object::Make("Input")->Add<BasicPavexInputHandler>();
  const auto frame = [](Kind what, int finger, float y) {
    Lumen::Input::Feed({.What = what, .Finger = finger, .Position = {30, y}});
    Lumen::World::Step(0.02);
  };
  frame(Kind::Down, 0, 0);
  Lumen::World::Step(0.02);  // a finger that rests
  host->Game->Version = PavexVersion::Halden;
  frame(Kind::Move, 0, 20);
  frame(Kind::Up, 0, 20);
  // Under Pavex16 y is counted from the other edge, so 0 becomes 720 - 0 = 720. The step with the
  // resting finger adds no touch. Once the version is Halden, y 20 stays 20.
  EXPECT_THAT(host->Touches, ElementsAre("0: 30 720, 0", "0: 30 20, 1", "0: 30 20, 3"));

  host->Touches.clear();
  frame(Kind::Down, Lumen::Input::Mouse, 20);
  Lumen::World::Step(0.02);  // a button that is held
  frame(Kind::Up, Lumen::Input::Mouse, 20);
  // Unlike the resting finger above, the held button is reported, as a touch of phase 1. The mouse
  // goes by id 0.
  EXPECT_THAT(host->Touches, ElementsAre("0: 30 20, 0", "0: 30 20, 1", "0: 30 20, 3"));
}

}  // namespace
}  // namespace Veltro
