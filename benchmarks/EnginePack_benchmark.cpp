#include <benchmark/benchmark.h>

#include "base/ProcessState.h"
#include "games/engineclient/packs/FileExtracter.h"
#include "games/engineclient/packs/MaterialsFactory.h"
#include "lumen/device/App.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

// For how long the loading screen stands still while a web-hosted game gets its pictures, videos and sounds.
void LoadPack(benchmark::State& state) {
  const std::filesystem::path build = std::filesystem::absolute("build/release");
  const Lumen::TestFolders folders;
  Lumen::App::Folders paths = Lumen::App::Paths();
  paths.Libraries = build / "libraries";
  Lumen::App::SetPaths(paths);
  FileExtracter::ExtractTarGz(build / "files/engine/copper_canyon/resources/android/main.tovian.tgz",
                              folders.Root());
  const auto factory = Lumen::Object::Make("Host")->Add<MaterialsFactory>();
  for (auto _ : state) {
    TovianDeserializer pack(folders.Root() / "main.tovian");
    factory->LoadMaterials(pack, nullptr);
  }
  ResetForTests();
}
// Only once, since later ones would find memory and decoder ready.
BENCHMARK(LoadPack)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
