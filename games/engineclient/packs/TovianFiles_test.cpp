/*
 * Tests the preloading, unpacking and loading of packs against a local server and real folders.
 * PreloadTest serves a manifest, an archive and a plain pack; its tests alter an answer, run
 * Preload until a handler is called, and compare the files on the disk, the failures and the
 * number of requests. The FileExtracterTest cases give archives to the extracter directly.
 * LoadedPacksTest writes packs straight into the pack folder, without a server, and checks which
 * materials the stage still has after loading and unloading.
 */
#include "games/engineclient/packs/TovianFiles.h"

#include <gmock/gmock.h>

#include <random>

#include "core/log/LogTargets.h"
#include "core/routines/DiskUtility.h"
#include "games/engineclient/host/TovianNativeFactory.h"
#include "games/engineclient/packs/FileExtracter.h"
#include "games/engineclient/packs/PackWriter.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/engineclient/packs/TestArchive.h"
#include "games/engineclient/render/RenderStage.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;
using testing::StartsWith;

class PreloadTest : public testing::Test {
 protected:
  PreloadTest() {
    files->GameAssetBasePath = (folders.Root() / "packs").native();
    // The sizes needn't match the bodies, as progress counts what the manifest declares: 300 and
    // 100, though the packs hold 200000 and 5 bytes. The ios entry shows that other platforms are
    // left alone.
    Serve(Manifest, R"({"manifest": {"name": "canyon", "version": "3.1", "platforms": [
        {"platform": "ios", "files": [{"file": "other.tovian", "size": 1}]},
        {"platform": "android", "files": [{"file": "main.tovian", "size": 300, "compressedFile": "main.tovian.tgz"},
                                          {"file": "extra.tovian", "size": 100}]}]}})");
    Serve(Archive, TarGzWith({{"main.tovian", main}}));
    Serve(Plain, "extra");
  }

  void Serve(const std::string& path, const std::string& body) {
    server.Serve(path, [body](const ServerRequest&) { return ServerAnswer{.Body = body}; });
  }
  // The server's lists grow through the whole test, so the expected numbers are running totals and
  // not those of the last preload.
  std::size_t Requests() const {
    std::size_t count = 0;
    for (const char* path : {Manifest, Archive, Plain}) count += server.Requests(path).size();
    return count;
  }

  // Until it has succeeded or failed.
  void Preload() {
    // Cleared each time, so that a test can preload repeatedly and see the outcome of the last run
    // alone.
    isComplete = false;
    failures.clear();
    progress.clear();
    files->PreloadAssets(
        "7", server.Url(), [this] { isComplete = true; },
        [this](const std::string& why) { failures.push_back(why); },
        [this](std::int32_t done, std::int32_t total) { progress.emplace_back(done, total); });
    // A failure ends the wait as well, so this can return while another file is still being
    // downloaded.
    Lumen::StepUntil([this] { return isComplete || !failures.empty(); });
  }

  // By their paths below the game's folder.
  std::map<std::string, std::string> OnDisk() const {
    // A map sorts by path, so the tests can list the expected files in a fixed order, whatever
    // order the folder is read in.
    std::map<std::string, std::string> found;
    const std::filesystem::path folder = folders.Root() / "packs/7";
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      if (entry.is_regular_file())
        found[entry.path().lexically_relative(folder)] = Lumen::Files::Read(entry.path());
    }
    return found;
  }

  static constexpr const char* Manifest = "/resources/tovian_manifest.json";
  static constexpr const char* Archive = "/resources/android/main.tovian.tgz";
  static constexpr const char* Plain = "/resources/android/extra.tovian";

  const std::string main = std::string(200'000, 'm');
  const Lumen::TestFolders folders;
  Server server;
  const Lumen::Handle<Lumen::Object> host = Lumen::Object::Make("Host");
  // TovianFiles finds its downloader through its owner, so both have to be on the same object.
  const Lumen::Handle<TovianDownloader> downloader = host->Add<TovianDownloader>();
  const Lumen::Handle<TovianFiles> files = host->Add<TovianFiles>();
  bool isComplete = false;
  std::vector<std::string> failures;
  std::vector<std::pair<int, int>> progress;
};

TEST_F(PreloadTest, TheFirstOneDownloadsEverythingAndLaterOnesNothing) {
  Preload();
  EXPECT_TRUE(isComplete);
  EXPECT_THAT(progress, SizeIs(2));
  // The files can finish in either order, so the first report may be 100 or 300; only the last is
  // certain, 300 + 100 = 400.
  EXPECT_THAT(progress.back(), Pair(400, 400));
  EXPECT_TRUE(TovianNativeFactory::MANIFEST_VERSION.MatchesOrExceeds(3, 1));
  EXPECT_THAT(OnDisk(), ElementsAre(Pair("android/extra.tovian", "extra"), Pair("android/main.tovian", main),
                                    Pair("tovian_manifest.json", HasSubstr("canyon"))));
  EXPECT_EQ(server.Requests(Archive).at(0).Header("Accept-Encoding"), "identity");

  Preload();
  EXPECT_TRUE(isComplete);
  EXPECT_THAT(progress, IsEmpty());
  // One request each for the manifest, the archive and the plain pack, all from the first preload.
  EXPECT_EQ(Requests(), 3u);

  remove(folders.Root() / "packs/7/android/extra.tovian");
  Preload();
  // The total covers only what is missing, so it is 100 and not 400. The manifest is read from the
  // disk, and one more request makes 4.
  EXPECT_THAT(progress, ElementsAre(Pair(100, 100)));
  EXPECT_EQ(Requests(), 4u);

  // The manifest goes with the rest of the folder, so all three files are asked for again: 4 + 3 =
  // 7.
  files->ClearGameCache = true;
  Preload();
  EXPECT_EQ(Requests(), 7u);
}

// Each kind of bad answer costs one attempt: a wrong status, a body that is cut off, half an
// archive, and an archive without the promised file. The archive fails twice and so succeeds on
// the last attempt it has.
TEST_F(PreloadTest, AnAnswerThatIsntWholeIsAskedForAgain) {
  const std::string whole = TarGzWith({{"main.tovian", main}});
  server.AnswerNext(Manifest, {.Status = 503, .Body = "{}"});
  server.CutNext(Plain, 3);
  server.AnswerNext(Archive, {.Body = whole.substr(0, whole.size() / 2)});
  // This one unpacks without an error, so only the check for LocalName at the end of Keep can
  // refuse it.
  server.AnswerNext(Archive, {.Body = TarGzWith({{"other.tovian", "x"}})});
  Preload();
  EXPECT_TRUE(isComplete);
  EXPECT_THAT(failures, IsEmpty());
  EXPECT_EQ(OnDisk()["android/main.tovian"], main);
  EXPECT_EQ(OnDisk()["android/extra.tovian"], "extra");
  EXPECT_EQ(server.Requests(Manifest).size(), 2u);
  EXPECT_EQ(server.Requests(Plain).size(), 2u);
  EXPECT_EQ(server.Requests(Archive).size(), 3u);
}

// The first attempt and MaxDownloadRetries = 2 further ones make three requests, followed by a
// single failure.
TEST_F(PreloadTest, AFileThatCantBeHadFailsAfterThreeAttempts) {
  server.Serve(Archive, [](const ServerRequest&) { return ServerAnswer{.Status = 404, .Body = "Not here"}; });
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  // Keeps out the debug line that Download writes for each file, as the list of messages below is
  // exact.
  Logger::Instance().SetLogLevel(LogLevel::Warn);
  const Lumen::TestLog log;
  Preload();
  EXPECT_THAT(failures, ElementsAre(EndsWith(" => " + server.Url(Archive))));
  EXPECT_FALSE(isComplete);
  EXPECT_EQ(server.Requests(Archive).size(), 3u);
  // The other file has its own routine and isn't stopped by the failure. It reports 100 of 400,
  // but completion never follows, because one file stays missing.
  Lumen::StepUntil([this] { return !progress.empty(); });
  EXPECT_THAT(progress, ElementsAre(Pair(100, 400)));
  EXPECT_THAT(OnDisk(),
              ElementsAre(Pair("android/extra.tovian", "extra"), Pair("tovian_manifest.json", testing::_)));
  EXPECT_THAT(log,
              ElementsAre(HasSubstr("retries  :1"), HasSubstr("retries  :2"), HasSubstr("Download failed")));

  Serve(Archive, TarGzWith({{"main.tovian", main}}));
  Preload();
  EXPECT_TRUE(isComplete);
  // The plain pack was kept from the failed preload, so the new one only has to fetch the archive.
  EXPECT_EQ(server.Requests(Plain).size(), 1u);
}

// A file that can't be written goes the same way as a bad answer: some retries, then one report.
// The same downloader must work again once there is room.
TEST_F(PreloadTest, AFullDiskIsAFailureToo) {
  Lumen::TestFolders::FillDisk();
  Preload();
  EXPECT_THAT(failures, SizeIs(1));
  Lumen::TestFolders::FreeDisk();
  Preload();
  EXPECT_TRUE(isComplete);
}

// The download itself succeeds here, and it is Parse that refuses the page. If ProcessManifest
// didn't delete the file, the second preload would find it on the disk and fail in the same way.
TEST_F(PreloadTest, AManifestThatCantBeReadIsForgotten) {
  server.AnswerNext(Manifest, {.Body = "<html>Please sign in</html>"});
  Preload();
  EXPECT_THAT(failures, ElementsAre(StartsWith("Error processing manifest: ")));
  EXPECT_THAT(OnDisk(), IsEmpty());
  Preload();
  EXPECT_TRUE(isComplete);
}

// The first entry leads out of the folder by its file and the second by its compressedFile, so
// both names have to be checked. The two are left out of the total, which is 100 and not 102.
TEST_F(PreloadTest, NamesThatLeadElsewhereAreLeftOut) {
  Serve(Manifest, R"({"manifest": {"name": "canyon", "platforms": [{"platform": "android", "files": [
      {"file": "../main.tovian", "size": 1}, {"file": "a.tovian", "size": 1, "compressedFile": "../a.tgz"},
      {"file": "extra.tovian", "size": 100}]}]}})");
  Preload();
  EXPECT_THAT(progress, ElementsAre(Pair(100, 100)));
  // Seen from the pack folder this path leads to the manifest, which exists. LoadTovianFile
  // replaces it with an empty path, so the manifest is neither opened nor deleted.
  EXPECT_FALSE(files->LoadTovianFile("../tovian_manifest.json"));
  EXPECT_THAT(files->LoadingErrors, ElementsAre("Could not load file ../tovian_manifest.json"));
}

// After "8", game 7 still has files to download, so Initialize would end the old routines anyway.
// After "9" it has none, and only the StopRoutines at the start of PreloadAssets can end them.
TEST_F(PreloadTest, AnotherGameEndsWhatTheLastOneWasLoading) {
  bool isOver = false;
  for (const char* last : {"8", "9"}) {
    const std::size_t before = server.Requests(Plain).size();
    server.Hold(Plain);
    files->PreloadAssets(
        last, server.Url(), [&] { isOver = true; }, [&](const std::string&) { isOver = true; }, {});
    // Waits until the held request has reached the server, so that there is a download under way
    // to be ended.
    Lumen::StepUntil([&] { return server.Requests(Plain).size() > before; });
    server.Release(Plain);
    Preload();  // the second time everything is on the disk
    EXPECT_TRUE(isComplete);
  }
  // One more round trip gives a late answer to the old download the time to arrive; without it the
  // check below could pass too early.
  const auto later = Lumen::WebRequest::Get(server.Url(Plain))->Send();
  Lumen::StepUntil([&] { return later->Done(); });
  EXPECT_FALSE(isOver);
}

// The archive tries to get out by "..", by an absolute path, and by a link to the parent with a
// file behind it. These entries are passed over without an exception, and "e/f", which comes after
// them, is still written.
TEST(FileExtracterTest, WritesFilesBelowTheFolderAlone) {
  const Lumen::TestFolders folders;
  const std::filesystem::path folder = folders.Root() / "out";
  Lumen::Files::Write(folders.Root() / "a.tgz", TarGzWith({{"./a", "a"},
                                                           {"../b", "b"},
                                                           {folders.Root() / "c", "c"},
                                                           {"link", "", ".."},
                                                           {"link/d", "d"},
                                                           {"e/f", "f"}}));
  FileExtracter::ExtractTarGz(folders.Root() / "a.tgz", folder);
  EXPECT_EQ(Lumen::Files::Read(folder / "a"), "a");
  EXPECT_EQ(Lumen::Files::Read(folder / "e/f"), "f");
  for (const char* outside : {"b", "c", "d"}) EXPECT_FALSE(exists(folders.Root() / outside)) << outside;
}

TEST(FileExtracterTest, WhatIsBrokenOrDoesntFitChangesNothing) {
  const Lumen::TestFolders folders;
  const std::filesystem::path folder = folders.Root() / "out";
  create_directory(folder);
  Lumen::Files::Write(folder / "a", "old");
  // Random bytes hardly compress, so the middle of the archive lies within "d", and "a" and "b/c"
  // are already complete when the data ends.
  std::string noise(200'000, '\0');
  std::ranges::generate(noise, std::minstd_rand());
  const std::string whole = TarGzWith({{"a", "new"}, {"b/c", "c"}, {"d", noise}});
  const auto refuses = [&](const std::string& archive) {
    Lumen::Files::Write(folders.Root() / "a.tgz", archive);
    EXPECT_THROW(FileExtracter::ExtractTarGz(folders.Root() / "a.tgz", folder), Exception);
    const std::filesystem::directory_iterator left(folder);
    // The old "a" must be unchanged and still the only entry; anything left over from the attempt
    // would raise the distance above 1.
    return Lumen::Files::Read(folder / "a") == "old" && std::distance(left, {}) == 1;
  };
  EXPECT_TRUE(refuses(whole.substr(0, whole.size() / 2)));
  // In the folder "a" is a file, so "a/d" can't be written below it. By then "b" and "c" have had
  // their turn, and they mustn't stay either.
  EXPECT_TRUE(refuses(TarGzWith({{"b", "b"}, {"c", "c"}, {"a/d", "d"}, {"e", "e"}})));
  DiskUtility::Instance().SetOutOfSpaceThreshold(1LL << 40);  // more than any disk has
  // The archive is whole this time, so only the threshold can be the cause of the refusal.
  EXPECT_TRUE(refuses(whole));
}

// Packs that lie on the disk, and what is drawn with them.
class LoadedPacksTest : public testing::Test {
 protected:
  // The manifest is on the disk and lists no files, so PreloadAssets completes within the call and
  // sends no request. It is needed because it sets the game and the platform that make up the pack
  // folder.
  LoadedPacksTest() {
    files->GameAssetBasePath = folder.native();
    Write("../tovian_manifest.json",
          R"({"manifest": {"name": "canyon", "platforms": [{"platform": "android", "files": []}]}})");
    files->PreloadAssets("7", "http://localhost", [] {}, {}, {});
  }

  void Write(const std::string& name, const std::string& contents) {
    // Needed for the manifest as well, since its path goes through android and back up to the
    // game's folder.
    create_directories(folder / "7/android");
    Lumen::Files::Write(folder / "7/android" / name, contents);
  }
  static PackWriter PackWith(const std::string& texture) {
    PackWriter pack;
    // The length is given because the pixel contains zero bytes, and a string made from the bare
    // literal would end at the first of them.
    pack.AddTexture(texture, {.Width = 1, .Height = 1, .Pixels = std::string("\xFF\0\0\xFF", 4)});
    return pack;
  }
  bool Has(const std::string& texture) {
    return static_cast<bool>(stage.Catalogue->GetTextureMaterial(StringHash::Calculate(texture)));
  }

  RenderStage stage;
  const std::filesystem::path folder = Lumen::App::Paths().Cache / "packs";
  const Lumen::Handle<TovianFiles> files = stage.Objects->Owner().Get<TovianFiles>();
};

// Both packs contain "H", so unloading the first mustn't take away a picture that the second still
// uses.
TEST_F(LoadedPacksTest, APictureOfTwoPacksGoesWithTheLast) {
  for (const char* name : {"a", "b"}) {
    Write(name, PackWith("H").Bytes());
    EXPECT_TRUE(files->LoadTovianFile(name));
  }
  // The texture is one red pixel stretched over the sprite, so its middle shows FF0000, or 000000
  // once the texture is gone.
  const auto colorOfH = [&] {
    stage.Draw(TestMessage().Sprite(1, "H", {0, 0, 100, 100}));
    stage.Look();
    return stage.At(50, 50).Hex();
  };
  EXPECT_EQ(colorOfH(), "FF0000");
  files->UnloadTovianFile("a");
  EXPECT_EQ(colorOfH(), "FF0000");
  files->UnloadTovianFile("b");
  EXPECT_EQ(colorOfH(), "000000");
}

TEST_F(LoadedPacksTest, ADamagedPackFailsAndIsForgotten) {
  std::string pack = PackWith("H").Bytes();
  // The header takes 34 bytes and the tag's first two fields 8, so TagLength lies at 42. The new
  // bytes are -16 in little-endian order, which cancels the 16 bytes of the tag itself.
  pack.replace(42, 4, "\xF0\xFF\xFF\xFF");  // its first tag leads back to itself
  Write("c", pack);
  EXPECT_FALSE(files->LoadTovianFile("c"));
  EXPECT_THAT(files->LoadingErrors, ElementsAre("Could not load file c"));
  EXPECT_FALSE(exists(folder / "7/android/c"));
}

// Its list comes first, so that only what it names is missing.
TEST_F(LoadedPacksTest, ACutOffPackIsPlayedOnceMoreAtMost) {
  PackWriter writer = PackWith("H");
  writer.AddTexture("lost", {.Width = 8, .Height = 8, .Pixels = std::string(256, 'x')});
  const std::string pack = writer.Bytes();
  // "lost" was added last and has 256 bytes of pixels, so cutting 100 from the end spoils it
  // alone.
  Write("c", pack.substr(0, pack.size() - 100));
  EXPECT_TRUE(files->LoadTovianFile("c"));
  EXPECT_TRUE(Has("H"));
  EXPECT_FALSE(Has("lost"));
  EXPECT_FALSE(exists(folder / "7/android/c")) << "the next start downloads it again";
}

TEST_F(LoadedPacksTest, APackGoesWithItsLastUser) {
  PackWriter pack = PackWith("coin");
  // Sequence and texture share a name and so a hash, and unloading has to repeat its call until
  // both are gone.
  pack.AddImageSequence("coin", {"coin"}, {{0, 0, 1, 1}});
  pack.AddTexture("apple",
                  {.Width = 8, .Height = 8, .Pixels = std::string(32, 'x'), .CompressionFormat = 35842});
  Write("main.tovian", pack.Bytes());
  EXPECT_TRUE(files->LoadTovianFile("main.tovian"));
  // One bad texture doesn't make the pack fail: it loads, and the error is only listed.
  EXPECT_THAT(files->LoadingErrors,
              ElementsAre("File: main.tovian Error: Texture format invalid (PVRTC_RGBA4)"));
  // The count rises to 2 and nothing is read, so no error is listed. The unload takes it back to
  // 1, and "coin" stays.
  EXPECT_TRUE(files->LoadTovianFile("main.tovian"));
  EXPECT_FALSE(files->HasErrors());
  files->UnloadTovianFile("main.tovian");
  EXPECT_TRUE(Has("coin"));

  // The count is 0 from here, so the next unload removes nothing. The load after it makes it 1,
  // and the unload by the archive's name then takes the pack away.
  files->ResetRefsForFastReload();  // the new page has no pack yet
  files->UnloadTovianFile("main.tovian");
  EXPECT_TRUE(Has("coin"));
  EXPECT_TRUE(files->LoadTovianFile("main.tovian"));
  files->UnloadTovianFile("main.tovian.tgz");
  EXPECT_FALSE(Has("coin"));
  EXPECT_FALSE(stage.Catalogue->GetImageSequence(StringHash::Calculate("coin")));

  EXPECT_TRUE(files->LoadTovianFile("main.tovian"));
  files->CleanUp();
  EXPECT_FALSE(Has("coin"));
  // "coin" can only come back if CleanUp has forgotten the pack, since a pack that is still known
  // would just be counted.
  EXPECT_TRUE(files->LoadTovianFile("main.tovian"));
  EXPECT_TRUE(Has("coin"));
}

}  // namespace
}  // namespace Veltro
