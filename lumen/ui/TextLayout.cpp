/*
 * Turns runs of styled text into letters with a place each. The constructor goes through fixed
 * steps: collect the letters, reorder and join them if some may run from the right, measure them,
 * then break them into lines. Each step needs the one before, as lines depend on advances and
 * advances on the final letter forms. Letters stay in the order of the text, and only their pens
 * tell the order on the line. Shorten and Align work on the finished lines, in that order.
 */
#include "lumen/ui/TextLayout.h"

#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>
#include <unicode/ushape.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <string>
#include <string_view>

namespace Lumen {
namespace {

constexpr float LargestSize = 10000;
constexpr char32_t NewLine = U'\n';
constexpr char32_t ZeroWidthSpace = 0x200B;
constexpr char32_t NarrowSpace = 0x202F;
constexpr char32_t Ellipsis = U'…';
constexpr float Tolerance = .5f;  // a rectangle that was made for the text may have lost some digits

bool IsBlank(char32_t character) { return character == U' '; }

// Nothing of these is seen: control characters, joiners, marks of direction and variation. A name with such
// marks could turn the text around it, too.
bool IsHidden(char32_t character) {
  return (character < U' ' && character != NewLine && character != U'\t') ||
         (character >= 0x200C && character <= 0x200F) || (character >= 0x202A && character <= 0x202E) ||
         (character >= 0x2066 && character <= 0x2069) || (character >= 0xFE00 && character <= 0xFE0F) ||
         character == 0xFEFF;
}

// All scripts that do, and a few others, which then only take longer.
bool MayRunFromRight(char32_t character) {
  return character >= 0x0590 &&
         (character <= 0x08FF || (character >= 0xFB1D && character <= 0xFEFF) ||
          (character >= 0x10800 && character <= 0x10FFF) || (character >= 0x1E800 && character <= 0x1EFFF));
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
  // Blanks stay with the line they follow, where EndLine drops them; the next line starts with the
  // word behind them.
  if (IsBlank(after)) return false;
  if (IsBlank(before)) return true;
  // So "語" may be followed by a break before another such letter, but not before "。".
  return (IsEastAsian(before) || IsEastAsian(after)) && Opening.find(before) == Opening.npos &&
         Closing.find(after) == Closing.npos;
}

}  // namespace

// Line spacing becomes whole pixels: 10 hundredths of size 20 at scale 2 make 4.
TextLayout::TextLayout(const std::vector<TextRun>& runs, const Look& look, float scale, float width)
    : lineSpacing_(std::round(look.LineSpacing * look.Size / 100 * scale)) {
  const auto add = [&](const TextRun& run) {
    const int size = WholeSize(run.Size.value_or(look.Size) * scale);
    faces_.push_back({Typeface(*look.Font, look.Style | run.Style), size});
  };
  for (const TextRun& run : runs) add(run);
  // EndLine takes the height of an empty line from a face, so there must be one.
  if (runs.empty()) add({});  // an empty text has one line
  if (AddLetters(runs)) Turn(look.FollowsFirstLetter);
  Measure(runs, scale, look.CharacterSpacing / 100);
  BreakLines(width);
}

int TextLayout::WholeSize(float size) {
  // Clamped before the cast, so that the number fits an int; a size of .3 rounds to 0 and becomes
  // 1.
  return static_cast<int>(std::clamp(std::round(size), 1.f, LargestSize));
}

bool TextLayout::AddLetters(const std::vector<TextRun>& runs) {
  bool turns = false;
  std::size_t most = 0;
  // Counts bytes, which are at least as many as the characters.
  for (const TextRun& run : runs) most += run.Text.size();
  letters_.reserve(most);
  for (std::size_t run = 0; run < runs.size(); ++run) {
    for (std::string_view text = runs[run].Text; !text.empty();) {
      // Also takes the character off the front of the text, which is what ends the loop.
      const char32_t character = Veltro::TakeCharacter(text);
      if (IsHidden(character)) continue;
      turns |= MayRunFromRight(character);
      letters_.push_back({character == U'\t' ? U' ' : character, run, 0, {}});
    }
  }
  return turns;
}

// Arabic letters take the forms that join them to their neighbours.
void TextLayout::Turn(bool followsFirstLetter) {
  // ICU counts in UTF-16 units, so a letter beyond U+FFFF takes two places in the text, the levels
  // and the forms.
  icu::UnicodeString text;
  for (const Letter& letter : letters_) text.append(static_cast<UChar32>(letter.Character));
  UErrorCode status = U_ZERO_ERROR;
  const std::unique_ptr<UBiDi, decltype(&ubidi_close)> paragraphs(ubidi_open(), ubidi_close);
  ubidi_setPara(paragraphs.get(), text.getBuffer(), text.length(),
                followsFirstLetter ? UBIDI_DEFAULT_LTR : UBIDI_LTR, nullptr, &status);
  const UBiDiLevel* level = ubidi_getLevels(paragraphs.get(), &status);
  std::u16string forms(static_cast<std::size_t>(text.length()), u' ');
  // The length stays fixed: where two letters join into one form, a space fills the second place.
  // So the forms stay in step with the text and the levels.
  u_shapeArabic(text.getBuffer(), text.length(), forms.data(), text.length(),
                U_SHAPE_LETTERS_SHAPE | U_SHAPE_LENGTH_FIXED_SPACES_NEAR | U_SHAPE_TEXT_DIRECTION_LOGICAL,
                &status);
  // ICU calls do nothing once the status holds a failure, so one check is enough. The letters then
  // stay as they are, and without levels they run from left to right.
  if (U_FAILURE(status)) return;

  std::vector<Letter> letters;
  const char16_t* form = forms.data();
  for (Letter letter : letters_) {
    const auto character = static_cast<UChar32>(letter.Character);
    const int units = U16_LENGTH(character);
    const bool merged = *form == u' ' && !IsBlank(letter.Character);  // with the letter before
    if (!merged) {
      // Marks keep their own character, and half of a surrogate pair must not replace a whole
      // letter.
      if (units == 1 && u_charType(character) != U_NON_SPACING_MARK) letter.Character = *form;
      // In text from right to left an opening bracket is drawn as its mirror image.
      if (*level % 2 != 0) letter.Character = static_cast<char32_t>(u_charMirror(letter.Character));
      letters.push_back(letter);
      // One level for each letter that is kept, so that both lists share their indices.
      levels_.push_back(*level);
    }
    form += units;
    level += units;
  }
  letters_ = std::move(letters);
}

void TextLayout::Measure(const std::vector<TextRun>& runs, float scale, float spacing) {
  Letter* before = nullptr;
  for (Letter& letter : letters_) {
    const bool narrow = letter.Character == ZeroWidthSpace;
    // From here on it counts as a blank, where BreakLines may end a line. Without a fixed width
    // its advance stays 0.
    if (narrow) letter.Character = U' ';
    // Kerning holds only within one typeface and size, so it does not reach across runs.
    if (before && before->Run != letter.Run) before = nullptr;
    if (letter.Character != NewLine) {
      const auto& [typeface, size] = faces_[letter.Run];
      const std::optional<float>& width = runs[letter.Run].CharacterWidth;
      if (width && letter.Character != NarrowSpace) {  // which stands between groups of digits
        letter.Advance = std::round(*width * scale);
      } else if (!narrow) {
        // Spacing is rounded to whole pixels: .05 at size 30 is 1.5 and adds 2.
        letter.Advance =
            typeface.Find(letter.Character, size).Advance + std::round(spacing * static_cast<float>(size));
        // With levels, neighbours in the text need not be neighbours on the line, so there is no
        // kerning.
        if (before && levels_.empty() && !IsBlank(before->Character) && !IsBlank(letter.Character)) {
          before->Advance += typeface.Kerning(before->Character, letter.Character, size);
        }
      }
    }
    before = &letter;
  }
}

// Fills each line as far as it goes. With width 100 and letters of 20, "aaa bbb" is too long at
// the second b (100 + 20): the line ends before the first b, whose 20 are carried over to the next
// line.
void TextLayout::BreakLines(float width) {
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
    // A line keeps at least one letter however narrow the room is, and blanks may stand out beyond
    // the edge.
    if (i > begin && !IsBlank(letter.Character) && length + letter.Advance > width + Tolerance) {
      const std::size_t end = mayEnd > begin ? mayEnd : i;  // a word that is too long is cut
      EndLine(begin, end);
      begin = end;
      length = 0;
      for (std::size_t moved = begin; moved < i; ++moved) length += letters_[moved].Advance;
    }
    length += letter.Advance;
  }
  // Runs for an empty text and behind a final line break, too, which both give an empty line.
  EndLine(begin, letters_.size());
}

void TextLayout::EndLine(std::size_t begin, std::size_t end) {
  while (end > begin && IsBlank(letters_[end - 1].Character)) --end;
  // Above and Below start at 0 and grow to the tallest run on the line.
  Line line{begin, end, 0, 0, 0};
  if (!lines_.empty()) size_.Y += lineSpacing_;
  const auto makeRoom = [&](std::size_t run) {
    const auto [above, below] = faces_[run].Typeface.LineAt(faces_[run].Size);
    line.Above = std::max(line.Above, above);
    line.Below = std::max(line.Below, below);
  };
  // An empty line is as high as the letter it starts at, such as its line break, or else as the
  // last run.
  if (begin == end) makeRoom(begin < letters_.size() ? letters_[begin].Run : faces_.size() - 1);
  for (std::size_t i = begin; i < end; ++i) {
    if (i == begin || letters_[i].Run != letters_[i - 1].Run) makeRoom(letters_[i].Run);
  }
  // The top of the text is 0 and y falls. Lines of 16 above and 4 below with a spacing of 2 have
  // their base lines at -16 and -38. Place also sets the width that the next statement needs.
  Place(line, -size_.Y - line.Above);
  size_ = {std::max(size_.X, line.Width), size_.Y + line.Above + line.Below};
  lines_.push_back(line);
}

void TextLayout::Place(Line& line, float y) {
  // Shorten places a line a second time, so the width starts anew.
  line.Width = 0;
  const auto place = [&](Letter& letter) {
    letter.Pen = {line.Width, y};
    line.Width += letter.Advance;
  };
  if (levels_.empty()) {
    for (std::size_t i = line.Begin; i < line.End; ++i) place(letters_[i]);
    return;
  }
  std::vector<std::int32_t> order(line.End - line.Begin);  // from left to right
  // Gives for each place from the left the index of its letter: levels 0, 1, 1 give 0, 2, 1.
  ubidi_reorderVisual(levels_.data() + line.Begin, static_cast<std::int32_t>(order.size()), order.data());
  for (const std::int32_t number : order) place(letters_[line.Begin + static_cast<std::size_t>(number)]);
}

void TextLayout::Shorten(float width) {
  size_.X = 0;
  for (Line& line : lines_) {
    if (line.Width > width + Tolerance) {
      // Read first, because the loop clears the pens of the letters it replaces.
      const float y = letters_[line.Begin].Pen.Y;
      float length = line.Width;
      Letter* last = letters_.data() + line.End;
      // Replaces letters from the end by "…" until it fits and no blank stands before it. With
      // five letters of 20, an ellipsis of 20 and a width of 90, two are replaced: 60 + 20 fits.
      // If nothing fits, the ellipsis stays alone.
      do {
        length -= (--last)->Advance;
        const auto& [typeface, size] = FaceOf(*last);
        *last = {Ellipsis, last->Run, typeface.Find(Ellipsis, size).Advance, {}};
      } while (last != letters_.data() + line.Begin &&
               (length + last->Advance > width || IsBlank(last[-1].Character)));
      // The replaced letters behind the end stay in the list, so only those within a line's bounds
      // have a valid place.
      line.End = static_cast<std::size_t>(last - letters_.data()) + 1;
      Place(line, y);
    }
    size_.X = std::max(size_.X, line.Width);
  }
}

void TextLayout::Align(Alignment alignment, Vector2 room) {
  const Vector2 side = SideOf(alignment);
  for (const Line& line : lines_) {
    // Pens hang down from 0, so y is where the top goes: room 100, text 40 and a side of .5 put it
    // at 70. This adds to the pens, so a second call would shift them again.
    const Vector2 way{(room.X - line.Width) * side.X, room.Y - (room.Y - size_.Y) * side.Y};
    for (std::size_t i = line.Begin; i < line.End; ++i) letters_[i].Pen = letters_[i].Pen + way;
  }
}

}  // namespace Lumen
