/*
 * Checks how AssetCacheService reads markers, and what DeleteUnusedAssets leaves of a set of files
 * written to the test folders.
 */
#include "games/packages/AssetCacheService.h"

#include <gmock/gmock.h>

#include "games/packages/TestPackages.h"
#include "games/packages/ZipAdapter.h"

namespace Veltro {
namespace {

class AssetCacheServiceTest : public PackagesTest {
 protected:
  AssetCacheService cache{Get<IGameModel>()};
};

TEST_F(AssetCacheServiceTest, AMarkerCountsForItsSignatureAlone) {
  const auto package = ZipAdapter::Adapt(*Game("reels", {}, "Ab1"));
  // Each text comes with the status number it should give, 0 being Unknown. Any kind of line break
  // passes, as does a space or plus before the number; a blank third line, other letter case or a
  // word doesn't.
  const std::pair<const char*, int> markers[] = {
      {"Ab1\n2\n", 2}, {"Ab1\r\n 1\r\n", 1}, {"Ab1\r+2", 2}, {"Ab1\n7\n", 7}, {"Ab1\n2\n\n", 0},
      {"aB1\n2\n", 0}, {"Ab1\ntwo\n", 0},    {"Ab1\n", 0},   {"", 0},         {"\n2\n", 0}};
  EXPECT_EQ(cache.GetAssetStatus(*package), AssetStatus::Unknown);
  for (const auto& [marker, status] : markers) {
    Write("games/reels.unzipped", marker);
    EXPECT_EQ(cache.GetAssetStatus(*package), static_cast<AssetStatus>(status)) << marker;
  }
  // The empty first line must not pass for a signature that has no value.
  Write("games/reels.unzipped", "\n2\n");
  GameZipAsset unsigned_ = *package;
  unsigned_.Signature = {};
  EXPECT_EQ(cache.GetAssetStatus(unsigned_), AssetStatus::Unknown);
  cache.SetAssetStatus(*package, AssetStatus::Downloaded);
  EXPECT_EQ(Read("games/reels.unzipped"), "Ab1\n1\n");
}

TEST_F(AssetCacheServiceTest, WhatTheNextGameDoesntNeedGoes) {
  const auto shared = Asset("s", "1");
  const auto played = Game("a.b", {shared});
  const auto noList = Game("plain", {});
  // PackagesOfCatalogue skips a game without a list, so the marker of "plain" goes like that of
  // "gone".
  noList->RequiredAssets = nullptr;
  // "renewed" has signature 2 here while its marker says 1, so its archive counts as obsolete.
  Offer({played, Game("known", {Asset("t", "1")}), Game("renewed", {}, "2"), Game("odd", {}), noList});
  for (const char* file : {"games/a.b/x", "games/known/x", "games/gone/x", "provider/GAMES/s.json",
                           "provider/GAMES/x.json", "provider/GAMES/folder/x.json", "provider/x",
                           "packages/known.zip", "packages/renewed.zip", "packages/gone.zip"}) {
    Write(file, "x");
  }
  for (const char* game : {"a.b", "known", "renewed", "gone", "plain"}) {
    Write(Format("games/{0}.unzipped", game), "1\n2\n");
  }
  Write("games/odd.unzipped", "1\n7\n");
  Write("provider/s.unzipped", "1\n2\n");
  Write("provider/t.unzipped", "1\n2\n");

  // Only "a.b" and "s" are needed. "known" and "t" fall from 2 to 1, "renewed" loses its archive
  // but not its marker, and "gone" the other way round.
  cache.DeleteUnusedAssets({ZipAdapter::Adapt(*played), ZipAdapter::Adapt(*shared)});
  std::vector<std::string> left;
  for (const char* folder : {"games", "packages", "provider"}) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(At(folder))) {
      const std::string path = entry.path().lexically_relative(At(""));
      const bool isMarker = path.ends_with(".unzipped");
      // The signatures have one character, so the status is the third: "1\n2\n" adds " 2" to the
      // path.
      if (entry.is_regular_file()) left.push_back(path + (isMarker ? " " + Read(path).substr(2, 1) : ""));
    }
  }
  EXPECT_THAT(left, testing::UnorderedElementsAre(
                        "games/a.b.unzipped 2", "games/a.b/x", "games/known.unzipped 1",
                        "games/odd.unzipped 7", "games/renewed.unzipped 2", "packages/gone.zip",
                        "packages/known.zip", "provider/GAMES/folder/x.json", "provider/GAMES/s.json",
                        "provider/s.unzipped 2", "provider/t.unzipped 1", "provider/x"));
}

}  // namespace
}  // namespace Veltro
