#pragma once

#include "lumen/assets/Asset.h"

namespace Lumen {

// Assets that are packaged with the app.
class Resources {
 public:
  // By path without ending: "Scenes/Startup". None when it is missing or no T.
  template <std::derived_from<Asset> T>
  static Veltro::Ref<T> Load(std::string_view name) {
    return dynamic_pointer_cast<T>(Load(name, typeid(T)));
  }

 private:
  static Veltro::Ref<Asset> Load(std::string_view name, const std::type_info& type);
};

}  // namespace Lumen
