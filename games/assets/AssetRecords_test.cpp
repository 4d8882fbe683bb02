/*
 * Checks how a batch sorts its bundles by their flags, and how a bundle declared by its URL alone
 * gets its file name and identity.
 */
#include "games/assets/AssetRecords.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Veltro {
namespace {

using testing::ElementsAre;

TEST(AssetRecordsTest, ABatchTellsWhatToDoWithWhichBundles) {
  const BundlesLoadBatch batch{"Lobby",
                               {{.BundleUid = "old", .Unload = true},
                                {.BundleUid = "new", .Download = true, .Load = true},
                                {.BundleUid = "here", .Load = true},
                                {.BundleUid = "later", .Download = true}}};
  EXPECT_THAT(batch.BundlesToUnload(), ElementsAre("old"));
  EXPECT_THAT(batch.BundlesToLoadAndDownload(), ElementsAre("new"));
  // "here" has Load without Download. "new" has both, so it is left out of this list but still
  // counts among the downloads below.
  EXPECT_THAT(batch.BundlesToLoad(), ElementsAre("here"));
  EXPECT_THAT(batch.BundlesToDownload(), ElementsAre("new", "later"));
}

TEST(AssetRecordsTest, ExternalBundlesAreCalledAfterTheirFile) {
  const AssetBundleDeclarationInfo shop("https://cdn.example/bundles/Shop"), same = shop;
  EXPECT_EQ(shop.FileName(), "shop_" + shop.Uid + ".bundle");
  EXPECT_EQ(shop, same);
  // A copy equals its source, but a second declaration of the same URL does not.
  EXPECT_NE(shop, AssetBundleDeclarationInfo("https://cdn.example/bundles/Shop"));
}

}  // namespace
}  // namespace Veltro
