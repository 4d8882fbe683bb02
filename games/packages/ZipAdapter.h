#pragma once

#include <string_view>

#include "base/Ref.h"
#include "games/packages/GameZipAsset.h"

namespace Veltro {

struct CommonAsset;
struct GameConfiguration;

// Knows where packages belong: all archives in one folder, each game unpacked into a folder of its own, and
// what games share into a common one.
class ZipAdapter {
 public:
  static constexpr const char* GameFileLocation = "games";
  static constexpr const char* ProviderFileLocation = "provider";
  static constexpr const char* ZipFileLocation = "packages";
  static constexpr const char* ZipExtension = ".zip";
  static constexpr const char* UnzippedExtension = ".unzipped";

  // Names come as the backend gives them: whoever writes to these places checks them before.
  static Ref<IGameZipAsset> Adapt(const GameConfiguration& game);
  static Ref<IGameZipAsset> Adapt(const CommonAsset& asset);

  static std::filesystem::path GetZipUrl(std::string_view name);
  static std::filesystem::path GetRawUrl(GameAssetType type, std::string_view name);
  static std::filesystem::path GetRawDirectoryUrl(GameAssetType type);
};

}  // namespace Veltro
