#pragma once

#include <algorithm>
#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

// Values by name, in the order of adding.
template <class Value>
class NamedValues {
 public:
  using Entry = std::pair<std::string, Value>;

  NamedValues() = default;
  NamedValues(std::initializer_list<Entry> entries) : entries_(entries) {}
  template <class Other>
    requires(std::convertible_to<Other, Value> && !std::same_as<Other, Value>)
  NamedValues(const NamedValues<Other>& others) : entries_(others.begin(), others.end()) {}
  static Ref<NamedValues> Of(std::initializer_list<Entry> entries) { return MakeRef<NamedValues>(entries); }

  bool Has(std::string_view name) const { return Find(name) != entries_.end(); }
  // Empty both when there is no such entry and when it has no value.
  Value Get(std::string_view name) const {
    const auto found = Find(name);
    return found == entries_.end() ? Value() : found->second;
  }
  // Keeps the place of an entry that is there already.
  void Set(std::string_view name, Value value) {
    const auto found = Find(name);
    if (found == entries_.end()) {
      entries_.emplace_back(name, std::move(value));
    } else {
      entries_[static_cast<std::size_t>(found - entries_.begin())].second = std::move(value);
    }
  }

  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }
  std::size_t Size() const { return entries_.size(); }

  bool operator==(const NamedValues&) const = default;

 private:
  std::vector<Entry>::const_iterator Find(std::string_view name) const {
    return std::ranges::find(entries_, name, &Entry::first);
  }

  std::vector<Entry> entries_;
};

// Their order is the one on the wire.
using TextMap = NamedValues<Text>;

}  // namespace Veltro
