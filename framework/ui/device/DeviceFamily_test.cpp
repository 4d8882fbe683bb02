/*
 * Runs the family model and its modifiers on pretended devices, with scenes built from JSON
 * templates. Each case first sets platform, model and screen, then loads the scene, because the
 * family is found during creation. Modifiers act later, so their results are read after a step of
 * the world. The fixture gathers engine messages that aren't plain logs, and a test fails if there
 * were any.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "framework/mvp/ModelLocator.h"
#include "framework/ui/device/DeviceFamilyModifierModel.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "lumen/assets/Template.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

using Lumen::RuntimePlatform;
using testing::IsEmpty;

struct Device {
  RuntimePlatform platform;
  std::string model;
  int width;
  int height;
};

// Collects faults while a test runs and checks them in the destructor, so that the tests needn't
// look for warnings themselves.
class DeviceFamilyTest : public testing::Test {
 protected:
  DeviceFamilyTest() {
    Lumen::EngineLog::Received.Add([this](const std::string& line, const std::string&, Lumen::LogKind kind) {
      if (kind != Lumen::LogKind::Log) faults += line;
    });
  }
  ~DeviceFamilyTest() override { EXPECT_THAT(faults, IsEmpty()); }

  static Lumen::Handle<Lumen::Object> Load(const std::string& content) {
    return Instantiate(MakeRef<Lumen::Template>("Scene.prefab", KeptJson::Parse(content)), nullptr);
  }
  // Has to be called before Load: the model asks for these facts while the scene is being created
  // and doesn't ask again.
  static void Use(const Device& device) {
    Lumen::App::SetPlatform(device.platform);
    Lumen::Facts::SetDeviceModel(device.model);
    Lumen::Screen::Open(device.width, device.height, false);
  }

  std::string faults;
};

// The list in the template is tried in order, and each row shows one reason why a family is taken
// or passed over.
TEST_F(DeviceFamilyTest, TheFirstFamilyCountsWhoseAttributesAllMatch) {
  struct Case {
    Device device;
    DeviceFamily family;
  };
  for (const auto& [device, family] : {
           // The iPad also has the exact size of IphoneX. Tablet still wins, because it stands
           // first. One pixel more in height, 1126, makes the iPhone miss the exact size and fall
           // to Phone. The Amazon device has a ratio of 2.0, inside 1.9 to 2.1, but isn't Android
           // to PlatformAttribute. A width of 1280 is the minimum of the range and belongs to it,
           // while 1920 is the maximum and doesn't, so no family is left.
           Case{{RuntimePlatform::IPhone, "iPad8,1", 2436, 1125}, DeviceFamily::Tablet},
           {{RuntimePlatform::IPhone, "iPhone10,3", 2436, 1125}, DeviceFamily::IphoneX},
           {{RuntimePlatform::IPhone, "iPhone10,3", 2436, 1126}, DeviceFamily::Phone},
           {{RuntimePlatform::Android, "Amazon KFMAWI", 2000, 1000}, DeviceFamily::Phone},
           {{RuntimePlatform::Android, "Pixel", 2000, 1000}, DeviceFamily::AndroidWidePhone},
           {{RuntimePlatform::Android, "Pixel", 2100, 1000}, DeviceFamily::Phone},  // the maximum is outside
           {{RuntimePlatform::Other, "PC", 1280, 1000}, DeviceFamily::WideTablet},
           {{RuntimePlatform::Other, "PC", 1920, 1000}, DeviceFamily::Unknown},
       }) {
    Use(device);
    // Tablet is defined twice on purpose. The first entry points to an attribute whose platform is
    // Unknown and never matches; the last replaces it with the iPad one but keeps the first place.
    const auto scene = Load(R"({
      "name": "Models",
      "components": [{"class": "DeviceFamilyModifierModel", "DeviceFamilies": [
        {"DeviceFamily": "Tablet", "Attributes": "#Never"},
        {"DeviceFamily": "IphoneX", "Attributes": "#IphoneX"},
        {"DeviceFamily": "AndroidWidePhone", "Attributes": "#Wide"},
        {"DeviceFamily": "Phone", "Attributes": "#Phone"},
        {"DeviceFamily": "WideTablet", "Attributes": "#Range"},
        {"DeviceFamily": "Tablet", "Attributes": "#Ipad"}]}],
      "children": [
        {"name": "Never", "components": [{"class": "PlatformAttribute"}]},
        {"name": "Ipad", "components": [{"class": "PlatformAttribute", "Platform": "Ipad"}]},
        {"name": "IphoneX", "components": [
          {"class": "ScreenSizeAttribute", "UseExactScreenSize": true,
           "ExactScreenWidth": 2436, "ExactScreenHeight": 1125}]},
        {"name": "Wide", "components": [
          {"class": "PlatformAttribute", "Platform": "Android"},
          {"class": "AspectRatioAttribute", "AspectRatioRange": [1.9, 2.1]}]},
        {"name": "Phone", "components": [{"class": "PlatformAttribute", "Platform": "All"}]},
        {"name": "Range", "components": [
          {"class": "ScreenSizeAttribute", "UseScreenWidthRange": true,
           "ScreenWidthMin": 1280, "ScreenWidthMax": 1920}]}]})");
    EXPECT_EQ(scene->Get<DeviceFamilyModifierModel>()->CurrentDeviceFamily(), family)
        << device.model << " " << device.width;
    scene->Destroy();
  }
}

// The lobby stands before the model, so its modifiers would miss the family if they compared at
// creation instead of at their start. The object Phone has no attributes and so matches whatever
// Tablet refuses. Some values, such as the duration of 9 and the size of 7 by 7, lack their
// switch.
constexpr const char* Scene = R"({
  "name": "Scene",
  "children": [
    {"name": "Lobby",
     "components": [
       {"class": "Lumen.Canvas"}, {"class": "Lumen.CanvasScaler"},
       {"class": "CanvasScaleModifier", "DeviceFamily": "Tablet", "CanvasScaler": "#Lobby",
        "ReferenceResolution": [1600, 1200]}],
     "children": [
       {"name": "Coins", "components": [
         {"class": "Lumen.Label"}, {"class": "TextMeshValueTicker", "Target": "#Lobby/Coins"},
         {"class": "TextMeshValueTickerModifier", "DeviceFamily": "Tablet",
          "textMeshValueTicker": "#Lobby/Coins", "monospaceEnabled": true, "monospace": 40, "duration": 9},
         {"class": "RectTransformScaleModifier", "DeviceFamily": "Tablet", "Transform": "#Lobby/Coins",
          "AnchorMaxEnabled": true, "AnchorMax": [0.5, 0.5], "SizeDelta": [7, 7],
          "ScaleEnabled": true, "Scale": [2, 2, 1]}]},
       {"name": "Dock", "components": [
         {"class": "GameObjectModifier", "DeviceFamily": "Phone", "DestroyIfNotMatch": true}]}]},
    {"name": "Models",
     "components": [{"class": "DeviceFamilyModifierModel", "DeviceFamilies": [
       {"DeviceFamily": "Tablet", "Attributes": "#Models/Tablet"},
       {"DeviceFamily": "Phone", "Attributes": "#Models/Phone"}]}],
     "children": [
       {"name": "Tablet", "components": [
         {"class": "AspectRatioAttribute", "AspectRatioRange": [1, 1.5]},
         {"class": "GameOffsetModifier", "DeviceFamily": "Tablet", "Left": 1},
         {"class": "GameOffsetModifier", "DeviceFamily": "Tablet", "Left": 2, "Bottom": 3},
         {"class": "GameOffsetModifier", "DeviceFamily": "Phone", "Left": 4}]},
       {"name": "Phone"}]}]})";

TEST_F(DeviceFamilyTest, ModifiersChangeTheScreensOfTheirFamilyAlone) {
  for (const bool tablet : {true, false}) {
    // 1200 by 1000 gives 1.2, which lies in Tablet's range of 1 to 1.5. 2400 by 1000 gives 2.4 and
    // falls through to Phone.
    Use({RuntimePlatform::Android, "Pixel", tablet ? 1200 : 2400, 1000});
    const auto scene = Load(Scene);
    const auto model = scene->GetBelow<DeviceFamilyModifierModel>();
    // Read before any step, since the model takes the offset at creation. On the tablet two
    // modifiers match, and the second replaces the first: Left is 2, not 1 or 3.
    EXPECT_EQ(model->GameOffset(), (tablet ? GameOffset{2, 0, 0, 3} : GameOffset{4}));

    // The modifiers do their work when they start, which happens in this step.
    Lumen::World::Step(0.02);
    const auto lobby = scene->Find("Lobby");
    // 1280 is what the scaler has when no modifier touches it.
    EXPECT_EQ(lobby->Get<Lumen::CanvasScaler>()->ReferenceResolution().X, tablet ? 1600 : 1280);
    // Dock is meant for Phone, so it is destroyed on the tablet and kept otherwise.
    EXPECT_EQ(static_cast<bool>(lobby->Find("Dock")), !tablet);
    const auto coins = lobby->Find("Coins");
    EXPECT_EQ(coins->Get<TextMeshValueTicker>()->Monospace, tablet ? 40 : 0);
    // The same on both devices, because durationEnabled isn't set.
    EXPECT_EQ(coins->Get<TextMeshValueTicker>()->Duration, 1);
    EXPECT_EQ(coins->Transform().LocalScale().X, tablet ? 2 : 1);
    // The anchor and the scale come from one RectTransformScaleModifier, so this also shows that
    // it applies the values of its base class.
    EXPECT_EQ(coins->Rectangle().AnchorMax().X, tablet ? .5f : 1);
    // Stays zero on the tablet too: SizeDelta is given, but SizeDeltaEnabled isn't.
    EXPECT_EQ(coins->Rectangle().SizeDelta(), Lumen::Vector2());
    scene->Destroy();
  }
}

// Its models are wanted before any screen wakes.
class EarlyModels : public ModelLocator {
 public:
  // Starts as Unknown, so Phone in the test proves that the model had its answer before this
  // locator asked.
  DeviceFamily seen = DeviceFamily::Unknown;

 private:
  void CreateModels() override {}
  // Asks during its own creation, the earliest moment at which the family can be wanted here.
  void WhenCreated() override { seen = Get<IDeviceFamilyModifierModel>()->CurrentDeviceFamily(); }
};
// The template names the class as text, so it has to be described like the others.
DESCRIBE(EarlyModels, (ModelLocator), ())

TEST_F(DeviceFamilyTest, ModelsFindTheFamilyFromTheStart) {
  // The locator is on the parent and the model on its child, so the family is there in time only
  // if the model is created first, as its CreationOrder of -30 asks. The family points to its own
  // object, which has no attribute and therefore matches any device.
  const auto scene = Load(R"({
    "name": "Models",
    "components": [{"class": "EarlyModels"}],
    "children": [{"name": "Family", "components": [{"class": "DeviceFamilyModifierModel", "DeviceFamilies": [
      {"DeviceFamily": "Phone", "Attributes": "#Family"}]}]}]})");
  EXPECT_EQ(scene->Get<EarlyModels>()->seen, DeviceFamily::Phone);
}

}  // namespace
}  // namespace Veltro
