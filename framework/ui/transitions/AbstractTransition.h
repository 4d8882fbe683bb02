#pragma once

#include <functional>
#include <vector>

#include "framework/statemachine/ITransition.h"

namespace Veltro {

// A visual transition that leaves the moving to one of the views.
class AbstractTransition : public Tracked, public ITransition {
 public:
  Ref<Promise<>> ExecuteTransition(const TransitionObject& toExit, const TransitionObject& toDestroy,
                                   const TransitionObject& toInitialize,
                                   const TransitionObject& toEnter) override;

 protected:
  virtual Ref<Promise<>> ExecuteTransition() = 0;

  // The first that is a T and passes the test; none if there is no such.
  template <class T>
  Lumen::Handle<T> GetExitComponent(const std::function<bool(T&)>& test = {}) const {
    return Find<T>(toExit_, test);
  }
  template <class T>
  Lumen::Handle<T> GetEnterComponent(const std::function<bool(T&)>& test = {}) const {
    return Find<T>(toEnter_, test);
  }

 private:
  using Components = std::vector<Lumen::Handle<ITransitionComponent>>;

  template <class T>
  static Lumen::Handle<T> Find(const Components& components, const std::function<bool(T&)>& test) {
    for (const auto& component : components) {
      T* fitting = dynamic_cast<T*>(component.Get());
      if (fitting && (!test || test(*fitting))) return fitting;
    }
    return nullptr;
  }

  Components toExit_;
  Components toEnter_;
};

}  // namespace Veltro
