/*
 * Keeps pairs of priority and value as a binary heap in a plain vector, with the next one to hand
 * out in front. Enqueue and Dequeue repair the heap from its end, while Remove rebuilds it whole.
 * They all share one comparison, and without it the heap order would be lost.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "base/Exception.h"

namespace Veltro {

// Hands out the smallest priority first; equal ones come in no particular order.
template <class TPriority, class TValue, class Less = std::less<TPriority>>
class PriorityQueue {
 public:
  using Entry = std::pair<TPriority, TValue>;

  explicit PriorityQueue(Less less = {}) : later_{std::move(less)} {}
  PriorityQueue Clone() const { return *this; }

  bool IsEmpty() const { return heap_.empty(); }
  bool Contains(const TValue& value) const { return std::ranges::count(heap_, value, &Entry::second) > 0; }

  void Enqueue(TPriority priority, TValue value) {
    heap_.emplace_back(std::move(priority), std::move(value));
    std::ranges::push_heap(heap_, later_);
  }

  // These throw when the queue is empty.
  const Entry& Peek() const {
    if (IsEmpty()) throw InvalidOperationException("Priority Queue is empty");
    return heap_.front();
  }
  const TValue& PeekValue() const { return Peek().second; }
  Entry Dequeue() {
    // A copy, because Peek refers to the front of the heap, which the next two lines move to the
    // back and destroy.
    Entry first = Peek();
    std::ranges::pop_heap(heap_, later_);
    heap_.pop_back();
    return first;
  }
  TValue DequeueValue() { return Dequeue().second; }

  // All entries with that value.
  void Remove(const TValue& value) {
    std::erase_if(heap_, [&](const Entry& entry) { return entry.second == value; });
    std::ranges::make_heap(heap_, later_);
  }

 private:
  // The standard heap puts the greatest entry in front, so the arguments are swapped to get the
  // least. For priorities 5 and 1 it asks less(1, 5), which is true: 5 comes later and 1 is in
  // front.
  struct Later {
    bool operator()(const Entry& a, const Entry& b) const { return less(b.first, a.first); }
    Less less;
  };

  std::vector<Entry> heap_;
  Later later_;
};

}  // namespace Veltro
