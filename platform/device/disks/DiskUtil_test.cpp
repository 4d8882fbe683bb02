#include "platform/device/disks/DiskUtil.h"

#include <gtest/gtest.h>

#include "base/Exception.h"
#include "base/Format.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "sandbox/device/AndroidHost.h"

namespace Veltro {
namespace {

class DiskUtilTest : public testing::Test {
 protected:
  DiskUtilTest() { Lumen::Java::SetHost(device); }

  // Both commands print it: what is meant for one, the other skips.
  void Mount(std::string output) {
    device->SetAnswer("com.kelvane.android.DiskUtils.getProcessOutput", Text(std::move(output)));
  }

  const Lumen::TestFolders folders;
  const Ref<AndroidHost> device = MakeRef<AndroidHost>("");
};

TEST_F(DiskUtilTest, ReadsSizesAsTheyArePrinted) {
  const std::pair<const char*, std::int64_t> sizes[] = {{"2048", 2'048},
                                                        {"100K", 102'400},
                                                        {"512M", 536'870'912},
                                                        {"1.5G", 1'610'612'736},
                                                        {"2T", 2LL << 40},
                                                        {"0", 0},
                                                        {"1.3", 1},
                                                        {"4096000000000", 4'096'000'000'000}};
  for (const auto& [text, bytes] : sizes) EXPECT_EQ(DiskUtil::ConvertBytes(text), bytes) << text;
  for (const char* text : {"", "K", "Size", "5k", "9999999999T", "NaN", "1 2"}) {
    EXPECT_THROW(DiskUtil::ConvertBytes(text), FormatException) << text;
  }
}

TEST_F(DiskUtilTest, JoinsWhatTheCommandsTell) {
  Mount(
      "Filesystem Size Used Free Blksize\n"
      "/data\t4G 1G 3G 4096\n"
      "/data 4G 2G 2G 4096\n"
      "/cache 1G 1G 0 4096\n"
      "/mnt/a 4G 1G 2G 4096\n"
      "/mnt/empty 0 0 0 4096\n"
      "/system 1G 1G 0 4096\n"
      "/dev/main /data ext4 rw,nosuid\n"
      "/dev/card /mnt/a vfat rw\n"
      "/dev/main /cache ext4 rw\n"
      "/dev/main /mnt/a ext4 nosuid,rw\n"
      "/dev/main /mnt/empty ext4 rw\n"
      "/dev/main /system ext4 ro\n"
      "/dev/broken\n"
      "tmpfs /mnt/a tmpfs rw\n");
  std::string found;
  for (const auto& device : DiskUtil::GetStorageDevices()) {
    found += Format("{0} {1}: {2}\n", device->Device(), Join(device->MountLocations(), " "), device->Free());
  }
  EXPECT_EQ(found,
            "/dev/main /data /mnt/a: 2147483648\n"
            "/dev/main /cache: 0\n"
            "/dev/card /mnt/a: 2147483648\n");
}

TEST_F(DiskUtilTest, AFileLiesOnTheDiskOfItsClosestFolder) {
  Mount(
      "/ 5 1 4 4096\n/data 6 1 5 4096\n/data/media 7 1 6 4096\n"
      "/dev/root / ext4 rw\n/dev/data /data ext4 rw\n/dev/media /data/media ext4 rw\n");
  const struct {
    const char* Path;
    const char* Location;
    const char* Relative;
  } cases[] = {{"/data/x/y", "/data", "/x/y"},
               {"/database/x", "/", "/database/x"},
               {"/data/media/z", "/data/media", "/z"},
               {"/data", "/data", ""}};
  Text location;
  Text relative;
  for (const auto& [path, expectedLocation, expectedRelative] : cases) {
    ASSERT_TRUE(DiskUtil::GetDeviceInfo(path, location, relative)) << path;
    EXPECT_EQ(location, expectedLocation);
    EXPECT_EQ(relative, expectedRelative);
  }

  Mount("/data 6 1 5 4096\n/dev/data /data ext4 rw\n");
  EXPECT_FALSE(DiskUtil::GetDeviceInfo("/database/x", location, relative));
  EXPECT_FALSE(location || relative);
}

TEST_F(DiskUtilTest, FindsAPlaceThatCanBeWritten) {
  const std::string file = folders.Root() / "file";
  const std::string card = folders.Root() / "card";
  Lumen::Files::Write(file, "");
  Mount(Format("{0} 5 1 4 4096\n{1} 5 1 4 4096\n/dev/card {0} vfat rw\n/dev/card {1} vfat rw\n", file, card));
  const auto devices = DiskUtil::GetStorageDevices();
  ASSERT_EQ(devices.size(), 1u);
  EXPECT_TRUE(devices[0]->IsOutOfSpace(4));
  EXPECT_FALSE(devices[0]->IsOutOfSpace(3));
  Text place;
  EXPECT_TRUE(devices[0]->LookupAccessibleRedirection("/games/7.zip", place));
  EXPECT_EQ(place, card + "/games/7.zip");

  // When Android says no, a try decides, and leaves nothing behind.
  device->SetAnswer("com.kelvane.android.DiskUtils.canWrite", false);
  EXPECT_TRUE(devices[0]->LookupAccessibleRedirection("/games/7.zip", place));
  EXPECT_TRUE(std::filesystem::is_empty(card + "/games"));
  Lumen::Files::Write(card + "/games/dummy", "somebody's");
  EXPECT_FALSE(devices[0]->LookupAccessibleRedirection("/games/7.zip", place));
  EXPECT_FALSE(place);
  EXPECT_EQ(Lumen::Files::Read(card + "/games/dummy"), "somebody's");
}

}  // namespace
}  // namespace Veltro
