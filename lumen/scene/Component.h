#pragma once

#include <cstdint>
#include <memory>

#include "base/Tracked.h"
#include "lumen/scene/Handle.h"
#include "lumen/scene/Routine.h"

namespace Lumen {

class Object;

// Behaviour on an object. The world calls the When…, Each… and After… methods; an exception ends that call
// alone and is logged.
class Component : public Veltro::Tracked, public std::enable_shared_from_this<Component> {
 public:
  // Where a scene or template makes many components, the lower ones come first.
  static constexpr int CreationOrder = 0;

  Object& Owner() const { return *owner_; }
  // Not in its constructor, and no longer once it is destroyed.
  bool HasOwner() const { return owner_ && !Life().Ended(); }

  // A disabled component has no frames, isn't drawn and isn't hit; its routines go on.
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  // Enabled, and on an object that is active in the hierarchy.
  bool Running() const { return running_; }

  // Takes it off its object. Its code that runs right now still gets to its end.
  void Destroy();

  // For other threads, which must not lose the memory under their hands.
  template <std::derived_from<Component> T>
  std::shared_ptr<T> Shared() {
    return std::static_pointer_cast<T>(shared_from_this());
  }

  // Runs the first step at once.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(const RoutineHandle& routine);
  void StopRoutines();

 protected:
  friend class Object;
  friend class World;
  friend class Frames;

  virtual void WhenCreated() {}
  virtual void WhenEnabled() {}
  virtual void WhenStarted() {}  // once, before the first frame

  // Each frame, in this order. Who doesn't override one isn't asked again.
  virtual void EachFixedStep() { Decline(FixedSteps); }
  virtual void EachFrame() { Decline(Updates); }
  virtual void AfterUpdates() { Decline(LateUpdates); }

  virtual void WhenDisabled() {}
  virtual void WhenDestroyed() {}

  // Each frame, to draw developers' controls with DebugGui. An exception costs a warning.
  virtual void WhenDebugGui() { Decline(DebugGuis); }

  // A child of its object came, went or changed its place among the others.
  virtual void WhenChildrenChanged() {}

  // A camera on its object has drawn.
  virtual void WhenCameraRendered() {}

  virtual void WhenPaused(bool) {}
  virtual void WhenFocused(bool) {}
  virtual void WhenQuitting() {}

 private:
  enum : std::uint8_t { FixedSteps = 1, Updates = 2, LateUpdates = 4, DebugGuis = 8 };

  void Decline(std::uint8_t call) {
    wants_ &= ~call;
    listsAreStale_ = true;
  }

  // Brings created, enabled and running in line with the object, with the callbacks that go with it.
  void Refresh();
  void End();

  static inline bool listsAreStale_ = false;  // somebody in them no longer runs or wants the call

  Object* owner_ = nullptr;
  std::uint8_t wants_ = FixedSteps | Updates | LateUpdates | DebugGuis;
  bool enabled_ = true;
  bool created_ = false;
  bool running_ = false;
  bool started_ = false;
  bool ended_ = false;
  std::uint8_t listed_ = 0;  // in which lists of those that get frames
};

}  // namespace Lumen
