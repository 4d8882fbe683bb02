#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "base/Text.h"

namespace Veltro {

// Small facts that survive restarts. The maps are changed directly; only Commit keeps them.
class IPersistentStore {
 public:
  virtual ~IPersistentStore() = default;

  std::map<std::string, Text, std::less<>> Strings;
  std::map<std::string, std::int64_t, std::less<>> Numbers;
  std::map<std::string, double, std::less<>> Reals;

  virtual void Commit() = 0;
};

}  // namespace Veltro
