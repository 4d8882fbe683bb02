#pragma once

#include <string>

#include "base/DateTime.h"

namespace Veltro {

// The time that is left, down to seconds. Days count as hours: 125:03:09.
std::string CountdownText(TimeSpan left);

}  // namespace Veltro
