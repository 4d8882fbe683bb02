#pragma once

#include <string>

namespace Veltro {

// With so many decimals at most; zeros at the end are left out, down to the fewest.
std::string RoundedText(double value, int mostDecimals, int fewestDecimals = 0);

}  // namespace Veltro
