#pragma once

#include <string>

namespace Veltro {

// A new random identifier: "0b9f3c1e-5d27-4a68-9e04-7c1f2ab83d56".
std::string NewGuid();

}  // namespace Veltro
