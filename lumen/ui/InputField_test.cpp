/*
 * Plays a person typing into text fields: input events are queued, a world step lets them be
 * handled, and the checks then read the text, the caret and the label that shows it. The fixture
 * sets up a canvas with one field and its two labels, and a test may add a second field or a
 * button. Queued input has no effect before the next step, which is why the typing helpers end
 * with one.
 */
#include "lumen/ui/InputField.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/ClipRect.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/TestFinger.h"

namespace Lumen {
namespace {

using Kind = Input::Happening::Kind;

class InputFieldTest : public testing::Test {
 protected:
  InputFieldTest() {
    canvas->Add<Canvas>();
    canvas->Add<EventSystem>();
    field = Add(0);
  }

  // One above the other.
  Handle<InputField> Add(float place) {
    const auto object = Object::Make("Field", canvas);
    object->Add<Image>();
    // Add(0) covers the heights from 0 to .2 of the canvas and Add(.5f) those from .5 to .7, so a
    // tap in the middle of one field can't land on the other.
    object->Rectangle().SetAnchorMin({0, place});
    object->Rectangle().SetAnchorMax({1, place + .2f});
    const auto added = object->Add<InputField>();
    added->Shown = Object::Make("Text", object)->Add<PlainLabel>();
    added->Placeholder = Object::Make("Placeholder", object)->Add<Label>();
    return added;
  }

  static void Type(std::string text) {
    Input::Feed({.What = Kind::Text, .Text = std::move(text)});
    World::Step(.02);
  }
  static void Press(std::initializer_list<Key> keys) {
    for (const Key key : keys) Input::Feed({.What = Kind::Key, .Key = key});
    World::Step(.02);
  }

  Handle<Object> canvas = Object::Make("Canvas");
  Handle<InputField> field;
  TestFinger finger;
};

TEST_F(InputFieldTest, AFilterMayRewriteTheTextFromItsOwnChange) {
  std::vector<std::string> told;
  field->Changed.Add([this](const std::string& text) {
    std::string kept = text;
    std::erase_if(kept, [](char one) { return one == '!'; });
    field->SetText(kept);
  });
  // When "!" comes into "Zoé", the first listener sets the text back while "Zo!é" is still being
  // told. So this second one hears of the inner change first: "Zoé", then "Zo!é".
  field->Changed.Add([&told](const std::string& text) { told.push_back(text); });
  finger.Tap(&field->Owner());
  Type("Zoé");
  Press({Key::Left});
  Type("!");
  Type("x");  // the caret is still before the last letter
  EXPECT_EQ(field->Text(), "Zoxé");
  EXPECT_EQ(field->Shown->Text(), "Zoxé");
  EXPECT_FALSE(field->Placeholder->Enabled());
  EXPECT_THAT(told, testing::ElementsAre("Zoé", "Zoé", "Zo!é", "Zoxé"));

  Press({Key::Delete, Key::Backspace, Key::Backspace});
  EXPECT_EQ(field->Text(), "Z");
  field->SetText("");
  Press({Key::Backspace, Key::Delete, Key::Left, Key::Right});
  EXPECT_TRUE(field->Placeholder->Enabled());
}

TEST_F(InputFieldTest, EachKindLeavesOutWhatItDoesNotAllow) {
  struct Case {
    InputKind kind;
    int limit;
    const char* typed;
    const char* expected;
  };
  // A limit of 0 is none. The integer keeps a minus only in front and is full at four characters,
  // so the last 4 is dropped. The emoji counts as two: with a limit of 3 it fits behind the a,
  // with 2 it doesn't, and then the b, which alone would fit, is left out too.
  const Case cases[] = {{InputKind::Standard, 0, "a <b>1</b>!", "a <b>1</b>!"},
                        {InputKind::Integer, 4, "-+12-a3.4", "-123"},
                        {InputKind::Email, 0, "a b\u00A0@c.d", "ab@c.d"},
                        {InputKind::Name, 0, "Zoë O'Neil-Łuk 2nd_", "Zoë O'Neil-Łuk nd"},
                        {InputKind::Standard, 3, "a😀b", "a😀"},
                        {InputKind::Standard, 2, "a😀b", "a"}};
  for (const auto& [kind, limit, typed, expected] : cases) {
    field->SetText("");
    field->Kind = kind;
    field->CharacterLimit = limit;
    field->Focus();
    Type(typed);
    EXPECT_EQ(field->Text(), expected);
    // Return ends the input in a field of one line, so each round has to focus it again.
    Press({Key::Return});
    EXPECT_FALSE(field->Focused());
  }
}

TEST_F(InputFieldTest, OneFieldAtATimeIsTypedInto) {
  const auto other = Add(.5f);
  std::vector<std::string> ended;
  field->Ended.Add([&ended](const std::string& text) { ended.push_back(text); });
  // Nothing has the focus yet, so this text goes nowhere.
  Type("lost");
  finger.Tap(&field->Owner());
  Type("one");
  finger.Tap(&other->Owner());
  Type("two");
  EXPECT_EQ(field->Text() + other->Text(), "onetwo");
  EXPECT_THAT(ended, testing::ElementsAre("one"));

  // A button may give it the focus, even with a tap that is over within one frame.
  const auto button = Object::Make("Edit", canvas);
  button->Add<Image>();
  button->Add<Button>()->Clicked.Add([this] { field->Focus(); });
  field->ManyLines = true;
  Input::Feed({.What = Kind::Down, .Position = {10, 700}});
  Input::Feed({.What = Kind::Up, .Position = {10, 700}});
  World::Step(.02);
  // With many lines Return breaks the line and the focus stays. The caret stood behind "one", so
  // "more" comes after it.
  Press({Key::Return});
  Type("more");
  EXPECT_EQ(field->Text(), "one\nmore");
  // A field that can't be used any more ends its input. That is told like any other end, and the
  // "!" is lost.
  field->SetInteractable(false);
  Type("!");
  EXPECT_THAT(ended, testing::ElementsAre("one", "one\nmore"));
}

TEST_F(InputFieldTest, TheCaretStandsWhereTheNextCharacterComes) {
  field->Shown->SetAlignment(Alignment::UpperLeft);
  field->ManyLines = true;
  field->Focus();
  const auto caret = [&](std::initializer_list<Key> keys) {
    Press(keys);
    return field->Shown->Owner().Find("Caret")->Rectangle().AnchoredPosition();
  };
  const Vector2 start = caret({});
  EXPECT_EQ(start.X, 0);
  Type("ab ");
  const Vector2 end = caret({});
  const Vector2 before = caret({Key::Left});
  EXPECT_LT(start.X, before.X);
  EXPECT_LT(before.X, end.X);
  const Vector2 next = caret({Key::Down, Key::Return});
  EXPECT_EQ(next.X, 0);
  // Y grows upwards, so the second line has the smaller one.
  EXPECT_LT(next.Y, start.Y);
  field->Leave();
  EXPECT_EQ(field->Shown->Owner().ChildCount(), 0u);
}

TEST_F(InputFieldTest, ALongTextSlidesBelowTheCaret) {
  field->Shown->SetWordWrap(false);
  field->Shown->SetAlignment(Alignment::MiddleLeft);
  RectTransform& window = field->Shown->Owner().Rectangle();
  window.SetAnchorMax({0, 1});
  window.SetSize({200, 60});
  field->Focus();
  const auto caret = [&] { return field->Shown->Owner().Find("Caret")->Rectangle().AnchoredPosition().X; };
  Type("Short");
  EXPECT_EQ(field->Shown->Shift().X, 0);
  for (const char* text :
       {"A text that is much longer than its field", "שלום לכולם, וברוכים הבאים לכל השחקנים"}) {
    field->SetText(text);
    for (const Key key : {Key::Up, Key::Right, Key::Down, Key::Left, Key::Up}) {
      // The window is 200 wide. Wherever a key takes the caret, the text has to slide until the
      // caret lies inside, at 198 at most, for both directions of writing.
      Press({key});
      EXPECT_GE(caret(), 0);
      EXPECT_LE(caret(), 198);
    }
  }
  Press({Key::Down});
  EXPECT_FALSE(ClipRect::Shows(field->Shown->Owner(), finger.MiddleOf(&field->Owner()) + Vector2{150, 0}));
  field->Leave();
  EXPECT_EQ(field->Shown->Shift(), Vector2());
}

}  // namespace
}  // namespace Lumen
