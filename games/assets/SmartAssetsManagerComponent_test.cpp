/*
 * Checks the provider and the manager against a small packaged bundle with one prefab and one
 * text. The fixture writes the bundle, AddManager builds the component with its models, and the
 * tests read the outcome of promises right after the call, which works because they are settled by
 * then.
 */
#include "games/assets/SmartAssetsManagerComponent.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "framework/mvp/ModelLocator.h"
#include "framework/statemachine/StateMachineInfo.h"
#include "games/assets/AssetBundlesService.h"
#include "lumen/assets/TextFile.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/Transform.h"

namespace Veltro {
namespace {

// Supplies the one model that SmartAssetsManagerComponent asks its locator for.
class Models : public ModelLocator {
  void CreateModels() override { AddModel(MakeRef<AssetBundlesService>(nullptr)); }
};

class SmartAssetsManagerTest : public testing::Test {
 protected:
  SmartAssetsManagerTest() {
    // The folders member is constructed before this body runs, so the test folders are in place
    // when the path is asked for.
    const auto file = Lumen::App::Paths().Packaged / "EmbeddedBundles/main";
    create_directories(file.parent_path());
    Lumen::Files::Write(file, Lumen::Bundle::Pack({{"Prefabs/Door.prefab", R"({"name": "Door"})"},
                                                   {"Texts/Sign.txt", "Open"}}));
  }

  Lumen::Handle<SmartAssetsManagerComponent> AddManager() {
    const auto manager = Lumen::Object::Make("AssetManager")->Add<SmartAssetsManagerComponent>();
    // Set before anyone calls Api, which reads the locator when it makes the manager.
    manager->ModelLocator = Lumen::Object::Make("Models")->Add<Models>();
    return manager;
  }

  const Lumen::TestFolders folders;
};

TEST_F(SmartAssetsManagerTest, TheProviderPutsNewInstancesBelowTheParent) {
  const auto provider = Classes::Create<IAssetsProvider>("AssetsManagementAssetsProvider");
  const auto canvas = Lumen::Object::Make("Canvas");
  canvas->Transform().SetLocalPosition({5, 0, 0});
  // The callback writes to a local variable by reference, so the promise must settle before show
  // returns. An asset that isn't found leaves the handle empty.
  const auto show = [&](const char* path) {
    Lumen::Handle<Lumen::Object> instance;
    provider->GetAssetInstanceAsync({"", "", path}, canvas)->Then([&](const auto& made) { instance = made; });
    return instance;
  };
  // The same provider is used again below, which shows that a failed search for the manager is not
  // remembered.
  EXPECT_THROW(show("Prefabs/Door.prefab"), InvalidOperationException);

  AddManager();
  const auto door = show("Prefabs/Door.prefab");
  EXPECT_EQ(door->Name(), "Door");
  EXPECT_EQ(door->Parent(), canvas);
  // The canvas stands at X = 5. The door keeps its local placement, so its local X stays 0 instead
  // of becoming -5.
  EXPECT_EQ(door->Transform().LocalPosition().X, 0);
  // A path in other case still finds the prefab, and each request makes an instance of its own.
  EXPECT_NE(show("prefabs/door.prefab"), door);
  EXPECT_FALSE(show("Prefabs/Window.prefab"));
  // Two requests found the door, and the missing window added no child.
  EXPECT_EQ(canvas->ChildCount(), 2);
}

TEST_F(SmartAssetsManagerTest, BundlesAreReadyAtOnce) {
  const auto manager = AddManager();
  Ref<IBundlesLoadTokenReader> load;
  Ref<IBundlesDownloadTokenReader> download;
  manager->StateAssets().ProcessBundlesBatch("Lobby", load, download);
  EXPECT_EQ(load->State().Phase, AsyncTokenLifecyclePhase::Completed);
  std::string finished;
  download->Promise()->Then([&](const auto& bundles) { finished = bundles.at(0)->BundleName; });
  EXPECT_EQ(finished, "Unbundled");

  auto& api = *manager->Api();
  // Asking twice for a text gives the same object, while a prefab is made anew each time.
  EXPECT_EQ(api.GetAssetSync<Lumen::TextFile>("Texts/Sign.txt"),
            api.GetAssetSync<Lumen::TextFile>("Texts/Sign.txt"));
  std::string complaint;
  // The scene has already failed when the handler is attached, yet the handler still gets the
  // failure.
  api.LoadScene("Casino", true)->Fail([&](const Failure& why) { complaint = why->what(); });
  EXPECT_EQ(complaint,
            "An error occured while loading the following scenes: {Casino\n}\nBundles hold no scenes");
}

}  // namespace
}  // namespace Veltro
