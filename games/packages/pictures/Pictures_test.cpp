/*
 * Tests the three ways to get a picture against a local server: the service that tries again after
 * errors, the model that shares pictures and keeps them in files, and the model without a cache.
 * The fixture serves a real picture and a text that is none. Most checks count the requests that
 * reached the server, which tells a new download from a picture that was already there.
 */
#include <gmock/gmock.h>

#include "core/log/LogTargets.h"
#include "games/packages/TestPackages.h"
#include "games/packages/pictures/TextureDownloaderService.h"

namespace Veltro {
namespace {

using testing::HasSubstr;
using testing::SizeIs;

class PicturesTest : public PackagesTest {
 protected:
  PicturesTest() {
    // The picture is 3 wide, so a download that ends in "3" has brought this one.
    Lumen::Texture(3, 2).SavePng(folders.Root() / "picture.png");
    const std::string picture = Lumen::Files::Read(folders.Root() / "picture.png");
    server.Serve("/picture", [picture](const ServerRequest&) { return ServerAnswer{.Body = picture}; });
    server.Serve("/text", [](const ServerRequest&) { return ServerAnswer{.Body = "<html>"}; });
  }

  // The picture's width, or why there is none.
  static std::string EndOf(const Ref<Promise<Ref<Lumen::Texture>>>& download) {
    std::string end;
    download->Then(
        [&](const Ref<Lumen::Texture>& texture) { end = NumberText(std::int64_t{texture->Width()}); });
    const Failure why = FailureOf(download);
    return why ? why->what() : end;
  }
};

// ---- One at a time

class TextureDownloaderServiceTest : public PicturesTest {
 protected:
  std::string Download(const Text& url) { return EndOf(downloader.Download(url)); }
  static std::vector<std::string> Warnings() {
    std::vector<std::string> warnings;
    // Other parts may log too, so only the lines of the retry loop are kept.
    std::ranges::copy_if(BufferedLogTarget::Buffer(), std::back_inserter(warnings),
                         [](const auto& line) { return line.find("retry count") != std::string::npos; });
    return warnings;
  }

  TextureDownloaderService downloader;
};

TEST_F(TextureDownloaderServiceTest, TriesSevenTimes) {
  Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  // Two failures, then the real picture: 3 requests and 2 warnings.
  for (int i = 0; i < 2; ++i) server.AnswerNext("/picture", {.Status = 503});
  EXPECT_EQ(Download(server.Url("/picture")), "3");
  EXPECT_THAT(Warnings(), SizeIs(2));
  // One failure more than there are tries, so the download must give up by itself and not for lack
  // of errors.
  for (int i = 0; i < 8; ++i) server.AnswerNext("/picture", {.Status = 503});
  EXPECT_THAT(Download(server.Url("/picture")), HasSubstr("503"));
  EXPECT_THAT(server.Requests("/picture"), SizeIs(3 + 7));
  EXPECT_THAT(Warnings(), SizeIs(2 + 7));
  // The newest line stands first in the buffer, so this is the warning of the last try.
  EXPECT_THAT(Warnings().front(), HasSubstr("retry count: 7"));
  EXPECT_FALSE(downloader.IsDownloading());

  // The request itself succeeds here, so there is no second try.
  EXPECT_EQ(Download(server.Url("/text")), "Downloaded Texture is null.");
  EXPECT_EQ(Download(""), "Url provided is either null or empty.");
}

TEST_F(TextureDownloaderServiceTest, WhatIsDisposedOfStaysUnsettled) {
  // The answer is held back so that the download is still running when it is disposed of.
  server.Hold("/picture");
  const auto download = downloader.Download(server.Url("/picture"));
  EXPECT_TRUE(downloader.IsDownloading());
  server.Requests("/picture", 1);
  downloader.Dispose();
  EXPECT_FALSE(downloader.IsDownloading());
  server.Release("/picture");
  // The service can be used again after Dispose, and the first promise stays pending even though
  // the server now answers.
  EXPECT_EQ(Download(server.Url("/picture")), "3");
  EXPECT_EQ(download->State(), PromiseState::Pending);
}

// ---- Shared ones

class TextureDownloadModelTest : public PicturesTest {
 protected:
  Ref<ICachedTexture> Show(const std::string& path) {
    const auto texture = Get<ITextureDownloadModel>()->GetTexture(server.Url(path));
    // Each Show counts as one holder, so two calls need two releases before the picture goes.
    texture->Retain();
    return texture;
  }
  bool IsThere(const std::string& path) {
    return Get<ITextureDownloadModel>()->HasDownloadedTexture(server.Url(path));
  }
  void Await(const std::string& path) {
    Lumen::StepUntil([&] { return IsThere(path); });
  }
  static std::filesystem::path KeptFile() {
    // Takes the first entry of the folder, so it needs exactly one kept file to be sure which it
    // is.
    return *std::filesystem::directory_iterator(At("CachedTextures"));
  }
};

TEST_F(TextureDownloadModelTest, APictureIsDownloadedOnceForAllHoldersAndRuns) {
  const auto texture = Show("/picture");
  int shown = 0;
  texture->AddTextureLoadedCallback([&](const Ref<Lumen::Texture>&) { ++shown; });
  EXPECT_EQ(Show("/picture"), texture);
  Await("/picture");
  // Added after the download, this callback is called at once; together with the first one that
  // makes 2.
  texture->AddTextureLoadedCallback([&](const Ref<Lumen::Texture>&) { ++shown; });
  EXPECT_EQ(shown, 2);
  texture->Release();
  EXPECT_TRUE(IsThere("/picture"));
  texture->Release();
  EXPECT_FALSE(IsThere("/picture"));
  EXPECT_TRUE(texture->Texture()->Destroyed());

  const std::string url = server.Url("/picture");
  EXPECT_THAT(server.Requests("/picture"), SizeIs(1));
  server.Stop();
  // A new model knows no pictures, and without a downloader or a server the kept file is the only
  // source left.
  TextureDownloadModel nextRun(nullptr);
  EXPECT_EQ(nextRun.GetTexture(url)->Texture()->Width(), 3);
}

TEST_F(TextureDownloadModelTest, WhatIsNoPictureIsDownloadedAgain) {
  Show("/picture");
  Await("/picture");
  // Spoils the kept file, so that the next load from it finds no picture.
  Lumen::Files::Write(KeptFile(), "half a pict");
  // Show has retained the picture once, so this release is the last: the model forgets it and the
  // next Show has to look at the file.
  Get<ITextureDownloadModel>()->GetTexture(server.Url("/picture"))->Release();
  EXPECT_FALSE(IsThere("/picture"));
  Show("/picture");
  Await("/picture");
  // The first request filled the file; the second was needed because the spoilt one was thrown
  // away.
  EXPECT_THAT(server.Requests("/picture"), SizeIs(2));

  Show("/text");
  // While the first download runs, Show gets the same one again. Once it has failed, the next Show
  // starts another, which is the second request.
  Lumen::StepUntil([&] {
    Show("/text");
    return server.Requests("/text").size() == 2;
  });
  // The one file is the picture. The text was never written, since it is checked before it is
  // kept.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(At("CachedTextures")), {}), 1);
}

TEST_F(TextureDownloadModelTest, APictureThatCantBeKeptIsShown) {
  // The picture can't be written now, but the download must still succeed.
  Lumen::TestFolders::FillDisk();
  Show("/picture");
  Await("/picture");
  Lumen::TestFolders::FreeDisk();
}

TEST_F(PicturesTest, APictureWithoutACacheComesFromItsAddress) {
  const auto images = Get<IDownloadImageModel>();
  EXPECT_EQ(EndOf(images->DownloadImageWithUrl(server.Url("/picture"))), "3");
  EXPECT_EQ(EndOf(images->DownloadImageWithUrl(server.Url("/text"))), "Error downloading user image");
  EXPECT_EQ(EndOf(images->DownloadImageWithUrl({})), "Invalid user image url");
}

}  // namespace
}  // namespace Veltro
