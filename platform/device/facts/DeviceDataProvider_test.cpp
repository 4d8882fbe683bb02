#include "platform/device/facts/DeviceDataProvider.h"

#include <gtest/gtest.h>

#include "base/Exception.h"
#include "base/Format.h"
#include "lumen/device/App.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Screen.h"
#include "platform/device/facts/AndroidVersion.h"
#include "platform/device/facts/ApplicationInfoUtils.h"
#include "sandbox/device/AndroidHost.h"

namespace Veltro {
namespace {

class DeviceDataProviderTest : public testing::Test {
 protected:
  DeviceDataProviderTest() { Lumen::Java::SetHost(phone); }

  const Ref<AndroidHost> phone = MakeRef<AndroidHost>("");
};

TEST_F(DeviceDataProviderTest, CollectsWhatTheBackendWants) {
  Lumen::Screen::Open(1080, 2400, false);
  Lumen::Facts::SetDeviceModel("Pixel 7");
  phone->SetAnswer("android.os.Build.BOARD", Text("goldfish"));
  phone->SetAnswer("android.os.Build.BRAND", Text());
  phone->SetAnswer("com.kelvane.android.Utility.getUniqueDeviceID", Text("id-1"));
  phone->SetAnswer("com.kelvane.android.Utility.getThirdUniqueDeviceId", Text("id-3"));
  phone->SetAnswer("com.kelvane.android.Utility.getAndroidId", Text("id-a"));
  const DeviceDataProvider data;
  EXPECT_FLOAT_EQ(data.AspectRatio(), 0.45F);
  EXPECT_EQ(data.DeviceOs(), Lumen::Facts::OperatingSystem());
  EXPECT_TRUE(data.DeviceOsVersion() && data.DeviceOs()->find(*data.DeviceOsVersion()) != std::string::npos);

  std::string names;
  for (const auto& [name, value] : data.ToDictionary()) names += name + " ";
  EXPECT_EQ(
      names,
      "device_id device_id_three device_os device_os_version device_high_level board brand cpu_abi device "
      "manufacturer model product android_id screen_size system_language api_level ");
  const std::pair<const char*, Text> facts[] = {{"device_id", "id-1"},  {"device_id_three", "id-3"},
                                                {"android_id", "id-a"}, {"board", "goldfish"},
                                                {"brand", {}},          {"device_high_level", "Pixel 7"},
                                                {"model", "Pixel 7"},   {"screen_size", "1080x2400"},
                                                {"api_level", "33"},    {"system_language", "en-us"}};
  for (const auto& [name, value] : facts) EXPECT_EQ(data.ToDictionary().Get(name), value) << name;
}

TEST_F(DeviceDataProviderTest, OldVersionsOfAndroidLackSomeFields) {
  EXPECT_EQ(AndroidVersion().ToString(),
            "BASE_OS=sandbox;CODENAME=sandbox;INCREMENTAL=sandbox;PREVIEW_SDK_INT=0;RELEASE=13;SDK=sandbox;"
            "SDK_INT=33;SECURITY_PATCH=sandbox");
  phone->SetAnswer("android.os.Build$VERSION.SDK_INT", std::int64_t{22});
  EXPECT_EQ(AndroidVersion().ToString(),
            "BASE_OS=;CODENAME=sandbox;INCREMENTAL=sandbox;PREVIEW_SDK_INT=-1;RELEASE=13;SDK=sandbox;"
            "SDK_INT=22;SECURITY_PATCH=");
}

TEST_F(DeviceDataProviderTest, KnowsWhatTheSystemGivesTheApp) {
  phone->SetAnswer("com.kelvane.android.ApplicationInfoUtils.GetAppDataPath", Text("/data/user/0/veltro"));
  phone->SetAnswer("com.kelvane.android.ApplicationInfoUtils.GetNumberOfProcessesWithSameUID",
                   std::int64_t{3});
  const auto application = ApplicationInfoUtilsFactory::Create();
  EXPECT_EQ(application->AppDataPath(), "/data/user/0/veltro");
  EXPECT_EQ(application->ProcessCountWithSameUID(), 3);
}

// Remembers which preference was asked for.
class OldPreferences final : public Lumen::Java::Host {
 public:
  using Value = Lumen::Java::Value;

  Text Kept;
  std::vector<std::string> Asked;

  Value CallStatic(std::string_view, std::string_view method, std::span<const Value> arguments) override {
    Asked.push_back(
        Format("{0} {1} {2}", method, std::get<Text>(arguments[0]), std::get<Text>(arguments[1])));
    return Kept;
  }
  Value GetStatic(std::string_view, std::string_view) override { return {}; }
  Ref<Lumen::Java::Object> Activity() override { return nullptr; }
  void OnUiThread(std::function<void()>) override {}
};

TEST_F(DeviceDataProviderTest, FindsTheTokenOfAnOlderGeneration) {
  Lumen::App::SetAbout({.Name = "Veltro", .Version = "1", .PackageId = "com.kelvane.veltro"});
  const DeviceDataProvider data;
  const DeviceDataProvider none;
  const auto old = MakeRef<OldPreferences>();
  Lumen::Java::SetHost(old);

  old->Kept = "not Base64!";
  EXPECT_THROW(data.GetLegacyToken("staging"), FormatException);
  old->Kept = "c2VjcmV0LXRva2Vu\n";
  EXPECT_EQ(data.GetLegacyToken("staging"), "secret-token");
  EXPECT_EQ(old->Asked.back(), "GetSharedPreferences com.kelvane.veltro staging_api_token");

  old->Kept = {};
  EXPECT_EQ(data.GetLegacyToken("staging"), "secret-token");
  EXPECT_EQ(none.GetLegacyToken("staging"), "");
  EXPECT_EQ(none.GetLegacyToken("staging"), "");
  EXPECT_EQ(old->Asked.size(), 3u);
}

}  // namespace
}  // namespace Veltro
