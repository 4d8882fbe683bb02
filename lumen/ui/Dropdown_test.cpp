/*
 * Plays taps and drags on dropdowns and checks the caption, the indices raised and whether the
 * list is open. The fixture makes it hard for the list: the dropdown sits in a narrow clipped
 * frame, and a sheet of order 7 covers the lower half of the screen, where the list opens. Rows
 * can be tapped only if the list escapes both.
 */
#include "lumen/ui/Dropdown.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/assets/Template.h"
#include "lumen/device/Screen.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/ClipRect.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/ScrollView.h"
#include "lumen/ui/TestFinger.h"

namespace Lumen {
namespace {

// A derived option with a field of its own, to prove that the dropdown hands back the same
// objects.
struct Country : DropdownOption {
  explicit Country(int number) : DropdownOption("Country " + std::to_string(number)), Number(number) {}
  int Number;
};

class DropdownTest : public testing::Test {
 protected:
  DropdownTest() {
    Screen::Open(1000, 1000, false);
    canvas->Add<Canvas>();
    canvas->Add<EventSystem>();
    const auto frame = Object::Make("Frame", canvas);
    frame->Add<ClipRect>();
    // The frame spans heights 600 to 700 of 1000, which leaves 600 below the dropdown and 300
    // above.
    frame->Rectangle().SetAnchorMin({0, .6f});
    frame->Rectangle().SetAnchorMax({1, .7f});
    object = Object::Make("Dropdown", frame);
    object->Add<Image>();
    dropdown = object->Add<Dropdown>();
    dropdown->Caption = Object::Make("Caption", object)->Add<Label>();
    dropdown->Changed.Add([this](int index) { told.push_back(index); });

    // In front of everything else.
    const auto cover = Object::Make("Cover", canvas);
    cover->Rectangle().SetAnchorMax({1, .5f});
    cover->Add<Image>();
    const auto sheet = cover->Add<Canvas>();
    sheet->OverrideSorting = true;
    sheet->Order = 7;
  }

  Handle<Object> RowWith(const std::string& text) {
    for (const auto& label : canvas->GetAllBelow<Label>()) {
      // The caption may show the same text as a row, so it is passed over.
      if (label->Text() == text && label != dropdown->Caption) return &label->Owner();
    }
    return nullptr;
  }

  Handle<Object> canvas = Object::Make("Canvas");
  Handle<Object> object;
  Handle<Dropdown> dropdown;
  std::vector<int> told;
  TestFinger finger;
};

TEST_F(DropdownTest, ALongListScrollsAndGivesBackTheOptionsThatItGot) {
  Dropdown::OptionList countries;
  for (int i = 0; i < 80; ++i) countries.push_back(Veltro::MakeRef<Country>(i));
  dropdown->SetOptions(countries);
  // 99 is held at 79 and raised as that; the second 1 is no change and raises nothing.
  dropdown->SetIndex(99);
  dropdown->SetIndex(1);
  dropdown->SetIndex(1);
  EXPECT_THAT(told, testing::ElementsAre(79, 1));

  finger.Tap(object);
  ASSERT_TRUE(dropdown->Open());
  finger.Down({500, 300});
  // Beyond the drag distance of 10 the press is no click any more, so lifting the finger chooses
  // no row.
  finger.MoveBy({0, 50});
  finger.MoveBy({0, 350});
  finger.Up();
  EXPECT_TRUE(dropdown->Open());
  finger.Tap(RowWith("Country 6"));
  EXPECT_FALSE(dropdown->Open());
  EXPECT_THAT(told, testing::ElementsAre(79, 1, 6));
  EXPECT_EQ(dropdown->Caption->Text(), "Country 6");
  const auto chosen = dropdown->Options()[static_cast<std::size_t>(dropdown->Index())];
  EXPECT_EQ(dynamic_pointer_cast<Country>(chosen)->Number, 6);

  // Another list is no choice.
  dropdown->ClearOptions();
  // Clearing took the index from 6 to 0, where it stays, so the first new option shows and nothing
  // is raised.
  dropdown->AddOptions({countries[3], countries[4]});
  EXPECT_EQ(dropdown->Caption->Text(), "Country 3");
  EXPECT_EQ(told.size(), 3u);
}

TEST_F(DropdownTest, ATapElsewhereClosesTheList) {
  dropdown->AddOptions({Veltro::MakeRef<DropdownOption>("One"), Veltro::MakeRef<DropdownOption>("Two")});
  finger.Tap(object);
  // This point lies above the dropdown while the list hangs below, so the sheet behind the list
  // gets the tap.
  finger.Down({500, 950});
  finger.Up();
  EXPECT_FALSE(dropdown->Open());
  EXPECT_THAT(told, testing::IsEmpty());
  EXPECT_FALSE(RowWith("One"));
  finger.Tap(object);
  EXPECT_TRUE(dropdown->Open());
  // Switching the object off disables the dropdown, which must take its open list along.
  object->SetActive(false);
  EXPECT_FALSE(RowWith("One"));
}

TEST_F(DropdownTest, ATemplateBringsOptionsAndRow) {
  // Index stands before Options here, so 1 has to last until there are options to hold it against.
  const auto made = Instantiate(Veltro::MakeRef<Template>("Language.prefab", Veltro::KeptJson::Parse(R"({
    "name": "Language",
    "components": [{"class": "Lumen.RectTransform", "AnchorMin": [0, 0.9]}, {"class": "Lumen.Image"},
      {"class": "Lumen.Dropdown", "Index": 1, "Options": [{"Text": "English"}, {"Text": "French"}],
       "Caption": "#Caption", "Template": "#Row"}],
    "children": [
      {"name": "Caption", "components": [{"class": "Lumen.Label"}]},
      {"name": "Row", "components": [{"class": "Lumen.RectTransform", "AnchorMin": [0, 1], "SizeDelta": [0, 40]}],
       "children": [{"name": "Text", "components": [{"class": "Lumen.Label", "Color": "red"}]}]}]})")),
                                canvas);
  dropdown = made->Get<Dropdown>();
  EXPECT_EQ(dropdown->Caption->Text(), "French");
  EXPECT_FALSE(made->Find("Row")->Active());
  dropdown->Show();
  // This is the Text child, not the row. It fills the row, hence the height of 40, and a tap on it
  // climbs to the row's button.
  const auto row = RowWith("English");
  EXPECT_EQ(row->Get<Label>()->Color(), Color::Parse("red"));
  EXPECT_EQ(row->Rectangle().Rect().Height, 40);
  finger.Tap(row);
  EXPECT_EQ(dropdown->Index(), 0);
}

}  // namespace
}  // namespace Lumen
