#pragma once

#include <functional>

#include "base/DateTime.h"
#include "core/promises/Promise.h"

namespace Veltro {

class IDeferredCall;

// Asks again after each failure, until it gets what it wants or ends.
//
//   identifier_{TimeSpan::FromSeconds(2), [this] { return device_->GetIdentifier()->Then(this,
//   &Sender::Send); }}
class RepeatedRequest final : public Tracked {
 public:
  RepeatedRequest(TimeSpan pause, std::function<Ref<BasePromise>()> ask)
      : pause_(pause), ask_(std::move(ask)) {}
  ~RepeatedRequest() override;

  void Ask();  // at once, also when the next attempt is due later

 private:
  const TimeSpan pause_;
  const std::function<Ref<BasePromise>()> ask_;
  Ref<IDeferredCall> next_;
};

}  // namespace Veltro
