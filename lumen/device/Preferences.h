#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "base/Text.h"

namespace Lumen {

// Small values that survive restarts. They stand in one file of the persistent folder and belong to the main
// thread.
class Preferences {
 public:
  // None when there is no value of that kind under the key.
  static Veltro::Text GetText(std::string_view key);
  static std::optional<std::int32_t> GetInteger(std::string_view key);

  static void SetText(std::string_view key, std::string_view value);
  static void SetInteger(std::string_view key, std::int32_t value);
  static void Delete(std::string_view key);

  // Only what has been saved survives. Throws a std::filesystem::filesystem_error when it fails.
  static void Save();
};

}  // namespace Lumen
