/*
 * Runs whole loads against a test server and checks the files, the markers and the number of
 * downloads. Each package is a small zip with one file, so "a" unpacks to games/a/of_a, which
 * contains "a". Markers hold signature and status: "1\n1\n" is downloaded, "1\n2\n" unpacked.
 * Several tests write one by hand to get the disk into the state that an earlier run would have
 * left.
 */
#include "games/packages/GameAssetsModel.h"

#include <archive.h>
#include <archive_entry.h>
#include <gmock/gmock.h>

#include "contracts/games/Provider.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/promises/DisposablePromise.h"
#include "games/packages/PackageErrors.h"
#include "games/packages/TestPackages.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::SizeIs;

// Builds the zip in memory. The size is final only after archive_write_free, which closes the
// archive and so writes its directory; the text is cut to it afterwards.
std::string ZipWith(const std::string& name, const std::string& contents) {
  std::string bytes(100'000, '\0');
  std::size_t size = 0;
  archive* zip = archive_write_new();
  archive_write_set_format_zip(zip);
  archive_write_open_memory(zip, bytes.data(), bytes.size(), &size);
  archive_entry* entry = archive_entry_new();
  archive_entry_set_pathname(entry, name.c_str());
  archive_entry_set_filetype(entry, AE_IFREG);
  archive_entry_set_size(entry, static_cast<std::int64_t>(contents.size()));
  archive_write_header(zip, entry);
  archive_write_data(zip, contents.data(), contents.size());
  archive_entry_free(entry);
  archive_write_free(zip);
  return bytes.substr(0, size);
}

class GameAssetsModelTest : public PackagesTest {
 protected:
  GameAssetsModelTest() {
    for (const char* name : {"a", "b", "s"}) Serve(name, ZipWith(Format("of_{0}", name), name));
  }

  void Serve(const std::string& name, std::string package) {
    server.Serve("/" + name + ".zip",
                 [package](const ServerRequest&) { return ServerAnswer{.Body = package}; });
  }
  // Counts requests, so repeated attempts of one download count separately.
  std::size_t Downloads(const std::string& name) { return server.Requests("/" + name + ".zip").size(); }

  void StartSession(const std::vector<Ref<ICommonAsset>>& common) {
    const auto data = MakeRef<InitData>();
    data->Settings = MakeRef<ServerConfiguration>();
    data->CommonAssets = MakeList(common);
    models->Context->Router()->Publish<IInitData>(data);
  }
  // Gives the reason of a failure and null on success, so EXPECT_FALSE(Load(game)) asks for a load
  // that works.
  Failure Load(const Ref<IGameConfiguration>& game) {
    return FailureOf(Get<IGameAssetsModel>()->LoadAsset(game, true));
  }
  const std::vector<std::string>& Analytics() { return Get<TestTelemetry>()->Sent; }

  const Ref<ICommonAsset> shared = Asset("s", "1");
};

TEST_F(GameAssetsModelTest, AGameThatWasLeftIsUnpackedAgainWithoutADownload) {
  const auto a = Game("a", {shared});
  const auto b = Game("b", {shared});
  Offer({a, b});
  EXPECT_FALSE(Load(a));
  EXPECT_EQ(Read("games/a/of_a"), "a");
  EXPECT_EQ(Read("provider/of_s"), "s");
  EXPECT_FALSE(Load(b));
  EXPECT_FALSE(exists(At("games/a")));
  // Loading b removed the folder of a, but its archive stays and its marker went from 2 back to 1.
  EXPECT_EQ(Read("games/a.unzipped"), "1\n1\n");
  EXPECT_TRUE(exists(At("packages/a.zip")));

  EXPECT_FALSE(Load(a));
  EXPECT_EQ(Read("games/a/of_a"), "a");
  EXPECT_EQ(Downloads("a"), 1u);

  Serve("a", ZipWith("of_a", "new"));
  // Same name, new signature: the marker still says 1, so the first load downloads the archive.
  // The second finds it unpacked and does nothing, which makes two downloads of "a" in all.
  const auto newer = Game("a", {shared}, "2");
  Offer({newer, b});
  EXPECT_FALSE(Load(newer));
  EXPECT_FALSE(Load(newer));
  EXPECT_EQ(Read("games/a/of_a"), "new");
  EXPECT_EQ(Downloads("a"), 2u);
  EXPECT_EQ(Downloads("s"), 1u);
}

TEST_F(GameAssetsModelTest, AGameWithoutAListGetsTheUsualPackage) {
  const auto game = Game("a", {});
  game->RequiredAssets = nullptr;
  const auto other = Asset("b", "1");
  StartSession({other});
  // None is of the usual provider, so the first one serves. The next session has one, and it wins
  // although it comes second.
  EXPECT_EQ(Get<IGameAssetsModel>()->DefaultCommonAsset(), other);
  const auto usual = MakeRef<CommonAsset>(*shared);
  usual->Provider = "pavex";
  StartSession({other, usual});

  std::vector<float> progress;
  const auto load = Get<IGameAssetsModel>()->LoadAsset(game, true);
  load->Progress([&](float now) { progress.push_back(now); });
  EXPECT_FALSE(FailureOf(load));
  EXPECT_EQ(Read("provider/of_s"), "s");
  EXPECT_EQ(Downloads("b"), 0u);
  EXPECT_TRUE(std::ranges::is_sorted(progress));
  // Two packages with a download and an unpacking each make four steps, so the end of the first is
  // a quarter.
  EXPECT_THAT(progress, Contains(0.25));
}

TEST_F(GameAssetsModelTest, AFailureLeavesWhatIsComplete) {
  const auto game = Game("a", {shared});
  Offer({game});
  server.Serve("/s.zip", [](const ServerRequest&) { return ServerAnswer{.Status = 404}; });
  Get<IPersistentStoreModel>()->AddOrUpdateKeyAndValue("s", "x");
  EXPECT_TRUE(Load(game));
  // One load makes all six requests, as the download is repeated before it is given up.
  EXPECT_EQ(Downloads("s"), 6u);
  // The game's own package comes first in the chain, so it was complete before the shared one
  // failed, and is not downloaded again by the later loads.
  EXPECT_EQ(Read("games/a.unzipped"), "1\n2\n");
  EXPECT_FALSE(exists(At("provider/s.unzipped")));
  EXPECT_FALSE(Get<IPersistentStoreModel>()->ContainsKey("s"));
  EXPECT_THAT(Analytics(), Contains(testing::StartsWith("common assets failed: ")));

  // The download succeeds but the unpacking fails, which has to remove both archive and marker.
  // Otherwise the next load would try the same bytes again.
  Serve("s", "no archive");
  EXPECT_TRUE(Load(game));
  EXPECT_FALSE(exists(At("packages/s.zip")));
  EXPECT_FALSE(exists(At("provider/s.unzipped")));

  Serve("s", ZipWith("of_s", "s"));
  EXPECT_FALSE(Load(game));
  EXPECT_EQ(Downloads("a"), 1u);
}

TEST_F(GameAssetsModelTest, NothingOfALongerAttemptStaysInThePackage) {
  const auto game = Game("a", {shared});
  server.AnswerNext("/a.zip", {.Body = std::string(100'000, 'x')});
  // The first attempt breaks off after 50,000 bytes. The next one writes a much shorter zip to the
  // same file, where nothing of the longer text may be left behind it.
  server.CutNext("/a.zip", 50'000);
  EXPECT_FALSE(Load(game));
  EXPECT_EQ(Read("packages/a.zip"), ZipWith("of_a", "a"));
  EXPECT_THAT(server.Requests("/a.zip").back().Target,
              testing::MatchesRegex("/a\\.zip\\?timestamp=[0-9]{18}"));
}

TEST_F(GameAssetsModelTest, ALoadThatWasForgottenHarmsNoLaterOne) {
  const auto a = Game("a", {shared});
  const auto b = Game("b", {shared});
  Offer({a, b});
  // The answer is held back, so the download is still running when its promises are disposed of.
  server.Hold("/a.zip");
  Get<IGameAssetsModel>()->LoadAsset(a, true);
  Lumen::StepUntil([&] { return Downloads("a") == 1; });
  DisposablePromise<>::DisposeAll();  // as a restart does
  // Same path and signature, so this joins the running download, and the server sees one request.
  const auto again = Get<IGameAssetsModel>()->LoadAsset(a, true);
  server.Release("/a.zip");
  EXPECT_FALSE(FailureOf(again));
  EXPECT_EQ(Downloads("a"), 1u);

  // Back to Downloaded, so that this load has only to unpack. Loading b must wait for that before
  // it removes the folder of a.
  Write("games/a.unzipped", "1\n1\n");
  const auto interrupted = Get<IGameAssetsModel>()->LoadAsset(a, true);
  EXPECT_FALSE(Load(b));
  EXPECT_FALSE(FailureOf(interrupted));
  // The unpacking had made it 2; b, whose turn came afterwards, set it back to 1.
  EXPECT_EQ(Read("games/a.unzipped"), "1\n1\n");
}

TEST_F(GameAssetsModelTest, WhoComesBackWhileAGameIsDownloadedWaitsForTheSame) {
  const auto a = Game("a", {shared});
  Offer({a});
  server.Hold("/a.zip");
  const auto first = Get<IGameAssetsModel>()->LoadAsset(a, true);
  // Both loads have a chain of their own, but share the download and unpacking that are under way.
  const auto again = Get<IGameAssetsModel>()->LoadAsset(a, true);
  server.Release("/a.zip");
  EXPECT_FALSE(FailureOf(first));
  EXPECT_FALSE(FailureOf(again));
  EXPECT_EQ(Downloads("a"), 1u);
  EXPECT_EQ(Downloads("s"), 1u);
}

TEST_F(GameAssetsModelTest, AForgottenDownloadHoldsUpNoOtherGame) {
  const auto a = Game("a", {shared});
  const auto b = Game("b", {shared});
  Offer({a, b});
  server.Hold("/a.zip");
  for (std::size_t i = 1; i <= 2; ++i) {  // once before b is there, and once behind
    // The signature 0 doesn't match 1, so a has to be downloaded.
    Write("games/a.unzipped", "0\n2\n");  // of an older version
    Get<IGameAssetsModel>()->LoadAsset(a, true);
    Lumen::StepUntil([&] { return Downloads("a") == i; });
    DisposablePromise<>::DisposeAll();
    // In the first round b needs a download, which cancels the one held for a; otherwise it would
    // wait behind it.
    EXPECT_FALSE(Load(b));
  }
  server.Release("/a.zip");
  EXPECT_FALSE(Load(a));
  // In the second round b only has to be unpacked, so nothing cancels the download of a. The last
  // load joins it instead of making a third request.
  EXPECT_EQ(Downloads("a"), 2u);
}

TEST_F(GameAssetsModelTest, ALoadFailsThoughItsArchiveCantBeDeleted) {
  Write("games/a.unzipped", "1\n1\n");
  // A folder with something in it stands in the archive's place, so it can be neither unpacked nor
  // overwritten nor simply deleted. The load still has to end, with a failure.
  Write("packages/a.zip/x", "x");
  EXPECT_TRUE(Load(Game("a", {shared})));
}

TEST_F(GameAssetsModelTest, WithoutRoomNothingBegins) {
  const auto errorOf = [&] {
    const auto why = dynamic_pointer_cast<const AssetException>(Load(Game("a", {shared})));
    return why ? why->Error : GameAssetError::Unknown;
  };
  // One byte short of 50 MiB, which is 52,428,800 bytes. Usable and free space are tried in turn,
  // and either one alone is enough to refuse.
  disk->Usable = (50 << 20) - 1;
  EXPECT_EQ(errorOf(), GameAssetError::DeviceStorageFull);
  EXPECT_FALSE(exists(At("packages/a.zip")));
  EXPECT_THAT(Analytics(), ElementsAre());

  disk->Usable = 50 << 20;
  disk->Free = (50 << 20) - 1;
  EXPECT_EQ(errorOf(), GameAssetError::DeviceStorageFull);
  disk->Free = 50 << 20;
  // The figures now promise enough room, yet writing fails, and that must fail the load too.
  Lumen::TestFolders::FillDisk();
  EXPECT_TRUE(Load(Game("a", {shared})));
  Lumen::TestFolders::FreeDisk();
  EXPECT_FALSE(Load(Game("a", {shared})));
}

TEST_F(GameAssetsModelTest, AnArchiveThatWasDamagedMeanwhileIsDownloadedAgain) {
  const auto game = Game("a", {shared});
  EXPECT_FALSE(Load(game));
  Write("games/a.unzipped", "1\n1\n");
  // The marker claims a good archive, but only 20 bytes are left of it. Further down it is missing
  // altogether. Each time the kept archive fails and is fetched once more, which makes three
  // downloads with the first.
  resize_file(At("packages/a.zip"), 20);
  EXPECT_FALSE(Load(game));
  Write("games/a.unzipped", "1\n1\n");
  remove(At("packages/a.zip"));
  EXPECT_FALSE(Load(game));
  EXPECT_EQ(Downloads("a"), 3u);

  Write("games/a.unzipped", "1\n1\n");
  // Without room the failure is passed on and no download is tried, so the count stays at three.
  disk->Free = 0;
  const auto why = dynamic_pointer_cast<const AssetException>(Load(game));
  EXPECT_TRUE(why && why->Error == GameAssetError::DeviceStorageFull);
  EXPECT_EQ(Downloads("a"), 3u);
}

TEST_F(GameAssetsModelTest, WhatAnotherGameHasLeftMakesRoomOnAFullDisk) {
  const auto a = Game("a", {shared});
  const auto b = Game("b", {shared});
  Offer({a, b});
  EXPECT_FALSE(Load(a));
  disk->Usable = 0;
  // The marker of a can't be rewritten now, so RefreshAssetStatus deletes it together with the
  // archive, and a has to be downloaded again later.
  Lumen::TestFolders::FillDisk();
  const auto why = dynamic_pointer_cast<const AssetException>(Load(b));
  EXPECT_TRUE(why && why->Error == GameAssetError::DeviceStorageFull);
  for (const char* file : {"games/a", "games/a.unzipped", "packages/a.zip"}) EXPECT_FALSE(exists(At(file)));

  disk->Usable = 1 << 30;
  Lumen::TestFolders::FreeDisk();
  EXPECT_FALSE(Load(b));
  EXPECT_FALSE(Load(a));
}

TEST_F(GameAssetsModelTest, FilesThatNoGameCanBeMadeOfAreUnpackedAnew) {
  const auto game = Game("a", {shared});
  Offer({game});
  EXPECT_FALSE(Load(game));
  for (const char* file : {"games/a/of_a", "provider/of_s"}) Write(file, "damaged");
  // Sets both markers back to Downloaded. The next load overwrites the damaged files from the kept
  // archives, so the two downloads of the first load remain the only ones.
  Get<IGameAssetsModel>()->DistrustAssets(game);
  EXPECT_FALSE(Load(game));
  EXPECT_EQ(Read("games/a/of_a"), "a");
  EXPECT_EQ(Read("provider/of_s"), "s");
  EXPECT_EQ(Downloads("a") + Downloads("s"), 2u);
}

TEST_F(GameAssetsModelTest, AGameThatCantBeLoadedRemovesNothing) {
  Write("games/other/x", "x");
  const auto errorOf = [&](const Ref<IGameConfiguration>& game) {
    const auto why = dynamic_pointer_cast<const LoadingException>(Load(game));
    return why ? std::optional(why->Error) : std::nullopt;
  };
  const auto noAsset = Game("a", {});
  noAsset->Asset = nullptr;
  const auto noList = Game("a", {});
  noList->RequiredAssets = nullptr;
  const auto dots = MakeRef<CommonAsset>();
  // Without its extension this file name is "..", the parent folder.
  dots->Url = "https://files.example/...zip";
  EXPECT_EQ(errorOf(nullptr), LoadingError::GameNotConfiguredCorrectly);
  EXPECT_EQ(errorOf(noAsset), LoadingError::GameNotConfiguredCorrectly);
  EXPECT_EQ(errorOf(noList), LoadingError::ProviderNotConfiguredCorrectly);
  EXPECT_EQ(errorOf(Game("../recovery", {})), LoadingError::GameNotConfiguredCorrectly);
  EXPECT_EQ(errorOf(Game("a\\b", {})), LoadingError::GameNotConfiguredCorrectly);
  EXPECT_EQ(errorOf(Game("a", {dots})), LoadingError::GameNotConfiguredCorrectly);

  const auto webHosted = MakeRef<Configuration::Provider>();
  webHosted->Type = ProviderType::Halden;
  noAsset->Provider = webHosted;
  // The same game without an asset now succeeds, since a web-hosted one needs no packages.
  EXPECT_FALSE(Load(noAsset));
  // None of the loads above got as far as deleting.
  EXPECT_EQ(Read("games/other/x"), "x");

  // An empty signature gets past PackagesOf and is refused by DownloadAsset, which reports the
  // game to analytics.
  EXPECT_EQ(errorOf(Game("a", {shared}, "")), LoadingError::GameNotConfiguredCorrectly);
  EXPECT_THAT(Analytics(), ElementsAre("assets failed of game 97"));
  remove_all(At("games"));
  // A file in the folder's place makes the load fail. Once the folders are gone altogether, the
  // last load creates them itself.
  Write("games", "");
  EXPECT_TRUE(Load(Game("a", {shared})));
  for (const char* folder : {"games", "packages", "provider"}) remove_all(At(folder));
  EXPECT_FALSE(Load(Game("a", {shared})));
}

}  // namespace
}  // namespace Veltro
