/*
 * Keeps entries in a linked list, which gives the order, and the list position of each key in a
 * hash map, which makes lookup quick. This works because a list's iterators stay valid while other
 * entries come and go. Every change has to touch both containers.
 */
#pragma once

#include <list>
#include <unordered_map>
#include <utility>
#include <vector>

namespace Veltro {

// Values by key, walked in the order of adding.
template <class Key, class Value>
class OrderedMap {
 public:
  OrderedMap() = default;
  // Moving a list keeps the iterators to its entries valid, so places_ still fits. Copied
  // iterators would point into the source's list; declaring the moves rules out copying.
  OrderedMap(OrderedMap&&) = default;
  OrderedMap& operator=(OrderedMap&&) = default;

  std::size_t Count() const { return entries_.size(); }
  auto begin() { return entries_.begin(); }
  auto begin() const { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto end() const { return entries_.end(); }
  std::vector<Value> Values() const {
    std::vector<Value> values;
    for (const auto& [key, value] : entries_) values.push_back(value);
    return values;
  }

  Value* Find(const Key& key) {
    const auto place = places_.find(key);
    return place == places_.end() ? nullptr : &place->second->second;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }

  // What isn't there yet is added.
  Value& operator[](const Key& key) {
    if (Value* known = Find(key)) return *known;
    places_.emplace(key, entries_.emplace(entries_.end(), key, Value()));
    return entries_.back().second;
  }
  void Remove(const Key& key) {
    const auto place = places_.find(key);
    if (place == places_.end()) return;
    entries_.erase(place->second);
    places_.erase(place);
  }
  // Takes out all others and gives them back.
  template <class Keys>
  std::vector<Value> KeepOnly(const Keys& keys) {
    std::vector<Value> others;
    for (auto entry = entries_.begin(); entry != entries_.end();) {
      // Taken first, since erasing the entry makes its iterator unusable.
      const auto next = std::next(entry);
      if (!keys.contains(entry->first)) {
        others.push_back(std::move(entry->second));
        // Must come before the list's erase, because the key that is looked up lives inside the
        // entry.
        places_.erase(entry->first);
        entries_.erase(entry);
      }
      entry = next;
    }
    return others;
  }

 private:
  using Entries = std::list<std::pair<const Key, Value>>;

  Entries entries_;
  std::unordered_map<Key, typename Entries::iterator> places_;
};

}  // namespace Veltro
