/*
 * Rounds to a fixed number of decimals first and then trims zeros: 1234.5 with 3 and 2 becomes
 * "1234.500", then "1234.50".
 */
#include "base/RoundedText.h"

#include <charconv>
#include <cmath>

#include "base/Text.h"

namespace Veltro {

std::string RoundedText(double value, int mostDecimals, int fewestDecimals) {
  if (!std::isfinite(value)) return NumberText(value);
  char digits[400];  // the largest number has 309 before its point
  const auto end = std::to_chars(digits, std::end(digits), value, std::chars_format::fixed, mostDecimals).ptr;
  std::string text(digits, end);
  // Counts decimals only, so the zeros of "100" stay.
  for (int left = mostDecimals; left > fewestDecimals && text.back() == '0'; --left) text.pop_back();
  if (text.back() == '.') text.pop_back();
  // -0.001 with two decimals arrives here as "-0".
  return text == "-0" ? "0" : text;
}

}  // namespace Veltro
