#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "games/engineclient/packs/AssetGarbageCollect.h"
#include "games/engineclient/packs/TovianDownloader.h"
#include "games/engineclient/packs/TovianManifest.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// The packs of games: on the disk, and in use.
class TovianFiles final : public Lumen::Component {
 public:
  using Completed = TovianDownloader::Completed;
  using Failed = TovianDownloader::Failed;
  using Progress = TovianDownloader::Progress;

  std::string GameAssetBasePath;
  bool ClearGameCache = false;  // the next preload begins with an empty disk

  // Downloads what isn't on the disk yet, and tells when everything is. What another game is downloading ends
  // in silence.
  void PreloadAssets(const std::string& game, const std::string& server, Completed completed, Failed failed,
                     Progress progress);
  // False: the file is no pack.
  bool LoadTovianFile(const std::string& file);
  void UnloadTovianFile(const std::string& file);
  void ResetRefsForFastReload();
  // Ends all that games have loaded and drawn.
  void CleanUp();

  std::vector<std::string> LoadingErrors;  // of the last pack
  bool HasErrors() const { return !LoadingErrors.empty(); }

 private:
  std::filesystem::path GameFolder() const;
  std::filesystem::path PackFolder() const;  // of the game, for this platform
  // Continues a preload with the manifest on the disk.
  void ProcessManifest(const std::string& server, const Completed& completed, const Failed& failed,
                       const Progress& progress);
  std::vector<DownloadInfo> MissingFiles() const;

  std::string game_;
  TovianManifestRoot manifest_;
  AssetGarbageCollect packs_;
};

}  // namespace Veltro
