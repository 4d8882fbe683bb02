#pragma once

#include <cstdint>

#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

// Lists the pictures of a wheel.
struct AssetPackManifest {
  struct Asset {
    std::string Name;
    std::string FileExtension;
    std::int64_t FileSize = 0;
    std::string Crc32;
  };

  std::string Path;  // of their folder
  std::vector<Asset> Assets;

  std::vector<std::string> Files() const;  // the assets' paths

  // Takes what stands before a mistake. Assets outside the folder make it list none.
  static Ref<const AssetPackManifest> ParseManifest(std::string_view xml);
};
using IAssetPackManifest = const AssetPackManifest;

}  // namespace Veltro
