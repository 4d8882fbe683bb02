/*
 * Puts the four label components on a small canvas and moves time by hand with World::Step, so
 * that counts and dots reach known states. The tests then read the label itself, and the log where
 * warnings matter.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/ui/text/TextMeshAutosizeAdjuster.h"
#include "framework/ui/text/TextMeshEllipsisAnimator.h"
#include "framework/ui/text/TextMeshMaterialOverrider.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class TextMeshTest : public testing::Test {
 protected:
  TextMeshTest() { canvas->Add<Lumen::Canvas>(); }

  Lumen::Handle<Lumen::Label> AddLabel(const std::string& text) {
    const auto added = Lumen::Object::Make("Label", canvas)->Add<Lumen::Label>();
    added->SetText(text);
    return added;
  }

  Lumen::TestLog log;
  // Stands before label, as members are made in this order and AddLabel needs the canvas.
  Lumen::Handle<Lumen::Object> canvas = Lumen::Object::Make("Canvas");
  Lumen::Handle<Lumen::Label> label = AddLabel("Loading");
};

TEST_F(TextMeshTest, ATickerCountsToTheExactEndUnlessItIsKilled) {
  const auto ticker = label->Owner().Add<TextMeshValueTicker>();
  std::vector<std::string> ends;
  ticker->Tween(0, 1'000'000)->Then([&] { ends.push_back(label->Text()); });
  // A quarter of the default duration of one second.
  Lumen::World::Step(0.25);
  EXPECT_EQ(label->Text(), "250,000");
  // 1.05 seconds in all: past the end, yet the text must be exactly the end value.
  Lumen::World::Step(0.8);
  EXPECT_THAT(ends, ElementsAre("1,000,000"));

  ticker->UseMonospace = true;
  ticker->Monospace = 12.5;
  ticker->Tween(0, 100, 4);
  // One of four seconds, so 25 of 100.
  Lumen::World::Step(1);
  ticker->KillTween();
  // Long enough for the count to have ended if it still ran.
  Lumen::World::Step(4);
  EXPECT_EQ(label->Text(), "<mspace=12.5>25</mspace>");
}

TEST_F(TextMeshTest, DotsCycleAndLeaveWithTheAnimator) {
  const auto animator = label->Owner().Add<TextMeshEllipsisAnimator>();
  std::vector<std::string> shown;
  // Each second adds a dot, the fourth takes all away, and the fifth leaves one behind for the
  // lines below.
  for (int i = 0; i < 5; ++i) {
    shown.push_back(label->Text());
    Lumen::World::Step(1);
  }
  EXPECT_THAT(shown, ElementsAre("Loading", "Loading.", "Loading..", "Loading...", "Loading"));
  // Brings the second dot, which the new text then gets too.
  Lumen::World::Step(1);
  label->SetText("Saving");
  animator->Refresh();
  EXPECT_EQ(label->Text(), "Saving..");
  animator->SetEnabled(false);
  Lumen::World::Step(1);
  EXPECT_EQ(label->Text(), "Saving");
  // Disabling didn't clear the dots, so the two return at once.
  animator->SetEnabled(true);
  EXPECT_EQ(label->Text(), "Saving..");

  label->Owner().Destroy();
  EXPECT_THAT(log, IsEmpty());
}

TEST_F(TextMeshTest, TheLongestTextGivesAllTheirSize) {
  const auto adjuster = canvas->Add<TextMeshAutosizeAdjuster>();
  adjuster->Adjust();
  adjuster->Targets = {AddLabel("Play"), AddLabel("Play and win every single day"), AddLabel("Play now")};
  for (const auto& target : adjuster->Targets) {
    // Equal room for all, so the longest text gets the smallest size.
    target->Owner().Rectangle().SetSize({200, 40});
    target->SetAutoSize(true);
  }
  const float smallest = adjuster->Targets[1]->ShownSize();
  // If the sizes were equal beforehand, the checks below would prove nothing.
  ASSERT_LT(smallest, adjuster->Targets[2]->ShownSize());
  adjuster->Adjust();
  for (const auto& target : adjuster->Targets) {
    EXPECT_EQ(target->ShownSize(), smallest);
    EXPECT_FALSE(target->AutoSize());
  }
}

TEST_F(TextMeshTest, AMaterialIsOverriddenAndGivenBackWithTheColour) {
  const auto gold = MakeRef<Lumen::Material>();
  const auto own = MakeRef<Lumen::Material>();
  const auto overrider = canvas->Add<TextMeshMaterialOverrider>();
  overrider->Target = label;
  overrider->OverrideDefault(true);
  EXPECT_THAT(log, testing::Contains(HasSubstr("No material will be overriden for Canvas")));
  overrider->Material = gold;

  // A label without a material of its own must get back none.
  for (const auto& before : {Ref<Lumen::Material>(), own}) {
    label->SetMaterial(before);
    label->SetColor(Lumen::Black);
    // Giving back what isn't overridden changes nothing.
    overrider->OverrideDefault(false);
    EXPECT_EQ(label->Material(), before);
    // The second call must not save gold and white as the label's own.
    for (int i = 0; i < 2; ++i) overrider->OverrideDefault(true);
    EXPECT_EQ(label->Material(), gold);
    EXPECT_EQ(label->Color(), Lumen::White);
    overrider->OverrideDefault(false);
    EXPECT_EQ(label->Material(), before);
    EXPECT_EQ(label->Color(), Lumen::Black);
  }
}

}  // namespace
}  // namespace Veltro
