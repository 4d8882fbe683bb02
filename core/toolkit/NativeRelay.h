#pragma once

#include "base/Event.h"
#include "core/toolkit/VirtualLumen.h"

namespace Veltro {

// Brings what plug-ins tell to the main thread: at once if they call there, else one call a frame. They may
// call on any thread. What nobody listens for is dropped.
//
//   void LoginComplete(const Text& result, const Text& error) override {
//     relay_.Pass(OnLoginComplete,
//                 [self = shared_from_this(), result, error] { self->OnLoginComplete.Raise(result, error);
//                 });
//   }
class NativeRelay {
 public:
  NativeRelay() : lumen_(VirtualLumen::Lumen::Instance()) {}  // on the main thread

  template <class... Arguments>
  void Pass(const Event<Arguments...>& event, std::function<void()> raise) const {
    if (event.HasListeners()) lumen_->RunOnMainThread(std::move(raise));
  }
  void Pass(Listener<> listener) const {
    if (!listener.Silent()) lumen_->RunOnMainThread(std::move(listener));
  }

 private:
  Ref<VirtualLumen::Lumen> lumen_;
};

}  // namespace Veltro
