#pragma once

#include <cstdint>

#include "base/TextMap.h"

namespace Veltro {

// What this device's Android says of its version. A Lumen::JavaException tells that there is none.
class AndroidVersion {
 public:
  AndroidVersion();

  const std::int32_t SdkInt;
  const std::int32_t PreviewSdkInt;  // -1 before version 23, which brought it and the next two
  const Text BaseOs;
  const Text SecurityPatch;
  const Text Codename;
  const Text Incremental;
  const Text Release;
  const Text Sdk;

  const TextMap& ToDictionary() const { return all_; }
  std::string ToString() const;  // "BASE_OS=;CODENAME=REL;..."

 private:
  const TextMap all_;
};

}  // namespace Veltro
