#pragma once

#include <cstdint>
#include <string>

namespace Veltro {

// Space of the app's storage, in bytes.
class IDiskUsage {
 public:
  virtual ~IDiskUsage() = default;

  virtual std::int64_t FreeSpace() const = 0;
  virtual std::int64_t TotalSpace() const = 0;
  virtual std::int64_t UsedSpace() const = 0;
  virtual std::int64_t GetUsableSpace(const std::string& path) const = 0;
};

}  // namespace Veltro
