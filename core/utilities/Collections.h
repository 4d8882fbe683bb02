#pragma once

#include <algorithm>
#include <span>
#include <vector>

#include "base/Exception.h"

namespace Veltro {

// Something of which the items are taken out as they are used.
template <class T>
class IConsumableCollection {
 public:
  virtual ~IConsumableCollection() = default;
  virtual std::vector<T> Items() const = 0;
  virtual bool TryAdd(const T& item) = 0;  // whether it was taken in
  virtual void AddAll(const std::vector<T>& items) = 0;
};

struct ExceptionEventArg {
  Failure Exception;
};

namespace CollectionUtils {

// Whether two ranges of the same length are equal, item by item. A range past the end of its array throws.
template <class T>
bool ContainsSubarrays(std::span<const T> first, std::size_t firstOffset, std::span<const T> second,
                       std::size_t secondOffset, std::size_t count) {
  const auto fits = [count](std::span<const T> array, std::size_t offset) {
    return offset <= array.size() && count <= array.size() - offset;
  };
  if (!fits(first, firstOffset) || !fits(second, secondOffset)) throw Exception("Overflow");
  return std::ranges::equal(first.subspan(firstOffset, count), second.subspan(secondOffset, count));
}

}  // namespace CollectionUtils
}  // namespace Veltro
