/*
 * Gives asset failures a class of their own and shared instances to post.
 */
#pragma once

#include "framework/errors/Error.h"

namespace Veltro {

// Of packages and bundles.
class AssetError : public Error {
 public:
  using Error::Error;
  // Without this, WithCallBack would return a plain Error, and a cast of the copy to AssetError
  // would fail.
  Ref<Error> Clone() const override { return CloneAs<AssetError>(); }

  static inline const Ref<const Error> DeviceStorageFull =
      MakeRef<AssetError>("ERROR_ASSET_DEVICE_STORAGE_FULL");
  static inline const Ref<const Error> CorruptedZip = MakeRef<AssetError>("ERROR_ASSET_CORRUPTED_ZIP");
  static inline const Ref<const Error> GenericAssetError = MakeRef<AssetError>("ERROR_ASSET_GENERIC");
};

}  // namespace Veltro
