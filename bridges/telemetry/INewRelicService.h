#pragma once

#include <string>

#include "base/Exception.h"
#include "base/TextMap.h"

namespace Veltro {

// The monitoring.
class INewRelicService {
 public:
  virtual ~INewRelicService() = default;

  virtual void RecordEvent(const std::string& name, const TextMap& attributes) = 0;
  // An exception after which the app goes on. Whether it was recorded.
  virtual bool RecordHandledException(const Failure& exception, const TextMap& attributes) = 0;
};

}  // namespace Veltro
