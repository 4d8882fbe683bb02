/*
 * Runs the assets model against a real manager component, with a test disk and one small embedded
 * bundle in place of a device. The fixture registers the models, writes the bundle that holds
 * Sign.txt and hands the manager its locator. The tests then read through the cache, publish a
 * session start, and follow promises to their state or failure message.
 */
#include "games/assets/mvp/AssetsModel.h"

#include "contracts/configuration/SessionSettings.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "games/assets/AssetBundlesService.h"
#include "games/assets/SmartAssetsManagerComponent.h"
#include "games/packages/PackageErrors.h"
#include "games/packages/TestPackages.h"
#include "lumen/assets/TextFile.h"

namespace Veltro {
namespace {

class MvpAssetsModelTest : public testing::Test {
 protected:
  class Models final : public TestModels {
    void CreateModels() override {
      TestModels::CreateModels();
      AddModel(MakeRef<AssetBundlesService>(nullptr));
      AddModel<Mvp::AssetsModel>();
    }
  };

  // Members are built in the order of their declaration, so the folders and both components exist
  // before this body writes the bundle and links manager and models.
  MvpAssetsModelTest() {
    DiskUtility::SetDiskUsage(disk);
    // The version returns in the address that the first test expects: 2.7.15 becomes
    // 2.7.15_Android.
    Lumen::App::SetAbout({"Veltro", "2.7.15", "", false});
    const auto main = Lumen::App::Paths().Packaged / "EmbeddedBundles/main";
    create_directories(main.parent_path());
    Lumen::Files::Write(main, Lumen::Bundle::Pack({{"Sign.txt", "Open"}}));
    manager->ModelLocator = models;
  }

  Mvp::AssetsModel& Assets() { return *models->Get<Mvp::AssetsModel>(); }
  // For promises that have already failed: the callback writes to a local, which is gone once this
  // returns. An empty result means that no failure was reported.
  static std::string FailureOf(const Ref<BasePromise>& promise) {
    std::string why;
    promise->Fail([&](const Failure& failure) { why = failure->what(); });
    return why;
  }

  const Lumen::TestFolders folders;
  const Ref<TestDisk> disk = MakeRef<TestDisk>();
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  const Lumen::Handle<SmartAssetsManagerComponent> manager =
      Lumen::Object::Make("AssetManager")->Add<SmartAssetsManagerComponent>();
};

TEST_F(MvpAssetsModelTest, TheSessionStartSaysWhereBundlesAre) {
  auto& assets = Assets();
  const auto configuration = MakeRef<AssetsConfiguration>();
  configuration->AssetBundleRoot = "https://cdn.example";
  const auto data = MakeRef<InitData>();
  data->Settings = MakeRef<ServerConfiguration>();
  data->AssetsConfiguration = configuration;
  // Publishes anew on each call, since the model learns of the settings through the router. The
  // second call thus sees the override set in between.
  const auto start = [&] {
    models->Context->Router()->Publish<IInitData>(data);
    assets.ConfigureAssetBundles();
    return manager->Api()->AssetsLocation();
  };
  EXPECT_EQ(start(), "https://cdn.example/2.7.15_Android/");
  // The override takes the place of version and platform; the root stays.
  configuration->OverrideAssetBundle = "spring";
  EXPECT_EQ(start(), "https://cdn.example/spring/");
}

TEST_F(MvpAssetsModelTest, BundlesAndAssetsComeFromTheManager) {
  auto& assets = Assets();
  Ref<Lumen::TextFile> sign;
  EXPECT_TRUE(assets.TryLoadFromCache<Lumen::TextFile>("Sign.txt", sign));
  EXPECT_EQ(sign->Content(), "Open");
  // A miss also sets sign to null, so its content has to be checked before.
  EXPECT_FALSE(assets.TryLoadFromCache<Lumen::TextFile>("Door.txt", sign));

  const auto pending = MakeRef<BundlesDownloadToken>();
  EXPECT_TRUE(assets.IsDownloadRequired(pending));
  EXPECT_FALSE(assets.IsDownloadRequired(nullptr));
  const auto download = assets.DownloadAssetBundles(pending);
  EXPECT_EQ(download->State(), PromiseState::Pending);
  pending->Cancel();
  EXPECT_EQ(FailureOf(download), "Loading cancelled");
  EXPECT_EQ(assets.LoadAssetBundles(nullptr)->State(), PromiseState::Fulfilled);

  // The token is cancelled by now, yet the failure expected is the one for full storage.
  disk->Usable = 0;
  EXPECT_EQ(FailureOf(assets.DownloadAssetBundles(pending)),
            AssetException(GameAssetError::DeviceStorageFull).what());
}

TEST_F(MvpAssetsModelTest, ExternalBundlesNeedAnAddress) {
  Ref<Promise<>> download;
  // False has two outcomes: without addresses the promise has failed, and with nothing left to
  // download it is fulfilled.
  EXPECT_FALSE(Assets().TryDownloadExternalAssetBundles({}, download));
  EXPECT_EQ(FailureOf(download), "No urls provided for download");
  EXPECT_FALSE(Assets().TryDownloadExternalAssetBundles({"https://cdn.example/a"}, download));
  EXPECT_EQ(download->State(), PromiseState::Fulfilled);
}

}  // namespace
}  // namespace Veltro
