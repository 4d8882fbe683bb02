/*
 * Runs both downloaders against a local server, with the real scheduler, batches and cache. The
 * server answers with the address it was asked for, so the contents of a picture tell where it
 * came from. Tests queue faulty answers or stop the server, step frames until a promise is
 * settled, and then look at contents, requests and the files left in the cache folder.
 */
#include "platform/downloads/campaigns/AssetDownloader.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "backend/transport/PingConnectivity.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/App.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"
#include "platform/downloads/DownloadScheduler.h"
#include "platform/downloads/campaigns/CrmDownloadBatch.h"
#include "platform/downloads/campaigns/CrmTileCache.h"
#include "platform/files/File.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

using Pictures = Ref<Promise<List<Ref<Lumen::Stream>>>>;

// Both downloaders share one batch factory and so one network scheduler, which lets a test cancel
// the downloads of both with a single call.
class AssetDownloaderTest : public testing::Test {
 protected:
  AssetDownloaderTest() {
    PingConnectivity& pinger = PingConnectivity::Instance();
    pinger.Scheduler = Scheduler::Instance();
    pinger.PingUrl = server.Url("/ping");
    // Without a pause between pings a test needn't wait long for the network to be noticed.
    pinger.BackoffPeriod = 0;
    server.Serve("/ping", [](const ServerRequest&) { return ServerAnswer{.Body = "OK"}; });
    server.Serve("/*", [](const ServerRequest& request) { return ServerAnswer{.Body = request.Target}; });
    create_directories(Folder());
    // This file is unknown to the cache. It has to be gone after the first initialization, or it
    // would turn up in CachedFiles.
    Lumen::Files::Write(Folder() / "of an earlier run", "");
  }

  static std::filesystem::path Folder() { return Lumen::App::Paths().Persistent / "crm_tile_cache"; }
  static std::vector<std::string> CachedFiles() {
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Folder())) {
      if (entry.is_regular_file()) names.push_back(entry.path().lexically_relative(Folder()));
    }
    std::ranges::sort(names);
    return names;
  }

  Ref<ICrmDownloadableDeliveryMethod> Tile(const std::string& path, const std::string& secondPath = "") {
    const auto tile = MakeRef<CrmImageTileDeliveryMethod>();
    tile->Url = server.Url(path);
    tile->SecondaryUrl = secondPath.empty() ? "" : server.Url(secondPath);
    return tile;
  }
  // Contents, or why there are none.
  static std::vector<std::string> ContentsOf(const Pictures& pictures) {
    std::vector<std::string> contents;
    pictures
        ->Then([&](const List<Ref<Lumen::Stream>>& streams) {
          for (const auto& stream : *streams) {
            // Streams in memory stand at their end after the download, so reading has to begin
            // anew.
            stream->Seek(0);
            // The longest contents here are the 507 bytes of a path with its query.
            contents.push_back(stream->Read(1000));
          }
        })
        ->Fail([&](const Failure& why) { contents = {why->what()}; });
    // The handlers refer to the local list, so the promise must be settled before this returns.
    Lumen::StepUntil([&] { return pictures->State() != PromiseState::Pending; });
    return contents;
  }

  const Lumen::TestFolders folders;
  Server server;
  const Ref<DownloadScheduler> network = MakeRef<DownloadScheduler>(Scheduler::Instance());
  // The strategy's 5 counts retries: with the first attempt there are 6 requests before a download
  // fails.
  const Ref<CrmDownloadBatchFactory> batches = MakeRef<CrmDownloadBatchFactory>(
      network, MakeRef<MaxRetriesStrategy>(5), MakeRef<RequestTimeoutPolicy>(TimeSpan::FromSeconds(20)));
  AssetDownloader memory{batches};
  AssetDownloaderFileStream files{
      batches, MakeRef<CrmTileCache>(MakeRef<FileFactory>(), MakeRef<CrmTileSystemDirectoryWrapper>())};
};

TEST_F(AssetDownloaderTest, TwoItemsGetOnePictureWholeAlthoughItBreaksOffAtFirst) {
  for (ICrmAssetsDownloader* downloader : std::initializer_list<ICrmAssetsDownloader*>{&memory, &files}) {
    server.CutNext("/a/tile.png", 5);
    const Pictures first = downloader->Download(Tile("/a/tile.png"));
    // Requested before any frame is stepped for the first, so the cache can't have the picture yet
    // and both requests write their own unfinished file. Only one may be left in the end.
    const Pictures second = downloader->Download(Tile("/a/tile.png", "/b.png"));
    EXPECT_THAT(ContentsOf(first), ElementsAre("/a/tile.png"));
    EXPECT_THAT(ContentsOf(second), ElementsAre("/a/tile.png", "/b.png"));
  }
  EXPECT_THAT(CachedFiles(), ElementsAre("a/tile.png", "b.png"));

  const std::size_t requests = server.Requests("/a/tile.png").size();
  const Pictures again = files.Download(Tile("/a/tile.png"));
  // Fulfilled without a single frame, since nothing has to be downloaded.
  EXPECT_EQ(again->State(), PromiseState::Fulfilled);
  EXPECT_THAT(ContentsOf(again), ElementsAre("/a/tile.png"));
  EXPECT_THAT(server.Requests("/a/tile.png"), SizeIs(requests));
}

TEST_F(AssetDownloaderTest, APictureThatCantBeHadIsAskedForSixTimesAndNotServedLater) {
  // The first download uses up 6 of these 11 answers. The second meets the other 5 and succeeds
  // with its last attempt, which makes 12 requests in all.
  for (int i = 0; i < 6 + 5; ++i) server.AnswerNext("/tile", {.Status = 404, .Body = "There is none"});
  EXPECT_THAT(ContentsOf(files.Download(Tile("/other", "/tile"))), ElementsAre(HasSubstr("404")));
  EXPECT_THAT(server.Requests("/tile"), SizeIs(6));
  // The picture at /other isn't kept either, because its batch failed.
  EXPECT_THAT(CachedFiles(), ElementsAre());
  EXPECT_THAT(ContentsOf(files.Download(Tile("/tile"))), ElementsAre("/tile"));
  EXPECT_THAT(server.Requests("/tile"), SizeIs(12));
}

TEST_F(AssetDownloaderTest, AnOutageCostsOneAttempt) {
  int pings = 0;
  PingConnectivity::Instance().OnReachabilityStatusHasVerified.Add([&](auto) { ++pings; });
  server.Stop();
  const Pictures pictures = memory.Download(Tile("/tile"));
  // Ten pings pass during the outage. If each cost an attempt, the promise would have failed by
  // now.
  Lumen::StepUntil([&] { return pings == 10; });
  EXPECT_EQ(pictures->State(), PromiseState::Pending);
  server.Start();
  // One attempt was lost to the outage and four go to these answers, so the sixth and last one
  // brings the picture. A second attempt lost to the outage would make this fail.
  for (int i = 0; i < 4; ++i) server.AnswerNext("/tile", {.Status = 404});
  EXPECT_THAT(ContentsOf(pictures), ElementsAre("/tile"));
}

TEST_F(AssetDownloaderTest, AQueryMakesAnotherPicture) {
  // As part of a file name, 500 characters would be more than common file systems allow.
  const std::string query = "?" + std::string(500, 'q');
  for (const std::string& address : {std::string("/tile"), "/tile" + query, "/tile" + query + "2"}) {
    EXPECT_THAT(ContentsOf(files.Download(Tile(address))), ElementsAre(address));
  }
  EXPECT_THAT(CachedFiles(), SizeIs(3));
}

TEST_F(AssetDownloaderTest, WhatIsWrongWithARequestFailsItsPromise) {
  const auto nowhere = MakeRef<CrmImageTileDeliveryMethod>();
  // In turn: no delivery method, one without an address, two pictures with the same path, and a
  // path that leads out of the cache folder. Each has to fail before Download returns.
  for (const auto& wrong :
       {Ref<ICrmDownloadableDeliveryMethod>(), Ref<ICrmDownloadableDeliveryMethod>(nowhere),
        Tile("/tile", "/tile"), Tile("/../../tile")}) {
    EXPECT_EQ(files.Download(wrong)->State(), PromiseState::Failed);
  }
  // The request for the same picture twice had already made an unfinished file for the first,
  // which must be gone too.
  EXPECT_THAT(CachedFiles(), ElementsAre());
  EXPECT_EQ(memory.Download(nullptr)->State(), PromiseState::Failed);
  EXPECT_EQ(memory.Download(nowhere)->State(), PromiseState::Failed);
}

TEST_F(AssetDownloaderTest, WhatIsCancelledIsNotTriedAgain) {
  server.Hold("/tile");
  const Pictures running = files.Download(Tile("/tile"));
  const Pictures waiting = memory.Download(Tile("/tile"));
  server.Requests("/tile", 1);
  network->CancelAll();
  EXPECT_EQ(running->State(), PromiseState::Failed);
  EXPECT_EQ(waiting->State(), PromiseState::Failed);
  // A retry of either download would show up here as the active one.
  EXPECT_FALSE(network->ActiveDownload());
  EXPECT_THAT(CachedFiles(), ElementsAre());
}

}  // namespace
}  // namespace Veltro
