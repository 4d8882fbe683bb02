#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <typeindex>
#include <utility>

#include "base/Event.h"
#include "base/Format.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class Animator;
}

namespace Veltro {

// How code and a widget's animation talk: a presenter or view asks for a state by name, and the clip reports
// the moments that the code waits for. Each widget has its own enumeration of both.
class AnimationBehaviour : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Animator> Animator;

  template <class State>
  void PlayAnimation(State state) {
    Trigger(ToText(state));
  }

  // One listener for each state: a second one is ignored until the first is removed, whoever that is, or its
  // owner is gone.
  template <class State, class... Listening>
  void AddListener(State state, Listening&&... listener) {
    Listener<>& known = listeners_[KeyOf(state)];
    if (known.Silent()) known = Listener<>(std::forward<Listening>(listener)...);
  }
  template <class State, class... Listening>
  void RemoveListener(State state, Listening&&...) {
    listeners_.erase(KeyOf(state));
  }

  template <class State>
  void AnimationComplete(State state) {
    Report(KeyOf(state));
  }

 private:
  using Key = std::pair<std::type_index, std::int64_t>;

  template <class State>
  static Key KeyOf(State state) {
    return {typeid(State), static_cast<std::int64_t>(state)};
  }
  void Trigger(const std::string& name);
  void Report(const Key& key);

  std::map<Key, Listener<>> listeners_;
};

}  // namespace Veltro
