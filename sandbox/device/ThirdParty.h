#pragma once

#include <span>
#include <string_view>

#include "lumen/device/Java.h"

namespace Veltro {

// What the stand-ins for services of third parties share, whether they are Android classes or not.
class ThirdParty {
 public:
  using Arguments = std::span<const Lumen::Java::Value>;

  // For each call that a service takes: notes it in the ServiceLog, and says whether there is an answer.
  static bool Takes(std::string_view service, std::string_view call, Arguments arguments = {});
  static bool Answers(std::string_view service);  // the same for questions that nobody wants to read of

  // For tests: from now on each call to the service throws, or is answered by nothing.
  enum class Outage { Throws, Silent };
  static void Break(std::string_view service, Outage outage);
};

}  // namespace Veltro
