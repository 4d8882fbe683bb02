#pragma once

#include <mutex>
#include <string>

#include "base/Text.h"

namespace Veltro {

// An id that a plug-in makes at the first question, and keeps beside the players.
class KeptId {
 public:
  explicit constexpr KeptId(const char* file) : file_(file) {}

  std::string Value();
  Text Forget();  // or why it can't

 private:
  const char* file_;
  std::mutex mutex_;
};

}  // namespace Veltro
