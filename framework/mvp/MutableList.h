#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "framework/mvp/BindableProperty.h"

namespace Veltro {

// The items of a list, for those who only read them.
template <class T>
using ImmutableList = const std::vector<T>;

// A list that tells when it changes.
template <class T>
class MutableList : public Tracked {
 public:
  MutableList() : MutableList(MakeRef<std::vector<T>>()) {}
  explicit MutableList(Ref<std::vector<T>> items) : items_(std::move(items)) {}  // uses them, copies nothing

  Event<std::vector<T>> OnChange;

  ImmutableList<T>& Immutable() const { return *items_; }

  void Add(T item) {
    items_->push_back(std::move(item));
    Announce();
  }
  void Insert(std::size_t index, T item) {
    items_->insert(Place(index, items_->size() + 1), std::move(item));
    Announce();
  }
  void Set(std::size_t index, T item) {
    const auto place = Place(index, items_->size());
    if (!Bindable::IsNews<T>(*place, item)) return;
    *place = std::move(item);
    Announce();
  }
  void RemoveAt(std::size_t index) {
    items_->erase(Place(index, items_->size()));
    Announce();
  }
  // The first equal one. Whether there was any.
  bool Remove(const T& item) {
    const auto first =
        std::ranges::find_if(*items_, [&](const T& one) { return Bindable::AreEqual(one, item); });
    if (first == items_->end()) return false;
    items_->erase(first);
    Announce();
    return true;
  }
  void Clear() { SetItems({}); }
  void SetItems(std::vector<T> items) {
    if (items_->empty() && items.empty()) return;
    *items_ = std::move(items);
    Announce();
  }

  // Whatever the action changes is announced once, also when it throws.
  template <class Action>
  void BatchUpdate(const Action& action) {
    PostponeNotifications();
    try {
      action(*this);
    } catch (...) {
      ReleaseNotifications();
      throw;
    }
    ReleaseNotifications();
  }
  void PostponeNotifications() { ++postponed_; }
  void ReleaseNotifications() {
    if (--postponed_ == 0 && std::exchange(hasChanges_, false)) Announce();
  }

 private:
  auto Place(std::size_t index, std::size_t end) const {
    if (index >= end) throw ArgumentException("The list has no such place");
    return items_->begin() + static_cast<std::ptrdiff_t>(index);
  }

  void Announce() {
    if (postponed_ > 0) {
      hasChanges_ = true;
    } else {
      OnChange.Raise(*items_);
    }
  }

  Ref<std::vector<T>> items_;
  int postponed_ = 0;  // how many batches are open
  bool hasChanges_ = false;
};

}  // namespace Veltro
