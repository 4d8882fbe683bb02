/*
 * Draws debug controls anew in each frame and finds out which of them are pressed. While
 * components draw, their controls and meshes are collected in one shared state, and the meshes are
 * then painted in that order. In the next input phase, presses are matched against the controls as
 * they were last drawn and withheld from the app if they hit one. The following drawing lets
 * buttons and windows look up their presses, after which those that have ended are dropped.
 */
#include "lumen/debug/DebugGui.h"

#include <algorithm>
#include <ranges>
#include <vector>

#include "base/ProcessState.h"
#include "lumen/device/Input.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Mesh2D.h"
#include "lumen/drawing/Painter.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"
#include "lumen/ui/TextLayout.h"

namespace Lumen {
namespace {

constexpr int UsualFontSize = 16;
constexpr float SmallestFontSize = 9;  // that is still readable
constexpr float Gap = 4;               // between neighbours, and around all
constexpr Vector2 Padding{10, 6};      // around a text

constexpr Color WindowColor{.1f, .11f, .15f, .85f};
constexpr Color BoxColor{0, 0, 0, .7f};
constexpr Color ButtonColor{.2f, .27f, .4f, .95f};
constexpr Color HeldColor{.35f, .5f, .75f, 1};
constexpr Color EdgeColor{.75f, .8f, .9f, .9f};

// What takes presses. The next frame draws it anew, and knows it by its component and number.
struct Control {
  // The area is left out, since a control may move between frames. IsWindow keeps a window with
  // the id 0 apart from button 0 of the same component.
  bool Is(const Control& other) const {
    return Owner == other.Owner && IsWindow == other.IsWindow && Number == other.Number;
  }

  const Component* Owner;
  bool IsWindow;
  int Number;
  Rect Area;
};

// Holds a copy of the control, because the list of controls is cleared at each new drawing while a
// finger may stay down.
struct Press {
  int Finger;
  Control On;
  Vector2 Position;
  Vector2 Way{};  // since the control was drawn
  // An ended press stays until the next drawing is over, so that its button can still see it.
  bool Ended = false;
  // Lifted over the same control that it went down on.
  bool Clicks = false;
};

// Where the next thing goes in a window or row.
struct Space {
  bool IsRow = false;
  Vector2 Next{Gap, Gap};
  float Width = 0;  // that things in a window have at least
  // The lower right corner of all that was placed so far. It starts at Next, so an empty space has
  // no size.
  Vector2 End = Next;
};

struct {
  std::vector<Control> controls;  // as they were drawn last
  std::vector<Press> presses;
  std::vector<Mesh2D> sheets;
  std::int64_t frame = -1;  // that they belong to

  // The component that draws:
  const Component* owner = nullptr;
  // Counted so far for this component; the next button gets this as its number.
  int buttons = 0;
  // The last one is in use. Windows and rows put their own on top and take it off when their
  // contents are done.
  std::vector<Space> spaces;
  float fontSize = UsualFontSize;
  Alignment alignment = Alignment::MiddleLeft;
} gui;

const Veltro::ProcessState freshDebugGui([] { gui = {}; });

// Between pixels from the top left and those from the bottom left.
Rect Turned(const Rect& area) {
  return {area.X, static_cast<float>(Screen::Height()) - area.Y - area.Height, area.Width, area.Height};
}

// ---- Presses

const Control* ControlAt(Vector2 point) {
  // Searched from the end, since what was drawn later lies on top.
  const auto top = std::ranges::find_if(gui.controls | std::views::reverse, [point](const Control& control) {
    return control.Area.Contains(point);
  });
  return top == gui.controls.rend() ? nullptr : &*top;
}

// Returns true for input that the app must not get. A finger belongs to the control it went down
// on until it is lifted, wherever it moves.
bool Takes(const Input::Happening& happening) {
  using Kind = Input::Happening::Kind;
  const Vector2 position = Turned({happening.Position.X, happening.Position.Y}).Min();
  if (happening.What == Kind::Down) {
    const Control* control = ControlAt(position);
    if (control) gui.presses.push_back({happening.Finger, *control, position});
    return control != nullptr;
  }
  if (happening.What != Kind::Move && happening.What != Kind::Up) return false;
  // Ended presses are passed over, as the same finger may come down again before the next drawing
  // removes them.
  const auto press = std::ranges::find_if(
      gui.presses, [&happening](const Press& one) { return one.Finger == happening.Finger && !one.Ended; });
  // This finger went down beside all controls, so it stays with the app even when it moves over
  // one.
  if (press == gui.presses.end()) return false;
  // Added up, because several moves may arrive between two drawings.
  press->Way = press->Way + position - press->Position;
  press->Position = position;
  if (happening.What == Kind::Up) {
    const Control* control = ControlAt(position);
    press->Ended = true;
    press->Clicks = control && control->Is(press->On);
  }
  return true;
}

// Before the event system.
const FrameWork takePresses(Phase::Input, 5, [] { Input::Take(Takes); });

// ---- Drawing

Mesh2D& SheetOf(const Veltro::Ref<Texture>& picture) {
  // Neighbours with the same picture share a sheet. Only the last sheet is looked at, since adding
  // to an earlier one would put the new part below things drawn after it. The reference holds
  // until the next sheet is added.
  if (gui.sheets.empty() || gui.sheets.back().Picture != picture) gui.sheets.emplace_back().Picture = picture;
  return gui.sheets.back();
}

void Fill(const Rect& area, const Color& color) { SheetOf(nullptr).Add(Turned(area), {}, color); }

TextLayout Measure(std::string_view text, float size) {
  TextRun run;
  run.Text = text;
  return {{run}, {.Font = &*Font::Default(), .Size = size}, 1};
}

// What is too long gets smaller letters.
TextLayout Fit(std::string_view text, float width) {
  TextLayout layout = Measure(text, gui.fontSize);
  const float length = layout.Size().X;
  if (length <= width) return layout;
  // With 16 pixels, a text of length 160 in a width of 100 gets 10. At length 200 it would get 8,
  // so it stays at 9 and sticks out.
  return Measure(text, std::max(gui.fontSize * width / length, SmallestFontSize));
}

void Write(TextLayout layout, const Rect& area, Alignment alignment) {
  layout.Align(alignment, area.Size());
  const Vector2 origin = Turned(area).Min();
  for (const TextLayout::Line& line : layout.Lines()) {
    for (std::size_t i = line.Begin; i < line.End; ++i) {
      const TextLayout::Letter& letter = layout.Letters()[i];
      const auto& [typeface, size] = layout.FaceOf(letter);
      const Glyph glyph = typeface.Find(letter.Character, size);
      const Vector2 from = origin + letter.Pen + glyph.Area.Min();
      // The atlas may have been full, and this be the first letter of another one.
      SheetOf(GlyphAtlas::Current())
          .Add({from.X, from.Y, glyph.Area.Width, glyph.Area.Height}, glyph.Part, White);
    }
  }
}

// Takes the edge off on both sides; a negative one makes the area larger.
Rect Within(const Rect& area, Vector2 edge) {
  return {area.X + edge.X, area.Y + edge.Y, area.Width - 2 * edge.X, area.Height - 2 * edge.Y};
}

// The next free place of that size.
Rect Reserve(Vector2 size) {
  Space& space = gui.spaces.back();
  const Rect area{space.Next.X, space.Next.Y, std::max(size.X, space.Width), size.Y};
  space.End = {std::max(space.End.X, area.Max().X), std::max(space.End.Y, area.Max().Y)};
  (space.IsRow ? space.Next.X : space.Next.Y) = (space.IsRow ? area.Max().X : area.Max().Y) + Gap;
  return area;
}

Rect ReserveFor(std::string_view text) { return Reserve(Measure(text, gui.fontSize).Size() + Padding * 2); }

// Starts each component afresh. This also drops spaces left by one that threw inside a window or
// row, which would otherwise shift the places of the next.
void BeginComponent(const Component* component) {
  gui.owner = component;
  gui.buttons = 0;
  gui.spaces.assign(1, {});
  gui.fontSize = UsualFontSize;
  gui.alignment = Alignment::MiddleLeft;
}

// Between canvases and screen.
const FrameWork drawGuis(Phase::Drawing, 200, [] {
  // Whoever wants a picture has the frame drawn once more, but each component draws only once.
  if (std::exchange(gui.frame, FrameTime::Count()) != FrameTime::Count()) {
    gui.controls.clear();
    gui.sheets.clear();
    Frames::Current().DrawDebugGuis(BeginComponent);
    // Only now, when every button of this frame has had its chance to report the click.
    std::erase_if(gui.presses, &Press::Ended);
  }
  Painter* painter = Screen::Painter();
  if (!painter || gui.sheets.empty()) return;
  painter->SetClip({0, 0, static_cast<float>(painter->Width()), static_cast<float>(painter->Height())});
  for (const Mesh2D& sheet : gui.sheets) painter->Draw(sheet, {}, White);
});

}  // namespace

bool DebugGui::Button(const Rect& area, std::string_view text) {
  // Numbers follow the order of the calls, so a button is known again as long as its component
  // draws the same number of buttons before it.
  const Control control{gui.owner, false, gui.buttons++, area};
  gui.controls.push_back(control);
  const auto press =
      std::ranges::find_if(gui.presses, [&control](const Press& one) { return one.On.Is(control); });
  // Also true while the finger has moved off the button, so it keeps the held color until the
  // finger is lifted.
  const bool pressed = press != gui.presses.end();
  Fill(area, EdgeColor);
  Fill(Within(area, {1, 1}), pressed ? HeldColor : ButtonColor);
  Write(Fit(text, area.Width - 2 * Gap), area, Alignment::MiddleCenter);
  // Clicks is set when the press ends, and ended presses go after this drawing, so a click is
  // reported once.
  return pressed && press->Clicks;
}

void DebugGui::Label(const Rect& area, std::string_view text) {
  const TextLayout layout = Fit(text, area.Width);
  const Vector2 side = SideOf(gui.alignment) * (area.Size() - layout.Size());
  // The box surrounds the text, not the area, and is 2 pixels wider on either side.
  Fill(Within({area.X + side.X, area.Y + side.Y, layout.Size().X, layout.Size().Y}, {-Gap / 2, 0}), BoxColor);
  Write(layout, area, gui.alignment);
}

void DebugGui::Box(const Rect& area, std::string_view text) {
  Fill(area, BoxColor);
  const Rect inside = Within(area, {Gap, 0});
  Write(Fit(text, inside.Width), inside, gui.alignment);
}

Rect DebugGui::Window(int id, const Rect& area, std::string_view title,
                      const std::function<void()>& contents) {
  Control control{gui.owner, true, id, area};
  for (Press& press : gui.presses) {
    if (!press.On.Is(control)) continue;
    // Reset when read, so that each stretch of the way moves the window once. A press that has
    // just ended still brings its last stretch.
    const Vector2 way = std::exchange(press.Way, {});
    control.Area.X += way.X;
    control.Area.Y += way.Y;
  }
  // Both lie below the contents, which tell how large they are.
  const std::size_t place = gui.controls.size();
  gui.controls.push_back(control);
  const std::size_t sheet = gui.sheets.size();
  gui.sheets.emplace_back();

  const Vector2 begin = control.Area.Min() + Vector2{Gap, Gap};
  gui.spaces.push_back({.Next = begin, .Width = area.Width - 2 * Gap, .End = begin});
  Write(Measure(title, gui.fontSize), ReserveFor(title), Alignment::MiddleCenter);
  contents();
  // The contents began one gap inside the window, and another gap follows their far corner.
  const Vector2 size = gui.spaces.back().End + Vector2{Gap, Gap} - control.Area.Min();
  gui.spaces.pop_back();

  control.Area.Width = std::max(area.Width, size.X);
  control.Area.Height = std::max(area.Height, size.Y);
  gui.controls[place] = control;
  auto& vertices = gui.sheets[sheet].Vertices;  // the contents may have begun there
  // The size is known only now, so the background is added last. Its four vertices are then moved
  // to the front, which puts it below whatever the contents added to the same sheet.
  gui.sheets[sheet].Add(Turned(control.Area), {}, WindowColor);
  std::ranges::rotate(vertices, vertices.end() - 4);
  return control.Area;
}

bool DebugGui::Button(std::string_view text) { return Button(ReserveFor(text), text); }
void DebugGui::Label(std::string_view text) { Label(ReserveFor(text), text); }
void DebugGui::Box(std::string_view text) { Box(ReserveFor(text), text); }

// The row's things are placed from the outer space's next free spot, and then their whole size is
// reserved there at once. Two buttons of 60 and 50 pixels with the gap of 4 take a width of 114.
void DebugGui::Row(const std::function<void()>& contents) {
  const Vector2 begin = gui.spaces.back().Next;
  gui.spaces.push_back({.IsRow = true, .Next = begin, .End = begin});
  contents();
  const Vector2 size = gui.spaces.back().End - begin;
  gui.spaces.pop_back();
  Reserve(size);
}

void DebugGui::SetFontSize(int pixels) {
  // Zero and negative sizes bring back the usual one.
  gui.fontSize = static_cast<float>(pixels > 0 ? pixels : UsualFontSize);
}
void DebugGui::SetAlignment(Alignment alignment) { gui.alignment = alignment; }

}  // namespace Lumen
