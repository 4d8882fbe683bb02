#pragma once

#include <functional>
#include <optional>

#include "base/DateTime.h"
#include "base/Event.h"
#include "lumen/scene/Routine.h"

namespace Veltro {
namespace Oxbel::Types::Async {

// Stands for work that goes on. Disposing of it aborts the work.
class IAbortHandle {
 public:
  virtual ~IAbortHandle() = default;
  virtual void Dispose() = 0;
};

class IScheduler {
 public:
  virtual ~IScheduler() = default;
  virtual Ref<IAbortHandle> Execute(std::function<void()> callback, std::optional<TimeSpan> delay = {}) = 0;
};

}  // namespace Oxbel::Types::Async

// What the client toolkit needs of the engine. It may be called from any thread.
class ILumenAsyncRunner {
 public:
  virtual ~ILumenAsyncRunner() = default;
  virtual Ref<Oxbel::Types::Async::IAbortHandle> RunCoroutine(::Lumen::Routine routine) = 0;
  virtual void RunOnMainThread(std::function<void()> action) = 0;
};

namespace VirtualLumen {

class ILumenLifecycle {
 public:
  virtual ~ILumenLifecycle() = default;

  Event<float> OnUpdate;  // seconds since the frame before
  Event<> OnAwake;
  Event<> OnStart;
  Event<> OnLateUpdate;
  Event<> OnQuit;
  Event<bool> OnPause;
};

}  // namespace VirtualLumen
}  // namespace Veltro
