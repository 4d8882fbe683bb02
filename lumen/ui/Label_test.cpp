/*
 * Checks labels from both sides: by the sizes and positions they report, and by the pixels that a
 * small screen really shows. Most tests make a label on the shared canvas, change it, and let
 * Inked step the world and capture the result, since changes reach the screen only with a step.
 * Others look straight at the letters of a layout or at the runs that the markup yields.
 */
#include "lumen/ui/Label.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>

#include "lumen/device/Screen.h"
#include "lumen/device/TestLog.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/Markup.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/TextLayout.h"

namespace Lumen {
namespace {

class LabelTest : public testing::Test {
 protected:
  LabelTest() { Screen::Open(400, 200, false); }
  ~LabelTest() override { Screen::Close(); }

  template <class Kind = Label>
  Handle<Kind> Make(const std::string& text) {
    const auto label = Object::Make("Label", canvas)->Add<Kind>();
    label->SetText(text);
    return label;
  }
  // The area that isn't black.
  static Rect Inked() {
    World::Step(0.02);
    const auto drawn = Screen::Capture();
    // The corners start the wrong way round, so the first inked pixel sets both. If there is none,
    // the differences are negative, and the result is cut to a width and height of 0.
    Vector2 min{1e4, 1e4}, max;
    for (int y = 0; y < drawn->Height(); ++y) {
      for (int x = 0; x < drawn->Width(); ++x) {
        if (drawn->PixelAt(x, y) == Black) continue;
        min = {std::min(min.X, float(x)), std::min(min.Y, float(y))};
        max = {std::max(max.X, x + 1.f), std::max(max.Y, y + 1.f)};
      }
    }
    return {min.X, min.Y, std::max(0.f, max.X - min.X), std::max(0.f, max.Y - min.Y)};
  }

  Handle<Object> canvas = [] {
    const auto object = Object::Make("Canvas");
    object->Add<Canvas>();
    return object;
  }();
};

TEST_F(LabelTest, TakesTheLargestSizeThatFits) {
  const auto label = Make("A prize for everybody who spins today");
  label->SetAutoSize(true);
  label->SetMaxSize(60);
  label->Owner().Rectangle().SetSize({200, 80});
  const float shown = label->ShownSize();
  EXPECT_GT(shown, label->MinSize());
  EXPECT_LT(shown, 60);
  const Rect inked = Inked();
  EXPECT_GT(inked.Height, 40);
  EXPECT_LE(inked.Height, 80);

  label->Owner().Rectangle().SetSize({390, 190});
  EXPECT_GT(label->ShownSize(), shown);
  label->SetText("!");
  // The largest size is tried before any halving, so a text with enough room gets exactly that
  // one.
  EXPECT_EQ(label->ShownSize(), 60);
  // Nothing fits here, and the search ends at the minimum.
  label->Owner().Rectangle().SetSize({1, 1});
  EXPECT_NEAR(label->ShownSize(), label->MinSize(), 1);
}

TEST_F(LabelTest, SpacingMovesCharactersAndLinesApart) {
  const auto label = Make("ABCD\nEFGH");
  label->SetSize(20);
  const float width = label->PreferredWidth();
  const float height = label->PreferredHeight(400);
  label->SetCharacterSpacing(50);
  label->SetLineSpacing(100);
  EXPECT_EQ(label->PreferredWidth(), width + 4 * 10);
  EXPECT_EQ(label->PreferredHeight(400), height + 20);
}

TEST_F(LabelTest, FitsIntoTheSizeThatItAsksFor) {
  const auto label = Make("Collect your daily bonus");
  const float width = label->PreferredWidth();
  const float height = label->PreferredHeight(width);
  label->Owner().Rectangle().SetSize({width, height});
  const Rect inked = Inked();
  EXPECT_GT(inked.Width, width * .9f);
  EXPECT_LE(inked.Width, width + 1);
  EXPECT_LE(inked.Height, height);
  // Half as wide it takes more lines, and none of them is wider.
  EXPECT_NEAR(label->PreferredHeight(width * .6f), 2 * height, height * .2f);
  label->Owner().Rectangle().SetSize({width * .6f, 2 * height});
  EXPECT_LE(Inked().Width, width * .6f);
}

TEST_F(LabelTest, LiesWhereItIsAligned) {
  const auto label = Make("Win");
  label->SetAlignment(Alignment::LowerRight);
  const Rect right = Inked();
  EXPECT_GT(right.X, 300);
  // Captured rows count from the bottom, so a low Y is the lower edge.
  EXPECT_LT(right.Y, 30);
  label->SetAlignment(Alignment::UpperLeft);
  EXPECT_LT(Inked().Max().X, 100);
}

TEST_F(LabelTest, BrokenTextsAndStrangeSizesDoNoHarm) {
  // Bytes that are no valid UTF-8, characters of three and four bytes, an empty line, a tab and a
  // size tag without a number. It is enough that something is measured and drawing goes through.
  const auto label = Make("\xff\xc3 \xf0\x9f\x8e\xb0 \xe4\xb8\xad\n\n\t<b><size=>x</size></b>");
  EXPECT_GT(label->PreferredWidth(), 0);
  Inked();
  label->SetSize(0);
  Inked();
  // An absent text is shown as an empty one.
  label->SetText(Veltro::Text());
  EXPECT_EQ(Inked().Width, 0);
}

TEST_F(LabelTest, ArabicAndHebrewRunFromTheRight) {
  struct Case {
    std::string text;
    std::u32string seen;  // from left to right
  };
  // Tells what the eye meets from left to right, by sorting the letters by their pens. Each "|"
  // begins a new run and is itself left out, which shows whether letters still join across runs.
  const auto seen = [](const Label& label, const std::string& text) {
    std::vector<TextRun> runs;
    for (const char letter : text) {  // a run may begin anywhere
      if (runs.empty() || letter == '|') runs.emplace_back();
      if (letter != '|') runs.back().Text += letter;
    }
    // A copy, since the layout is gone at the end of the statement.
    auto letters = label.Arrange(runs).Letters();
    std::ranges::stable_sort(letters, {}, [](const auto& letter) { return letter.Pen.X; });
    std::u32string all;
    for (const auto& letter : letters) all += letter.Character;
    return all;
  };
  const auto written = Make<PlainLabel>("");  // by players
  // The first letter decides the direction of a player's text. Within Hebrew, numbers keep their
  // order and brackets are mirrored, so "(12)" looks the same while the word around it is
  // reversed. "Ann" before or after the Hebrew name gives the same picture, since the second text
  // begins at the right.
  for (const auto& [text, expected] : {
           Case{"Zoé", U"Zoé"},
           {"שלום (12)!", U"!(12) םולש"},
           {"Ann שרה", U"Ann הרש"},
           {"שרה Ann", U"Ann הרש"},
           {"سلام", U"\uFEE1\uFEFC\uFEB3"},  // joined, with one letter for two
           {"س|لام", U"\uFEE1\uFEFC\uFEB3"},
           {"\u202EAnn שרה", U"Ann הרש"},  // a name can't turn others
       }) {
    EXPECT_EQ(seen(*written, text), expected) << text;
  }
  // A Label doesn't follow the first letter: the name is reversed in its place, but it stays at
  // the left, in front of the rest.
  EXPECT_EQ(seen(*Make(""), "שרה has won!"), U"הרש has won!");
}

TEST_F(LabelTest, WhatIsTooLongEndsInDots) {
  const auto label = Make<PlainLabel>("Maximilian the Great");
  label->SetWordWrap(false);
  label->SetAutoSize(true);
  label->SetMinSize(20);
  label->Owner().Rectangle().SetSize({120, 40});
  // Even the minimum size is too wide for 120, so without shortening the text leaves its
  // rectangle.
  EXPECT_GT(Inked().Width, 120);
  label->SetShortens(true);
  const Rect inked = Inked();
  EXPECT_GT(inked.Width, 90);
  EXPECT_LE(inked.Width, 120);

  const auto last = [&](const std::string& text, float width) {
    TextLayout layout(ReadMarkup(text), {Font::Default().Get(), FontStyle::Plain, 20}, 1);
    layout.Shorten(width);
    const TextLayout::Letter& dots = layout.Letters()[layout.Lines()[0].End - 1];
    // The dots stay even when they alone are wider than the room, as with a width of 0. The layout
    // may then be as wide as they are.
    EXPECT_LE(layout.Size().X, std::max(width, dots.Advance));
    return std::pair(dots.Character, dots.Pen.X == 0);
  };
  EXPECT_EQ(last("Ann", 400), std::pair(U'n', false));
  EXPECT_EQ(last("Maximilian", 60), std::pair(U'…', false));
  // This line ends at the left, so the dots stand at 0 there. For "Maximilian" they come after
  // letters, at a greater X.
  EXPECT_EQ(last("שלום שלום שלום", 60), std::pair(U'…', true));
  EXPECT_EQ(last("Ann", 0), std::pair(U'…', true));
}

TEST_F(LabelTest, TellsWhichLinkLiesAtAPoint) {
  const auto label = Make("Read our <link=terms>terms</link>");
  label->SetAlignment(Alignment::LowerLeft);
  const float width = label->PreferredWidth();
  // The link ends the line, so 5 before the right end is inside it. The point at 5 lies in "Read",
  // and the one at height 100 is above the line.
  EXPECT_EQ(label->LinkAt({width - 5, 10}), "terms");
  EXPECT_FALSE(label->LinkAt({5, 10}));
  EXPECT_FALSE(label->LinkAt({width - 5, 100}));
}

TEST_F(LabelTest, ALongTextFullOfLinksIsMeasuredAtOnce) {
  std::string text;
  // This makes some four thousand runs. The generous limit catches a cost that grows with the
  // square of their number.
  for (int link = 0; link < 2000; ++link) text += "Read our <link=terms>terms</link>, all of them. ";
  const auto label = Make(text);
  const auto start = std::chrono::steady_clock::now();
  EXPECT_GT(label->PreferredHeight(300), 1000);
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
}

TEST_F(LabelTest, CountersDoNotJitter) {
  EXPECT_NE(Make("111")->PreferredWidth(), Make("MMM")->PreferredWidth());
  EXPECT_EQ(Make("<mspace=30>111</mspace>")->PreferredWidth(), 90);
  // The narrow space keeps its own width, and only the four digits take 30 each, which makes the
  // 120.
  EXPECT_EQ(Make("<mspace=30>1\u202F777</mspace>")->PreferredWidth(), 120 + Make("\u202F")->PreferredWidth());
}

TEST_F(LabelTest, KeepsItsLettersWhenThereIsNoMoreRoomForOthers) {
  const auto label = Make("Jackpot");
  label->SetAlignment(Alignment::LowerLeft);
  const auto draw = [] {
    World::Step(0.02);
    std::vector<Color> pixels;
    for (int x = 0; x < 100; ++x) pixels.push_back(Screen::Capture()->PixelAt(x, 12));
    return pixels;
  };
  const auto before = draw();
  const auto other = Make("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz");
  // The large letters push the atlas on to another one. The small label must look the same with
  // its old mesh, and again after Rebuild has drawn it from the current atlas.
  for (const float size : {180.f, 200.f, 220.f}) {  // more than a texture holds
    other->SetSize(size);
    World::Step(0.02);
  }
  other->Owner().Destroy();
  EXPECT_EQ(draw(), before);
  label->Rebuild();
  EXPECT_EQ(draw(), before);
}

TEST_F(LabelTest, AMissingFontIsReportedOnceAndReplaced) {
  TestLog lines;
  const auto font = Veltro::MakeRef<Font>();
  font->File = "Nowhere.ttf";
  const auto label = Make("<b>Win</b> big");
  const float width = label->PreferredWidth();
  label->SetFont(font);
  EXPECT_EQ(label->PreferredWidth(), width);
  EXPECT_GT(Inked().Width, 0);
  // The font is asked for by two runs, in measuring and in drawing, and still there is a single
  // line in the log.
  EXPECT_THAT(lines, testing::ElementsAre(testing::HasSubstr("Nowhere.ttf")));
}

TEST_F(LabelTest, APlainLabelShowsMarkupAsItStands) {
  EXPECT_GT(Make<PlainLabel>("<b>Win</b>")->PreferredWidth(), 1.5f * Make("<b>Win</b>")->PreferredWidth());
}

TEST(MarkupTest, TagsNestAndUnknownOnesAreText) {
  struct Case {
    std::string text;
    std::vector<std::string> runs;
  };
  const auto describe = [](const TextRun& run) {
    std::string text = run.Text;
    if (Has(run.Style, FontStyle::Bold)) text += " b";
    if (Has(run.Style, FontStyle::Underline)) text += " u";
    if (run.Color) text += " #" + run.Color->Hex();
    if (run.Size) text += " " + Veltro::NumberText(*run.Size);
    if (run.Link) text += " ->" + *run.Link;
    return text;
  };
  // A closing tag brings back what was set before it, so the c is red again after the green b. A
  // tag that is never closed holds to the end. An unknown tag, a size with a sign and a lone
  // bracket stay in the text and don't split the run.
  for (const auto& [text, runs] : {
           Case{"Win <b>big</b>!", {"Win ", "big b", "!"}},
           {"<color=#FF0000>a<color=\"#00FF00\">b</color>c</color>", {"a #FF0000", "b #00FF00", "c #FF0000"}},
           {"<b><u>a</u></b><size=100>b", {"a b u", "b 100"}},
           {"a<size=+10>b", {"a<size=+10>b"}},
           {"<link=\"terms\">Terms</link>", {"Terms ->terms"}},
           {"1 < 2 <i>x</i> <b", {"1 < 2 <i>x</i> <b"}},
       }) {
    std::vector<std::string> found;
    for (const TextRun& run : ReadMarkup(text)) found.push_back(describe(run));
    EXPECT_EQ(found, runs) << text;
  }
}

}  // namespace
}  // namespace Lumen
