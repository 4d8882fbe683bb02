#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "lumen/device/Input.h"

namespace Veltro {

// The channel between the page of a game and everybody else.
class CallbackInterface {
 public:
  // The one that was made last; none once it is gone.
  static CallbackInterface* Instance();

  // Tells the engine's side of the page something, with its values as JSON. Does nothing without a page.
  void SendCommandToTovian(const std::string& command, const std::string& parameters);
};

}  // namespace Veltro
