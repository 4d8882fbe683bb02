#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// One of the many things that may wait for the player when she arrives in the lobby or ends a round of a
// game. The screen asks its handlers in their order, and the first that takes the turn has it show something.
class BaseHandler : public Tracked {
 public:
  void SetModelLocator(IModelLocator& locator) { locator_ = &locator; }

  virtual void Initialize() {}   // from now on it may take the turn by itself
  virtual bool Handle() = 0;     // whether it has taken the turn
  void Dispose() { EndLife(); }  // no model reaches it any more

 protected:
  IModelLocator& ModelLocator() const { return *locator_; }
  template <class T>
  Lumen::Handle<T> Get() const {
    return ModelLocator().Get<T>();
  }
  Ref<IVeltroContext> GetVeltroContext() const { return ModelLocator().GetVeltroContext(); }

  bool IsPlaying() const;
  bool IsAutoPlaying() const;

 private:
  Lumen::Handle<IModelLocator> locator_;
};

// One that hands over what it has found. The callback opens a popup or leaves the state.
template <class... Found>
class BaseHandlerOf : public BaseHandler {
 public:
  explicit BaseHandlerOf(Listener<Found...> callback) : callback_(std::move(callback)) {}

 protected:
  bool TakeTurn(const Found&... found) const {
    const auto callback = callback_;  // leaving the state ends the handler
    if (callback) callback(found...);
    return true;
  }

 private:
  Listener<Found...> callback_;
};

}  // namespace Veltro
