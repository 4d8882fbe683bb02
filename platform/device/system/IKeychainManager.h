#pragma once

#include <string_view>

#include "base/Text.h"

namespace Veltro {

// Keeps secrets beyond the app's own storage. Android has none.
class IKeychainManager {
 public:
  virtual ~IKeychainManager() = default;

  virtual Text ApiToken() const = 0;
  virtual void SetApiToken(const Text& token) = 0;
  virtual Text GetStringWithKey(std::string_view key) const = 0;
  virtual void InsertStringWithKey(std::string_view value, std::string_view key) = 0;
  virtual void ResetKeychain(std::string_view key) = 0;
};

}  // namespace Veltro
