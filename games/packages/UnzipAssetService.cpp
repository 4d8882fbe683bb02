/*
 * Unpacks a downloaded archive once it is known to exist and the device has enough room. Both
 * refusals are thrown inside PromiseOf, so the caller meets them as a failed promise.
 */
#include "games/packages/UnzipAssetService.h"

#include "core/promises/PromiseOf.h"
#include "core/routines/DiskUtility.h"
#include "games/packages/PackageErrors.h"
#include "platform/context/IVeltroContext.h"
#include "platform/files/IFileManager.h"

namespace Veltro::PavexWrapper {

Ref<Promise<>> UnzipAssetService::UnzipAsset(const Ref<IGameZipAsset>& asset) {
  return PromiseOf([&] {
    if (!exists(asset->LocalZipUrl)) throw AssetException(GameAssetError::CorruptedZip);
    // Exactly the minimum is enough.
    if (DiskUtility::Instance().FreeSpace() < MinimumFreeMBsOfSpace) {
      throw AssetException(GameAssetError::DeviceStorageFull);
    }
    return VeltroContext()->FileManager()->Extract(asset->LocalZipUrl, asset->LocalRawUrl, true);
  });
}

}  // namespace Veltro::PavexWrapper
