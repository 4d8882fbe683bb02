#include "core/utilities/StringExtensions.h"

#include "base/Exception.h"
#include "base/Text.h"

namespace Veltro {

std::vector<std::string> StringExtensions::SplitIntoFragments(std::string_view text,
                                                              std::int32_t fragmentLength) {
  if (fragmentLength < 1) throw ArgumentException("Fragment length has to be positive.");
  std::vector<std::string> fragments;
  std::int32_t length = fragmentLength;  // of the last fragment
  while (!text.empty()) {
    const std::string_view before = text;
    const std::int32_t units = TakeCharacter(text) > 0xffff ? 2 : 1;
    if (length + units > fragmentLength) {
      fragments.emplace_back();
      length = 0;
    }
    fragments.back().append(before, 0, before.size() - text.size());
    length += units;
  }
  return fragments;
}

std::string_view StringExtensions::FirstCharacters(std::string_view text, std::int32_t count) {
  std::string_view rest = text;
  for (; count > 0 && !rest.empty(); --count) TakeCharacter(rest);
  return text.substr(0, text.size() - rest.size());
}

}  // namespace Veltro
