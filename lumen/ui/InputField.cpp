/*
 * Edits a line or more of text with one typing focus shared by all fields. While a field holds it,
 * EachFrame() hands the frame's input to Take(), which types, presses keys or leaves. Edits and
 * caret moves alike end in Change(), which stores the state, refreshes the label and raises the
 * event. ShowCaret() then measures the text, scrolls it and places the blinking mark. Positions
 * are byte offsets into UTF-8 and have to stay at the start of a character or at the end.
 */
#include "lumen/ui/InputField.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Classes.h"
#include "base/Text.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/ClipRect.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/TextLayout.h"

namespace Lumen {

DESCRIBE(InputField, (Selectable),
         (Shown, Placeholder, Kind, CharacterLimit, ManyLines, Changed, Ended, Text, SetText))

namespace {

constexpr float CaretWidth = 2;

// Focus() makes the former holder leave before it takes this over.
Handle<InputField> focus;

bool Allows(InputKind kind, char32_t character) {
  const auto code = static_cast<UChar32>(character);
  switch (kind) {
    case InputKind::Integer:
      return character >= U'0' && character <= U'9';
    case InputKind::Email:
      return !u_isUWhiteSpace(code);
    case InputKind::Name:
      return u_isUAlphabetic(code) || character == U' ' || character == U'-' || character == U'\'';
    default:
      return true;
  }
}

// ---- Steps from character to character

bool IsInside(const std::string& text, std::size_t at) {
  // In UTF-8 the bytes after a character's first have the form 10xxxxxx. The end of the text
  // counts as outside, which stops the loops that step forward.
  return at < text.size() && (static_cast<unsigned char>(text[at]) & 0xC0) == 0x80;
}

// In "aé", of three bytes, 3 steps back over the second byte of é to 1. At 0 it stays.
std::size_t Before(const std::string& text, std::size_t at) {
  while (at > 0 && IsInside(text, --at)) {
  }
  return at;
}

// The way back: in "aé" 1 goes to 3. At the end it stays.
std::size_t Behind(const std::string& text, std::size_t at) {
  if (at < text.size()) ++at;
  while (IsInside(text, at)) ++at;
  return at;
}

// From the lower left corner of the label's rectangle.
struct Stand {
  Rect Caret;
  Rect Text;
};

// The caret is measured as a character without width, between which and its neighbours Arabic stays joined.
Stand StandIn(const Label& label, std::string_view before, std::string_view behind) {
  const auto canvas = label.Owner().GetAbove<Canvas>();
  const float scale = canvas ? canvas->ScaleFactor() : 1;
  std::vector<TextRun> runs(3);
  runs[0].Text = before;
  runs[1].Text = "\u206E";
  runs[1].CharacterWidth = 0;
  runs[2].Text = behind;
  const TextLayout layout = label.Arrange(runs);
  // Letters carry the index of their run, and 1 is the caret's.
  const auto caret = std::ranges::find(layout.Letters(), 1u, &TextLayout::Letter::Run);
  const auto number = static_cast<std::size_t>(caret - layout.Letters().begin());
  const auto line = std::ranges::find_if(layout.Lines(), [=](const auto& one) { return number < one.End; });
  // The layout is in screen pixels, while rectangles are in canvas units.
  const Vector2 size = layout.Size() / scale;
  const Vector2 free = label.Owner().Rectangle().Rect().Size() - size;
  const Vector2 side = SideOf(label.Alignment());
  return {{caret->Pen.X / scale, (caret->Pen.Y - line->Below) / scale, CaretWidth,
           (line->Above + line->Below) / scale},
          {free.X * side.X, free.Y * (1 - side.Y), size.X + CaretWidth, size.Y}};
}

// How far a text has to be moved along one axis, so that the caret is seen and no room is left empty.
float ShiftFor(float shift, float room, float start, float length, float caret, float caretLength) {
  // A text that fits isn't moved. This also keeps the bounds of both clamps below in order, as
  // std::clamp requires.
  if (length <= room || caretLength > room) return 0;
  shift = std::clamp(shift, room - start - length, -start);
  // With room for 100, a text of 150 from 0 and a caret of 2 at 120, a shift of 0 passes the first
  // clamp and becomes -22 here: the caret then ends just at 100.
  return std::clamp(shift, -caret, room - caret - caretLength);
}

}  // namespace

// ---- Text

// What stands behind the caret stays behind it, so that whoever filters the text doesn't move it.
void InputField::SetText(std::string text) {
  const std::string_view behind = std::string_view(text_).substr(caret_);
  // With the caret in the middle of "1234", a new text "1-234" still ends with "34", so the caret
  // goes to 5 - 2 = 3. For a text shorter than the old ending this wraps round, but the value is
  // then replaced below.
  std::size_t caret = text.size() - behind.size();
  if (!text.ends_with(behind)) {
    caret = std::min(caret_, text.size());
    while (IsInside(text, caret)) --caret;
  }
  Change(std::move(text), caret);
}

void InputField::Change(std::string text, std::size_t caret) {
  // Set before the comparison, because mere caret moves come through here with the same text and
  // must also restart the blinking.
  caret_ = caret;
  moved_ = FrameTime::Now();
  if (text == text_) return;
  // The text is stored before the event, so that a listener reads the new one and may call
  // SetText() itself. The event gets a separate copy, which such a call doesn't alter.
  text_ = text;
  Show();
  if (Woken()) Changed.Raise(text);
}

void InputField::Type(std::string_view typed) {
  std::string text = text_;
  std::size_t caret = caret_;
  // Counted in UTF-16 units, although the text is held in UTF-8. With one unit left, a character
  // above 0xFFFF needs two and ends the typing.
  auto room = CharacterLimit - static_cast<std::ptrdiff_t>(Veltro::ToUtf16(text).size());
  while (!typed.empty()) {
    const char* begin = typed.data();
    const char32_t character = Veltro::TakeCharacter(typed);
    // A minus sign is let in only as the first character of a number, and only once.
    const bool sign = character == U'-' && Kind == InputKind::Integer && caret == 0 && !text.starts_with('-');
    if (!sign && !Allows(Kind, character)) continue;
    room -= character > 0xFFFF ? 2 : 1;
    if (CharacterLimit > 0 && room < 0) break;
    // TakeCharacter() has moved the view on, so the bytes between the old and the new start are
    // this character.
    const std::string_view bytes(begin, typed.data());
    text.insert(caret, bytes);
    caret += bytes.size();
  }
  Change(std::move(text), caret);
}

// An empty range leaves the text as it is, so Backspace at the start raises no event.
void InputField::Erase(std::size_t from, std::size_t to) {
  std::string text = text_;
  Change(text.erase(from, to - from), from);
}

void InputField::Show() {
  if (Shown) {
    Shown->SetText(text_);
    if (!Shown->Owner().Get<ClipRect>()) Shown->Owner().Add<ClipRect>();
    // The label shows its beginning again, unless ShowCaret() is in charge of the shift.
    if (!Focused()) Shown->SetShift({});
  }
  if (Placeholder) Placeholder->SetEnabled(text_.empty());
}

// ---- Focus

bool InputField::Focused() const { return focus == this; }

void InputField::Focus() {
  if (Focused() || !Running() || !TakesInput()) return;
  // The other field has to leave first: its Leave() switches typing off, which would undo the call
  // at the end.
  if (focus) focus->Leave();
  focus = this;
  focused_ = FrameTime::Count();
  caret_ = text_.size();
  moved_ = FrameTime::Now();
  Input::SetTyping(true);
}

void InputField::Leave() {
  if (!Focused()) return;
  // Cleared before the event, so that a listener finds the field already left, and a second
  // Leave() does nothing.
  focus = nullptr;
  if (mark_) mark_->Destroy();
  if (Shown) Shown->SetShift({});
  Input::SetTyping(false);
  // A copy, since a listener may set another text meanwhile.
  const std::string text = text_;
  Ended.Raise(text);
}

void InputField::WhenClicked(const PointerEvent&) { Focus(); }

void InputField::WhenEnabled() {
  Selectable::WhenEnabled();
  Show();
}

void InputField::WhenDisabled() {
  Selectable::WhenDisabled();
  Leave();
}

// ---- Typing

// What came in the frame of the focus itself was meant for others, such as the tap on a button that gave it.
void InputField::EachFrame() {
  if (!Focused()) return;
  if (!TakesInput()) return Leave();
  if (focused_ != FrameTime::Count()) {
    for (const auto& happening : Input::Frame()) {
      // Asked again for each one, as a return key or a tap elsewhere may have ended the edit
      // earlier in the same frame.
      if (Focused()) Frames::Guard(this, [&] { Take(happening); });
    }
  }
  if (Focused()) ShowCaret();
}

void InputField::Take(const Input::Happening& happening) {
  using Kind = Input::Happening::Kind;
  // Kind is the happening's here and hides the field's own member.
  if (happening.What == Kind::Text) Type(happening.Text);
  if (happening.What == Kind::Key) Press(happening.Key);
  if (happening.What != Kind::Down) return;
  const auto hit = EventSystem::HitAt(happening.Position);
  // A tap that hits nothing, or something outside this object, ends the edit.
  if (!hit || !hit->IsBelow(Owner())) Leave();
}

void InputField::Press(Key key) {
  switch (key) {
    case Key::Backspace:
      return Erase(Before(text_, caret_), caret_);
    case Key::Delete:
      return Erase(caret_, Behind(text_, caret_));
    case Key::Left:
      return Change(text_, Before(text_, caret_));
    case Key::Right:
      return Change(text_, Behind(text_, caret_));
    case Key::Up:
      return Change(text_, 0);
    case Key::Down:
      return Change(text_, text_.size());
    case Key::Return:
      // The line break goes through Type(), so the character limit and the kind apply to it too.
      return ManyLines ? Type("\n") : Leave();
    default:
      break;
  }
}

void InputField::ShowCaret() {
  if (!Shown) return;
  if (!mark_) {
    mark_ = Object::Make("Caret", &Shown->Owner());
    // The mark lies over the text and must not catch the taps meant for the field.
    mark_->Add<Image>()->TakesHits = false;
    mark_->Rectangle().SetAnchorMax({0, 0});
    mark_->Rectangle().SetPivot({0, 0});
  }
  const std::string_view text = text_;
  const auto [caret, all] = StandIn(*Shown, text.substr(0, caret_), text.substr(caret_));
  const Vector2 room = Shown->Owner().Rectangle().Rect().Size();
  const Vector2 shift = Shown->Shift();
  Shown->SetShift({ShiftFor(shift.X, room.X, all.X, all.Width, caret.X, caret.Width),
                   ShiftFor(shift.Y, room.Y, all.Y, all.Height, caret.Y, caret.Height)});
  // StandIn() measures the text unshifted, so the mark needs the new shift added to stay beside
  // its letter.
  mark_->Rectangle().SetAnchoredPosition(caret.Min() + Shown->Shift());
  mark_->Rectangle().SetSize(caret.Size());
  // Lit for the first half of each second since the last move: after a move at 10, it is seen at
  // 10.3, not at 10.7, and again at 11.2.
  const bool lit = std::fmod(FrameTime::Now() - moved_, 1) < .5;
  mark_->Get<Image>()->SetColor(Shown->Color().WithAlpha(lit ? Shown->Color().A : 0));
}

}  // namespace Lumen
