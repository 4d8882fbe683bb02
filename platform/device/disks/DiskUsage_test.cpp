#include "platform/device/disks/DiskUsage.h"

#include <gtest/gtest.h>

#include "lumen/device/TestFolders.h"
#include "sandbox/device/AndroidHost.h"

namespace Veltro {
namespace {

TEST(DiskUsageTest, MeasuresTheStorageThatHoldsTheApp) {
  using Paths = std::vector<std::string>;
  const Lumen::TestFolders folders;
  const std::string here = folders.Root();
  const struct {
    const char* Why;
    bool IsExternal;
    bool IsRemovable;
    std::string Data;
    std::string External;
    Paths Cards;
    Paths Sticks;
  } cases[] = {{"internal", false, false, here, "/no", {"/no"}, {}},
               {"removable", true, true, "/no", here, {"/no"}, {}},
               {"no card", true, false, "/no", here, {}, {}},
               {"one card", true, false, "/no", "/no", {here}, {here}},
               {"a card beside a stick", true, false, "/no", "/no", {"/stick", here, "/no"}, {"/stick"}},
               {"sticks alone", true, false, "/no", here, {"/a", "/b"}, {"/b", "/a"}},
               {"a card without a path", true, false, "/no", here, {"/stick", "", "/no"}, {"/stick"}}};
  for (const auto& phone : cases) {
    const auto device = MakeRef<AndroidHost>("");
    Lumen::Java::SetHost(device);
    const auto answer = [&](const std::string& method, const AndroidHost::Value& value) {
      device->SetAnswer("com.kelvane.android.DiskUtils." + method, value);
    };
    answer("isInstalledOnExternalStorage", phone.IsExternal);
    answer("isExternalStorageRemovable", phone.IsRemovable);
    answer("getDataDirectoryPath", Text(phone.Data));
    answer("getExternalStorageDirectoryPath", Text(phone.External));
    answer("getRawSecondaryStoragePaths", phone.Cards);
    answer("getExternalUSBPaths", phone.Sticks);
    const DiskUsageAndroid usage;
    EXPECT_GT(usage.TotalSpace(), 0) << phone.Why;
    EXPECT_GT(usage.TotalSpace(), usage.UsedSpace()) << phone.Why;
    EXPECT_GE(usage.FreeSpace(), usage.UsableSpace()) << phone.Why;
    EXPECT_EQ(usage.GetUsableSpace("/no"), 0);
    EXPECT_NO_THROW(usage.DebugLog());
  }
}

}  // namespace
}  // namespace Veltro
