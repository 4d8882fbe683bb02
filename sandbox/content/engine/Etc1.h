#pragma once

#include <string>

#include "sandbox/content/engine/Workshop.h"

namespace Veltro::Etc1 {

// Changes with what comes out, since that is kept.
inline constexpr int Version = 1;

// Four rows of pixels, as blocks of eight bytes. Of the alpha it makes a grey picture.
std::string CompressRow(const Drawing& drawing, int row, bool ofAlpha);

}  // namespace Veltro::Etc1
