#pragma once

#include "base/Event.h"
#include "core/log/Log.h"

namespace Veltro {

// Whoever listens must not stop a purchase half-way.
template <class Call>
void Guarded(const Call& call) {
  try {
    call();
  } catch (...) {
    Log::Warn("AppStore", "A listener has failed: {0}", CurrentFailure());
  }
}

template <class... Arguments>
void Tell(const Event<Arguments...>& event, const std::type_identity_t<Arguments>&... arguments) {
  Guarded([&] { event.Raise(arguments...); });
}

}  // namespace Veltro
