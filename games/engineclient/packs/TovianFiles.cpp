/*
 * Brings the packs of a game onto the disk and counts their use while they are loaded. A preload
 * first gets the manifest, from the disk if it is there, then compares it with the pack folder and
 * hands what is missing to the TovianDownloader on the same object. Loading reads a pack from that
 * folder and registers its materials, and unloading gives them back when the last use ends. The
 * folder is made up of the game and the manifest's platform, so a preload has to come before
 * loading.
 */
#include "games/engineclient/packs/TovianFiles.h"

#include <algorithm>
#include <utility>

#include "base/Classes.h"
#include "base/Format.h"
#include "core/log/Log.h"
#include "core/utilities/CacheFiles.h"
#include "games/engineclient/host/TovianNativeFactory.h"
#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/packs/TovianDeserializer.h"
#include "games/engineclient/render/TovianObjects.h"
#include "games/engineclient/tools/DebugUtils.h"
#include "lumen/device/Files.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/Object.h"

namespace Veltro {

DESCRIBE(TovianFiles, (Lumen::Component), ())

namespace {

namespace fs = std::filesystem;

constexpr std::string_view PackExtension = ".tovian";

// The result serves as the key into the manifest, as a folder on the disk and as a part of each
// pack's address, so the three have to agree.
std::string PlatformName() {
  switch (MaterialsFactory::SimulatedPlatform) {
    case Lumen::RuntimePlatform::Android:
      return "android";
    case Lumen::RuntimePlatform::IPhone:
      return "ios";
    default:
      return "desktop";
  }
}

// Names come from the game's server and its page.
bool IsFileName(std::string_view name) { return !name.empty() && StaysInItsFolder(name); }

}  // namespace

fs::path TovianFiles::GameFolder() const { return fs::path(GameAssetBasePath) / game_; }
fs::path TovianFiles::PackFolder() const { return GameFolder() / manifest_.Platform; }

void TovianFiles::PreloadAssets(const std::string& game, const std::string& server, Completed completed,
                                Failed failed, Progress progress) {
  const auto downloader = Owner().Get<TovianDownloader>();
  // Needed even though Initialize stops routines too: with the manifest on the disk and no pack
  // missing, Initialize isn't reached, and the last game's downloads would go on.
  downloader->StopRoutines();
  if (ClearGameCache) Lumen::Frames::Attempt(this, [this] { fs::remove_all(GameAssetBasePath); });
  game_ = game;
  // Holds its own copies because it may run after this call has returned, when the manifest has
  // been downloaded. Unlike the other handlers, failed is copied and not moved, as the download
  // below needs it as well.
  const auto process = [this, server, completed = std::move(completed), failed,
                        progress = std::move(progress)] {
    ProcessManifest(server, completed, failed, progress);
  };
  std::error_code error;
  // A manifest on the disk is used as it is, without asking the server for a newer one.
  if (exists(GameFolder() / TovianManifest::MANIFEST_NAME, error)) return process();
  // No progress handler is passed, so the caller hears of the progress of packs alone.
  downloader->Initialize({{.RemotePath = Format("{0}/resources/{1}", server, TovianManifest::MANIFEST_NAME),
                           .LocalName = TovianManifest::MANIFEST_NAME}},
                         GameFolder(), process, failed, {});
}

void TovianFiles::ProcessManifest(const std::string& server, const Completed& completed, const Failed& failed,
                                  const Progress& progress) {
  const fs::path file = GameFolder() / TovianManifest::MANIFEST_NAME;
  try {
    manifest_ = TovianManifestRoot::Parse(Lumen::Files::Read(file));
  } catch (const std::exception& exception) {
    TryDelete(file);  // so that the next start asks for it again
    if (failed) failed(Format("Error processing manifest: {0}", exception.what()));
    return;
  }
  // Parse sets neither of these two, and MissingFiles needs both for the addresses, the search and
  // the folder.
  manifest_.ServerUrl = server;
  manifest_.Platform = PlatformName();
  TovianNativeFactory::MANIFEST_VERSION = manifest_.Manifest.Version;
  Log::Debug(this, "{0}", manifest_);

  const auto missing = MissingFiles();
  // Initialize would never complete an empty list, so this case is answered here, possibly before
  // PreloadAssets has returned.
  if (missing.empty()) return completed();
  Owner().Get<TovianDownloader>()->Initialize(missing, PackFolder(), completed, failed, progress);
}

std::vector<DownloadInfo> TovianFiles::MissingFiles() const {
  std::vector<DownloadInfo> missing;
  const TovianPlatform* platform = manifest_.GetPlatform();
  // A manifest without this platform leaves nothing to download, so the preload completes instead
  // of failing.
  if (!platform) return missing;
  for (const TovianFile& file : platform->Files) {
    const bool isCompressed = !file.CompressedFile.empty();
    const std::string& remote = isCompressed ? file.CompressedFile : file.File;
    // A refused name leaves out its own pack alone; the others are still downloaded, and the
    // preload can complete without it.
    if (!IsFileName(file.File) || !IsFileName(remote)) {
      Log::Warn(this, "A pack must be a plain name: {0}", file);
      continue;
    }
    std::error_code error;
    // Looks for the unpacked file and not for the archive, which the downloader deletes after
    // unpacking.
    if (exists(PackFolder() / file.File, error)) continue;
    missing.push_back(
        {.RemotePath = Format("{0}/resources/{1}/{2}", manifest_.ServerUrl, manifest_.Platform, remote),
         .Compressed = isCompressed,
         .LocalName = file.File,
         .FileSize = file.Size});
  }
  return missing;
}

bool TovianFiles::LoadTovianFile(const std::string& file) {
  LoadingErrors.clear();
  // A repeated load reads nothing and only counts. LoadingErrors is empty then, even if the first
  // load reported some.
  if (TovianFileContents* loaded = packs_.Find(file)) {
    ++loaded->FileLoadCount;
    return true;
  }
  // A refused name becomes an empty path and fails below like a file that is no pack, so its real
  // path never gets to TryDelete.
  const fs::path path = IsFileName(file) ? PackFolder() / file : fs::path();
  TovianDeserializer reader(path);
  if (!reader.IsValid()) {
    TryDelete(path);  // so that the next start downloads it again
    LoadingErrors.push_back(Format("Could not load file {0}", file));
    return false;
  }
  TovianFileContents pack{.File = file, .FileLoadCount = 1};
  const auto materials = Owner().Get<MaterialsFactory>();
  materials->LoadMaterials(reader, &pack);
  if (reader.TovianFileStream().WasTooShort()) TryDelete(path);  // what it lacks comes with the next start
  // The pack counts as loaded even if some of its materials failed; those are only reported
  // through LoadingErrors.
  packs_.Add(std::move(pack));
  for (const std::string& error : materials->LoadingErrors) {
    LoadingErrors.push_back(Format("File: {0} Error: {1}", file, error));
  }
  return true;
}

void TovianFiles::UnloadTovianFile(const std::string& file) {
  const std::size_t extension = file.rfind(PackExtension);  // that of an archive may follow
  // In "main.tovian.tgz" the extension is found at 4 and is 7 long, so the first 11 characters are
  // kept: "main.tovian".
  const std::string name = extension == file.npos ? file : file.substr(0, extension + PackExtension.size());
  TovianFileContents* pack = packs_.Find(name);
  if (!pack) {
    DebugUtils::Logger::Log(Format("Cannot unload {0} This has never been loaded", name));
    return;
  }
  // Only a count of 1 leads on to the removal. A count of 3 falls to 2, and a count of 0 stays
  // there with the pack still loaded.
  if (pack->FileLoadCount != 1) {
    pack->FileLoadCount = std::max(0, pack->FileLoadCount - 1);
    DebugUtils::Logger::Log("File is already loaded, but has non-zero file count");
    return;
  }
  const auto unused = packs_.Remove(name);
  const auto materials = Owner().Get<MaterialsFactory>();
  for (const std::uint32_t hash : unused) {
    while (materials->UnloadMaterial(hash)) {  // a picture and a sound may share their name
    }
  }
  const auto objects = Owner().Get<TovianObjects>();
  for (const std::uint32_t hash : unused) objects->UnloadObjectsReferencingMaterialId(hash);
}

void TovianFiles::ResetRefsForFastReload() { packs_.ResetLoadCounts(); }

void TovianFiles::CleanUp() {
  // The counts must go along with the materials, or the next load would only raise a count and
  // bring nothing back.
  packs_.Clear();
  Owner().Get<TovianObjects>()->CleanUp();
  Owner().Get<MaterialsFactory>()->CleanUp();
}

}  // namespace Veltro
