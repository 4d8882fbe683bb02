#include "platform/device/facts/DeviceDataProvider.h"

#include <regex>

#include "base/Base64.h"
#include "base/Format.h"
#include "lumen/device/App.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Java.h"
#include "lumen/device/Screen.h"
#include "platform/device/facts/AndroidVersion.h"
#include "platform/device/facts/LanguageUtil.h"

namespace Veltro {
namespace {

using Lumen::Java;

constexpr std::string_view AndroidUtility = "com.kelvane.android.Utility";

// "13.1.2" out of "Android OS 13.1.2 / API-33".
Text VersionIn(const std::string& system) {
  static const std::regex version(R"(\d+\.\d+(\.\d+)?)");
  std::smatch found;
  return std::regex_search(system, found, version) ? Text(found.str()) : Text();
}

}  // namespace

DeviceDataProvider::DeviceDataProvider() {
  const std::string& system = Lumen::Facts::OperatingSystem();
  const std::string& model = Lumen::Facts::DeviceModel();
  const auto screen = Lumen::Screen::CurrentResolution();
  screenWidth_ = screen.Width;
  screenHeight_ = screen.Height;
  const auto build = [](std::string_view field) { return Java::GetStatic<Text>("android.os.Build", field); };
  const auto id = [](std::string_view method) { return Java::CallStatic<Text>(AndroidUtility, method); };
  facts_ = {{"device_id", id("getUniqueDeviceID")},
            {"device_id_three", id("getThirdUniqueDeviceId")},
            {"device_os", system},
            {"device_os_version", VersionIn(system)},
            {"device_high_level", model},
            {"board", build("BOARD")},
            {"brand", build("BRAND")},
            {"cpu_abi", build("CPU_ABI")},
            {"device", build("DEVICE")},
            {"manufacturer", build("MANUFACTURER")},
            {"model", model},
            {"product", build("PRODUCT")},
            {"android_id", id("getAndroidId")},
            {"screen_size", Format("{0}x{1}", screenWidth_, screenHeight_)},
            {"system_language", LanguageUtil::GetIETFSystemLanguage()},
            {"api_level", ToText(AndroidVersion().SdkInt)}};
}

Text DeviceDataProvider::GetLegacyToken(std::string_view environment) const {
  if (legacyToken_) return legacyToken_;
  const Text kept =
      Java::CallStatic<Text>(AndroidUtility, "GetSharedPreferences", Lumen::App::About().PackageId,
                             Format("{0}_api_token", environment));
  const Text token = FromBase64(kept.value_or(""));
  if (!token) throw FormatException("The legacy token isn't Base64");
  return legacyToken_ = token;
}

}  // namespace Veltro
