#pragma once

#include <string>
#include <vector>

#include "base/Text.h"
#include "lumen/drawing/Font.h"
#include "lumen/ui/Alignment.h"
#include "lumen/ui/Graphic.h"

namespace Lumen {

class TextLayout;
struct Placement;
struct TextRun;

// A text, with markup: ReadMarkup tells which.
class Label : public Graphic {
 public:
  Label();
  ~Label() override;

  const std::string& Text() const { return text_; }
  void SetText(std::string text);
  void SetText(const std::same_as<Veltro::Text> auto& text) { SetText(text.value_or("")); }

  // Without one it is the default font.
  const Veltro::Ref<Lumen::Font>& Font() const { return font_; }
  void SetFont(Veltro::Ref<Lumen::Font> font);
  FontStyle Style() const { return style_; }
  void SetStyle(FontStyle style);
  float Size() const { return size_; }
  void SetSize(float size);

  // The text then takes the largest size between the two at which it fits into its rectangle.
  bool AutoSize() const { return autoSize_; }
  void SetAutoSize(bool on);
  float MinSize() const { return minSize_; }
  void SetMinSize(float size);
  float MaxSize() const { return maxSize_; }
  void SetMaxSize(float size);
  float ShownSize() const;  // at which it arrived

  // Added between characters and between lines, in hundredths of the size.
  float CharacterSpacing() const { return characterSpacing_; }
  void SetCharacterSpacing(float spacing);
  float LineSpacing() const { return lineSpacing_; }
  void SetLineSpacing(float spacing);

  bool WordWrap() const { return wordWrap_; }
  void SetWordWrap(bool wrap);
  Lumen::Alignment Alignment() const { return alignment_; }
  void SetAlignment(Lumen::Alignment alignment);

  // Lines that are too wide for the rectangle end in "…" instead of leaving it.
  bool Shortens() const { return shortens_; }
  void SetShortens(bool shortens);
  // Moves the text out of its place in the rectangle.
  Vector2 Shift() const { return shift_; }
  void SetShift(Vector2 shift);

  // The id of the link that lies at that point of the screen.
  Veltro::Text LinkAt(Vector2 point) const;
  // How these runs would stand in the rectangle, in screen pixels, if they were its text. None is shortened.
  TextLayout Arrange(const std::vector<TextRun>& runs) const;

  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;

 protected:
  void Build(Mesh2D& mesh, const Place& place) override;
  virtual std::vector<TextRun> Read(const std::string& text) const;
  // The app's own texts run from left to right, also those that begin with a player's name.
  virtual bool FollowsFirstLetter() const { return false; }

 private:
  // Screen pixels for each unit of the canvas.
  float Scale() const;
  TextLayout Measure(const std::vector<TextRun>& runs, float size, float scale, float width) const;
  float SizeFor(float scale, Vector2 room) const;
  TextLayout Arrange(const std::vector<TextRun>& runs, float scale, const Rect& area, bool shortens) const;
  // The zoom is that of the object within its canvas.
  void Draw(Mesh2D& mesh, const TextLayout& layout, const Placement& placement, float zoom) const;

  std::string text_;
  std::vector<TextRun> runs_;
  Veltro::Ref<Lumen::Font> font_;
  FontStyle style_ = FontStyle::Plain;
  float size_ = 24;
  bool autoSize_ = false;
  float minSize_ = 10;
  float maxSize_ = 72;
  float characterSpacing_ = 0;
  float lineSpacing_ = 0;
  bool wordWrap_ = true;
  bool shortens_ = false;
  Vector2 shift_;
  Lumen::Alignment alignment_ = Lumen::Alignment::MiddleCenter;
};

}  // namespace Lumen
