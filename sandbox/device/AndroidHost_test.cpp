/*
 * Checks, through the host's log call, that a log which has grown too long is set aside under
 * another name and begun anew.
 */
#include "sandbox/device/AndroidHost.h"

#include <gtest/gtest.h>

#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"

namespace Veltro {
namespace {

TEST(AndroidHostTest, ALongLogBeginsAnewAndLeavesTheLastOne) {
  const Lumen::TestFolders folders;
  const auto file = folders.Root() / "system.log";
  AndroidHost host(file);
  const auto log = [&](const std::string& line) {
    const AndroidHost::Value texts[] = {Text("Veltro"), Text(line)};
    host.CallStatic("android.util.Log", "w", texts);
  };
  // Each line takes 1'000'011 bytes with its prefix and line break. The old file must end up with
  // the third alone, so what was set aside before is replaced.
  for (const char letter : {'a', 'b', 'c'}) log(std::string(1'000'000, letter));
  log("Connection lost");
  log("Connected");
  EXPECT_EQ(Lumen::Files::Read(file), "W/Veltro: Connection lost\nW/Veltro: Connected\n");
  EXPECT_EQ(Lumen::Files::Read(file.native() + ".old"), "W/Veltro: " + std::string(1'000'000, 'c') + "\n");
}

}  // namespace
}  // namespace Veltro
