#pragma once

#include <boost/describe/class.hpp>
#include <unordered_map>
#include <utility>
#include <vector>

#include "base/Exception.h"

namespace Veltro::Brum::Utilities::Serializable {

template <class TKey, class TValue>
struct SerializableKeyValuePair {
  TKey Key{};
  TValue Value{};

  BOOST_DESCRIBE_CLASS(SerializableKeyValuePair, (), (Key, Value), (), ())
};

// A dictionary that designers' data holds as a list of pairs. It keeps the order of insertion.
template <class TKeyValuePair, class TKey, class TValue>
class SerializableDictionary {
 public:
  std::vector<TKeyValuePair> Dictionary;  // the stored form

  void Add(TKey key, TValue value) {
    if (!places_.emplace(key, items_.size()).second) {
      throw ArgumentException("An item with the same key has already been added");
    }
    items_.emplace_back(std::move(key), std::move(value));
  }
  void Set(TKey key, TValue value) {
    if (TValue* known = Find(key)) {
      *known = std::move(value);
    } else {
      Add(std::move(key), std::move(value));
    }
  }
  TValue* Find(const TKey& key) {
    const auto place = places_.find(key);
    return place == places_.end() ? nullptr : &items_[place->second].second;
  }
  const TValue* Find(const TKey& key) const { return const_cast<SerializableDictionary*>(this)->Find(key); }
  bool Remove(const TKey& key) {
    const auto place = places_.find(key);
    if (place == places_.end()) return false;
    const std::size_t index = place->second;
    places_.erase(place);
    items_.erase(items_.begin() + static_cast<std::ptrdiff_t>(index));
    for (auto& [other, at] : places_) at -= at > index;
    return true;
  }
  void Clear() {
    places_.clear();
    items_.clear();
  }

  std::size_t Count() const { return items_.size(); }
  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }

  void BeforeStoring() {
    Dictionary.clear();
    for (const auto& [key, value] : items_) {
      TKeyValuePair pair;
      pair.Key = key;
      pair.Value = value;
      Dictionary.push_back(std::move(pair));
    }
  }
  // The data has been read. A repeated key throws; the items before it are there.
  void WhenFilled() {
    Clear();
    for (const TKeyValuePair& pair : Dictionary) Add(pair.Key, pair.Value);
  }

 private:
  std::unordered_map<TKey, std::size_t> places_;
  std::vector<std::pair<TKey, TValue>> items_;

  BOOST_DESCRIBE_CLASS(SerializableDictionary, (), (Dictionary), (), ())
};

}  // namespace Veltro::Brum::Utilities::Serializable
