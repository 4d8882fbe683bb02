#pragma once

#include <cstdint>

namespace Veltro {

// Which of a campaign's two actions the player took.
enum class CrmAction : std::int32_t { Primary, Secondary };

}  // namespace Veltro
