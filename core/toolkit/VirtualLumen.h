#pragma once

#include "core/threads/ActionQueue.h"
#include "core/toolkit/ILumenAsyncRunner.h"
#include "lumen/scene/Component.h"

namespace Veltro::VirtualLumen {

// The client toolkit's own way onto the main thread: one waiting action each frame, whoever waits behind it.
class Lumen : public ::Lumen::Component, public ILumenAsyncRunner, public ILumenLifecycle {
 public:
  // Made on first use, on the main thread; it survives scene changes.
  static Ref<Lumen> Instance();

  Ref<Oxbel::Types::Async::IAbortHandle> RunCoroutine(::Lumen::Routine routine) override;
  void RunOnMainThread(std::function<void()> action) override;  // at once if this is the main thread

 protected:
  void WhenCreated() override;
  void WhenStarted() override { OnStart.Raise(); }
  void EachFrame() override;
  void AfterUpdates() override { OnLateUpdate.Raise(); }
  void WhenQuitting() override { OnQuit.Raise(); }
  void WhenPaused(bool paused) override { OnPause.Raise(paused); }

 private:
  ActionQueue mainThreadTasks_;
};

class CoroutineScheduler final : public Oxbel::Types::Async::IScheduler {
 public:
  explicit CoroutineScheduler(Ref<ILumenAsyncRunner> runner) : lumenAsyncRunner_(std::move(runner)) {}
  static Ref<CoroutineScheduler> Instance();

  Ref<Oxbel::Types::Async::IAbortHandle> Execute(std::function<void()> callback,
                                                 std::optional<TimeSpan> delay = {}) override;

 private:
  const Ref<ILumenAsyncRunner> lumenAsyncRunner_;
};

}  // namespace Veltro::VirtualLumen
