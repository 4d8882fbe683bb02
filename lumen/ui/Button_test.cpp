/*
 * Tests buttons as a finger meets them, on a canvas with an event system. The fixture makes
 * buttons that can be seen and laid out, and the finger taps them so that clicks take the way
 * through the event system. The cases cover listeners that destroy their own button, the tints and
 * locks of a control, and a tree of controls built from a template.
 */
#include "lumen/ui/Button.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/assets/Template.h"
#include "lumen/device/TestLog.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/LineLayout.h"
#include "lumen/ui/ScrollView.h"
#include "lumen/ui/TestFinger.h"

namespace Lumen {
namespace {

class ButtonTest : public testing::Test {
 protected:
  ButtonTest() {
    canvas->Add<Canvas>();
    canvas->Add<EventSystem>();
  }

  static Handle<Button> Add(const Handle<Object>& parent) {
    const auto object = Object::Make("Button", parent);
    object->Add<Image>();
    // The column in the first test takes its row height of 50 from here.
    object->Add<LayoutElement>()->SetPreferredHeight(50);
    return object->Add<Button>();
  }

  Handle<Object> canvas = Object::Make("Canvas");
  TestFinger finger;
};

TEST_F(ButtonTest, AClickMayDestroyItsRowAndRefillTheList) {
  struct List : Component {
    int filled = 0;
    void Fill(int count) {
      for (const auto& row : Owner().Children()) row->Destroy();
      for (int i = 0; i < count; ++i) {
        // The captures are still read after Fill has destroyed the button, so the event has to
        // keep a listener alive while it runs.
        Add(&Owner())->Clicked.Add(this, [this, count] {
          Fill(count + 1);
          ++filled;  // this listener went with its button
          EXPECT_EQ(Owner().ChildCount(), static_cast<std::size_t>(count + 1));
          const RectTransform& last = Owner().ChildAt(static_cast<std::size_t>(count))->Rectangle();
          // With a count of 2 the last of three rows is expected at -125: two rows of 50 above it
          // and half of its own.
          EXPECT_EQ(last.AnchoredPosition().Y, -50 * count - 25);
        });
      }
    }
  };
  const auto list = canvas->Add<List>();
  canvas->Add<ColumnLayout>();
  list->Fill(2);
  // Fill(2) made two rows; this tap makes three, the next one four.
  finger.Tap(canvas->ChildAt(1));
  finger.Tap(canvas->ChildAt(2));
  EXPECT_EQ(list->filled, 2);
  EXPECT_EQ(canvas->ChildCount(), 4u);
}

TEST_F(ButtonTest, ItShowsItsStateAndClicksOnlyWhileEverybodyAllowsIt) {
  const auto button = Add(canvas);
  const auto image = button->Owner().Get<Image>();
  // Without a fade time the tint is there at once and can be compared right after the touch.
  button->Colors = {.Normal = {.9f, .9f, .9f},
                    .Pressed = {.5f, .5f, .5f},
                    .Selected = White,
                    .Disabled = Clear,
                    .Multiplier = 1,
                    .FadeTime = 0};
  int clicks = 0;
  button->Clicked.Add([&clicks] { ++clicks; });

  finger.Down(&button->Owner());
  EXPECT_EQ(image->Tint(), button->Colors.Pressed);
  finger.Up();
  EXPECT_EQ(image->Tint(), button->Colors.Selected);
  EXPECT_EQ(clicks, 1);

  // The group and the button's own switch are tried one after the other, as either alone has to
  // stop the click.
  const auto group = canvas->Add<CanvasGroup>();
  group->SetInteractable(false);
  finger.Tap(&button->Owner());
  EXPECT_EQ(image->Tint(), button->Colors.Disabled);
  group->Destroy();
  button->SetInteractable(false);
  finger.Tap(&button->Owner());
  EXPECT_EQ(clicks, 1);

  button->SetInteractable(true);
  finger.Tap(&Add(canvas)->Owner());  // covers it, and is the one pressed last
  EXPECT_EQ(image->Tint(), button->Colors.Normal);
}

TEST_F(ButtonTest, ATemplateHoldsAllThatControlsAndLayoutsNeed) {
  TestLog warnings;
  const auto list = Instantiate(Veltro::MakeRef<Template>("List.prefab", Veltro::KeptJson::Parse(R"({
    "name": "List",
    "components": [{"class": "Lumen.ScrollView", "Content": "#Rows", "Horizontal": false, "Movement": "Clamped"}],
    "children": [{
      "name": "Rows",
      "components": [
        {"class": "Lumen.RectTransform", "AnchorMin": [0, 1], "Pivot": [0, 1]},
        {"class": "Lumen.ColumnLayout", "Insets": {"Top": 10}, "Alignment": "UpperRight", "ChildWidth": "Preferred"},
        {"class": "Lumen.ContentFitter", "Width": false}],
      "children": [{
        "name": "Ok",
        "components": [
          {"class": "Lumen.Image"},
          {"class": "Lumen.LayoutElement", "PreferredWidth": 300, "MinimumHeight": 1000},
          {"class": "Lumen.Button", "Transition": "Tint", "Colors": {"Selected": "red", "FadeTime": 0},
           "Clicked": [{"object": "#Rows", "method": "SetSpacing", "argument": 7}]}]}]}]})")),
                                canvas);
  // The copy is made from an instance, so its "#Rows" references have to lead to its own rows and
  // not to those of the list.
  const auto copy = Instantiate(list, canvas);
  EXPECT_THAT(warnings, testing::IsEmpty());

  const auto rows = copy->Find("Rows");
  EXPECT_EQ(copy->Get<ScrollView>()->Content, &rows->Rectangle());
  // The inset of 10 at the top and the minimum height of 1000.
  EXPECT_EQ(rows->Rectangle().Rect().Height, 1010);
  finger.Tap(rows->Find("Ok"));
  EXPECT_EQ(rows->Get<ColumnLayout>()->Spacing(), 7);
  // The click reached the copy alone; the object it was copied from keeps its spacing.
  EXPECT_EQ(list->Find("Rows")->Get<ColumnLayout>()->Spacing(), 0);
  EXPECT_EQ(rows->Find("Ok")->Get<Image>()->Tint(), Color::Parse("red"));
}

}  // namespace
}  // namespace Lumen
