/*
 * Packs small asset files into a resource bundle and checks which switches come out for each
 * platform. Packaging and the choice of platform come before Instance(), because the first call
 * decides what is kept.
 */
#include "platform/context/VeltroFeatures.h"

#include <gtest/gtest.h>

#include "base/Exception.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"

namespace Veltro {
namespace {

class VeltroFeaturesTest : public testing::Test {
 protected:
  // Takes resource paths with their contents; the folder is created first so that the bundle can
  // be written.
  void Package(const std::map<std::string, std::string>& files) {
    create_directories(Lumen::App::Paths().Packaged);
    Lumen::Files::Write(Lumen::App::Paths().Packaged / "resources", Lumen::Bundle::Pack(files));
  }
  void PackageBoth() {
    Package({{"Resources/VeltroAndroidFeatures.asset",
              R"({"class": "VeltroAndroidFeatures", "Missions": true, "Crms": false})"},
             {"Resources/VeltroIosFeatures.asset", R"({"class": "VeltroIosFeatures", "LiveOps": true})"}});
  }

  const Lumen::TestFolders folders;
};

TEST_F(VeltroFeaturesTest, DesignersChangeTheDefaultsOfAndroid) {
  PackageBoth();
  const auto& features = VeltroFeatures::Instance();
  // Missions is off by default and turned on by the asset, while Jackpots and DeprecatedGameUpdate
  // aren't mentioned there and keep their default of true.
  EXPECT_TRUE(features.Missions && features.Jackpots && features.DeprecatedGameUpdate);
  EXPECT_FALSE(features.Crms || features.IronSource || features.LiveOps || features.FacebookAdMediator);
}

TEST_F(VeltroFeaturesTest, AnIphoneHasItsOwn) {
  PackageBoth();
  Lumen::App::SetPlatform(Lumen::RuntimePlatform::IPhone);
  const auto& features = VeltroFeatures::Instance();
  // Crms is true here although the Android asset turns it off, and FacebookAdMediator comes from
  // the constructor of the iOS class.
  EXPECT_TRUE(features.Crms && features.LiveOps && features.FacebookAdMediator);
  EXPECT_FALSE(features.Missions);
}

TEST_F(VeltroFeaturesTest, ABuildWithoutThemSaysWhatIsMissing) {
  // An empty bundle is still written, so only the asset itself is missing.
  Package({});
  try {
    VeltroFeatures::Instance();
    FAIL();
  } catch (const InvalidOperationException& exception) {
    EXPECT_STREQ(exception.what(),
                 "Missing VeltroAndroidFeatures. Create VeltroAndroidFeatures in Resource folder");
  }
}

TEST_F(VeltroFeaturesTest, LiveOperationsNeedTheWebViewPlugin) {
  // Live operations are asked for both times: without the plugin they are switched off, with it
  // they stay on.
  for (const bool plugin : {false, true}) {
    VeltroAndroidFeatures features;
    features.LiveOps = true;
    features.WebViewPlugin3 = plugin;
    features.Validate();
    EXPECT_EQ(features.LiveOps, plugin);
  }
}

}  // namespace
}  // namespace Veltro
