#pragma once

#include <deque>
#include <functional>
#include <mutex>

namespace Veltro {

// Hands actions from any thread to the one that runs them. The lock is held to add or take one, never while
// one runs.
class ActionQueue {
 public:
  void Add(std::function<void()> action);
  std::function<void()> Take();  // the oldest; none when there is nothing to do
  std::size_t Size() const;
  void Clear();

 private:
  mutable std::mutex mutex_;
  std::deque<std::function<void()>> waiting_;
};

}  // namespace Veltro
