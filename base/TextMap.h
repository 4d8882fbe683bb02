#pragma once

#include <algorithm>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

// Texts by name, in the order of adding: it is their order on the wire.
class TextMap {
 public:
  using Entry = std::pair<std::string, Text>;

  TextMap() = default;
  TextMap(std::initializer_list<Entry> entries) : entries_(entries) {}
  static Ref<TextMap> Of(std::initializer_list<Entry> entries) { return MakeRef<TextMap>(entries); }

  bool Has(std::string_view name) const { return Find(name) != entries_.end(); }
  // Absent both when there is no such entry and when it has no text.
  Text Get(std::string_view name) const {
    const auto found = Find(name);
    return found == entries_.end() ? Text() : found->second;
  }
  // Keeps the place of an entry that is there already.
  void Set(std::string_view name, Text value) {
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

  bool operator==(const TextMap&) const = default;

 private:
  std::vector<Entry>::const_iterator Find(std::string_view name) const {
    return std::ranges::find(entries_, name, &Entry::first);
  }

  std::vector<Entry> entries_;
};

}  // namespace Veltro
