#pragma once

#include <cstdint>
#include <string>

#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/packs/TovianFiles.h"
#include "games/engineclient/render/TovianSoundManager.h"
#include "lumen/scene/Component.h"

// What brings packs onto the disk and into the memory, plays their sounds, and frees what nobody uses.
namespace Veltro {

class DeserializerTest final : public Lumen::Component {
 public:
  Lumen::Handle<TovianFiles> Files;
  Lumen::Handle<MaterialsFactory> Materials;
  std::string Game;         // its folder, at the servers and here
  std::string AssetServer;  // the address that games have theirs below

  void Download();       // from there
  void DownloadLocal();  // from the server that the preference "TestHarnessIP" names
  void Deserialize();

 private:
  void WhenStarted() override;
  void WhenDebugGui() override;

  void DownloadFrom(const std::string& server);
};

class DecompressTest final : public Lumen::Component {
 public:
  std::string Archive = "android_zipped/main.tovian.tgz";  // beside the files that came with the app
  std::string Folder = "android_unzipped";                 // in the app's own folder

 private:
  void WhenDebugGui() override;

  void Decompress() const;
};

class AudioTest final : public Lumen::Component {
 public:
  Lumen::Handle<TovianSoundManager> Sounds;

 private:
  void WhenStarted() override { Sounds->Init({}); }
  void WhenDebugGui() override;

  void Play(std::uint32_t hash) const;
};

class ClearMemory final : public Lumen::Component {
 private:
  void WhenStarted() override;
  void WhenDebugGui() override;

  Lumen::Rect button_;
};

}  // namespace Veltro
