#include "games/packages/UnzipAssetService.h"

#include "core/promises/PromiseFactory.h"
#include "core/routines/DiskUtility.h"
#include "games/packages/PackageErrors.h"
#include "platform/context/IVeltroContext.h"
#include "platform/files/IFileManager.h"

namespace Veltro::PavexWrapper {

Ref<Promise<>> UnzipAssetService::UnzipAsset(const Ref<IGameZipAsset>& asset) {
  try {
    if (!exists(asset->LocalZipUrl)) throw AssetException(GameAssetError::CorruptedZip);
    if (DiskUtility::Instance().FreeSpace() < MinimumFreeMBsOfSpace) {
      throw AssetException(GameAssetError::DeviceStorageFull);
    }
    return VeltroContext()->FileManager()->Extract(asset->LocalZipUrl, asset->LocalRawUrl, true);
  } catch (...) {
    return PromiseUtil::CreateFailedPromise(CurrentFailure());
  }
}

}  // namespace Veltro::PavexWrapper
