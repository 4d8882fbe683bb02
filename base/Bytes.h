#pragma once

#include <string>

namespace Veltro {

// Raw data, which its type tells from text.
struct Bytes {
  std::string Data;

  bool operator==(const Bytes&) const = default;
};

}  // namespace Veltro
