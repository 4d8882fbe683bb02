#pragma once

#include <cstdint>

#include "base/Format.h"

namespace Veltro {

// Something went wrong in the kit, or in how the lobby uses it.
struct ErrorPayload {
  const std::int32_t Code;
  const Text Message;
  const bool Fatal;
};
using IErrorPayload = const ErrorPayload;

inline std::string ToText(const ErrorPayload& error) {
  return Format("Code: {0}, Message: {1}", error.Code, error.Message);
}

}  // namespace Veltro
