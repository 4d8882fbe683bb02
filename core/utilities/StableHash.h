#pragma once

#include <cstdint>
#include <string_view>

namespace Veltro {

// The same in every run and build, since files of earlier ones are found again by it.
std::int32_t StableHash(std::string_view text);

}  // namespace Veltro
