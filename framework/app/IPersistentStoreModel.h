#pragma once

#include <cstdint>
#include <string_view>

#include "base/Text.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Small values that survive restarts, for models. Each change is kept at once. Texts, integers and reals are
// apart: a value is found only as what it was written.
class IPersistentStoreModel : public virtual IModel {
 public:
  // False, and nothing changes, for an empty key or text.
  virtual bool AddOrUpdateKeyAndValue(std::string_view key, std::string_view value) = 0;
  virtual bool AddOrUpdateKeyAndValue(std::string_view key, std::int64_t value) = 0;
  virtual bool AddOrUpdateKeyAndValue(std::string_view key, double value) = 0;

  virtual bool GetValueWithKey(std::string_view key, Text& value) const = 0;
  virtual bool GetValueWithKey(std::string_view key, std::int64_t& value) const = 0;
  virtual bool GetValueWithKey(std::string_view key, double& value) const = 0;

  virtual bool RemoveKey(std::string_view key) = 0;  // always true
  virtual bool ContainsKey(std::string_view key) const = 0;
};

}  // namespace Veltro
