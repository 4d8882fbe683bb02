/*
 * Builds the surroundings for package tests: temporary folders, a disk with adjustable room, a
 * local server and the models under test. The fixture's constructor sets up what is global before
 * it has the models made. A test then describes games with Game and Asset, publishes them through
 * Offer, and waits for the outcome with FailureOf. Write and Read work on paths below the app's
 * persistent folder.
 */
#pragma once

#include <gtest/gtest.h>

#include "backend/transport/PingConnectivity.h"
#include "contracts/games/Assets.h"
#include "core/routines/DiskUtility.h"
#include "core/threads/Scheduler.h"
#include "framework/app/PersistentStoreModel.h"
#include "framework/app/TestModels.h"
#include "games/catalogue/GameModel.h"
#include "games/packages/DownloadAssetService.h"
#include "games/packages/GameAssetsModel.h"
#include "games/packages/RecoveryAssetService.h"
#include "games/packages/UnzipAssetService.h"
#include "games/packages/pictures/DownloadImageModel.h"
#include "games/packages/pictures/TextureDownloadModel.h"
#include "lumen/device/App.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"
#include "platform/downloads/DownloaderService.h"
#include "platform/files/FileManager.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/server/Server.h"

namespace Veltro {

// A disk with as much room as a test wants. Free and Usable are separate, so a test can run short
// of one and not the other; UnzipAssetService looks at Free.
class TestDisk final : public IDiskUsage {
 public:
  std::int64_t Free = 1LL << 40;
  std::int64_t Usable = 1LL << 40;

  std::int64_t FreeSpace() const override { return Free; }
  std::int64_t TotalSpace() const override { return Free; }
  std::int64_t UsedSpace() const override { return 0; }
  std::int64_t GetUsableSpace(const std::string&) const override { return Usable; }
};

// A catalogue, a server with packages and pictures, and the models that bring them to the device.
class PackagesTest : public testing::Test {
 protected:
  class Models final : public TestModels {
    void CreateModels() override {
      TestModels::CreateModels();
      // One downloader serves both as the registered service and as the argument of
      // TextureDownloadModel below.
      const auto downloader = MakeRef<DownloaderService>(Scheduler::Instance());
      Context->Register<IFileManager>(ServiceType::Public, MakeRef<FileManager>());
      Context->Register<IDownloaderService>(ServiceType::Public, downloader);
      AddModel<BrumFixed::GameModel>();
      AddModel<PersistentStoreModel>();
      AddModel<PavexWrapper::GameAssetsModel>();
      AddModel<PavexWrapper::UnzipAssetService>();
      AddModel<PavexWrapper::DownloadAssetService>();
      AddModel<RecoveryAssetService>();
      AddModel<DownloadImageModel>();
      AddModel(MakeRef<TextureDownloadModel>(downloader));
    }
  };

  // The members at the end of the class exist before this body runs, but the models are made only
  // by its last statement. Host, disk and network have to be set before that, so that no model
  // starts with other ones.
  PackagesTest() {
    Lumen::Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
    DiskUtility::SetDiskUsage(disk);
    server.Serve("/ping", [](const ServerRequest&) { return ServerAnswer{.Body = "OK"}; });
    // This instance outlives a single test, while each fixture has a server of its own, so the
    // address has to be set anew.
    PingConnectivity& network = PingConnectivity::Instance();
    network.Scheduler = Scheduler::Instance();
    network.PingUrl = server.Url("/ping");
    network.BackoffPeriod = 0;
    network.SetNetworkReachableStatus(NetworkReachabilityState::Reachable);
    Get<IModel>();  // makes them all
  }

  template <class T>
  Lumen::Handle<T> Get() {
    return models->Get<T>();
  }

  // Only describes a package: "reels" gets the path "/reels.zip". The test itself has to serve an
  // archive there.
  Ref<ICommonAsset> Asset(const std::string& name, const std::string& signature) {
    const auto asset = MakeRef<CommonAsset>();
    asset->Url = server.Url("/" + name + ".zip");
    asset->FileSignature = signature;
    return asset;
  }
  // Needs its own package and those of the others.
  Ref<GameConfiguration> Game(const std::string& name, const std::vector<Ref<ICommonAsset>>& shared,
                              const std::string& signature = "1") {
    const auto game = MakeRef<GameConfiguration>();
    // Only the first letter counts, so games that need different ids need names that begin
    // differently. The name must not be empty.
    game->GameId = name.front();
    game->InternalName = name;
    game->CoinDenominations = MakeList(std::vector<Ref<ICoinDenomination>>{MakeRef<CoinDenomination>()});
    game->Asset = Asset(name, signature);
    // A copy, so the caller's list stays as it was. With two shared packages the game requires
    // three, its own last.
    auto required = shared;
    required.push_back(game->Asset);
    game->RequiredAssets = MakeList(required);
    return game;
  }
  void Offer(const std::vector<Ref<IGameConfiguration>>& games) {
    const auto catalogue = MakeRef<GamesConfiguration>();
    catalogue->Games = MakeList(games);
    models->Context->Router()->Publish<IGamesConfiguration>(catalogue);
  }

  static std::filesystem::path At(const std::string& path) { return Lumen::App::Paths().Persistent / path; }
  static void Write(const std::string& path, std::string_view contents) {
    // Writing comes after the folders are made, so a test may name a path whose folders don't
    // exist yet.
    create_directories(At(path).parent_path());
    Lumen::Files::Write(At(path), contents);
  }
  // Empty when there is no such file.
  static std::string Read(const std::string& path) {
    return exists(At(path)) ? Lumen::Files::Read(At(path)) : "";
  }

  // None after a success.
  static Failure FailureOf(const Ref<BasePromise>& promise) {
    // The handler writes into this local, so it must not run after the return. Stepping goes on
    // until the promise is no longer pending.
    Failure failure;
    promise->Fail([&](const Failure& why) { failure = why; });
    Lumen::StepUntil([&] { return promise->State() != PromiseState::Pending; });
    return failure;
  }

  // The order counts: members are built from here down and destroyed in reverse, so the folders
  // are there first and go last.
  const Lumen::TestFolders folders;
  const Ref<TestDisk> disk = MakeRef<TestDisk>();
  Server server;
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
};

}  // namespace Veltro
