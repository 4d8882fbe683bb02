/*
 * Runs the service on files and on a downloader that only records requests. A test feeds bytes to
 * a request with Attempt and ends it through its outcome, while Settle steps the world until a
 * promise is no longer pending. Each Start makes a new service on the same folders and the same
 * Network, so it stands for the next run, and its requests are added to the earlier ones.
 */
#include "games/assets/AssetBundlesService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <deque>
#include <thread>

#include "core/log/LogTargets.h"
#include "games/assets/AssetsModel.h"
#include "lumen/assets/Template.h"
#include "lumen/assets/TextFile.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "platform/downloads/DownloadBuilder.h"
#include "platform/downloads/DownloadHandlerStream.h"
#include "platform/downloads/IDownloader.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;
using Lumen::TextFile;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

// The number in assetbundle-1045886753.cache below is the hash of this URL, so the two have to
// change together.
constexpr const char* Url = "https://cdn.example/store";

// Keeps what it is asked for; the test plays the network.
class Network : public Downloader::IDownloader {
 public:
  struct Request {
    DownloadBuilder builder;
    DownloadOutcome outcome;

    // Asks the factory for a handler each time, so a second call stands for a second attempt. It
    // does not touch the outcome, which the test reports separately. The pointer to member, taken
    // through a derived class, gets at the protected WhenReceived.
    void Attempt(std::string_view bytes) const {
      // Otherwise only web requests may call a handler.
      struct Opened : Lumen::DownloadHandler {
        using DownloadHandler::WhenReceived;
      };
      (builder.HandlerFactory().Get()->*&Opened::WhenReceived)(bytes);
    }
  };

  DownloadOutcome Download(const DownloadBuilder& builder) override {
    requests.push_back({builder, MakeRef<Promise<Lumen::Handle<IDownload>>>()});
    return requests.back().outcome;
  }

  Ref<IDownload> ActiveDownload() const override { return nullptr; }
  void CancelAll() override {}
  DownloadOutcome Download(const Ref<IDownload>&) override { return nullptr; }
  DownloadOutcome Download(const Text&, const Ref<Lumen::DownloadHandler>&, TimeSpan) override {
    return nullptr;
  }
  DownloadOutcome DownloadWithTimeout(const Text&, const Ref<Lumen::DownloadHandler>&, TimeSpan) override {
    return nullptr;
  }

  // Adding at the end of a deque leaves references to its elements valid, and a test holds one
  // while another request comes in.
  std::deque<Request> requests;
};

class AssetBundlesServiceTest : public testing::Test {
 protected:
  AssetBundlesServiceTest() {
    // Joining an empty name leaves a separator at the end, so parent_path gives the
    // EmbeddedBundles folder itself.
    fs::create_directories(Packaged("").parent_path());
    Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  }

  static fs::path Packaged(const std::string& name) {
    return Lumen::App::Paths().Packaged / "EmbeddedBundles" / name;
  }
  static void Package(const std::string& name, const std::map<std::string, std::string>& files) {
    Lumen::Files::Write(Packaged(name), Lumen::Bundle::Pack(files));
  }

  static fs::path Cached(const std::string& name = "") {
    return Lumen::App::Paths().Persistent / "CachedAssetBundles" / name;
  }
  static void Cache(const std::string& name, std::string_view contents) {
    fs::create_directories(Cached(name).parent_path());
    Lumen::Files::Write(Cached(name), contents);
  }
  static std::vector<std::string> FilesOf(const std::string& group) {
    std::vector<std::string> names;
    for (const auto& entry : fs::directory_iterator(Cached(group))) names.push_back(entry.path().filename());
    std::ranges::sort(names);
    return names;
  }

  static void Settle(const Ref<BasePromise>& promise) {
    // There is no time limit: a test has to end the download first, or this loop goes on forever.
    for (; promise->State() == PromiseState::Pending; std::this_thread::yield()) Lumen::World::Step(0);
  }
  // Empty when it is open.
  static std::string FailureOf(const Lumen::Handle<AssetBundleReference>& reference) {
    std::string message;
    // Works for a promise that has failed before this call too, as the test without a network
    // needs.
    reference->LoadingPromise->Fail([&](const Failure& why) { message = why->what(); });
    Settle(reference->LoadingPromise);
    return message;
  }

  // The service of a new run.
  Ref<AssetBundlesService> Start() { return MakeRef<AssetBundlesService>(network); }

  const Lumen::TestFolders folders;
  const Ref<Network> network = MakeRef<Network>();
  const std::string shop = Lumen::Bundle::Pack({{"Shop.txt", "Open"}});
};

TEST_F(AssetBundlesServiceTest, TheFirstPackagedBundleThatHasAPathGivesTheAsset) {
  Package("embedded", {{"Assets/Title.txt", "embedded"}});
  Package("main", {{"Assets/TITLE.txt", "main"}, {"Assets/Shop.txt", "Shop"}});
  Package("extra", {{"Assets/Extra.txt", "Extra"}});
  const auto service = Start();
  // No club_logos was packaged, and the service starts with a warning.
  EXPECT_THAT(BufferedLogTarget::Buffer().front(), HasSubstr("club_logos"));
  // Both bundles have this path once case is ignored, and embedded was opened first.
  EXPECT_EQ(service->GetAsset<TextFile>("ASSETS/Title.txt")->Content(), "embedded");
  EXPECT_EQ(service->GetAsset<TextFile>("Assets/Shop.txt")->Content(), "Shop");
  EXPECT_FALSE(service->GetAsset<TextFile>("Shop"));
  EXPECT_FALSE(service->GetAsset<Lumen::Template>("Assets/Shop.txt"));

  std::vector<std::string> loaded;
  service->AssetBundleLoaded.Add([&](const auto& reference) { loaded.push_back(reference->Url); });
  // The start has loaded main already, so this returns the stored reference and raises no event,
  // as the list of loaded bundles shows below.
  const auto main = AssetBundlesServiceNorvikExtension::LoadMainBundle(*service, true);
  EXPECT_EQ(main->AssetBundle->Name(), "main");
  const auto extra = service->LoadEmbeddedAssetBundle(Packaged("extra"), false);
  // The paths get into the map only when the bundle is open, which FailureOf waits for in the next
  // line.
  EXPECT_FALSE(service->GetAsset<TextFile>("Assets/Extra.txt"));
  EXPECT_EQ(FailureOf(extra), "");
  EXPECT_EQ(service->GetAsset<TextFile>("Assets/Extra.txt")->Content(), "Extra");
  EXPECT_THAT(loaded, ElementsAre(Packaged("extra")));

  const Norvik::AssetsModel model(service.Get());
  const Norvik::IAssetsModel& assets = model;
  EXPECT_EQ(assets.LoadFromCache<TextFile>("Assets/Shop.txt"),
            service->GetAsset<TextFile>("Assets/Shop.txt"));
  EXPECT_FALSE(assets.LoadFromCache<TextFile>("Assets/Door.txt"));
  // The newest entry is at the front, before the earlier warning about club_logos.
  EXPECT_THAT(BufferedLogTarget::Buffer().front(), HasSubstr("Asset does not exist: Assets/Door.txt"));
}

TEST_F(AssetBundlesServiceTest, ADownloadIsFoundInTheNextRunOnceItIsWhole) {
  const auto service = Start();
  const auto reference = service->RequestAssetBundle("shop", Url);
  EXPECT_EQ(service->RequestAssetBundle("other", Url), reference);
  ASSERT_THAT(network->requests, testing::SizeIs(1));

  const auto& request = network->requests[0];
  request.Attempt(shop + "the rest of a longer answer");
  // The bytes lie in a part file whose download has not ended, so the new service finds nothing
  // under the final name and asks again.
  Start()->RequestAssetBundle("shop", Url);  // as after a crash
  EXPECT_THAT(network->requests, testing::SizeIs(2));

  // The start above has deleted the part file; this attempt makes a new one, with nothing of the
  // longer answer in it.
  request.Attempt(shop);
  request.outcome->ReportProgress(0.5f);
  EXPECT_EQ(reference->LoadingPromise->CurrentProgress(), 0.5f);
  // The service does not look at the handle it gets, so null will do.
  request.outcome->Dispatch(nullptr);
  EXPECT_EQ(FailureOf(reference), "");
  EXPECT_EQ(reference->AssetBundle->Load<TextFile>("Shop")->Content(), "Open");
  // Assets of a downloaded bundle are reached through its reference, not through GetAsset.
  EXPECT_FALSE(service->GetAsset<TextFile>("Shop.txt"));
  EXPECT_THAT(FilesOf("shop"), ElementsAre("assetbundle-1045886753.cache"));
  EXPECT_EQ(Lumen::Files::Read(Cached("shop/" + FilesOf("shop")[0])), shop);

  EXPECT_EQ(FailureOf(Start()->RequestAssetBundle("shop", Url)), "");
  EXPECT_THAT(network->requests, testing::SizeIs(2));
}

TEST_F(AssetBundlesServiceTest, AFailedRequestLeavesNoFileAndIsNotRepeated) {
  const auto service = Start();
  const auto lost = service->RequestAssetBundle("shop", Url);
  network->requests[0].Attempt("half");
  network->requests[0].outcome->ReportFail(MakeFailure<Exception>("No network"));
  EXPECT_EQ(FailureOf(lost), "No network");
  // The failed reference is still stored, so no further request goes out.
  EXPECT_EQ(service->RequestAssetBundle("shop", Url), lost);

  const std::string file = "shop/assetbundle-1045886753.cache";
  // This is not empty, so it is opened instead of downloaded; the opening fails and the file is
  // deleted.
  Cache(file, "no bundle");
  EXPECT_EQ(FailureOf(Start()->RequestAssetBundle("shop", Url)),
            std::string("Failed to load AssetBundle: ") + Url);
  EXPECT_THAT(FilesOf("shop"), ElementsAre());
  EXPECT_THAT(network->requests, testing::SizeIs(1));

  Cache(file, "");
  Start()->RequestAssetBundle("shop", Url);
  EXPECT_THAT(network->requests, testing::SizeIs(2));

  AssetBundlesService offline(nullptr);
  EXPECT_THAT(FailureOf(offline.RequestAssetBundle("shop", Url)), StartsWith("There is no downloader"));
  for (const char* group : {"", ".", "..", "../shop", "/shop"}) {
    // Each group gets a URL of its own, since a known URL would return the stored reference
    // without a look at the group.
    EXPECT_THAT(FailureOf(offline.RequestAssetBundle(group, std::string("address ") + group)),
                StartsWith("A group of bundles can't be called"));
    EXPECT_THROW(offline.DeleteOldAssetBundles(group, {}), ArgumentException);
  }
}

TEST_F(AssetBundlesServiceTest, OldFilesGoAndOtherGroupsStay) {
  for (const char* file : {"of an older version", "shop/assetbundle-1045886753.cache",
                           "shop/assetbundle5.cache", "clubs/logo"}) {
    Cache(file, "...");
  }
  Start()->RequestAssetBundle("other", Url);
  network->requests[0].Attempt("half");  // and then the process is killed
  // The start has deleted the loose old file. What is left are the folders clubs, other and shop,
  // and the part file of the download.
  EXPECT_THAT(FilesOf(""), testing::SizeIs(4));
  const auto service = Start();
  EXPECT_THAT(FilesOf(""), ElementsAre("clubs", "other", "shop"));
  service->DeleteOldAssetBundles("shop", {Url});
  EXPECT_THAT(FilesOf("shop"), ElementsAre("assetbundle-1045886753.cache"));
  service->DeleteOldAssetBundles("shop", {});
  EXPECT_THAT(FilesOf("shop"), ElementsAre());
  EXPECT_THAT(FilesOf("clubs"), ElementsAre("logo"));
}

TEST_F(AssetBundlesServiceTest, AResetForgetsDownloadsButNotWhatIsBeingOpened) {
  Package("main", {{"Title.txt", "main"}});
  const auto service = Start();
  const auto running = service->RequestAssetBundle("shop", Url);
  const auto loading = running->LoadingPromise;
  // The bundle is still downloading and not yet being opened, so it is forgotten. The callbacks of
  // the download keep the reference alive.
  service->Reset();
  const auto anew = service->RequestAssetBundle("shop", Url);
  EXPECT_NE(anew, running);
  EXPECT_EQ(service->GetAsset<TextFile>("Title.txt")->Content(), "main");

  Ref<TextFile> sign;
  loading->Then(
      [&](const auto& reference) { sign = reference->AssetBundle->template Load<TextFile>("Shop"); });
  network->requests[0].Attempt(shop);
  // Two downloads for one URL are under way, and these ten bytes go to the second one's own part
  // file.
  network->requests[1].Attempt(shop.substr(0, 10));
  network->requests[0].outcome->Dispatch(nullptr);
  Settle(loading);
  EXPECT_EQ(sign->Content(), "Open");
  network->requests[1].Attempt(shop);
  network->requests[1].outcome->Dispatch(nullptr);
  EXPECT_EQ(FailureOf(anew), "");
  // The requests hold the callbacks that own the first reference; without them the handle becomes
  // empty.
  network->requests.clear();
  EXPECT_FALSE(running);

  const auto next = Start();
  const auto opening = next->RequestAssetBundle("shop", Url);
  // The file is in the cache, so the bundle is being opened and stays known. Once it is open, the
  // second Reset drops it.
  next->Reset();
  EXPECT_EQ(next->RequestAssetBundle("shop", Url), opening);
  EXPECT_EQ(FailureOf(opening), "");
  next->Reset();
  EXPECT_FALSE(opening);
}

}  // namespace
}  // namespace Veltro
