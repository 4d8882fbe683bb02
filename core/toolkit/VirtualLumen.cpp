/*
 * Brings work onto the main thread and starts, delays and aborts routines there. Work from another
 * thread waits in a queue, from which EachFrame takes one action before it raises OnUpdate; work
 * from the main thread runs at once and so overtakes the queue. RunCoroutine starts its routine by
 * the same path but returns the handle right away, so a handle may be disposed of before its
 * routine has started.
 */
#include "core/toolkit/VirtualLumen.h"

#include <atomic>

#include "base/Classes.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"

namespace Veltro::VirtualLumen {

DESCRIBE(Lumen, (::Lumen::Component), ())

namespace {

constexpr const char* ObjectName = "Kelvane.Oxbel.VirtualLumen.Lumen";

using Oxbel::Types::Async::IAbortHandle;

// A routine that is stopped before it has started still makes its first step.
class LumenCoroutine final : public IAbortHandle {
 public:
  // Dispose and SetStarted may overlap on two threads. Each sets its own flag before it reads the
  // other's, so at least one of them sees both and stops the routine.
  void Dispose() override {
    aborted_ = true;
    if (started_) routine_.Stop();
  }
  void SetStarted(::Lumen::Routine routine) {
    routine_ = std::move(routine);
    // Set after routine_ is stored, so that a Dispose that sees the flag finds the routine in
    // place.
    started_ = true;
    if (aborted_) routine_.Stop();
  }

 private:
  std::atomic<bool> aborted_ = false;
  std::atomic<bool> started_ = false;
  ::Lumen::Routine routine_;
};

::Lumen::Routine DelayedExecution(std::function<void()> callback, std::optional<TimeSpan> delay) {
  // Without a delay the callback runs in the routine's first step; a delay of zero still yields
  // first.
  if (delay) co_yield ::Lumen::Seconds{delay->TotalSeconds()};
  callback();
}

}  // namespace

Ref<Lumen> Lumen::Instance() {
  auto object = ::Lumen::World::FindRoot(ObjectName);
  if (!object) object = ::Lumen::Object::Make(ObjectName);
  auto adapter = object->Get<Lumen>();
  if (!adapter) adapter = object->Add<Lumen>();
  return adapter->Shared<Lumen>();
}

void Lumen::WhenCreated() {
  Owner().Persist();
  OnAwake.Raise();
}

void Lumen::RunOnMainThread(std::function<void()> action) {
  if (::Lumen::World::OnMainThread()) return action();
  mainThreadTasks_.Add(std::move(action));
}

Ref<IAbortHandle> Lumen::RunCoroutine(::Lumen::Routine routine) {
  const auto handle = MakeRef<LumenCoroutine>();
  // The action shares the handle, which therefore lives on if the caller drops it before the
  // routine starts.
  RunOnMainThread([this, handle, routine] { handle->SetStarted(StartRoutine(routine)); });
  return handle;
}

void Lumen::EachFrame() {
  if (const auto task = mainThreadTasks_.Take()) task();
  OnUpdate.Raise(static_cast<float>(::Lumen::FrameTime::Delta()));
}

Ref<CoroutineScheduler> CoroutineScheduler::Instance() {
  return MakeRef<CoroutineScheduler>(Lumen::Instance());
}

Ref<IAbortHandle> CoroutineScheduler::Execute(std::function<void()> callback, std::optional<TimeSpan> delay) {
  return lumenAsyncRunner_->RunCoroutine(DelayedExecution(std::move(callback), delay));
}

}  // namespace Veltro::VirtualLumen
