#pragma once

#include <string>

#include "base/Exception.h"

namespace Veltro {

// For constructors that can't do without a collaborator.
//
//   Ebrix::Ebrix(Ref<IRequestFactory> requests) : requests_(Given(std::move(requests), "requests")) {}
template <class T>
Ref<T> Given(Ref<T> collaborator, const char* name) {
  if (!collaborator) throw ArgumentException(std::string("Missing: ") + name);
  return collaborator;
}

}  // namespace Veltro
