/*
 * Keeps the lists of components that get calls in each frame, runs the routines that pause between
 * frames, and frees destroyed objects at the end. A component enters through List, waits in
 * starting_ for StartListed, and then stands in one list for each kind of call it wants. Start
 * runs a routine up to its first wait, and Resume takes it up once that is over. The lists hold
 * raw pointers, so Release drops dead entries before it frees anything.
 */
#include "lumen/scene/Frames.h"

#include <algorithm>

#include "base/ProcessState.h"
#include "lumen/scene/FrameTime.h"

namespace Lumen {
namespace {

std::vector<const Component*> failedGuis;  // in the last frame

const Veltro::ProcessState freshGuis([] { failedGuis.clear(); });

}  // namespace

Frames& Frames::Current() {
  static Frames frames;
  return frames;
}

// Trees end before they are freed: what one holds may be the last that keeps another.
Frames::~Frames() {
  for (const auto& root : std::vector(Roots)) root->Destroy();
  Release();
}

void Frames::List(Component& component) {
  if (!component.started_) return starting_.push_back(&component);
  // Only calls that are wanted but not yet listed are added: with Updates and LateUpdates wanted
  // and Updates listed, just LateUpdates is, so nobody is called twice a frame.
  const std::uint8_t missing = component.wants_ & ~component.listed_;
  if (missing & Component::FixedSteps) fixedSteps_.push_back(&component);
  if (missing & Component::Updates) updates_.push_back(&component);
  if (missing & Component::LateUpdates) lateUpdates_.push_back(&component);
  if (missing & Component::DebugGuis) debugGuis_.push_back(&component);
  component.listed_ |= missing;
}

void Frames::StartListed() {
  for (std::size_t i = 0; i < starting_.size(); ++i) {  // starting one may add others
    Component& component = *starting_[i];
    if (!component.running_ || component.started_) continue;
    // Set before the call, so that a List from within WhenStarted reaches the call lists and not
    // starting_ again. A component whose start fails counts as started too.
    component.started_ = true;
    Guard(&component, [&] { component.WhenStarted(); });
    List(component);
  }
  starting_.clear();
}

// Calls everybody on the list that still runs. Who joins meanwhile is called from the next frame on.
template <auto Call>
void Frames::Tell(const std::vector<Component*>& list) {
  const std::size_t count = list.size();
  for (std::size_t i = 0; i < count;) {
    // The try stands outside the inner loop, and the catch steps past the one that failed: if
    // index 2 of 5 throws, i becomes 3 and the calls go on with 3 and 4.
    try {
      for (; i < count; ++i) {
        if (list[i]->running_) (list[i]->*Call)();
      }
    } catch (...) {
      EngineLog::Fault(Veltro::CurrentFailure(), list[i++]);
    }
  }
}

void Frames::EachFixedStep() { Tell<&Component::EachFixedStep>(fixedSteps_); }
void Frames::EachFrame() { Tell<&Component::EachFrame>(updates_); }
void Frames::AfterUpdates() { Tell<&Component::AfterUpdates>(lateUpdates_); }

// Tells before each component that its turn has come. Whoever fails frame after frame costs one warning.
void Frames::DrawDebugGuis(void (*begins)(const Component*)) {
  // Compares with the last drawing only: failures in frames 1, 2 and 4 give warnings in 1 and 4.
  const auto failedBefore = std::exchange(failedGuis, {});
  const std::size_t count = debugGuis_.size();
  for (std::size_t i = 0; i < count; ++i) {
    Component& component = *debugGuis_[i];
    if (!component.running_) continue;
    begins(&component);
    try {
      component.WhenDebugGui();
    } catch (...) {
      failedGuis.push_back(&component);
      if (std::ranges::find(failedBefore, &component) == failedBefore.end())
        EngineLog::Warning(Veltro::FullText(Veltro::CurrentFailure()), &component);
    }
  }
}

void Frames::TidyLists() {
  if (!std::exchange(Component::listsAreStale_, false)) return;
  const auto tidy = [](std::vector<Component*>& list, std::uint8_t call) {
    std::erase_if(list, [call](Component* component) {
      const bool leaves = !component->running_ || !(component->wants_ & call);
      // The bit must go with the entry, or List would take the component for listed and not add it
      // again.
      if (leaves) component->listed_ &= ~call;
      return leaves;
    });
  };
  tidy(fixedSteps_, Component::FixedSteps);
  tidy(updates_, Component::Updates);
  tidy(lateUpdates_, Component::LateUpdates);
  tidy(debugGuis_, Component::DebugGuis);
}

template <class Call>
void Frames::Guard(Running& running, const Call& call) {
  bool returned = false;
  Guard(running.owner, [&] {
    call();
    returned = true;
  });
  if (!returned) running.End();
}

void Frames::Start(Component& component, const Routine& routine) {
  const auto running = std::make_shared<Running>(Running{&component, {routine}});
  routines_.push_back(running);
  Guard(*running, [&] { Advance(*running); });
}

void Frames::StopRoutines(const Component& component) {
  const std::size_t count = routines_.size();  // what they held may start others as it goes
  for (std::size_t i = 0; i < count; ++i) {
    // The entry stays in the list, emptied, until Resume erases it, so the indices hold while this
    // loop runs.
    if (routines_[i]->owner == &component) std::shared_ptr(routines_[i])->End();
  }
}

bool Frames::Due(const Running& running, bool atEndOfFrame) const {
  if (running.notBefore > FrameTime::Count()) return false;
  const auto& wait = running.steps.back().Yielded().For();
  if (atEndOfFrame != std::holds_alternative<EndOfFrame>(wait)) return false;
  if (std::holds_alternative<Seconds>(wait)) return running.due <= FrameTime::Elapsed();
  if (const auto* other = std::get_if<Routine>(&wait)) return other->Ended();
  if (const auto* waitable = std::get_if<Veltro::Ref<Waitable>>(&wait)) return (*waitable)->Done();
  return true;
}

void Frames::Advance(Running& running) {
  auto& steps = running.steps;
  while (!steps.empty()) {
    Routine innermost = steps.back();
    const bool goesOn = innermost.Advance();
    if (running.Over()) return running.End();
    if (!goesOn) {
      steps.pop_back();
      continue;
    }
    const auto& wait = innermost.Yielded().For();
    // A nested routine that has ended lets this one go on at once; a fresh one is run here as a
    // further step; one that was started elsewhere is only waited for, by Due.
    if (const auto* nested = std::get_if<Routine>(&wait)) {
      if (nested->Ended()) continue;
      if (!nested->Started()) {
        steps.push_back(*nested);
        continue;
      }
    }
    if (const auto* seconds = std::get_if<Seconds>(&wait)) {
      running.due = FrameTime::Elapsed() + Veltro::TimeSpan::FromSeconds(seconds->Length);
    }
    // At frame 10, a wait for the end of the frame gives 10 and can be over in this same frame. If
    // it begins during FinishFrame it gives 11, like other waits, or further passes of Resume
    // could run the routine again.
    running.notBefore = FrameTime::Count() + (std::holds_alternative<EndOfFrame>(wait) && !ending_ ? 0 : 1);
    return;
  }
}

void Frames::Resume(bool atEndOfFrame) {
  bool ended = true;
  while (ended) {  // another one may have waited for it
    ended = false;
    for (std::size_t i = 0; i < routines_.size(); ++i) {
      const auto running = routines_[i];
      if (running->Over()) continue;
      Guard(*running, [&] {
        if (Due(*running, atEndOfFrame)) Advance(*running);
      });
      ended |= running->steps.empty();
    }
  }
  std::vector<std::shared_ptr<Running>> over;
  std::erase_if(routines_, [&over](const auto& running) {
    if (running->Over()) over.push_back(running);
    return running->Over();
  });
  for (const auto& running : over) running->End();  // what they held may start and stop others as it goes
}

void Frames::FinishFrame() {
  ending_ = true;
  Resume(true);
  ending_ = false;
}

void Frames::Release() {
  do {
    TidyLists();
    if (destroyed_.empty()) return;
    const auto ended = [](const Component* component) { return component->ended_; };
    std::erase_if(starting_, ended);
    std::erase_if(routines_, [&](const auto& running) { return ended(running->owner); });
    // The exchange empties destroyed_ before the old content is freed, so what destructors add is
    // kept for the next round. The raw pointers into that content must be gone by now.
    std::exchange(destroyed_, {});  // destructors may destroy more
  } while (!destroyed_.empty());
}

}  // namespace Lumen
