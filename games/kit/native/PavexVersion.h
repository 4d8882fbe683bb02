#pragma once

#include <cstdint>

namespace Veltro {

// Of the engine that a game was made for. It decides how calls and events are written.
enum class PavexVersion : std::int32_t { Pavex10, Pavex13, Pavex14, Pavex15, Pavex16, Halden };

// Where a game runs: in the kit's native library, or in the web-hosted engine.
enum class PavexGamePlatform : std::int32_t { Pavex, Halden };

}  // namespace Veltro
