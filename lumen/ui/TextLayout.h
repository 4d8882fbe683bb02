#pragma once

#include <cstddef>
#include <cstdint>
#include <limits>
#include <vector>

#include "lumen/drawing/Glyphs.h"
#include "lumen/ui/Alignment.h"
#include "lumen/ui/Markup.h"

namespace Lumen {

// Where the characters of a text stand, in pixels. A line ends where the text says so, and between two words
// where it would become too long. Arabic and Hebrew run from right to left.
class TextLayout {
 public:
  struct Look {
    const Lumen::Font* Font = nullptr;
    FontStyle Style = FontStyle::Plain;
    float Size = 0;
    float CharacterSpacing = 0;  // between characters and between lines, in hundredths of the size
    float LineSpacing = 0;
    bool FollowsFirstLetter = false;  // which way a paragraph runs as a whole, instead of from left to right
  };
  static constexpr float Endless = std::numeric_limits<float>::infinity();

  // The scale tells how many pixels a unit of the sizes takes.
  TextLayout(const std::vector<TextRun>& runs, const Look& look, float scale, float width = Endless);

  // In which characters are drawn.
  static int WholeSize(float size);

  struct Letter {
    char32_t Character;
    std::size_t Run;
    float Advance;
    Vector2 Pen;  // on the base line
  };
  struct Line {
    std::size_t Begin;  // of its letters
    std::size_t End;    // without blanks behind
    float Width;
    float Above;  // the base line
    float Below;
  };
  // How the letters of a run are drawn.
  struct Face {
    Lumen::Typeface Typeface;
    int Size;
  };

  const std::vector<Letter>& Letters() const { return letters_; }  // in the order of the text
  const std::vector<Line>& Lines() const { return lines_; }
  const Face& FaceOf(const Letter& letter) const { return faces_[letter.Run]; }
  Vector2 Size() const { return size_; }

  // Lines that are wider then end in "…".
  void Shorten(float width);
  // Places the text in a rectangle, whose lower left corner is then the origin.
  void Align(Alignment alignment, Vector2 room);

 private:
  bool AddLetters(const std::vector<TextRun>& runs);  // whether some run from right to left
  void Turn(bool followsFirstLetter);
  void Measure(const std::vector<TextRun>& runs, float scale, float spacing);
  void BreakLines(float width);
  void EndLine(std::size_t begin, std::size_t end);
  void Place(Line& line, float y);

  std::vector<Face> faces_;
  std::vector<Letter> letters_;
  std::vector<std::uint8_t> levels_;  // of the letters, odd from right to left; none if there are no such
  std::vector<Line> lines_;
  Vector2 size_;
  float lineSpacing_;
};

}  // namespace Lumen
