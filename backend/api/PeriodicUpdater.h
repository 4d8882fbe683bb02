#pragma once

#include <optional>

#include "backend/api/IEbrix.h"
#include "backend/api/IUpdateController.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseOf.h"

namespace Veltro {

class INetworkReachability;
namespace Integration::Faye {
class IFayeService;
}

// Data that can also be refreshed out of turn.
template <class Request, class Response>
class IPeriodicUpdater {
 public:
  virtual ~IPeriodicUpdater() = default;

  virtual Answer<Response> UpdateOnce(Request request) = 0;
};

// The base of the services whose data is refreshed again and again, as long as the backend can be reached.
class PeriodicUpdater : public Tracked {
 public:
  ~PeriodicUpdater() override { Unschedule(); }

  TimeSpan Period() const { return period_; }
  void SetPeriod(TimeSpan period);

  void StartUpdating();
  void StopUpdating();

 protected:
  // There may be no pushes.
  PeriodicUpdater(Ref<IUpdateController> controller, Ref<INetworkReachability> reachability,
                  Ref<Integration::Faye::IFayeService> pushes);

  virtual Ref<BasePromise> CallDelegate() = 0;

  // Makes a call that gives a promise when its turn has come, and gives its outcome. It joins the queue after
  // the delay.
  template <class Call>
  std::invoke_result_t<Call&> InTurn(Call call, TimeSpan delay = {}) {
    const auto outcome = MakeRef<typename std::invoke_result_t<Call&>::element_type>();
    const auto make = [outcome, call]() -> Ref<BasePromise> {
      Follow(PromiseOf(call), outcome);
      return outcome;
    };
    if (delay > TimeSpan()) {
      controller_->ScheduleOnce(delay, make);
    } else {
      controller_->ScheduleOnce(make);
    }
    return outcome;
  }

 private:
  void WhenReachabilityChanged(bool isReachable);
  void WhenReconnected();
  void Unschedule();
  IUpdateController::Call Update();

  const Ref<IUpdateController> controller_;
  const Ref<INetworkReachability> reachability_;
  const Ref<Integration::Faye::IFayeService> pushes_;
  std::optional<IUpdateController::Handle> handle_;
  TimeSpan period_;
};

}  // namespace Veltro
