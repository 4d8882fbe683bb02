#pragma once

#include <vector>

#include "lumen/scene/BoundEvent.h"
#include "lumen/ui/Selectable.h"

namespace Lumen {

class ToggleGroup;

// A control that is on or off.
class Toggle : public Selectable, public IPointerClickHandler {
 public:
  ExplicitHandle<Lumen::Graphic> Graphic;  // drawn only while it is on

  // Raised on real changes alone, also when code sets it.
  BoundEvent<bool> Changed;

  bool On() const { return on_; }
  // In a group it goes off only because another one goes on.
  void SetOn(bool on);

  const ExplicitHandle<ToggleGroup>& Group() const { return group_; }
  void SetGroup(const ExplicitHandle<ToggleGroup>& group);

  void WhenClicked(const PointerEvent& event) override;

 protected:
  void WhenEnabled() override;

 private:
  friend class ToggleGroup;

  void Switch(bool on);

  bool on_ = false;
  ExplicitHandle<ToggleGroup> group_;
};

// Of its toggles exactly one is on. When another is switched on, the one before tells first.
class ToggleGroup : public Component {
 public:
  Handle<Toggle> Selected() const;

 protected:
  void WhenStarted() override;

 private:
  friend class Toggle;

  void SwitchOffOthers(const Toggle& chosen);

  std::vector<Handle<Toggle>> toggles_;
};

}  // namespace Lumen
