#include "debug/engineclient/PackTests.h"

#include <filesystem>

#include "base/Classes.h"
#include "base/Format.h"
#include "core/log/Log.h"
#include "games/engineclient/packs/FileExtracter.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/engineclient/packs/TovianDeserializer.h"
#include "games/engineclient/tools/ProfileManager.h"
#include "games/kit/native/PavexConstants.h"
#include "lumen/debug/DebugGui.h"
#include "lumen/device/App.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/Screen.h"

namespace Veltro {

DESCRIBE(DeserializerTest, (Lumen::Component), (Files, Materials, Game, AssetServer))
DESCRIBE(DecompressTest, (Lumen::Component), (Archive, Folder))
DESCRIBE(AudioTest, (Lumen::Component), (Sounds))
DESCRIBE(ClearMemory, (Lumen::Component), ())

using Lumen::DebugGui;

namespace {

namespace fs = std::filesystem;

// Of the sample game, which has them only for this.
constexpr std::uint32_t FirstSound =
    StringHash::Calculate(u"sound test: early harp with mandolin from the lonely saloon");
constexpr std::uint32_t SecondSound =
    StringHash::Calculate(u"sound test: merry cornet with tune below the lower bridge");

fs::path CacheFolder() { return PavexConstants::GameCachePath(); }

}  // namespace

// ---- Packs

void DeserializerTest::WhenStarted() { MaterialsFactory::SimulatedPlatform = Lumen::RuntimePlatform::IPhone; }

void DeserializerTest::WhenDebugGui() {
  if (DebugGui::Button({0, 0, 250, 250}, "DL")) DownloadLocal();
  if (DebugGui::Button({250, 0, 250, 250}, "Go")) Deserialize();
}

void DeserializerTest::Download() { DownloadFrom(AssetServer); }

void DeserializerTest::DownloadLocal() {
  Log::Warn(this, "Download to {0}", CacheFolder().native());
  DownloadFrom(Format("http://{0}/files/engine", Lumen::Preferences::GetText("TestHarnessIP")));
}

void DeserializerTest::DownloadFrom(const std::string& server) {
  Log::Info(this, "Starting download");
  Files->GameAssetBasePath = CacheFolder();
  Files->PreloadAssets(
      Game, Format("{0}/{1}", server, Game), [this] { Log::Info(this, "Download Done"); },
      [this](const std::string& why) { Log::Warn(this, "The download has failed: {0}", why); }, {});
}

void DeserializerTest::Deserialize() {
  ProfileManager::Instance().Start("Deserializer");
  Log::Info(this, "Starting Deserializer");
  const fs::path file = CacheFolder() / Game / "ios/main.tovian";
  TovianDeserializer pack(file);
  if (!pack.IsValid()) return Log::Warn(this, "There is no pack {0}", file.native());
  Log::Info(this, "Done Deserializer");
  Materials->LoadMaterials(pack, nullptr);
  for (const std::string& error : Materials->LoadingErrors) Log::Warn(this, "{0}", error);
  Log::Info(this, "Done material load");
  ProfileManager::Instance().StopAndReport("Deserializer");
}

void DecompressTest::WhenDebugGui() {
  if (DebugGui::Button({0, 0, 100, 100}, "Test")) Decompress();
}

void DecompressTest::Decompress() const {
  const fs::path archive = Lumen::App::Paths().Packaged / Archive;
  const bool exists = fs::exists(archive);
  Log::Warn(this, "File exists: {0}", exists);
  if (exists) FileExtracter::ExtractTarGz(archive, Lumen::App::Paths().Persistent / Folder);
}

// ---- Sounds

void AudioTest::WhenDebugGui() {
  if (DebugGui::Button({0, 200, 100, 100}, "Play1")) Play(FirstSound);
  if (DebugGui::Button({100, 200, 100, 100}, "Play2")) Play(SecondSound);
}

void AudioTest::Play(std::uint32_t hash) const {
  Sounds->Process({.InstanceId = 1, .SoundHash = hash, .AudioClipHash = hash, .Volume = 1});
}

// ---- Memory

void ClearMemory::WhenStarted() {
  button_ = {static_cast<float>(Lumen::Screen::Width() - 100),
             static_cast<float>(Lumen::Screen::Height() - 50), 100, 50};
}

void ClearMemory::WhenDebugGui() {
  if (DebugGui::Button(button_, "Clear")) Lumen::App::ReleaseUnused();
}

}  // namespace Veltro
