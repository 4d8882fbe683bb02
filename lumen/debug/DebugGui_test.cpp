/*
 * Tests the debug controls with a simulated finger on a screen of 1280 by 720. Each test makes
 * components that draw through a function of its own, while a canvas behind them counts the
 * pointer events that get through. Tools count Y from the top and the finger from the bottom,
 * hence the many differences from 720. A control must have been drawn in an earlier frame before
 * it can be pressed.
 */
#include "lumen/debug/DebugGui.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "lumen/device/EngineLog.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Texture.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/TestFinger.h"

namespace Lumen {
namespace {

using testing::ElementsAre;

// Draws whatever a test wants.
class Tool : public Component {
 public:
  std::function<void()> Draw;

 private:
  void WhenDebugGui() override {
    if (Draw) Draw();
  }
};

// A tap that gets through counts twice, once for the touch and once for the click.
struct Below : Component, IPointerDownHandler, IPointerClickHandler {
  void WhenPointerDown(const PointerEvent&) override { ++Heard; }
  void WhenClicked(const PointerEvent&) override { ++Heard; }
  int Heard = 0;
};

class DebugGuiTest : public testing::Test {
 protected:
  DebugGuiTest() {
    Screen::Open(1280, 720, false);
    const auto canvas = Object::Make("Canvas");
    canvas->Add<Canvas>();
    canvas->Add<EventSystem>();
    // Light, so that the dark window stands out against it in the picture test.
    canvas->Add<Image>()->SetColor({.9f, .85f, .7f, 1});
    below = canvas->Add<Below>();
  }

  static Handle<Tool> Make(std::function<void()> draw) {
    const auto tool = Object::Make("Tool")->Add<Tool>();
    tool->Draw = std::move(draw);
    // Draws the tool once, so that its controls are there for the first tap.
    World::Step(.02);
    return tool;
  }

  // Pixels count from the top left, as in the tools.
  void Tap(float x, float y) { finger.Tap({x, 720 - y}); }

  Handle<Below> below;
  TestFinger finger;
  std::vector<std::string> pressed;
};

TEST_F(DebugGuiTest, APressOnAButtonReachesNobodyElse) {
  bool touched = false;
  Make([&] {
    if (DebugGui::Button({100, 50, 80, 40}, "Go")) pressed.push_back("Go");
    touched |= Input::FirstFinger().has_value();
  });
  Tap(140, 70);
  World::Step(.02);
  EXPECT_THAT(pressed, ElementsAre("Go"));
  EXPECT_EQ(below->Heard, 0);
  EXPECT_FALSE(touched);

  finger.Down({140, 720 - 70});
  // This is 420 from the top, far below the button, which ends at 90. The finger still belongs to
  // the button, so the canvas hears nothing either.
  finger.MoveTo({140, 300});
  finger.Up();
  EXPECT_EQ(pressed.size(), 1u) << "it was lifted beside the button";
  EXPECT_EQ(below->Heard, 0);

  // One pixel below the button's lower edge at 50 + 40 = 90.
  Tap(140, 91);
  EXPECT_EQ(pressed.size(), 1u);
  EXPECT_EQ(below->Heard, 2);
  EXPECT_TRUE(touched);
}

TEST_F(DebugGuiTest, OfTwoThatOverlapTheLaterOneIsPressed) {
  const auto draw = [this](const char* name) {
    return [this, name] {
      if (DebugGui::Button({0, 0, 50, 50}, name)) pressed.emplace_back(name);
    };
  };
  Make(draw("First"));
  const auto second = Make(draw("Second"));
  Tap(20, 20);
  second->SetEnabled(false);
  // The disabled tool's button stays pressable until a new drawing leaves it out.
  World::Step(.02);
  Tap(20, 20);
  EXPECT_THAT(pressed, ElementsAre("Second", "First"));
}

TEST_F(DebugGuiTest, AWindowIsAsLargeAsItsContentsAndFollowsTheFinger) {
  Rect window{20, 20, 120, 50};
  std::vector<std::string> rows{"fps - 59.94 avg 60.01 max 61.20"};
  Make([&] {
    DebugGui::SetFontSize(21);
    // Hands the returned area back in with the next frame, as a window needs to keep its place and
    // size.
    window = DebugGui::Window(0, window, "Info", [&] {
      for (const auto& row : rows) DebugGui::Box(row);
      DebugGui::Row([&] {
        if (DebugGui::Button("View")) rows.emplace_back("memory - 120 MB");
        if (DebugGui::Button("Hide")) rows.clear();
      });
    });
  });
  const Rect first = window;
  EXPECT_GT(first.Width, 250);
  EXPECT_GT(first.Height, 80);

  // The row of buttons comes last and ends 4 pixels above the window's edge. "View" starts at X
  // 24, so this point hits it.
  Tap(30, first.Max().Y - 10);
  World::Step(.02);
  EXPECT_EQ(rows.size(), 2u);
  EXPECT_GT(window.Height, first.Height + 20);

  // On the title, where no button takes the press and the window itself is dragged.
  finger.Down({100, 720 - 30});
  finger.MoveBy({300, -200});
  finger.MoveBy({15, 0});
  finger.Up();
  // From {20, 20}, the two moves give 20 + 300 + 15 = 335 and 20 + 200 = 220.
  EXPECT_EQ(window.Min(), (Vector2{335, 220}));
  EXPECT_EQ(below->Heard, 0);
}

TEST_F(DebugGuiTest, AToolThatFailsCostsAWarningAndLeavesTheOthersTheirPlaces) {
  std::vector<LogKind> log;
  EngineLog::Received.Add(
      [&log](const std::string&, const std::string&, LogKind kind) { log.push_back(kind); });
  // Throws while its window is open. The next tool uses the same id, but windows of different
  // components are kept apart.
  Make([] { DebugGui::Window(1, {}, "Broken", [] { throw Veltro::InvalidOperationException("No data"); }); });
  Rect place;
  Make([&] { place = DebugGui::Window(1, {40, 40, 100, 0}, "Whole", [] { DebugGui::Label("Text"); }); });
  EXPECT_EQ(place.Min(), (Vector2{40, 40}));
  // The area had no height, so all of this comes from the title and the label.
  EXPECT_GT(place.Height, 40);
  EXPECT_THAT(log, ElementsAre(LogKind::Warning)) << "though it has failed in two frames";
}

TEST_F(DebugGuiTest, APictureOfTheScreenDrawsNoToolASecondTime) {
  int drawn = 0;
  Make([&] {
    ++drawn;
    DebugGui::Button({10, 100, 50, 50}, "<");
    DebugGui::Button({60, 100, 50, 50}, ">");
    DebugGui::Button({0, 200, 50, 50}, "doFloatTest");
    DebugGui::Button({0, 0, 250, 80}, "DL");
    DebugGui::Label({300, 10, 300, 40}, "On any picture");
    DebugGui::Box({300, 60, 300, 40}, "A box with its text");
    DebugGui::Window(0, {300, 150, 120, 50}, "Info", [] {
      DebugGui::Box("fps - 59.94 avg 60.01 max 61.20");
      DebugGui::Box("Recorded - 12 MB");
      DebugGui::Row([] {
        DebugGui::Button("View");
        DebugGui::Button("Hide");
      });
    });
  });
  Screen::DrawOnlyCaptures();
  World::Step(.02);
  const auto picture = Screen::Capture();
  // Once in Make and once in the step after it; the capture adds no third.
  EXPECT_EQ(drawn, 2);
  // Ten pixels inside the window's corner. The window's red of .1 at an opacity of .85 over the
  // image's .9 comes to about .22.
  EXPECT_LT(picture->PixelAt(310, 720 - 160).R, .4f) << "the window covers what is below";
  // The picture is saved for a look by eye only when this variable names a folder.
  if (const char* folder = std::getenv("PICTURES"))
    picture->SavePng(std::filesystem::path(folder) / "DebugGui.png");
}

}  // namespace
}  // namespace Lumen
