#include "lumen/ui/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <string_view>

namespace Lumen {
namespace {

constexpr float LargestSize = 10000;
constexpr char32_t NewLine = U'\n';
constexpr char32_t ZeroWidthSpace = 0x200B;

bool IsBlank(char32_t character) { return character == U' '; }

// Nothing of these is seen: control characters, joiners, marks of direction and variation.
bool IsHidden(char32_t character) {
  return (character < U' ' && character != NewLine && character != U'\t') ||
         (character >= 0x200C && character <= 0x200F) || (character >= 0xFE00 && character <= 0xFE0F) ||
         character == 0xFEFF;
}

// Chinese, Japanese and Korean have no blanks between words: their lines end anywhere but before closing and
// behind opening marks.
bool IsEastAsian(char32_t character) {
  return (character >= 0x2E80 && character <= 0xD7A3) || (character >= 0xF900 && character <= 0xFAFF) ||
         (character >= 0xFF00 && character <= 0xFFEF) || (character >= 0x20000 && character <= 0x3FFFF);
}

bool MayBreakBetween(char32_t before, char32_t after) {
  static constexpr std::u32string_view Opening = U"（「『【《〈(“‘";
  static constexpr std::u32string_view Closing = U"）」』】》〉)”’。，、．：；！？!?,.:;ー";
  if (IsBlank(after)) return false;
  if (IsBlank(before)) return true;
  return (IsEastAsian(before) || IsEastAsian(after)) && Opening.find(before) == Opening.npos &&
         Closing.find(after) == Closing.npos;
}

}  // namespace

TextLayout::TextLayout(const std::vector<TextRun>& runs, const Look& look, float scale, float width)
    : lineSpacing_(std::round(look.LineSpacing * look.Size / 100 * scale)) {
  const auto add = [&](const TextRun& run) {
    const int size = WholeSize(run.Size.value_or(look.Size) * scale);
    faces_.push_back({Typeface(*look.Font, look.Style | run.Style), size});
  };
  for (const TextRun& run : runs) add(run);
  if (runs.empty()) add({});  // an empty text has one line
  AddLetters(runs, scale, look.CharacterSpacing / 100);
  BreakLines(width);
}

int TextLayout::WholeSize(float size) {
  return static_cast<int>(std::clamp(std::round(size), 1.f, LargestSize));
}

void TextLayout::AddLetters(const std::vector<TextRun>& runs, float scale, float spacing) {
  for (std::size_t run = 0; run < runs.size(); ++run) {
    const auto& [typeface, size] = faces_[run];
    const std::optional<float> width = runs[run].CharacterWidth;
    const std::size_t first = letters_.size();
    for (std::string_view text = runs[run].Text; !text.empty();) {
      char32_t character = Veltro::TakeCharacter(text);
      if (IsHidden(character)) continue;
      const bool narrow = character == ZeroWidthSpace;
      if (narrow || character == U'\t') character = U' ';
      Letter letter{character, run, 0, {}};
      if (width && character != NewLine) {
        letter.Advance = std::round(*width * scale);
      } else if (!narrow && character != NewLine) {
        letter.Advance =
            typeface.Find(character, size).Advance + std::round(spacing * static_cast<float>(size));
        Letter* before = letters_.size() > first ? &letters_.back() : nullptr;
        if (before && !IsBlank(before->Character) && !IsBlank(character)) {
          before->Advance += typeface.Kerning(before->Character, character, size);
        }
      }
      letters_.push_back(letter);
    }
  }
}

void TextLayout::BreakLines(float width) {
  constexpr float Tolerance = .5f;  // a rectangle that was made for the text may have lost some digits
  std::size_t begin = 0;
  std::size_t mayEnd = 0;
  float length = 0;
  for (std::size_t i = 0; i < letters_.size(); ++i) {
    const Letter& letter = letters_[i];
    if (letter.Character == NewLine) {
      EndLine(begin, i);
      begin = i + 1;
      length = 0;
      continue;
    }
    if (i > begin && MayBreakBetween(letters_[i - 1].Character, letter.Character)) mayEnd = i;
    if (i > begin && !IsBlank(letter.Character) && length + letter.Advance > width + Tolerance) {
      const std::size_t end = mayEnd > begin ? mayEnd : i;  // a word that is too long is cut
      EndLine(begin, end);
      begin = end;
      length = 0;
      for (std::size_t moved = begin; moved < i; ++moved) length += letters_[moved].Advance;
    }
    length += letter.Advance;
  }
  EndLine(begin, letters_.size());
}

void TextLayout::EndLine(std::size_t begin, std::size_t end) {
  while (end > begin && IsBlank(letters_[end - 1].Character)) --end;
  Line line{begin, end, 0, 0, 0};
  if (!lines_.empty()) size_.Y += lineSpacing_;
  const auto makeRoom = [&](std::size_t run) {
    const auto [above, below] = faces_[run].Typeface.LineAt(faces_[run].Size);
    line.Above = std::max(line.Above, above);
    line.Below = std::max(line.Below, below);
  };
  if (begin == end) makeRoom(begin < letters_.size() ? letters_[begin].Run : faces_.size() - 1);
  for (std::size_t i = begin; i < end; ++i) {
    if (i == begin || letters_[i].Run != letters_[i - 1].Run) makeRoom(letters_[i].Run);
  }
  for (std::size_t i = begin; i < end; ++i) {
    letters_[i].Pen = {line.Width, -size_.Y - line.Above};
    line.Width += letters_[i].Advance;
  }
  size_ = {std::max(size_.X, line.Width), size_.Y + line.Above + line.Below};
  lines_.push_back(line);
}

void TextLayout::Align(Alignment alignment, Vector2 room) {
  const Vector2 side = SideOf(alignment);
  for (const Line& line : lines_) {
    const Vector2 way{(room.X - line.Width) * side.X, room.Y - (room.Y - size_.Y) * side.Y};
    for (std::size_t i = line.Begin; i < line.End; ++i) letters_[i].Pen = letters_[i].Pen + way;
  }
}

}  // namespace Lumen
