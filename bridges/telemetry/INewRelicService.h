#pragma once

#include <string>

#include "base/TextMap.h"

namespace Veltro {

// The monitoring.
class INewRelicService {
 public:
  virtual ~INewRelicService() = default;

  virtual void RecordEvent(const std::string& name, const TextMap& attributes) = 0;
};

}  // namespace Veltro
