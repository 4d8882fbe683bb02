/*
 * Keeps a toggle's state, its graphic and its group in step. SetOn decides whether a change is
 * allowed, and Switch carries it out: state, graphic, the others in the group, then the event. The
 * group calls Switch directly, because SetOn refuses to turn a grouped toggle off.
 */
#include "lumen/ui/Toggle.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/scene/Frames.h"
#include "lumen/ui/Graphic.h"

namespace Lumen {

DESCRIBE(Toggle, (Selectable), (Graphic, Changed, Group, SetGroup, On, SetOn))
DESCRIBE(ToggleGroup, (Component), ())

void Toggle::SetOn(bool on) {
  if (on != on_ && (on || !group_)) Switch(on);
}

void Toggle::Switch(bool on) {
  on_ = on;
  if (Graphic) Graphic->SetEnabled(on);
  if (on && group_) group_->SwitchOffOthers(*this);
  // Whoever heard of the others may have decided differently.
  if (Woken() && on_ == on) Changed.Raise(on);
}

void Toggle::SetGroup(const ExplicitHandle<ToggleGroup>& group) {
  if (group_ == group) return;
  // Leaves the old group before joining the new one, so that only one of them lists it.
  if (group_) std::erase(group_->toggles_, this);
  group_ = group;
  if (!group_) return;
  group_->toggles_.emplace_back(this);
  // A toggle that joins while on wins over the one that was on there.
  if (on_) group_->SwitchOffOthers(*this);
}

void Toggle::WhenClicked(const PointerEvent&) {
  // In a group, a click on the toggle that is on changes nothing.
  if (TakesInput()) SetOn(!on_);
}

void Toggle::WhenEnabled() {
  Selectable::WhenEnabled();
  if (Graphic) Graphic->SetEnabled(on_);
}

Handle<Toggle> ToggleGroup::Selected() const {
  const auto on = std::ranges::find_if(toggles_, [](const auto& toggle) { return toggle && toggle->On(); });
  return on == toggles_.end() ? nullptr : *on;
}

// Templates may leave all of them off.
void ToggleGroup::WhenStarted() {
  std::erase(toggles_, nullptr);
  if (!toggles_.empty() && !Selected()) toggles_.front()->SetOn(true);
}

void ToggleGroup::SwitchOffOthers(const Toggle& chosen) {
  std::erase(toggles_, nullptr);
  // Goes through a copy, since listeners may change the group meanwhile; the checks below run
  // again for each toggle for the same reason.
  for (const auto& toggle : std::vector(toggles_)) {
    if (!toggle || toggle == &chosen || !toggle->On()) continue;
    Frames::Guard(nullptr, [&toggle] { toggle->Switch(false); });
  }
}

}  // namespace Lumen
