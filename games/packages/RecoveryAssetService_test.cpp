/*
 * Tries the recovery service on real files, with a backend that records its calls. One test covers
 * sending and then clearing, the other a legacy name that contains a folder.
 */
#include "games/packages/RecoveryAssetService.h"

#include <gmock/gmock.h>

#include "games/packages/TestPackages.h"

namespace Veltro {
namespace {

using RecoveryAssetServiceTest = PackagesTest;

TEST_F(RecoveryAssetServiceTest, TheServerGetsTheFileAlthoughItIsDeletedAtOnce) {
  const RecoveryAssetConfiguration files("reels_v2", At("recovery/reels_7"), true);
  const auto service = Get<IRecoveryAssetService>();
  const auto& calls = models->Ebrix->Calls;
  // No file has been written yet, so this ends with a warning in the log and no request.
  service->SendRecoveryDataToServer(Game("reels", {}), files);
  EXPECT_TRUE(calls.empty());

  // The last file isn't named in the configuration and has to outlive the clearing.
  for (const char* file : {"recovery/reels_7.json", "recovery/reels_7.json.retries", "reels_v2.json",
                           "reels_v2.json.retries", "recovery/reels_8.json"}) {
    Write(file, "the round");
  }
  service->SendRecoveryDataToServer(Game("reels", {}), files);
  service->ClearRecoveryData(files, "data.json");
  // One call in all: the attempt without a file added none.
  ASSERT_EQ(calls.size(), 1u);
  EXPECT_EQ(calls[0].Argument<Bytes>().Data, "the round");
  for (const auto& file : {files.RecoveryFilename, files.RetriesFilename, files.LegacyRecoveryFilename,
                           files.LegacyRetriesFilename}) {
    EXPECT_FALSE(std::filesystem::exists(file)) << file;
  }
  EXPECT_EQ(Read("recovery/reels_8.json"), "the round");
}

TEST_F(RecoveryAssetServiceTest, ALegacyNameLeadsToNoOtherFolder) {
  Write("recovery/reels_8.json", "the round");
  // The parent path "recovery" in the legacy name makes the service skip that pair.
  Get<IRecoveryAssetService>()->ClearRecoveryData({"recovery/reels_8", At("recovery/reels_7"), false}, {});
  EXPECT_EQ(Read("recovery/reels_8.json"), "the round");
}

}  // namespace
}  // namespace Veltro
