/*
 * Turns a text into runs of equal style, the runs into lines of letters, and those into textured
 * rectangles. The runs are read once for each new text, while a layout is made afresh whenever
 * something is measured, drawn or looked up. Layouts count in screen pixels and everything outside
 * them in canvas units, so sizes are multiplied by the scale on the way in and divided by it on
 * the way out. Drawing and finding links have to arrange the text alike, or links would lie beside
 * their letters.
 */
#include "lumen/ui/Label.h"

#include <algorithm>
#include <cmath>

#include "base/Classes.h"
#include "lumen/drawing/Glyphs.h"
#include "lumen/drawing/Mesh2D.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/Markup.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/TextLayout.h"

namespace Lumen {

DESCRIBE(Label, (Graphic),
         (Text, (void(std::string))SetText, Font, SetFont, Style, SetStyle, Size, SetSize, AutoSize,
          SetAutoSize, MinSize, SetMinSize, MaxSize, SetMaxSize, CharacterSpacing, SetCharacterSpacing,
          LineSpacing, SetLineSpacing, WordWrap, SetWordWrap, Alignment, SetAlignment, Shortens, SetShortens))

Label::Label() = default;
// Stands here because the header only declares TextRun, and destroying the vector of runs needs
// the whole type.
Label::~Label() = default;

void Label::SetText(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  // Measuring and drawing look only at the runs, so these must never lag behind the text.
  runs_ = Read(text_);
  Remeasure();
}

void Label::SetFont(Veltro::Ref<Lumen::Font> font) { Set(font_, std::move(font)); }
void Label::SetStyle(FontStyle style) { Set(style_, style); }
void Label::SetSize(float size) { Set(size_, size); }
void Label::SetAutoSize(bool on) { Set(autoSize_, on); }
void Label::SetMinSize(float size) { Set(minSize_, size); }
void Label::SetMaxSize(float size) { Set(maxSize_, size); }
void Label::SetCharacterSpacing(float spacing) { Set(characterSpacing_, spacing); }
void Label::SetLineSpacing(float spacing) { Set(lineSpacing_, spacing); }
void Label::SetWordWrap(bool wrap) { Set(wordWrap_, wrap); }

// Alignment, shortening and shift don't enter into the preferred size, so they only need a new
// mesh and no new measuring.
void Label::SetAlignment(Lumen::Alignment alignment) {
  alignment_ = alignment;
  Rebuild();
}

void Label::SetShortens(bool shortens) {
  shortens_ = shortens;
  Rebuild();
}

void Label::SetShift(Vector2 shift) {
  if (shift == shift_) return;
  shift_ = shift;
  Rebuild();
}

std::vector<TextRun> Label::Read(const std::string& text) const { return ReadMarkup(text); }

// Lines break the same however the object itself is scaled, so only the canvas counts.
float Label::Scale() const {
  const auto canvas = Owner().GetAbove<Canvas>();
  return canvas ? canvas->ScaleFactor() : 1;
}

TextLayout Label::Measure(const std::vector<TextRun>& runs, float size, float scale, float width) const {
  const Lumen::Font& font = font_ ? *font_ : *Font::Default();
  return {runs,
          {&font, style_, size, characterSpacing_, lineSpacing_, FollowsFirstLetter()},
          scale,
          wordWrap_ ? width * scale : TextLayout::Endless};
}

// Halves the range between the two sizes until it is at most a pixel. The large end never fits,
// and the small end fits or is the minimum, which is the answer even when it is too large for the
// room. From 10 to 72 at scale 1 the gap of 62 takes six halvings to get below 1.
float Label::SizeFor(float scale, Vector2 room) const {
  if (!autoSize_) return size_;
  const auto fits = [&](float size) {
    const Vector2 taken = Measure(runs_, size, scale, room.X).Size();
    // Rounded up, since a rectangle made from the preferred size may come out a hair smaller when
    // it is multiplied by the scale again.
    return taken.X <= std::ceil(room.X * scale) && taken.Y <= std::ceil(room.Y * scale);
  };
  float small = minSize_;
  float large = std::max(maxSize_, minSize_);
  if (fits(large)) return large;
  while ((large - small) * scale > 1) {  // characters come in whole pixels
    const float middle = (small + large) / 2;
    (fits(middle) ? small : large) = middle;
  }
  return small;
}

float Label::ShownSize() const { return SizeFor(Scale(), Owner().Rectangle().Rect().Size()); }

TextLayout Label::Arrange(const std::vector<TextRun>& runs) const {
  return Arrange(runs, Scale(), Owner().Rectangle().Rect(), false);
}

TextLayout Label::Arrange(const std::vector<TextRun>& runs, float scale, const Rect& area,
                          bool shortens) const {
  TextLayout layout = Measure(runs, SizeFor(scale, area.Size()), scale, area.Width);
  // Before aligning, which needs the lines as they will be shown.
  if (shortens) layout.Shorten(area.Width * scale);
  layout.Align(alignment_, area.Size() * scale);
  return layout;
}

// With automatic size it asks for the room of the largest size, since the present one depends on
// the rectangle itself.
float Label::PreferredWidth() const {
  const float scale = Scale();
  return Measure(runs_, autoSize_ ? maxSize_ : size_, scale, TextLayout::Endless).Size().X / scale;
}

float Label::PreferredHeight(float width) const {
  const float scale = Scale();
  return Measure(runs_, autoSize_ ? maxSize_ : size_, scale, width).Size().Y / scale;
}

void Label::Build(Mesh2D& mesh, const Place& place) {
  const float scale = Scale();
  if (!(scale > 0)) return;
  const TextLayout layout = Arrange(runs_, scale, place.Area, shortens_);
  const Placement placement{{1 / scale, 0}, {0, 1 / scale}, place.Area.Min() + shift_};
  // The atlas may be full in the middle of the text. Then all of it moves to the next one, and when it is too
  // much even for that, its characters are drawn smaller and stretched.
  float zoom = place.Scale > 0 ? place.Scale / scale : 1;
  // Looking up a glyph may change the current atlas, so the picture is noted before drawing and
  // compared after it. The second attempt keeps the zoom, as it begins on a new atlas. From a zoom
  // of 1 the attempts run at 1, 1, .5, .25.
  for (int attempt = 0;; ++attempt) {
    mesh.Picture = GlyphAtlas::Current();
    mesh.Vertices.clear();
    Draw(mesh, layout, placement, zoom);
    if (mesh.Picture == GlyphAtlas::Current()) return;
    if (attempt > 0) zoom /= 2;
  }
}

void Label::Draw(Mesh2D& mesh, const TextLayout& layout, const Placement& placement, float zoom) const {
  const auto add = [&](const Rect& area, const Rect& part, const Lumen::Color& color) {
    const Vector2 from = placement * area.Min();
    const Vector2 size = placement * area.Max() - from;
    if (area.Width > 0) mesh.Add({from.X, from.Y, size.X, size.Y}, part, color);
  };
  const FontStyle style = style_ | (font_ ? font_->Style : FontStyle::Plain);
  const auto drawLetter = [&](const TextLayout::Letter& letter) {
    const TextRun& run = runs_[letter.Run];
    const auto& [typeface, size] = layout.FaceOf(letter);
    // The glyph is fetched at the size it has on the screen and brought back to that of the
    // layout: size 40 at zoom 1.5 asks for 60, and the stretch is then 2/3.
    const int drawn = TextLayout::WholeSize(static_cast<float>(size) * zoom);
    const float stretch = static_cast<float>(size) / static_cast<float>(drawn);
    const Lumen::Color color = run.Color ? run.Color->WithAlpha(run.Color->A * Color().A) : Color();
    const Glyph glyph = typeface.Find(letter.Character, drawn);
    Vector2 pen = letter.Pen;
    // Centers the glyph in its fixed cell, on a whole pixel: one of 12 in a cell of 30 moves 9 to
    // the right.
    if (run.CharacterWidth) pen.X += std::round((letter.Advance - glyph.Advance * stretch) / 2);
    add({pen.X + glyph.Area.X * stretch, pen.Y + glyph.Area.Y * stretch, glyph.Area.Width * stretch,
         glyph.Area.Height * stretch},
        glyph.Part, color);
    if (Has(style | run.Style, FontStyle::Underline)) {
      const float thickness = std::max(std::round(static_cast<float>(size) / 16), 1.f);
      add({letter.Pen.X, letter.Pen.Y - 3 * thickness, letter.Advance, thickness}, GlyphAtlas::White(),
          color);
    }
  };
  for (const TextLayout::Line& line : layout.Lines()) {
    std::for_each(layout.Letters().begin() + static_cast<std::ptrdiff_t>(line.Begin),
                  layout.Letters().begin() + static_cast<std::ptrdiff_t>(line.End), drawLetter);
  }
}

// Goes the way of Build backwards: the shift is taken off and units become pixels, so 30 units
// from the left edge are pixel 60 at scale 2. A letter counts with its full advance and the height
// of its line, so the gaps within it belong to the link too.
Veltro::Text Label::LinkAt(Vector2 point) const {
  const float scale = Scale();
  const RectTransform& rectangle = Owner().Rectangle();
  const Rect area = rectangle.Rect();
  const Vector2 spot = (rectangle.ToLocal(point).Flat() - area.Min() - shift_) * scale;
  const TextLayout layout = Arrange(runs_, scale, area, shortens_);
  for (const TextLayout::Line& line : layout.Lines()) {
    for (std::size_t i = line.Begin; i < line.End; ++i) {
      const auto& [character, run, advance, pen] = layout.Letters()[i];
      if (Rect{pen.X, pen.Y - line.Below, advance, line.Above + line.Below}.Contains(spot))
        return runs_[run].Link;
    }
  }
  return std::nullopt;
}

}  // namespace Lumen
