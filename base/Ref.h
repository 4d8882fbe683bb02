/*
 * Wraps std::shared_ptr so that using an empty one ends in ThrowNullReference. Ownership is shared
 * as usual, and a Ref converts wherever the plain pointers would. Equality and hash both go by
 * address, so Refs work as keys by identity, not by content.
 */
#pragma once

#include <concepts>
#include <cstddef>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Veltro {

[[noreturn]] void ThrowNullReference();

// A std::shared_ptr that throws a NullReferenceException where the plain one would crash.
template <class T>
class Ref {
 public:
  using element_type = T;

  constexpr Ref() noexcept = default;
  // Implicit, so that nullptr can stand wherever a Ref is expected.
  constexpr Ref(std::nullptr_t) noexcept {}

  template <class U>
    requires(std::convertible_to<U*, T*>)
  Ref(std::shared_ptr<U> pointer) : pointer_(std::move(pointer)) {}

  template <class U>
    requires(std::convertible_to<U*, T*>)
  Ref(const Ref<U>& other) : pointer_(other.Shared()) {}

  // Takes the pointer over without touching the count and leaves the other Ref empty.
  template <class U>
    requires(std::convertible_to<U*, T*>)
  Ref(Ref<U>&& other) : pointer_(std::move(other).Shared()) {}

  // Goes through operator*, which holds the one check for null.
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!pointer_) ThrowNullReference();
    return *pointer_;
  }

  // Unchecked: null when the Ref is empty.
  T* Get() const noexcept { return pointer_.get(); }
  const std::shared_ptr<T>& Shared() const& noexcept { return pointer_; }
  std::shared_ptr<T> Shared() && noexcept { return std::move(pointer_); }
  explicit operator bool() const noexcept { return static_cast<bool>(pointer_); }

  // Two lists with equal items in different places are unequal.
  template <class U>
  bool operator==(const Ref<U>& other) const noexcept {
    return Get() == other.Get();
  }
  bool operator==(std::nullptr_t) const noexcept { return !pointer_; }

 private:
  std::shared_ptr<T> pointer_;
};

// A list that nobody changes any more, and that can be absent.
template <class T>
using List = Ref<const std::vector<T>>;

template <class T, class... Arguments>
Ref<T> MakeRef(Arguments&&... arguments) {
  return std::make_shared<T>(std::forward<Arguments>(arguments)...);
}

template <class T>
List<T> MakeList(std::vector<T> items) {
  return std::make_shared<const std::vector<T>>(std::move(items));
}

// A list without items, whatever they would be: List<int> numbers = EmptyList();
struct EmptyList {
  // T follows from the list type asked for. Each conversion makes a new list, which is empty but
  // not null.
  template <class T>
  operator List<T>() const {
    return MakeList<T>({});
  }
};

// Null when the object is not a T, or when ref is null already.
template <class T, class U>
Ref<T> dynamic_pointer_cast(const Ref<U>& ref) {
  return std::dynamic_pointer_cast<T>(ref.Shared());
}

// Nothing is checked here, so the caller has to know that the object is a T.
template <class T, class U>
Ref<T> static_pointer_cast(const Ref<U>& ref) {
  return std::static_pointer_cast<T>(ref.Shared());
}

}  // namespace Veltro

template <class T>
struct std::hash<Veltro::Ref<T>> {
  std::size_t operator()(const Veltro::Ref<T>& ref) const noexcept { return std::hash<T*>()(ref.Get()); }
};
