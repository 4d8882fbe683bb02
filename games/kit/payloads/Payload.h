#pragma once

#include "base/Format.h"
#include "base/Ref.h"
#include "base/TypeName.h"

namespace Veltro {

// An event that says all by its name.
struct EmptyPayload {};

template <std::derived_from<EmptyPayload> T>
std::string ToText(const T&) {
  return TypeName<T>() + " Empty";
}

}  // namespace Veltro
