#pragma once

#include <deque>
#include <map>

#include "backend/api/IUpdateController.h"
#include "base/Tracked.h"
#include "core/threads/IDeferredCall.h"

namespace Veltro {

// Works on the main thread only.
class UpdateController final : public Tracked, public IUpdateController {
 public:
  UpdateController() = default;
  ~UpdateController() override;

  Handle ScheduleOnce(TimeSpan delay, Call call) override;
  Handle ScheduleOnce(Call call) override;
  // A schedule that starts immediately counts its first period from the end of the first call, all others
  // count from one start to the next. Without a period the call is made once.
  Handle Schedule(TimeSpan period, Call call, bool startImmediately) override;
  void Unschedule(Handle handle) override;
  void Reschedule(Handle handle, TimeSpan period) override;

 private:
  struct Update {
    Handle handle;
    Call call;
    TimeSpan periodAfterwards;
    Ref<BasePromise> outcome;  // none until the call has been made
  };

  void Enter(Handle handle, const Call& call, TimeSpan periodAfterwards = {});
  void Arm(Handle handle, TimeSpan delay, const Call& call, bool repeats);
  bool IsBusy() const;
  void GoOn();

  std::deque<Ref<Update>> queue_;
  Ref<Update> current_;
  std::map<Handle, Ref<IDeferredCall>> timers_;  // a call that has been made can be armed anew
};

}  // namespace Veltro
