#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"
#include "games/packages/GameZipAsset.h"

namespace Veltro::PavexWrapper {

// Brings a package's archive to the device, one at a time. What goes wrong, even at once, fails the promise.
class IDownloadAssetService : public virtual IModel {
 public:
  virtual Ref<Promise<>> DownloadAsset(const Ref<IGameZipAsset>& asset) = 0;
};

}  // namespace Veltro::PavexWrapper
