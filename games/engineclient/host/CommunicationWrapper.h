#pragma once

#include <string>
#include <string_view>

#include "base/Json.h"

namespace Veltro {

// The kit and the pages of games have some names and values of their own. This is how each reads to the
// other.
class CommunicationWrapper {
 public:
  // What the page tells, for the kit.
  static std::string GetPayload(std::string_view command, const JsonValue& payload);

  // What the kit asks, for the page. Empty: the page has no such function, and needs none.
  static std::string_view GetOutboundCommandName(std::string_view command);
  // The arguments of that function. Throws a FormatException for a function that the page doesn't have, and
  // for parameters that it doesn't take.
  static std::string GetOutboundPayload(std::string_view name, std::string_view parameters);
};

}  // namespace Veltro
