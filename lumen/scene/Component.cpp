/*
 * Takes a component through its life: created once, enabled and disabled as its object and its own
 * switch change, and destroyed at the end. Refresh compares the state that should be with the
 * recorded one and makes the callbacks for the difference, so repeating it without a change does
 * nothing.
 */
#include "lumen/scene/Component.h"

#include "base/Classes.h"
#include "lumen/scene/Frames.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(Component, (), (Enabled, SetEnabled))

void Component::SetEnabled(bool enabled) {
  enabled_ = enabled;
  if (owner_) Refresh();
}

void Component::Refresh() {
  const auto active = [this] { return owner_->activeInHierarchy_ && !ended_; };
  if (active() && !created_) {
    created_ = true;
    Frames::Guard(this, [this] { WhenCreated(); });
  }
  // Asked anew, since WhenCreated may have disabled or ended the component.
  const bool running = active() && enabled_;
  if (running == running_) return;
  // Recorded before the callbacks, so that a Refresh from within one of them doesn't repeat the
  // switch.
  running_ = running;
  ++Frames::Current().TreeChanges;
  owner_->Rectangle().ComponentSwitched(*this);
  if (running) {
    Frames::Current().List(*this);
    Frames::Guard(this, [this] { WhenEnabled(); });
  } else {
    listsAreStale_ = true;
    Frames::Guard(this, [this] { WhenDisabled(); });
  }
}

void Component::End() {
  if (ended_) return;
  ended_ = true;
  // With ended_ set this can only switch off, so a running component gets WhenDisabled before
  // WhenDestroyed.
  Refresh();
  if (created_) Frames::Guard(this, [this] { WhenDestroyed(); });
  StopRoutines();
  EndLife();
}

void Component::Destroy() {
  if (ended_) return;
  End();
  std::erase_if(owner_->components_, [this](const std::shared_ptr<Component>& one) {
    if (one.get() != this) return false;
    // Keeps the memory until the frame is over, as the caller may be the component's own code.
    Frames::Current().KeepToEndOfFrame(one);
    return true;
  });
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (!ended_ && owner_ && owner_->activeInHierarchy_) {
    Frames::Current().Start(*this, routine);
  } else {
    EngineLog::Warning("A routine can't start on an inactive object", this);
    routine.Stop();
  }
  return routine;
}

void Component::StopRoutine(const RoutineHandle& routine) { RoutineHandle(routine).Stop(); }

void Component::StopRoutines() { Frames::Current().StopRoutines(*this); }

}  // namespace Lumen
