#pragma once

#include <cstdint>
#include <filesystem>

#include "base/Text.h"

namespace Veltro {

enum class GameAssetType : std::int32_t {
  Game,     // a game's own package
  Provider  // shared by several games
};

// How far a package has got on this device.
enum class AssetStatus : std::int32_t {
  Unknown,     // nothing of the present signature is there
  Downloaded,  // the archive is complete
  Unzipped
};

// A package that the backend offers, and its places on the device.
struct GameZipAsset {
  std::string Name;
  Text Signature;  // changes with the contents
  Text DownloadUrl;
  std::filesystem::path LocalZipUrl;
  std::filesystem::path LocalRawUrl;           // where it is unpacked
  std::filesystem::path LocalRawDirectoryUrl;  // the folder of all packages of its type
  std::filesystem::path LocalRawValidatorUrl;  // its marker, which keeps signature and status
  GameAssetType Type = GameAssetType::Game;
  std::int32_t ID = 0;  // of the game
};
using IGameZipAsset = const GameZipAsset;

}  // namespace Veltro
