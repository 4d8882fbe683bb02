/*
 * Tests the bundle wrappers, the manifest, the atlas resolver, the engine wrapper and the loader
 * for single assets. Bundles are packed in memory from a map of file names to contents, and only
 * the cases about files write them to disk. Work that the engine puts off runs when a test steps
 * the world, which lets a case look at a promise both before and after. The loader's downloads are
 * settled by hand through a fake downloader.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/bundles/AssetReference.h"
#include "core/bundles/DirectAssetLoader.h"
#include "core/bundles/SpriteAtlasResolver.h"
#include "core/log/LogTargets.h"
#include "lumen/assets/TextFile.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/TestFrames.h"

namespace Veltro::Brum::Utilities {
namespace {

using IO::AbsoluteFilePath;
using LumenWrappers::AssetBundle;
using LumenWrappers::AssetBundleManifest;
using LumenWrappers::IAssetBundle;
using LumenWrappers::LumenWrapper;
using LumenWrappers::SpriteAtlasResolver;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class BundlesTest : public testing::Test {
 protected:
  // Runs before any bundle is made, since AssetBundle::Make and Unload reach the resolver through
  // its instance.
  BundlesTest() { SpriteAtlasResolver::Initialise(); }

  static Ref<AssetBundle> Wrap(const std::string& name, const std::map<std::string, std::string>& files) {
    return AssetBundle::Make(Lumen::Bundle::FromBytes(Lumen::Bundle::Pack(files), name));
  }
  // Notes the name of each atlas that comes.
  void Request(const std::string& atlas) {
    // The callback runs when some bundle can serve the atlas, perhaps long after this call, so it
    // captures the fixture, which outlives the test body.
    Lumen::SpriteAtlas::Requested.Raise(atlas, [this](const Ref<Lumen::SpriteAtlas>& answer) {
      answers.push_back(answer ? answer->Name() : "none");
    });
  }

  const TestClock clock;
  const Lumen::TestFolders folders;
  const LumenWrapper engine;
  std::vector<std::string> answers;
};

// Tells how a promise stands now, as pending, fulfilled or the text of its failure. Listeners
// added to a settled promise are expected to run at once.
template <class... T>
std::string Outcome(const Ref<Promise<T...>>& promise) {
  std::string outcome = "pending";
  promise->Then([&](const auto&...) { outcome = "fulfilled"; });
  promise->Fail([&](const Failure& why) { outcome = why->what(); });
  // The listeners refer to the local outcome, so none may stay on a promise that is still pending.
  // This also drops listeners that others have added to it.
  promise->RemoveAllListeners();
  return outcome;
}

TEST_F(BundlesTest, ABundleLoadsItsAssetsNowOrLater) {
  const Ref<IAssetBundle> bundle = Wrap("shop", {{"Book.txt", "Once"}});
  EXPECT_EQ(bundle->LoadAsset<Lumen::TextFile>("book")->Content(), "Once");
  EXPECT_FALSE(bundle->LoadAsset<Lumen::Sprite>("book"));

  const auto book = bundle->LoadAssetAsync<Lumen::TextFile>("book");
  const auto missing = bundle->LoadAssetAsync<Lumen::TextFile>("shelf");
  EXPECT_EQ(Outcome(book), "pending");
  bundle->Unload(true);  // what has been asked for still comes
  Lumen::World::Step(0);
  EXPECT_EQ(Outcome(book), "fulfilled");
  EXPECT_EQ(Outcome(missing), "Failed to load asset shelf from bundle shop");

  // Asked for after Unload, the promise still exists and fails with the same text as for a missing
  // asset.
  const auto tooLate = bundle->LoadAssetAsync<Lumen::TextFile>("book");
  Lumen::World::Step(0);
  EXPECT_EQ(Outcome(tooLate), "Failed to load asset book from bundle shop");
}

TEST_F(BundlesTest, WrappersOfOneBundleAreEqual) {
  const auto bundle = Lumen::Bundle::FromBytes(Lumen::Bundle::Pack({}));
  // Two wrappers of one engine bundle are equal, while wrappers of separate bundles with equal
  // contents are not.
  EXPECT_EQ(*AssetBundle::Make(bundle), *AssetBundle::Make(bundle));
  EXPECT_NE(*AssetBundle::Make(bundle), *Wrap("", {}));
  EXPECT_THROW(AssetBundle::Make(nullptr), ArgumentException);
}

TEST_F(BundlesTest, AManifestKnowsVariantsAndWhatABundleNeeds) {
  // fonts and base depend on each other, so the walk through dependencies must end by itself.
  const auto repository = Wrap("live", {{"Manifest.asset", R"({"class": "Lumen.BundleManifest", "Bundles": [
      {"Name": "menu.hd", "Hash": "12", "Dependencies": ["fonts"]},
      {"Name": "menu.sd", "Hash": "34", "Dependencies": ["fonts"]},
      {"Name": "fonts", "Hash": "56", "Dependencies": ["base"]},
      {"Name": "base", "Hash": "78", "Dependencies": ["fonts"]}]})"}});
  const AssetBundleManifest bundles(repository->LoadAsset<Lumen::BundleManifest>("Manifest"));
  EXPECT_THAT(bundles.GetAllAssetBundlesWithVariant(), ElementsAre("menu.hd", "menu.sd"));
  EXPECT_THAT(bundles.GetAssetBundlesWithoutVariant(), ElementsAre("menu", "fonts", "base"));
  EXPECT_THAT(bundles.GetDirectDependencies("menu.hd"), ElementsAre("fonts"));
  EXPECT_THAT(bundles.GetAllDependencies("menu.hd"), ElementsAre("fonts", "base"));
  // The bundle asked about is left out, even where the circle leads back to it: fonts gives base
  // alone.
  EXPECT_THAT(bundles.GetAllDependencies("fonts"), ElementsAre("base"));
  EXPECT_THAT(bundles.GetAllDependencies("shop"), IsEmpty());
  EXPECT_EQ(bundles.GetAssetBundleHash("fonts"), "56");
}

TEST_F(BundlesTest, TheLatestBundleServesAnAtlas) {
  // The atlas UI.Icons answers to the request for UI, whereas UI.png is no atlas.
  const auto old = Wrap("old", {{"Textures/UI.Icons.spriteatlas", "{}"}, {"UI.png", ""}});
  Request("UI");
  const auto latest = Wrap("latest", {{"ui.spriteatlas", "{}"}});
  Request("UI");
  // With the latest bundle gone, the older one serves the name again.
  latest->Unload(false);
  Request("UI");
  old->Unload(false);
  // No bundle offers the atlas now, so this fourth request adds no answer and three remain.
  Request("UI");
  EXPECT_THAT(answers, ElementsAre("UI.Icons", "ui", "UI.Icons"));
}

TEST_F(BundlesTest, EveryRequestForAnAtlasIsAnsweredOnceABundleHasIt) {
  Request("ui");
  // A throwing listener stands between the two good ones, to show that both are still answered.
  Lumen::SpriteAtlas::Requested.Raise("ui", [](const auto&) { throw Exception("That listener is broken"); });
  Request("ui");
  Wrap("shop", {{"other.spriteatlas", "{}"}})->Unload(false);
  EXPECT_THAT(answers, IsEmpty());
  const auto bundle = Wrap("icons", {{"ui.spriteatlas", "{}"}});
  EXPECT_THAT(answers, ElementsAre("ui", "ui"));
  // Answered requests are forgotten: a second bundle with the same atlas brings no more answers.
  const auto another = Wrap("more icons", {{"ui.spriteatlas", "{}"}});
  EXPECT_THAT(answers, ElementsAre("ui", "ui"));
}

TEST_F(BundlesTest, ABundleIsLoadedFromAFile) {
  Lumen::Files::Write(folders.Root() / "shop", Lumen::Bundle::Pack({{"Book.txt", "Once"}}));
  std::vector<float> progress;
  const auto shop = engine.LoadBundleFromFileAsync(AbsoluteFilePath(folders.Root() / "shop"));
  shop->Progress([&](float part) { progress.push_back(part); });
  const auto missing = engine.LoadBundleFromFileAsync(AbsoluteFilePath("/missing"));
  // Loading ends in some later frame; stepping goes on until neither promise is pending, so that
  // Outcome sees the final state.
  Lumen::StepUntil(
      [&] { return shop->State() != PromiseState::Pending && missing->State() != PromiseState::Pending; });
  EXPECT_THAT(progress, ElementsAre(1));
  EXPECT_EQ(Outcome(shop), "fulfilled");
  EXPECT_EQ(Outcome(missing), "Failed to load bundle from file: /missing");
  // An empty path comes back as a failed promise and is not thrown.
  EXPECT_EQ(Outcome(engine.LoadBundleFromFileAsync(AbsoluteFilePath(""))), "Not a valid file path");
}

TEST_F(BundlesTest, TheManifestHasTheNameOfThePlatform) {
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  Lumen::TestLog log;
  EXPECT_EQ(engine.GetManifestName({}), "Android");
  EXPECT_EQ(engine.GetManifestName("IPhone"), "iOS");
  EXPECT_THAT(log, IsEmpty());
  // A known platform without a manifest gives no text and one log line; a name that is not known,
  // such as android in lower case, throws.
  EXPECT_EQ(engine.GetManifestName("WindowsEditor"), Text());
  EXPECT_THAT(log, ElementsAre(HasSubstr("No manifest name defined for requested platform : WindowsEditor")));
  EXPECT_THROW(engine.GetManifestName("android"), ArgumentException);
}

TEST_F(BundlesTest, ACopyBearsTheNameOfItsOriginalAndUnusedMemoryGoesInTheNextFrame) {
  const auto parent = Lumen::Object::Make("Parent");
  EXPECT_EQ(engine.Instantiate(Lumen::Object::Make("Row"), parent)->Name(), "Row");
  EXPECT_EQ(parent->ChildCount(), 1);

  const auto unloaded = engine.UnloadUnusedAssets();
  EXPECT_EQ(Outcome(unloaded), "pending");
  Lumen::World::Step(0);
  EXPECT_EQ(Outcome(unloaded), "fulfilled");
}

// ---- One asset alone

class DirectAssetLoaderTest : public BundlesTest {
 protected:
  struct Downloader : VeltroWrappers::IDownloader {
    void CancelAll() override {}
    Ref<Promise<AbsoluteFilePath>> DownloadToFile(const AbsoluteFilePath&, const AbsoluteFilePath&,
                                                  bool) override {
      return nullptr;
    }
    Ref<Promise<Ref<Lumen::MemoryStream>>> DownloadToMemoryStream(const AbsoluteFilePath&) override {
      // The promise is kept, so that the test can report progress, dispatch or fail when it likes.
      return download = MakeRef<Promise<Ref<Lumen::MemoryStream>>>();
    }
    Ref<Promise<Ref<Lumen::MemoryStream>>> download;
  };

  // A download ends where it has written the last byte.
  static Ref<Lumen::MemoryStream> Downloaded(const std::string& contents) {
    const auto stream = MakeRef<Lumen::MemoryStream>();
    stream->Write(contents);
    return stream;
  }

  const std::string shop = Lumen::Bundle::Pack({{"Book.txt", "Once"}});
  // Must stand before loader, whose initialiser passes it on; members are built in the order they
  // are declared.
  const Ref<Downloader> downloader = MakeRef<Downloader>();
  VeltroWrappers::DirectAssetLoader loader{downloader, MakeRef<LumenWrapper>()};
};

// Runs a success, a missing asset and contents that are no bundle through the same path. In each
// the stream must end up closed, also when taking out the asset throws.
TEST_F(DirectAssetLoaderTest, TakesAnAssetFromADownloadAndAlwaysClosesIt) {
  const std::tuple<std::string, const char*, std::string> cases[] = {
      {shop, "Book", "fulfilled"},
      {shop, "Shelf", "asset Shelf could not be loaded from https://example.com/shop"},
      {"no bundle", "Book", " is no bundle"}};
  for (const auto& [contents, name, outcome] : cases) {
    const auto asset =
        loader.LoadAssetFromRemoteBundle<Lumen::TextFile>(AbsoluteFilePath("https://example.com/shop"), name);
    float progress = 0;
    asset->Progress([&](float part) { progress = part; });
    downloader->download->ReportProgress(0.5);
    EXPECT_EQ(progress, 0.5);
    const auto stream = Downloaded(contents);
    downloader->download->Dispatch(stream);
    EXPECT_THAT(Outcome(asset), testing::EndsWith(outcome));
    EXPECT_FALSE(stream->IsOpen());
  }
  const auto asset =
      loader.LoadAssetFromRemoteBundle<Lumen::TextFile>(AbsoluteFilePath("https://example.com/shop"), "Book");
  // The failure of the download reaches the asset's promise with its text unchanged.
  downloader->download->ReportFail(MakeFailure<Exception>("The line is cut"));
  EXPECT_EQ(Outcome(asset), "The line is cut");
}

TEST_F(DirectAssetLoaderTest, TakesAnAssetFromAFile) {
  Lumen::Files::Write(folders.Root() / "shop", shop);
  Lumen::Files::Write(folders.Root() / "text", "no bundle");
  const std::string root = folders.Root();
  // The same file is reached by plain path and by file URL. A file that is no bundle gives the
  // text about the path, not the reason below it.
  const std::tuple<std::string, const char*, std::string> cases[] = {
      {root + "/shop", "Book", "fulfilled"},
      {"file://" + root + "/shop", "Book", "fulfilled"},
      {root + "/shop", "Shelf", "asset Shelf could not be loaded from " + root + "/shop"},
      {root + "/text", "Book", "Bundle could not be found at path " + root + "/text"}};
  for (const auto& [path, name, outcome] : cases) {
    const auto asset = loader.LoadAssetFromPath<Lumen::TextFile>(AbsoluteFilePath(path), name);
    Lumen::StepUntil([&] { return asset->State() != PromiseState::Pending; });
    EXPECT_EQ(Outcome(asset), outcome);
  }
  // Missing names throw at the call itself, before a promise exists.
  EXPECT_THROW(loader.LoadAssetFromPath<Lumen::TextFile>(AbsoluteFilePath("/shop"), ""), ArgumentException);
  EXPECT_THROW(loader.LoadAssetFromPath<Lumen::TextFile>(AbsoluteFilePath(""), "Book"), ArgumentException);
}

TEST(AssetReferenceTest, IsEqualWhenAllItsTextsAre) {
  using AssetsProvider::Data::AssetReference;
  const AssetReference icon{"icon", {"shop", "live"}};
  EXPECT_EQ(icon, (AssetReference{"icon", {"shop", "live"}}));
  EXPECT_EQ(icon.GetHashCode(), (AssetReference{"icon", {"shop", "live"}}.GetHashCode()));
  // One differing text, here the repository, is enough.
  EXPECT_NE(icon, (AssetReference{"icon", {"shop", "test"}}));
}

}  // namespace
}  // namespace Veltro::Brum::Utilities
