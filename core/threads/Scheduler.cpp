/*
 * Brings work from any thread onto the main thread. Submissions made there while the scheduler is
 * idle run inside the call; all others go into one of two locked queues, which EachFrame empties
 * in passes. Routines run through Drive, which marks each step as work and reports the end to the
 * batch, if there is one. WhenCreated records the main thread and makes the scheduler known to
 * deferred calls.
 */
#include "core/threads/Scheduler.h"

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/VeltroSingleton.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"

namespace Veltro {

DESCRIBE(SchedulerSingleton, (Lumen::Component), ())

namespace {

constexpr int MaxSwitchingDepth = 10;

// Main thread only: the scheduler runs one of its actions or a step of one of its routines. What is submitted
// meanwhile waits in the queue instead of nesting.
bool working = false;

// The destructor clears the flag after an exception too; otherwise every later submission on the
// main thread would be queued.
struct Working {
  Working() { working = true; }
  ~Working() { working = false; }
};

std::atomic<std::shared_ptr<SchedulerSingleton>> instance;

const ProcessState freshScheduler([] {
  instance.store(nullptr);
  Scheduler::VerboseLog = true;
  working = false;
});

void RunAction(const std::function<void()>& action) {
  const Working scope;
  action();
}

// Drives the target by hand and waits for exactly what it waits for.
Lumen::Routine Drive(Lumen::Routine target, Ref<CoroutineBatch> batch) {
  for (;;) {
    bool goesOn = false;
    try {
      // Covers the step alone and ends before the yield, so the scheduler isn't marked as working
      // while the routine waits.
      const Working scope;
      goesOn = target.Advance();
    } catch (const std::exception& exception) {
      Log::Warn("Routine", "SCHEDULER EXCEPTION: {0}",
                Scheduler::VerboseLog ? FullText(exception) : std::string(exception.what()));
      // Leaves without Release, so the batch keeps counting this routine.
      throw;
    }
    if (!goesOn) break;
    co_yield target.Yielded();
  }
  if (batch) batch->Release();
}

}  // namespace

Ref<IScheduler> Scheduler::Instance() {
  auto scheduler = instance.load();
  // The pointer can outlast the component's life in the scene, so an ended one is replaced.
  if (!scheduler || scheduler->Life().Ended()) {
    scheduler = VeltroSingleton::GetMonoBehaviourSingletonObject<SchedulerSingleton>(false)
                    ->Shared<SchedulerSingleton>();
    instance = scheduler;
  }
  return scheduler;
}

void SchedulerSingleton::WhenCreated() {
  lumenThread_ = std::this_thread::get_id();
  BaseDeferredCall::Initialise(Shared<SchedulerSingleton>());
}

// What still waits can hold the scheduler itself.
void SchedulerSingleton::WhenDestroyed() {
  // Declared before the lock and so destroyed after it is released: destroying an entry may run
  // code that needs these mutexes.
  std::deque<CoroutineAction> routines;
  std::deque<std::function<void()>> actions;
  const std::scoped_lock lock(coQueueMutex_, actionsQueueMutex_);
  routines.swap(coQueue_);
  actions.swap(actionsQueue_);
}

bool SchedulerSingleton::IsMainThread() const { return lumenThread_.load() == std::this_thread::get_id(); }

void SchedulerSingleton::SubmitAction(std::function<void()> action) {
  if (!action) return;
  // Run directly, an exception from the action reaches the submitter.
  if (IsMainThread() && !working) return RunAction(action);
  const std::scoped_lock lock(actionsQueueMutex_);
  actionsQueue_.push_back(std::move(action));
}

void SchedulerSingleton::SubmitCoroutine(Lumen::Routine routine, Ref<CoroutineBatch> batch) {
  // Counted before the start, because a routine may end, and release the batch, inside
  // StartRoutine.
  if (batch) batch->Add();
  if (IsMainThread() && !working) return void(StartRoutine(Drive(std::move(routine), std::move(batch))));
  const std::scoped_lock lock(coQueueMutex_);
  coQueue_.push_back({std::move(routine), std::move(batch)});
}

Ref<Promise<>> SchedulerSingleton::SubmitCoroutines(const std::vector<Lumen::Routine>& routines) {
  const auto batch = MakeRef<CoroutineBatch>();
  // Holds one count of its own. With one routine that ends at once and one that waits a frame, the
  // count goes 1, 2, 1, 2, then 1 at End and 0 a frame later. An empty list goes from 1 to 0 at
  // End.
  batch->Begin();
  for (const Lumen::Routine& routine : routines) SubmitCoroutine(routine, batch);
  batch->End();
  return batch;
}

void SchedulerSingleton::EachFrame() {
  for (int passes = 0; passes < MaxSwitchingDepth; ++passes) {
    // A pass that started routines skips the actions, so routines submitted by actions come before
    // the actions still to be queued. An exception from an action ends the frame's passes, and
    // what is left waits for the next frame.
    if (!RunCoroutines() && !RunActions()) return;
  }
}

void SchedulerSingleton::EachFixedStep() { OnGameClock(Lumen::FrameTime::FixedStep); }

namespace {

// Takes the first entry out under the lock, so that nothing runs under it.
template <class Entry>
std::optional<Entry> Take(std::mutex& mutex, std::deque<Entry>& queue) {
  const std::scoped_lock lock(mutex);
  if (queue.empty()) return std::nullopt;
  std::optional<Entry> first = std::move(queue.front());
  queue.pop_front();
  return first;
}

}  // namespace

bool SchedulerSingleton::RunCoroutines() {
  bool ran = false;
  // Entries added meanwhile are taken in the same pass; the limit on passes counts only the
  // switches between the queues.
  while (auto next = Take(coQueueMutex_, coQueue_)) {
    StartRoutine(Drive(std::move(next->Co), std::move(next->Batch)));
    ran = true;
  }
  return ran;
}

bool SchedulerSingleton::RunActions() {
  bool ran = false;
  while (const auto next = Take(actionsQueueMutex_, actionsQueue_)) {
    RunAction(*next);
    ran = true;
  }
  return ran;
}

void CoroutineBatch::Add() {
  if (State() != PromiseState::Pending) throw InvalidOperationException("Already resolved");
  ++counter_;
}

void CoroutineBatch::Release() {
  if (--counter_ != 0 || isTransacted_) return;
  // Without delay this dispatches at once on the main thread; from another thread it is queued
  // there.
  SystemDeferredCall::Make(
      {}, [self = static_pointer_cast<CoroutineBatch>(Ref<BasePromise>(shared_from_this()))] {
        // The count may have risen again while the call was waiting.
        if (self->counter_ == 0) self->Dispatch();
      });
}

void CoroutineBatch::Begin() {
  if (isTransacted_) throw InvalidOperationException("Double call");
  Add();
  isTransacted_ = true;
}

void CoroutineBatch::End() {
  if (!isTransacted_) throw InvalidOperationException("Not in transaction");
  // Cleared first, or Release would return without dispatching.
  isTransacted_ = false;
  Release();
}

}  // namespace Veltro
