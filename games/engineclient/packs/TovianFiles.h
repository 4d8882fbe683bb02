#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "lumen/scene/Component.h"

namespace Veltro {

// The packs of games: on the disk, and in use.
class TovianFiles final : public Lumen::Component {
 public:
  using Failed = std::function<void(const std::string& why)>;
  using Progress = std::function<void(std::int32_t done, std::int32_t total)>;

  std::string GameAssetBasePath;
  bool ClearGameCache = false;  // the next preload begins with an empty disk

  // Downloads what isn't on the disk yet, and tells when everything is.
  void PreloadAssets(const std::string& game, const std::string& server, std::function<void()> completed,
                     Failed failed, Progress progress);
  // False: the file is no pack.
  bool LoadTovianFile(const std::string& file);
  void UnloadTovianFile(const std::string& file);
  void ResetRefsForFastReload();
  // Ends all that games have loaded and drawn.
  void CleanUp();

  std::vector<std::string> LoadingErrors;  // of the last pack
  bool HasErrors() const { return !LoadingErrors.empty(); }
};

}  // namespace Veltro
