#pragma once

#include <string>

#include "contracts/registry/Reading.h"

namespace Veltro {

// What tests of records share.

template <class T>
Ref<T> Read(const std::string& text) {
  return ToObject<T>(*KeptJson::Parse(text));
}

template <class T, class Base>
Ref<const T> As(const Ref<Base>& record) {
  return dynamic_pointer_cast<const T>(record);
}

}  // namespace Veltro
