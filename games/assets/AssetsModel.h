/*
 * Declares the model that answers asset lookups from the bundles service it is given.
 */
#pragma once

#include "framework/mvp/IAssetsModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class IAssetBundlesService;

namespace Norvik {

class AssetsModel final : public Model, public virtual IAssetsModel {
 public:
  explicit AssetsModel(Lumen::Handle<IAssetBundlesService> bundles) : bundles_(std::move(bundles)) {}

 private:
  // Being private, it is called through a base class, not through AssetsModel itself.
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info& type) const override;

  Lumen::Handle<IAssetBundlesService> bundles_;
};

}  // namespace Norvik
}  // namespace Veltro
