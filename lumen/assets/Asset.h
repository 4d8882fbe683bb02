#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <typeinfo>

#include "base/FieldsFwd.h"
#include "base/Ref.h"
#include "base/Tracked.h"

namespace Lumen {

// Everything that is loaded by path or name. Assets are shared and compared by identity: asking twice gives
// the same one.
class Asset : public Veltro::Tracked {
 public:
  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }

  // All its fields are filled.
  virtual void WhenLoaded() {}

 private:
  std::string name_;
};

std::string ToText(const Asset& asset);  // name and type

Veltro::Ref<Asset> FindAsset(Veltro::JsonValue path, Veltro::FieldContext& context,
                             const std::type_info& type);

[[noreturn]] void ThrowWrongClass(const Asset& asset, const std::type_info& expected);

// Fields that hold an asset: its path, or null.
template <std::derived_from<Asset> T, class Json>
  requires(std::same_as<Json, Veltro::JsonValue>)
void ReadField(Veltro::Ref<T>& value, Json json, Veltro::FieldContext& context) {
  const auto asset = FindAsset(json, context, typeid(T));
  value = dynamic_pointer_cast<T>(asset);
  if (asset && !value) ThrowWrongClass(*asset, typeid(T));
}

}  // namespace Lumen
