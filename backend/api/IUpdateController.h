#pragma once

#include <functional>

#include "base/DateTime.h"
#include "core/promises/Promise.h"

namespace Veltro {

// Makes the calls that refresh data in the background: one at a time, in the order in which they are due.
class IUpdateController {
 public:
  using Handle = std::uint32_t;
  using Call = std::function<Ref<BasePromise>()>;

  virtual ~IUpdateController() = default;

  virtual Handle ScheduleOnce(TimeSpan delay, Call call) = 0;
  virtual Handle ScheduleOnce(Call call) = 0;
  virtual Handle Schedule(TimeSpan period, Call call, bool startImmediately) = 0;
  // Nobody hears of its outcome any more, also when it is under way.
  virtual void Unschedule(Handle handle) = 0;
  virtual void Reschedule(Handle handle, TimeSpan period) = 0;  // for the next time only
};

}  // namespace Veltro
