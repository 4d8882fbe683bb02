/*
 * Checks how answers of the system and of its settings show up in AdvertisingInfo. A replaceable
 * system request and a sandbox host for Java let the tests decide who answers, and with what.
 */
#include "bridges/attribution/AdvertisingInfo.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Format.h"
#include "bridges/attribution/AdvertisingInfoAndroidNativeBridge.h"
#include "lumen/device/TestFolders.h"
#include "sandbox/device/AndroidHost.h"

namespace Veltro {
namespace {

using Identifier = Listener<Text, bool, Text>;

class AdvertisingInfoTest : public testing::Test {
 protected:
  // Support, data, identifier and tracking in one line. An empty identifier leaves two spaces in a
  // row, as in "False False  False".
  static std::string Read(const AdvertisingInfo& info) {
    return Format("{0} {1} {2} {3}", info.IsSupported(), info.HasDataAvailable(), info.AdvertisingId(),
                  info.IsAdvertisingTrackingEnabled());
  }
  static std::string Read(AdvertisingInfoAndroidNativeBridge::SystemRequest ask) {
    return Read(AdvertisingInfo(MakeRef<AdvertisingInfoAndroidNativeBridge>(ask)));
  }
  // Returning false sends the bridge on to the settings.
  static bool HasNoSuchQuestion(const Identifier&) { return false; }

  const TestClock clock;
  const Lumen::TestFolders folders;
};

TEST_F(AdvertisingInfoTest, TheSystemIsAskedBeforeItsSettings) {
  const auto host = MakeRef<AndroidHost>(folders.Root() / "system.log");
  Lumen::Java::SetHost(host);
  EXPECT_EQ(Read([](const Identifier& answer) {
              answer("a1", true, "");
              return true;
            }),
            "True True a1 True");
  // The error text outweighs the identifier that comes with it: a1 is not kept.
  EXPECT_EQ(Read([](const Identifier& answer) {
              answer("a1", true, "Busy");
              return true;
            }),
            "False False  False");

  host->SetAnswer("android.provider.Settings$Secure.getString", Text("a2"));
  EXPECT_EQ(Read(&HasNoSuchQuestion), "True True a2 True");
  // A limit of 1 turns tracking off and leaves the identifier as it was.
  host->SetAnswer("android.provider.Settings$Secure.getInt", std::int64_t{1});
  EXPECT_EQ(Read(&HasNoSuchQuestion), "True True a2 False");
}

TEST_F(AdvertisingInfoTest, AFailedRequestIsDoneAndLeavesNoData) {
  const auto host = MakeRef<AndroidHost>(folders.Root() / "system.log");
  Lumen::Java::SetHost(host);
  AdvertisingInfo info(MakeRef<AdvertisingInfoAndroidNativeBridge>());
  EXPECT_TRUE(info.HasDataAvailable());
  // Without a host the second request fails, which also takes away the data of the first.
  Lumen::Java::SetHost(nullptr);
  EXPECT_EQ(info.RequestAdvertisingIdentifier()->State(), PromiseState::Fulfilled);
  EXPECT_FALSE(info.IsSupported());
  EXPECT_FALSE(info.HasDataAvailable());
}

}  // namespace
}  // namespace Veltro
