#pragma once

#include <typeindex>
#include <unordered_map>
#include <vector>

#include "base/Exception.h"
#include "base/TypeName.h"

namespace Veltro {

// Objects of a common base, at most one of each class. They are found by exactly their own class.
template <class TEntryType>
class TypedContainer {
 public:
  explicit TypedContainer(const std::vector<Ref<TEntryType>>& entries = {}) {
    for (const auto& entry : entries) AddEntry(entry);
  }

  void AddEntry(const Ref<TEntryType>& entry) {
    const std::type_info& type = typeid(*entry);
    if (!entries_.emplace(type, entry).second) {
      throw ArgumentException("There is an entry of this type already: " + TypeName(type));
    }
  }

  template <class T>
  Ref<T> Get() const {
    const auto entry = entries_.find(typeid(T));
    if (entry == entries_.end())
      throw KeyNotFoundException("There is no entry of this type: " + TypeName<T>());
    return dynamic_pointer_cast<T>(entry->second);
  }

 private:
  std::unordered_map<std::type_index, Ref<TEntryType>> entries_;
};

}  // namespace Veltro
