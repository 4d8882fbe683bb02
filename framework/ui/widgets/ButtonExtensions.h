#pragma once

#include <initializer_list>

#include "lumen/ui/Button.h"

namespace Veltro::ButtonExtensions {

// From now on the button calls these, and what its template says. Absent ones are skipped.
inline void SetExclusiveOnClickEventCallbacks(Lumen::Button& button,
                                              std::initializer_list<Listener<>> callbacks) {
  button.Clicked.RemoveAll();
  for (const Listener<>& callback : callbacks) {
    if (callback) button.Clicked.Add(callback);
  }
}

}  // namespace Veltro::ButtonExtensions
