#pragma once

#include <cstdint>

namespace Veltro {

// Of the packs that a game comes with. What it draws and understands depends on it.
struct ManifestVersion {
  std::int32_t Major = 0;
  std::int32_t Minor = 0;

  bool MatchesOrExceeds(std::int32_t major, std::int32_t minor) const {
    return Major > major || (Major == major && Minor >= minor);
  }
};

}  // namespace Veltro
