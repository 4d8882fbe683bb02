#pragma once

#include <functional>
#include <vector>

#include "base/Tracked.h"
#include "core/threads/IDeferredCall.h"

namespace Veltro {

class ITime;

// Tells on the main thread when moments have come, by the server's time.
class Timetable final : public Tracked {
 public:
  Timetable(Ref<ITime> time, Ref<IDeferredCallFactory> calls, std::function<void()> momentHasCome);
  ~Timetable() override { Clear(); }

  void Set(std::vector<DateTime> moments);  // in place of the earlier ones; none is told of if it has passed
  void Clear();

 private:
  void AwaitNext();

  const Ref<ITime> time_;
  const Ref<IDeferredCallFactory> calls_;
  const std::function<void()> momentHasCome_;
  std::vector<DateTime> moments_;
  Ref<IDeferredCall> call_;
};

}  // namespace Veltro
