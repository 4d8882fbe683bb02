#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"
#include "games/packages/GameZipAsset.h"

namespace Veltro::PavexWrapper {

// Unpacks an archive that has been downloaded. What goes wrong, even at once, fails the promise.
class IUnzipAssetService : public virtual IModel {
 public:
  virtual Ref<Promise<>> UnzipAsset(const Ref<IGameZipAsset>& asset) = 0;
};

}  // namespace Veltro::PavexWrapper
