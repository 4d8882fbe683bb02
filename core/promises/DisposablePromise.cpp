#include "core/promises/DisposablePromise.h"

#include <algorithm>
#include <deque>

#include "base/ProcessState.h"

namespace Veltro {
namespace {

std::mutex mutex;
std::deque<Ref<IDisposablePromise>> pending;

const ProcessState freshDisposablePromise(&DisposablePromiseWrapper::DisposeAll,
                                          ProcessState::Order::Objects);

}  // namespace

void DisposablePromiseWrapper::Register(Ref<IDisposablePromise> promise) {
  const std::scoped_lock lock(mutex);
  pending.push_back(std::move(promise));
}

void DisposablePromiseWrapper::Dispose(const IDisposablePromise& promise) {
  Ref<IDisposablePromise> released;  // after the lock, since that may end the promise and whatever it holds
  const std::scoped_lock lock(mutex);
  const auto found =
      std::find_if(pending.begin(), pending.end(), [&](const auto& one) { return one.Get() == &promise; });
  if (found == pending.end()) return;
  released = std::move(*found);
  pending.erase(found);
}

void DisposablePromiseWrapper::DisposeAll() {
  for (;;) {
    Ref<IDisposablePromise> first;
    {
      const std::scoped_lock lock(mutex);
      if (pending.empty()) return;
      first = std::move(pending.front());
      pending.pop_front();
    }
    first->Dispose();
  }
}

}  // namespace Veltro
