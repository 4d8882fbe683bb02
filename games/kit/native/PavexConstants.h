/*
 * Joins the app's persistent folder with a fixed name for each of two caches. The path is built
 * anew at every call, and no folder is made.
 */
#pragma once

#include "lumen/device/App.h"

namespace Veltro {

// Where the web-hosted engine keeps its files.
struct PavexConstants {
  static constexpr const char* HaldenGameCacheDirectoryName = "game_cache";
  static constexpr const char* HaldenPlayerCacheDirectoryName = "player_cache";

  static std::string GameCachePath() { return Lumen::App::Paths().Persistent / HaldenGameCacheDirectoryName; }
  static std::string PlayerCachePath() {
    return Lumen::App::Paths().Persistent / HaldenPlayerCacheDirectoryName;
  }
};

}  // namespace Veltro
