/*
 * Turns a game's configuration or a shared asset into the description of a package: where it is
 * downloaded from, where its archive lies and where it is unpacked. Both ways go through
 * PackageOf, which fills in the common folder; the one for games then sets a folder of its own and
 * the game's ID. Only paths are put together here.
 */
#include "games/packages/ZipAdapter.h"

#include "contracts/games/Assets.h"
#include "core/utilities/Paths.h"
#include "games/catalogue/GameConfigurationExtension.h"
#include "lumen/device/App.h"

namespace Veltro {
namespace {

// The validator's path gets its ending by +=, not by /, so it lies beside the unpacked folder:
// "games/chess" gives "games/chess.unzipped".
GameZipAsset PackageOf(GameAssetType type, const std::string& name, const CommonAsset& asset) {
  return {.Name = name,
          .Signature = asset.FileSignature,
          .DownloadUrl = asset.Url,
          .LocalZipUrl = ZipAdapter::GetZipUrl(name),
          .LocalRawUrl = ZipAdapter::GetRawDirectoryUrl(type),
          .LocalRawDirectoryUrl = ZipAdapter::GetRawDirectoryUrl(type),
          .LocalRawValidatorUrl = ZipAdapter::GetRawUrl(type, name) += ZipAdapter::UnzippedExtension,
          .Type = type};
}

}  // namespace

Ref<IGameZipAsset> ZipAdapter::Adapt(const GameConfiguration& game) {
  const auto mainAsset = Adapters::GameConfigurationExtension::GetMainAsset(game);
  // A game without a main asset still gets a package, with the signature and address of a default
  // CommonAsset.
  GameZipAsset package = PackageOf(GameAssetType::Game, GameConfigurationExtension::GetAlias(game),
                                   mainAsset ? *mainAsset : CommonAsset());
  package.LocalRawUrl = GetRawUrl(package.Type, package.Name);
  package.ID = game.GameId;
  return MakeRef<IGameZipAsset>(std::move(package));
}

Ref<IGameZipAsset> ZipAdapter::Adapt(const CommonAsset& asset) {
  // The name is cut from the address: one that ends in "common.zip" gives "common".
  const Text name = Brum::Utilities::IO::RelativeFilePath(asset.Url).FileNameWithoutExtension();
  return MakeRef<IGameZipAsset>(PackageOf(GameAssetType::Provider, name.value_or(""), asset));
}

std::filesystem::path ZipAdapter::GetZipUrl(std::string_view name) {
  return Lumen::App::Paths().Persistent / ZipFileLocation / (std::string(name) + ZipExtension);
}

std::filesystem::path ZipAdapter::GetRawUrl(GameAssetType type, std::string_view name) {
  return GetRawDirectoryUrl(type) / name;
}

std::filesystem::path ZipAdapter::GetRawDirectoryUrl(GameAssetType type) {
  return Lumen::App::Paths().Persistent /
         (type == GameAssetType::Game ? GameFileLocation : ProviderFileLocation);
}

}  // namespace Veltro
