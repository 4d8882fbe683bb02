#include "games/catalogue/GameConfigurationModel.h"

#include <gtest/gtest.h>

#include "contracts/games/Provider.h"
#include "framework/mvp/ModelLocator.h"
#include "games/catalogue/GameSession.h"
#include "games/kit/host/TestPavexModel.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"
#include "platform/context/ApplicationContext.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/IDeviceDataProvider.h"

namespace Veltro {
namespace {

class CanvasModels : public ModelLocator {
  void CreateModels() override {
    AddModel<TestPavexModel>();
    AddModel<PallowGameConfigurationModel>();
  }
};

struct Phone final : IDeviceDataProvider {
  Phone(Text model, float ratio) : Model(std::move(model)), Ratio(ratio) {}

  Text DeviceHighLevel() const override { return Model; }
  float AspectRatio() const override { return Ratio; }
  Text DeviceId() const override { return {}; }
  Text DeviceOs() const override { return {}; }
  Text DeviceIdfv() const override { return {}; }
  std::int32_t ScreenWidth() const override { return 0; }
  std::int32_t ScreenHeight() const override { return 0; }
  const TextMap& ToDictionary() const override { return Facts; }
  Text GetLegacyToken(std::string_view) const override { return {}; }

  const Text Model;
  const float Ratio;
  const TextMap Facts;
};

class GameCanvasTest : public testing::Test {
 protected:
  // The canvas on that screen, of which a notch takes the lowest pixels.
  std::string Canvas(int width, int height, float bottom = 0) {
    Lumen::Screen::Open(width, height, false);
    const auto right = static_cast<float>(width), top = static_cast<float>(height);
    Lumen::Screen::SetSafeArea({0, bottom, right, top - bottom});
    models = Lumen::Object::Make("Models")->Add<CanvasModels>();
    models->Get<TestPavexModel>()->Session =
        MakeRef<GameSession>(MakeRef<IGameTile>(GameTileConfiguration(), game), nullptr);
    Model().SetScreenFamily(family);
    const PavexRect canvas = Model().CreateCanvas();
    const auto round = [](float value) { return static_cast<int>(std::nearbyint(value * 100)); };
    return Format("{0} {1} {2} {3}", round(canvas.X), round(canvas.Y), round(canvas.Width),
                  round(canvas.Height));
  }

  PallowGameConfigurationModel& Model() { return *models->Get<PallowGameConfigurationModel>(); }
  void SetProvider(ProviderType type) {
    const auto provider = MakeRef<Configuration::Provider>();
    provider->Type = type;
    game->Provider = provider;
  }

  Lumen::Handle<CanvasModels> models;
  const Ref<GameConfiguration> game = MakeRef<GameConfiguration>();
  ScreenFamily family = ScreenFamily::Phone;
};

TEST_F(GameCanvasTest, GamesOfTheKitFillATemplate) {
  SetProvider(ProviderType::Pavex);
  EXPECT_EQ(Canvas(2436, 1125, 63), "16800 0 210000 106200");
  EXPECT_EQ(Model().CanvasRect(), Lumen::Rect(168, 0, 2100, 1062));
  EXPECT_EQ(Model().ScreenSize().Width, 2436);
  EXPECT_EQ(Canvas(2048, 1536), "-10535 15050 225869 138550");
  Lumen::App::SetPlatform(Lumen::RuntimePlatform::IPhone);
  EXPECT_EQ(Canvas(2436, 1125), "28467 0 186667 112500");
}

TEST_F(GameCanvasTest, WebHostedGamesKeepTheirShape) {
  SetProvider(ProviderType::Halden);
  EXPECT_EQ(Canvas(2400, 1080), "33600 0 172800 108000");
  EXPECT_EQ(Canvas(2400, 1080, 80), "40000 -8000 160000 100000");
  EXPECT_EQ(Canvas(1440, 1080), "0 0 144000 108000");
  game->DisplayMode = GameDisplayMode::Portrait;
  EXPECT_THROW(Canvas(1080, 2400), InvalidOperationException);
  game->Provider = nullptr;
  EXPECT_THROW(Canvas(2400, 1080), InvalidOperationException);
}

TEST_F(GameCanvasTest, WithoutATemplateTheScreensFamilyDecides) {
  SetProvider(ProviderType::Pavex);
  game->DisplayMode = GameDisplayMode::Portrait;
  EXPECT_EQ(Canvas(1080, 1920), "-6000 0 120000 192000");
  EXPECT_EQ(Model().CanvasRect(), Lumen::Rect());
  family = ScreenFamily::Tablet;
  EXPECT_EQ(Canvas(1536, 2048), "7400 0 138800 222000");
  family = ScreenFamily::WidePhone;
  EXPECT_EQ(Canvas(1000, 2000), "-1300 17900 102600 164200");
  Model().SetTopBarSize(100);
  const PavexRect landscape = Model().CreateLandscapeCanvas();
  EXPECT_EQ(ToText(landscape), "X:123, Y:-48, Width:1754, Height:1096");
}

TEST(ScreenFamilyTest, ModelAndShapeTellIt) {
  const struct {
    Text Model;
    float Ratio;
    ScreenFamily Family;
  } cases[] = {{"iPad8,1", 2, ScreenFamily::Tablet},
               {"iPhone12", 1.5f, ScreenFamily::Phone},
               {"Pixel", 2, ScreenFamily::WidePhone},
               {"Pixel", 1.75f, ScreenFamily::Phone},
               {std::nullopt, 1.6f, ScreenFamily::Tablet}};
  for (const auto& [model, ratio, family] : cases) {
    const auto app = MakeRef<ApplicationContext>();
    app->SetDevice(MakeRef<Phone>(model, ratio));
    const auto context = MakeRef<VeltroContext>();
    context->Register<IApplicationContext>(ServiceType::Public, app);
    const auto models = Lumen::Object::Make("Models")->Add<CanvasModels>();
    models->SetVeltroContext(context);
    EXPECT_EQ(models->Get<IGameConfigurationModel>()->ScreenFamily(), family) << ratio;
  }
}

}  // namespace
}  // namespace Veltro
