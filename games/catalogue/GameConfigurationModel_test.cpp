/*
 * Checks the configuration and the canvas that the models make, from the outside only. The
 * configuration tests start a game in the host fixture and then read the sections of the result.
 * The canvas tests open a fake screen, build fresh models on it and compare the rectangle as text.
 * The screen and the platform are global state of Lumen, so each has to be set before the call
 * that depends on it.
 */
#include "games/catalogue/GameConfigurationModel.h"

#include <gmock/gmock.h>

#include "contracts/registry/Registry.h"
#include "games/catalogue/TestGameSession.h"
#include "games/kit/host/HostTest.h"
#include "games/kit/host/TestPavexModel.h"
#include "games/packages/PackageErrors.h"
#include "platform/context/ApplicationContext.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/facts/TestDevice.h"

namespace Veltro {
namespace {

// The smallest locator that can make a canvas. Context is public so that a test can register more
// services in it, as the test of the screen family does.
class CanvasModels : public ModelLocator {
 public:
  const Ref<Veltro::VeltroContext> Context = MakeRef<Veltro::VeltroContext>();

 private:
  void CreateModels() override {
    // The router is in the context, and the context in the locator, before a model is added, since
    // models look for their services there.
    Context->Register<IDataRouterService>(ServiceType::Public, MakeRef<DataRouterService>());
    SetVeltroContext(Context);
    AddModel<TestPavexModel>();
    AddModel<PallowGameConfigurationModel>();
  }
};

// ---- The configuration

class GameConfigurationTest : public HostTest {
 protected:
  // The game has to be started first, because the configuration describes the session that is
  // running.
  Ref<Configuration::IPavexConfiguration> Configure() {
    Get<PlwPavexModel>()->StartGame(SelectedSession());
    return Get<IGameConfigurationModel>()->CreateConfiguration();
  }
};

TEST_F(GameConfigurationTest, TellsAGameOfTheKitAllAboutItsSession) {
  Get<TestWallet>()->Server.SetValue(5000);
  game->BetMultiplier = 5;
  const auto made = Configure();
  EXPECT_EQ(made->Validate(), "");
  EXPECT_EQ(made->Name, "harbour_lights");
  EXPECT_EQ(made->Locale, "de-DE");
  EXPECT_EQ(made->DeviceWidth, 1280);
  EXPECT_EQ(made->SessionConfiguration->PlayerId, "101");
  EXPECT_EQ(made->SessionConfiguration->Balance, 5000);
  EXPECT_EQ(made->SessionConfiguration->SessionId, "session-of-the-game");
  EXPECT_EQ(made->SessionConfiguration->RoundToken, 6);
  EXPECT_FALSE(made->SessionConfiguration->ClearRecoveryData);
  EXPECT_EQ(made->BetConfiguration->BetLevelIndex, 1);
  EXPECT_EQ(made->BetConfiguration->BetMultiplier, 5);
  EXPECT_TRUE(made->SoundConfiguration->IsMuted);
  EXPECT_TRUE(made->AssetConfiguration->GamePath->ends_with("/harbour_lights"));
  EXPECT_TRUE(made->AssetConfiguration->ProviderGamesPath->ends_with("/GAMES"));
  // The sections for web-hosted games and for jackpots stay null when the session has neither.
  EXPECT_FALSE(made->HaldenConfiguration);
  EXPECT_FALSE(made->JackpotConfiguration);

  const auto files = Get<IGameConfigurationModel>()->RecoveryAssetConfiguration();
  // The name joins the internal name and the player's id, so players who share a device do not
  // share a file. The legacy name has neither the id nor the folder.
  EXPECT_EQ(files->RecoveryFilename, *made->RecoveryPath + "/harbour_lights_101.json");
  EXPECT_EQ(files->LegacyRecoveryFilename, "harbour_lights_.json");

  // The internal name becomes part of paths, so one that climbs out of its folder must stop the
  // configuration.
  game->InternalName = "../harbour";
  EXPECT_THROW(Configure(), LoadingException);
}

TEST_F(GameConfigurationTest, JackpotsBeginWithWhatIsShown) {
  const TestClock clock;
  auto& jackpots = *Get<TestJackpots>();
  jackpots.LastUpdate = Clock::Current().LocalNow() - TimeSpan::FromSeconds(40);
  jackpots.Tiers = {MakeRef<TestTier>(JackpotTemplateType::Sap),
                    MakeRef<TestTier>(JackpotTemplateType::Wap, true)};
  const auto shown = Configure()->JackpotConfiguration;
  // The lists run parallel: entry 0 in each of the four belongs to the Sap tier and entry 1 to the
  // Wap tier, in the order of Tiers.
  EXPECT_THAT(*shown->JackpotLevels, testing::ElementsAre(900, 90000));
  EXPECT_THAT(*shown->JackpotTickerLevels, testing::ElementsAre(900, 90000));
  EXPECT_THAT(*shown->JackpotTickingIntervals, testing::ElementsAre(3, -5));
  EXPECT_THAT(*shown->JackpotLevelTypes, testing::ElementsAre("SAP", "WAP"));
}

TEST_F(GameConfigurationTest, AWebHostedGameHasToBeFound) {
  const auto app = MakeRef<ApplicationContext>();
  app->SetDevice(MakeRef<TestDevice>("iPad8,1", 1.3f));
  lobby->Context->Register<IApplicationContext>(ServiceType::Public, app);
  const auto provider = MakeRef<DataContracts::Provider>();
  // Written in capitals on purpose, as the provider's name has to match "halden" whatever its
  // case.
  provider->Name = "HALDEN";
  selected.Provider = provider;
  EXPECT_THROW(Configure(), InvalidOperationException);

  const auto data = MakeRef<HaldenData>();
  selected.HaldenData = data;
  // The account has to fit an unsigned 32-bit number. 4294967296 is 2 to the power of 32 and so
  // one too many, while 4294967295 below is the largest that passes.
  for (const char* account : {"", "-1", "4294967296", "me"}) {
    data->PlatformAccountId = account;
    EXPECT_THROW(Configure(), ParseException) << account;
  }
  data->PlatformAccountId = "4294967295";
  // The game's id may be left out, but if there is one it has to be a number. It fails with
  // another exception than the account does.
  data->GameId = "seven";
  EXPECT_THROW(Configure(), FormatException);
  data->GameId = {};

  const auto android = Configure();
  EXPECT_EQ(android->HaldenConfiguration->PlayerId, 4294967295);
  // The platform is asked before the device's model: the same iPad8,1 counts as Android here and
  // as Ipad once the platform is IPhone.
  EXPECT_EQ(android->HaldenConfiguration->Client, HaldenClientType::Android);
  EXPECT_FALSE(android->AssetConfiguration);
  Lumen::App::SetPlatform(Lumen::RuntimePlatform::IPhone);
  EXPECT_EQ(Configure()->HaldenConfiguration->Client, HaldenClientType::Ipad);
}

// ---- The canvas

class GameCanvasTest : public testing::Test {
 protected:
  // The canvas on that screen, of which a notch takes the lowest pixels.
  std::string Canvas(int width, int height, float bottom = 0) {
    Lumen::Screen::Open(width, height, false);
    const auto right = static_cast<float>(width), top = static_cast<float>(height);
    // The safe area starts above the notch: with a height of 1125 and a bottom of 63 it is 1062
    // high.
    Lumen::Screen::SetSafeArea({0, bottom, right, top - bottom});
    // New models for each canvas, made after the screen is open, so that no size measured for an
    // earlier screen is left in them.
    models = Lumen::Object::Make("Models")->Add<CanvasModels>();
    models->Get<TestPavexModel>()->Session = SessionOf(game);
    Model().SetScreenFamily(family);
    const PavexRect canvas = Model().CreateCanvas();
    // Hundredths as whole numbers make the text comparable without float noise: a width of
    // 1866.667 reads 186667.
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
  // The height is what the notch leaves, 1125 - 63 = 1062, and the width is centred: (2436 - 2100)
  // / 2 = 168.
  EXPECT_EQ(Canvas(2436, 1125, 63), "16800 0 210000 106200");
  EXPECT_EQ(Model().CanvasRect(), Lumen::Rect(168, 0, 2100, 1062));
  EXPECT_EQ(Model().ScreenSize().Width, 2436);
  // A canvas may be larger than the screen. This one is 2258.69 wide on 2048 pixels, so 105.35
  // hang over on either side, and 150.5 + 1385.5 reaches the full height of 1536.
  EXPECT_EQ(Canvas(2048, 1536), "-10535 15050 225869 138550");
  Lumen::App::SetPlatform(Lumen::RuntimePlatform::IPhone);
  EXPECT_EQ(Canvas(2436, 1125), "28467 0 186667 112500");
}

TEST_F(GameCanvasTest, WebHostedGamesKeepTheirShape) {
  SetProvider(ProviderType::Halden);
  // The design ratio of 1.6 gives 1080 * 1.6 = 1728, which leaves 336 on either side.
  EXPECT_EQ(Canvas(2400, 1080), "33600 0 172800 108000");
  // The 80 pixels of the notch shrink the height to 1000 and so the width to 1600, and y becomes
  // negative by the same 80.
  EXPECT_EQ(Canvas(2400, 1080, 80), "40000 -8000 160000 100000");
  // A screen narrower than 1.6 is filled entirely; at 1.33 the shape is not kept.
  EXPECT_EQ(Canvas(1440, 1080), "0 0 144000 108000");
  game->DisplayMode = GameDisplayMode::Portrait;
  EXPECT_THROW(Canvas(1080, 2400), InvalidOperationException);
  game->Provider = nullptr;
  EXPECT_THROW(Canvas(2400, 1080), InvalidOperationException);
}

TEST_F(GameCanvasTest, WithoutATemplateTheScreensFamilyDecides) {
  SetProvider(ProviderType::Pavex);
  game->DisplayMode = GameDisplayMode::Portrait;
  // In portrait the ratio is turned round: 1920 / 1.6 = 1200, which is 120 wider than the screen,
  // so x is -60.
  EXPECT_EQ(Canvas(1080, 1920), "-6000 0 120000 192000");
  // Only a template fills this rectangle; without one it keeps its default value.
  EXPECT_EQ(Model().CanvasRect(), Lumen::Rect());
  family = ScreenFamily::Tablet;
  EXPECT_EQ(Canvas(1536, 2048), "7400 0 138800 222000");
  family = ScreenFamily::WidePhone;
  EXPECT_EQ(Canvas(1000, 2000), "-1300 17900 102600 164200");
  Model().SetTopBarSize(100);
  // Still the models of the last Canvas call, so the screen is 1000 by 2000. Its longer side now
  // lies across: 123 + 1754 + 123 = 2000.
  const PavexRect landscape = Model().CreateLandscapeCanvas();
  EXPECT_EQ(ToText(landscape), "X:123, Y:-48, Width:1754, Height:1096");
}

// A known model outranks the shape, so an iPad stays a tablet at a ratio of 2 and an iPhone a
// phone at 1.5. The ratio decides for other models and for a missing one.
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
    app->SetDevice(MakeRef<TestDevice>(model, ratio));
    const auto models = Lumen::Object::Make("Models")->Add<CanvasModels>();
    models->Context->Register<IApplicationContext>(ServiceType::Public, app);
    EXPECT_EQ(models->Get<IGameConfigurationModel>()->ScreenFamily(), family) << ratio;
  }
}

}  // namespace
}  // namespace Veltro
