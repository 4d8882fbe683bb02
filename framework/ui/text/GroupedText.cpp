/*
 * Writes numbers for people to read. The group separator is shared by the whole process and is the
 * English comma until SetNumberLanguage takes that of another language.
 */
#include "framework/ui/text/GroupedText.h"

#include <unicode/dcfmtsym.h>

#include "base/ProcessState.h"

namespace Veltro {
namespace {

constexpr std::string_view EnglishSeparator = ",";

std::string separator(EnglishSeparator);

const ProcessState freshGroupedText([] { separator = EnglishSeparator; });

}  // namespace

std::string GroupedText(std::int64_t value) {
  std::string text = std::to_string(value);
  const std::size_t sign = value < 0 ? 1 : 0;
  // Goes from the right, so an insertion doesn't move the places still to come: -1234567 is split
  // at 5, then at 2. The sign isn't counted as a digit, so -123 stays whole.
  for (std::size_t at = text.size(); at > sign + 3;) text.insert(at -= 3, separator);
  return text;
}

std::string TwoDigits(std::int64_t value) {
  return (value >= 0 && value < 10 ? "0" : "") + std::to_string(value);
}

void SetNumberLanguage(std::string_view code) {
  UErrorCode status = U_ZERO_ERROR;
  const icu::DecimalFormatSymbols symbols(icu::Locale(std::string(code).c_str()), status);
  // Set before the check, so a language that fails leaves the comma and not the separator of the
  // one before.
  separator = EnglishSeparator;
  if (U_FAILURE(status)) return;
  separator.clear();
  symbols.getSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol).toUTF8String(separator);
}

}  // namespace Veltro
