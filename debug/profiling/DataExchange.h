#pragma once

#include <string>

namespace Veltro {

// What the app tells the measuring tools.
struct DataExchange {
  static std::string CurrentGameState;  // where its state machine is
};

}  // namespace Veltro
