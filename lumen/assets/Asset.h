#pragma once

#include <concepts>
#include <map>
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

  // The asset of that name and class that stands inside the same file. Throws when there are several.
  virtual Veltro::Ref<Asset> Part(std::string_view name, const std::type_info& type);

 private:
  friend class FileReader;

  std::string name_;
  std::multimap<std::string, Veltro::Ref<Asset>, std::less<>> parts_;
};

std::string ToText(const Asset& asset);  // name and type

Veltro::Ref<Asset> FindAsset(Veltro::JsonValue value, Veltro::FieldContext& context,
                             const std::type_info& type);

[[noreturn]] void ThrowWrongClass(const Asset& asset, const std::type_info& expected);

// Fields that hold an asset: its path, null, or a new one that is described in place.
template <std::derived_from<Asset> T, class Json>
  requires(std::same_as<Json, Veltro::JsonValue>)
void ReadField(Veltro::Ref<T>& value, Json json, Veltro::FieldContext& context) {
  const auto asset = FindAsset(json, context, typeid(T));
  value = dynamic_pointer_cast<T>(asset);
  if (asset && !value) ThrowWrongClass(*asset, typeid(T));
}

}  // namespace Lumen
