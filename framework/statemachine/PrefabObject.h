#pragma once

#include "lumen/assets/Template.h"

namespace Veltro {

// For views that make rows, tiles and the like themselves: new instances with presenters and views. They
// belong to the caller; the state machine doesn't know them.
class PrefabObject {
 public:
  static Lumen::Handle<Lumen::Object> Instantiate(const Ref<Lumen::Template>& original,
                                                  const Lumen::Handle<Lumen::Object>& parent,
                                                  bool keepWorldPosition, bool callInitialize,
                                                  bool callEnterState);
  static Lumen::Handle<Lumen::Object> Instantiate(const Lumen::Handle<Lumen::Object>& original,
                                                  const Lumen::Handle<Lumen::Object>& parent,
                                                  bool keepWorldPosition, bool callInitialize,
                                                  bool callEnterState);

  // Its component of that class; initialised and entered.
  template <class T, class Original>
  static Lumen::Handle<T> Instantiate(const Original& original, const Lumen::Handle<Lumen::Object>& parent,
                                      bool keepWorldPosition = false, bool callInitialize = true,
                                      bool callEnterState = true) {
    return Instantiate(original, parent, keepWorldPosition, callInitialize, callEnterState)
        ->template Get<T>();
  }
};

}  // namespace Veltro
