#include "app/competitions/Timetable.h"

#include "core/utilities/Time.h"

namespace Veltro {

Timetable::Timetable(Ref<ITime> time, Ref<IDeferredCallFactory> calls, std::function<void()> momentHasCome)
    : time_(std::move(time)), calls_(std::move(calls)), momentHasCome_(std::move(momentHasCome)) {}

void Timetable::Set(std::vector<DateTime> moments) {
  Clear();
  moments_ = std::move(moments);
  AwaitNext();
}

void Timetable::Clear() { StopTimer(call_); }

void Timetable::AwaitNext() {
  const DateTime now = time_->Now();
  std::erase_if(moments_, [now](DateTime moment) { return moment <= now; });
  if (moments_.empty()) return;
  const DateTime next = *std::ranges::min_element(moments_);
  // The callback may end this object, so a copy is called.
  const auto due = [this, next, tell = momentHasCome_] {
    // The server's time may have been set back since: then the rest is waited for.
    const bool hasCome = next <= time_->Now();
    AwaitNext();
    if (hasCome) tell();
  };
  call_ = calls_->Execute(next - now, Listener<>(this, due));
}

}  // namespace Veltro
