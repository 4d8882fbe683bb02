#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "base/DateTime.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Object.h"

namespace Lumen {

// What World, Object and Component share behind their public parts: who gets frames, which routines run, what
// is freed at the end of the frame.
class Frames {
 public:
  static Frames& Current();
  ~Frames();

  // An outermost call into a component: an exception ends it alone. Nobody knows what is missing then, so the
  // app shows a popup whose OK starts it anew.
  template <class Call>
  static void Guard(const Veltro::Tracked* context, Call&& call) {
    try {
      call();
    } catch (...) {
      EngineLog::Fault(Veltro::CurrentFailure(), context);
    }
  }

  // The same where everybody can go on without what the call would have done: an exception is a warning.
  template <class Call>
  static void Attempt(const Veltro::Tracked* context, Call&& call) {
    try {
      call();
    } catch (...) {
      EngineLog::Warning(Veltro::FullText(Veltro::CurrentFailure()), context);
    }
  }

  // From now on the component gets frames, as long as it runs.
  void List(Component& component);
  void Start(Component& component, const Routine& routine);
  void StopRoutines(const Component& component);
  void KeepToEndOfFrame(std::shared_ptr<void> destroyed) { destroyed_.push_back(std::move(destroyed)); }

  void StartListed();
  void EachFixedStep();
  void EachFrame();
  void AfterUpdates();
  void DrawDebugGuis(void (*begins)(const Component*));
  void ResumeRoutines() { Resume(false); }
  void FinishFrame();
  void Release();

  // Grows with each change of the tree, of which components run in it, or of what its groups allow.
  std::uint64_t TreeChanges = 0;

  std::vector<std::shared_ptr<Object>> Roots;

 private:
  // A routine that runs, with those nested in it.
  struct Running {
    // The outermost has ended, and with it whoever it waited for.
    bool Over() const { return steps.empty() || steps.front().Ended(); }
    void End() {
      for (Routine& routine : std::exchange(steps, {})) routine.Stop();
    }

    const Component* owner;
    std::vector<Routine> steps;  // the innermost last
    std::int64_t notBefore = 0;  // frame
    Veltro::TimeSpan due{};      // game time
  };

  // What the call throws ends the routine, with those nested in it.
  template <class Call>
  static void Guard(Running& running, const Call& call);
  template <auto Call>
  void Tell(const std::vector<Component*>& list);
  void TidyLists();
  bool Due(const Running& running, bool atEndOfFrame) const;
  void Advance(Running& running);
  void Resume(bool atEndOfFrame);

  std::vector<Component*> starting_;
  std::vector<Component*> fixedSteps_;
  std::vector<Component*> updates_;
  std::vector<Component*> lateUpdates_;
  std::vector<Component*> debugGuis_;
  std::vector<std::shared_ptr<Running>> routines_;
  std::vector<std::shared_ptr<void>> destroyed_;
  bool ending_ = false;  // the frame's drawing is done
};

}  // namespace Lumen
