#pragma once

#include <string>
#include <system_error>
#include <vector>

#include "base/Event.h"

namespace Lumen {

// Another program, started without a shell.
//
//   if (const std::error_code problem = Program{.Words = {"xdg-open", address}}.Start()) ...
struct Program {
  std::vector<std::string> Words;  // its name or path, and its arguments
  bool KeepsOutput = false;        // else it writes where the app does
  // With the first look for input after its end: whether it worked, and what it has written, if that is kept.
  Veltro::Listener<bool, std::string> Ended{};

  std::error_code Start() const;
};

}  // namespace Lumen
