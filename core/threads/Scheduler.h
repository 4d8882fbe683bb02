#pragma once

#include <atomic>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "core/promises/Promise.h"
#include "core/threads/IScheduler.h"
#include "lumen/scene/Component.h"

namespace Veltro {

class CoroutineBatch;

// Runs what any thread submits: at most ten passes a frame, each of which starts all waiting routines or,
// when there are none, runs all waiting actions.
class SchedulerSingleton : public Lumen::Component, public IScheduler {
 public:
  bool IsMainThread() const override;
  void SubmitCoroutine(Lumen::Routine routine) override { SubmitCoroutine(std::move(routine), nullptr); }
  void SubmitAction(std::function<void()> action) override;
  // Fulfilled once all of them have ended. A routine that throws never lets it be.
  Ref<Promise<>> SubmitCoroutines(const std::vector<Lumen::Routine>& routines);

  virtual void OnGameClock(float delta) { GameClock.Raise(delta); }

 protected:
  void WhenCreated() override;
  void WhenDestroyed() override;
  void EachFrame() override;
  void EachFixedStep() override;

 private:
  struct CoroutineAction {
    Lumen::Routine Co;
    Ref<CoroutineBatch> Batch;
  };

  void SubmitCoroutine(Lumen::Routine routine, Ref<CoroutineBatch> batch);
  bool RunCoroutines();
  bool RunActions();

  std::atomic<std::thread::id> lumenThread_;
  std::mutex coQueueMutex_;
  std::deque<CoroutineAction> coQueue_;
  std::mutex actionsQueueMutex_;
  std::deque<std::function<void()>> actionsQueue_;
};

class Scheduler {
 public:
  // Made on first use, which must be on the main thread. Then any thread may ask.
  static Ref<IScheduler> Instance();

  // Whether the exceptions of routines are logged in full, or their message only.
  static inline std::atomic<bool> VerboseLog = true;
};

// Counts unfinished routines and fulfils itself, on the main thread, when none is left.
class CoroutineBatch : public Promise<> {
 public:
  void Add();
  void Release();
  // Holds the batch open while routines are submitted.
  void Begin();
  void End();

 private:
  bool isTransacted_ = false;
  int counter_ = 0;
};

}  // namespace Veltro
