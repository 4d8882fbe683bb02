#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Veltro {

// A pack that is loaded, and the materials in it.
struct TovianFileContents {
  std::string File;
  std::int32_t FileLoadCount = 0;
  std::vector<std::uint32_t> Hashes = {};
};

}  // namespace Veltro
