#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Text.h"

namespace Veltro {

// A disk of the device, and the folders in which it shows.
class IStorageInformation {
 public:
  virtual ~IStorageInformation() = default;

  virtual const std::vector<std::string>& MountLocations() const = 0;
  virtual std::int64_t Free() const = 0;                        // in bytes
  virtual bool IsOutOfSpace(std::int64_t threshold) const = 0;  // no more than that is free
  // Finds out where on this disk the app may write such a file, and makes the folder for it.
  virtual bool LookupAccessibleRedirection(const std::string& relativePath, Text& fullPath) const = 0;
};

}  // namespace Veltro
