#pragma once

#include <string>
#include <string_view>

#include "base/DateTime.h"

namespace Veltro {

// The day on the device's calendar, in the language of that code ("fr"): "1 mars 2021".
std::string DayText(DateTime utc, std::string_view language);

}  // namespace Veltro
