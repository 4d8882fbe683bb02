#pragma once

#include <string_view>

#include "base/Text.h"

namespace Veltro {

std::string ToBase64(std::string_view bytes);
Text FromBase64(std::string_view text);  // none for anything else; blanks and line breaks don't matter

}  // namespace Veltro
