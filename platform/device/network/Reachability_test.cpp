/*
 * Checks the names of networks and the questions to the device against a host that gives prepared
 * answers.
 */
#include "platform/device/network/Reachability.h"

#include <gtest/gtest.h>

#include "lumen/device/Java.h"
#include "sandbox/device/AndroidHost.h"

namespace Veltro {
namespace {

TEST(ReachabilityTest, NamesTheGenerationOfTheNetwork) {
  const auto device = MakeRef<AndroidHost>("");
  Lumen::Java::SetHost(device);
  // What the device says, then what is expected. The last three show that case matters and that
  // empty and null pass through.
  const std::pair<Text, Text> cases[] = {{"WiFi", "WiFi"}, {"LTE", "4G"}, {"HSPAP", "3G"}, {"GPRS", "2G"},
                                         {"lte", "lte"},   {"", ""},      {{}, {}}};
  for (const auto& [type, network] : cases) {
    device->SetAnswer("com.kelvane.android.Connectivity.ConnectionType", type);
    EXPECT_EQ(Reachability().NetworkType(), network);
  }
}

TEST(ReachabilityTest, AsksTheDevice) {
  const auto device = MakeRef<AndroidHost>("");
  Lumen::Java::SetHost(device);
  EXPECT_EQ(NetworkConnectivity::IsWiFi(), NetworkConnectivity::IsConnected());
  EXPECT_FALSE(NetworkConnectivity::IsMobileData());
  // A text can't be read as the bool that is asked for.
  device->SetAnswer("com.kelvane.android.Connectivity.isConnectedFast", Text("yes"));
  EXPECT_THROW(NetworkConnectivity::IsConnectionFast(), Lumen::JavaException);
  // With no host there is nobody to ask, so even a plain question throws.
  Lumen::Java::SetHost(nullptr);
  EXPECT_THROW(NetworkConnectivity::IsConnected(), Lumen::JavaException);
}

}  // namespace
}  // namespace Veltro
