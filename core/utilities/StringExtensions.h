#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Veltro::StringExtensions {

// Lengths are in UTF-16 units. No character is cut in two.
std::vector<std::string> SplitIntoFragments(std::string_view text, std::int32_t fragmentLength);

std::string_view FirstCharacters(std::string_view text, std::int32_t count);

}  // namespace Veltro::StringExtensions
