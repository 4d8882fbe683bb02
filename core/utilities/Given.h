#pragma once

#include <string>

#include "base/Exception.h"
#include "base/Text.h"

namespace Veltro {

// For constructors that can't do without a collaborator or a text.
//
//   Ebrix::Ebrix(Ref<IRequestFactory> requests) : requests_(Given(std::move(requests), "requests")) {}
template <class T>
Ref<T> Given(Ref<T> collaborator, const char* name) {
  if (!collaborator) throw ArgumentException(std::string("Missing: ") + name);
  return collaborator;
}
inline std::string Given(Text text, const char* name) {
  if (!text) throw ArgumentException(std::string("Missing: ") + name);
  return *std::move(text);
}

}  // namespace Veltro
