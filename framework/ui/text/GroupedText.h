#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Veltro {

// A number without decimals whose digits stand in groups, as players read it: 1,234,567.
std::string GroupedText(std::int64_t value);

// "07", "12", "105"
std::string TwoDigits(std::int64_t value);

// What stands between the groups in that language, given by its code ("fr"). English until it is set.
void SetNumberLanguage(std::string_view code);

}  // namespace Veltro
