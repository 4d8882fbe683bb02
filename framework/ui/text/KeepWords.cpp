/*
 * Filters and capitalizes UTF-8 text through ICU, which decodes it so that letters of any script
 * can be judged by their Unicode category. Descriptions pass the word filter first and then lose
 * their blank lines.
 */
#include "framework/ui/text/KeepWords.h"

#include <unicode/locid.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include "base/Text.h"

namespace Veltro {

std::string KeepWords(std::string_view text, std::string_view others) {
  // Letters, decimal digits, combining marks that take no space, and connectors such as the
  // underscore.
  constexpr std::uint32_t Word = U_GC_L_MASK | U_GC_ND_MASK | U_GC_MN_MASK | U_GC_PC_MASK;
  const icu::UnicodeString all = icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), text.size()));
  const icu::UnicodeString also =
      icu::UnicodeString::fromUTF8(icu::StringPiece(others.data(), others.size()));
  icu::UnicodeString kept;
  // A letter may fill two UTF-16 units, so the index moves by whole code points.
  for (std::int32_t at = 0; at < all.length(); at = all.moveIndex32(at, 1)) {
    const UChar32 letter = all.char32At(at);
    if ((U_GET_GC_MASK(letter) & Word) != 0 || also.indexOf(letter) >= 0) kept.append(letter);
  }
  std::string result;
  kept.toUTF8String(result);
  return result;
}

std::string KeepDescription(std::string_view text) {
  const std::string allowed = KeepWords(text, " ().,\n:;-");
  std::string kept;
  for (const std::string_view line : Split(allowed, '\n')) {
    if (Trim(line).empty()) continue;
    kept.append(line);
    // True if a break followed the line: "One" ends where the allowed text ends and gets none.
    if (line.data() + line.size() < allowed.data() + allowed.size()) kept += '\n';
  }
  return kept;
}

std::string InCapitals(std::string_view text) {
  std::string capitals;
  // The root locale leaves out language rules such as the Turkish dotted capital I.
  icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<std::int32_t>(text.size())))
      .toUpper(icu::Locale::getRoot())
      .toUTF8String(capitals);
  return capitals;
}

}  // namespace Veltro
