#pragma once

#include <string_view>
#include <typeinfo>

#include "framework/mvp/IModelLocator.h"
#include "lumen/assets/Asset.h"

namespace Veltro::Norvik {

// Assets of the app's bundles, by path.
class IAssetsModel : public virtual IModel {
 public:
  // None, with a warning, where there is no such asset.
  template <std::derived_from<Lumen::Asset> T>
  Ref<T> LoadFromCache(std::string_view path) const {
    return dynamic_pointer_cast<T>(LoadFromCache(path, typeid(T)));
  }

 protected:
  virtual Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info& type) const = 0;
};

}  // namespace Veltro::Norvik
