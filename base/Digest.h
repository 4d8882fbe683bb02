#pragma once

#include <string>
#include <string_view>

namespace Veltro {

std::string Sha256(std::string_view bytes);  // 32 bytes

}  // namespace Veltro
