#pragma once

#include <cstdint>
#include <string>

namespace Veltro {

// Where the system keeps the app's data, and how many processes run under the app's user id.
class IApplicationInfoUtils {
 public:
  virtual ~IApplicationInfoUtils() = default;

  virtual std::string AppDataPath() const = 0;
  virtual std::int32_t ProcessCountWithSameUID() const = 0;
};

}  // namespace Veltro
