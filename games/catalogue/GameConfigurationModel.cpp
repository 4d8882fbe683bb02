/*
 * Gathers all that an engine needs to start the current game into one configuration: names and
 * paths, session, bet, sound, jackpots and canvas. CreateConfiguration is the way in and asks one
 * helper for each part; web-hosted games get hosting data where the others get asset paths. The
 * base class lays out the canvas by screen family, while the Pallow model first tries a strategy
 * chosen by provider and falls back to that layout when the result is empty. Screen size, screen
 * family and the recovery log flag are kept between calls, so the size has to be measured before
 * it is read.
 */
#include "games/catalogue/GameConfigurationModel.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "app/economy/IWalletModel.h"
#include "app/ingame/jackpots/IJackpotTierDecorator.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/games/Provider.h"
#include "contracts/registry/Registry.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/utilities/CacheFiles.h"
#include "framework/mvp/ILocaleModel.h"
#include "framework/sound/IMixerModel.h"
#include "games/catalogue/CanvasStrategies.h"
#include "games/catalogue/GameConfigurationExtension.h"
#include "games/catalogue/GameDeviceData.h"
#include "games/catalogue/IGameSession.h"
#include "games/catalogue/InGameJackpots.h"
#include "games/kit/host/IPavexModel.h"
#include "games/packages/IGameAssetsModel.h"
#include "games/packages/IRecoveryAssetService.h"
#include "games/packages/PackageErrors.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/facts/IDeviceDataProvider.h"

namespace Veltro {
namespace {

constexpr float WidePhonePortraitRatio = .82101804f;
constexpr float PortraitAspectRatio = .625f;

PavexCanvasStrategy ChooseTemplate(const GameConfigurationModel* model) {
  if (DeviceUtils::IsSixteenToTenDevice()) {
    Log::Info(model, "Selected template: iPhone");
    const bool isIos = Lumen::App::Platform() == Lumen::RuntimePlatform::IPhone;
    // The second ratio is the wider one and so sets the bars. A screen of 2400 x 1080 gets 240 at
    // each side on iOS, where it is 16:9, and 120 elsewhere, where it is 2.
    return {1.6f, isIos ? 16 / 9.f : 2, 1800, 60, 0};
  }
  Log::Info(model, "Selected template: Tablet");
  // The padding is negative: the canvas reaches 84 template units further out at each side. The
  // top offset is in the same units, so it grows with the screen.
  return {4 / 3.f, 16 / 9.f, 1633, -84, 120};
}

GameDeviceData GetPlatformForHaldenClient(const IDeviceDataProvider& device) {
  switch (Lumen::App::Platform()) {
    case Lumen::RuntimePlatform::IPhone: {
      // Lower case on both sides, so "iPad" is found however the device spells it.
      const bool isTablet = ToLower(device.DeviceHighLevel().value_or("")).find("pad") != std::string::npos;
      return {isTablet ? HaldenClientType::Ipad : HaldenClientType::Iphone, HaldenEngineType::Jsc};
    }
    case Lumen::RuntimePlatform::Android:
      return {HaldenClientType::Android, HaldenEngineType::V8};
    default:
      return {HaldenClientType::Android, HaldenEngineType::Standalone};
  }
}

}  // namespace

// The log flag comes only with a published configuration, and CreateConfiguration reads whatever
// it is by then. An override has to call this one, or the flag is never updated.
void GameConfigurationModel::Initialize() {
  VeltroContext()->Router()->Subscribe<IConfiguration>(this, &GameConfigurationModel::OnConfiguration);
}

void GameConfigurationModel::OnConfiguration(const Ref<IConfiguration>& configuration) {
  // A configuration without the Pavex part turns the log off, even if an earlier one had turned it
  // on.
  recoveryLogEnabled_ = configuration->Pavex && configuration->Pavex->PavexRecoveryLogEnabled;
}

Ref<IGameSession> GameConfigurationModel::CurrentSession() const {
  return Get<IPavexModel>()->CurrentGameSession();
}
Ref<IGameConfiguration> GameConfigurationModel::CurrentGame() const { return CurrentSession()->Game(); }

// ---- The configuration

Ref<Configuration::IPavexConfiguration> GameConfigurationModel::CreateConfiguration() {
  // Needs a current session, which is used here without a check for null.
  const auto game = CurrentGame();
  const auto provider = CurrentSession()->Configuration()->Provider;
  // A game without a provider counts as not web-hosted here.
  const bool isWebHosted = provider && EqualsIgnoringCase(provider->Name.value_or(""), HaldenProviderName);

  // The alias has to pass the check below before it goes into the recovery names and paths; one
  // that would leave its folder ends the loading.
  const std::string alias = GameConfigurationExtension::GetAlias(*game);
  // The backend's name becomes that of files.
  if (!StaysInItsFolder(alias)) throw LoadingException(LoadingError::GameNotConfiguredCorrectly);
  const std::string recoveryPath = Get<IGameAssetsModel>()->RecoveryFileLocation().ToString().value_or("");
  // The name carries the variation and the path the game's id: alias "moon", variation "gold" and
  // id 42 give "moon_gold" and a path ending in "moon_42".
  recoveryAssetConfiguration_ = MakeRef<IRecoveryAssetConfiguration>(
      Format("{0}_{1}", alias, game->Variation),
      std::filesystem::path(recoveryPath) / Format("{0}_{1}", alias, game->GameId), recoveryLogEnabled_);

  // Has to stand before the call below: C++ doesn't fix the order in which arguments are
  // evaluated, so a canvas created among them could be measured after Width() and Height() were
  // read.
  const PavexRect canvas = CreateCanvas();  // measures the screen
  return MakeRef<Configuration::IPavexConfiguration>(
      alias, recoveryPath, Get<Framework::ILocaleModel>()->LanguageCode(), Width(), Height(), canvas,
      isWebHosted ? nullptr : CreateAssetConfiguration(), CreateSessionConfiguration(),
      CreateBetConfiguration(), CreateSoundConfiguration(),
      isWebHosted ? CreateHaldenConfiguration() : nullptr, CreateJackpotConfiguration());
}

// The kit's player is the game: so what it keeps for all games of a player is kept for each of them.
Ref<IPavexSessionConfiguration> GameConfigurationModel::CreateSessionConfiguration() {
  const auto selected = CurrentSession()->Configuration();
  // Recovery data is cleared exactly when the session is not to apply it, hence the negation.
  return MakeRef<IPavexSessionConfiguration>(
      PavexSessionConfiguration{.PlayerId = ToText(CurrentGame()->GameId),
                                .Balance = Get<IWalletModel>()->ServerBalance().Value(),
                                .SessionId = selected->GameSession,
                                .RoundToken = Get<IPavexModel>()->CurrentToken(),
                                .ClearRecoveryData = !selected->ApplyRecover,
                                .RecoveryRetries = selected->RecoveryRetries,
                                .RtpVariant = selected->RtpVariant});
}

Ref<IPavexBetConfiguration> GameConfigurationModel::CreateBetConfiguration() {
  const auto bet = Get<IPavexModel>()->CurrentBet();
  // The index and both levels are positions in AvailableBetLevels, so all of them must come from
  // the same bet. The multiplier is the game's own, or 1 if it has none, and not that of the bet.
  return MakeRef<IPavexBetConfiguration>(
      PavexBetConfiguration{.BetLevelIndex = bet->BetIndex(),
                            .AvailableBetLevels = bet->AvailableBets(),
                            .MinBetLevel = bet->MinBetLevel(),
                            .MaxBetLevel = bet->MaxBetLevel(),
                            .BetMultiplier = CurrentGame()->BetMultiplier.value_or(1)});
}

Ref<IPavexSoundConfiguration> GameConfigurationModel::CreateSoundConfiguration() {
  return MakeRef<IPavexSoundConfiguration>(
      PavexSoundConfiguration{.IsMuted = Get<IMixerModel>()->AreAllMixersMuted()});
}

Ref<IHaldenConfiguration> GameConfigurationModel::CreateHaldenConfiguration() {
  const auto data = CurrentSession()->Configuration()->HaldenData;
  if (!data) throw InvalidOperationException("The backend doesn't say where the game is hosted");
  const auto playerId = ParseInteger(data->PlatformAccountId.value_or(""));
  // The engine takes an unsigned 32-bit id, so -1 and 4294967296 are refused along with text that
  // is no number. The cast further down can then lose nothing.
  if (!playerId || *playerId < 0 || *playerId > UINT32_MAX) {
    throw ParseException(
        "uint", "", MakeFailure<FormatException>("Failed to parse PlatformAccountId from string to uint"));
  }
  // A missing id gives 0 and passes, because the next line tests whether there is a value, not
  // whether it is zero. Only an id that can't be parsed throws.
  const auto gameId = data->GameId ? ParseInteger<std::int32_t>(*data->GameId) : 0;
  if (!gameId) throw FormatException("The id of a web-hosted game is no number");

  const GameDeviceData device = GetPlatformForHaldenClient(*VeltroContext()->App()->Device());
  return MakeRef<IHaldenConfiguration>(HaldenConfiguration{.HaldenUrl = data->HaldenUrl,
                                                           .GameId = *gameId,
                                                           .GameSessionId = data->GameSessionId,
                                                           .PlayerId = static_cast<std::uint32_t>(*playerId),
                                                           .ServiceUrl = data->ServerHost,
                                                           .Client = device.HaldenClientType,
                                                           .EngineType = device.HaldenEngineType,
                                                           .EnableClientCache = true});
}

Ref<IPavexJackpotConfiguration> GameConfigurationModel::CreateJackpotConfiguration() {
  const auto jackpots = Get<IJackpotsModel>();
  const auto game = CurrentGame();
  const auto bet = Get<IPavexModel>()->CurrentBet();
  // The tiers depend on the total bet, so this part holds only for the bet at the time of the
  // call.
  const auto tiers = jackpots->TryGetInGameJackpotTiers(game, bet->TotalBet());
  // Null tells the engine's configuration that the game has no jackpots at this bet.
  if (tiers.empty()) return nullptr;
  const InGameJackpots shown = ReadJackpots(tiers, *jackpots, *bet, game->GameId);
  return MakeRef<IPavexJackpotConfiguration>(
      PavexJackpotConfiguration{.JackpotLevels = shown.TickerValues,
                                .JackpotLevelTypes = shown.Types,
                                .JackpotUpdateInterval = jackpots->JackpotsLoadDisplayInterval(),
                                .PendingJackpotWins = nullptr,
                                .JackpotTickerLevels = shown.TickerValues,
                                .JackpotTickingIntervals = shown.TickingIntervals});
}

// ---- The canvas

void GameConfigurationModel::MeasureScreen() {
  // The longer side becomes the width however the device is held: 1080 x 2400 and 2400 x 1080 both
  // give a width of 2400 and a height of 1080. Portrait layouts therefore swap the two.
  std::tie(height_, width_) = std::minmax({Lumen::Screen::Width(), Lumen::Screen::Height()});
}

PavexRect GameConfigurationModel::CreateCanvas() {
  const GameDisplayMode mode = CurrentGame()->DisplayMode;
  // Without a default case, a number outside the enumeration gets past the switch and ends in the
  // exception below.
  switch (mode) {
    case GameDisplayMode::Unknown:
      Log::Warn(this, "Game display mode is: Unknown. Defaulting to Landscape");
      return CreateLandscapeCanvas();
    case GameDisplayMode::Landscape:
      return CreateLandscapeCanvas();
    case GameDisplayMode::Portrait:
      return CreatePortraitCanvas();
  }
  throw ArgumentException(Format("There is no display mode {0}", static_cast<std::int32_t>(mode)));
}

// Centred below the top bar, and as high as the screen's family allows.
PavexRect GameConfigurationModel::LayOut(bool isPortrait) {
  // An example in portrait for the Phone family, 1200 x 1920 with a bar of 120: the height is
  // 1800, the width 1800 * 0.625 = 1125 and X is 37.5, rounded to 38. Tablets and wide phones
  // shrink the height first, and the width follows.
  MeasureScreen();
  const auto top = static_cast<float>(topBarSize_);
  const auto areaWidth = static_cast<float>(isPortrait ? height_ : width_);
  const float areaHeight = static_cast<float>(isPortrait ? width_ : height_) - top;
  PavexRect canvas{.Y = top, .Height = areaHeight};
  if (ScreenFamily() == ScreenFamily::Tablet) {
    canvas.Height *= TabletAspectRatio;
  } else if (ScreenFamily() == ScreenFamily::WidePhone) {
    canvas.Height *= isPortrait ? WidePhonePortraitRatio : WidePhoneAspectRatio;
    canvas.Y = (areaHeight - canvas.Height + top) / 2;
  }
  canvas.Width = canvas.Height * (isPortrait ? PortraitAspectRatio : DesignAspectRatio);
  canvas.X = (areaWidth - canvas.Width) / 2;
  // Rounded only at the end, so that width and X are derived from the exact height.
  return {std::nearbyint(canvas.X), std::nearbyint(canvas.Y), std::nearbyint(canvas.Width),
          std::nearbyint(canvas.Height)};
}

Veltro::ScreenFamily GameConfigurationModel::ScreenFamily() {
  // Found once and then kept, so a window that changes its shape later stays in the same family.
  // The size itself is measured again for each layout.
  if (!screenFamily_) screenFamily_ = FindScreenFamily();
  return *screenFamily_;
}

// The device's name goes before its shape: an iPhone is a Phone however long its screen is. Only
// other devices are sorted by ratio, and a ratio equal to either bound gives Phone, as long as the
// tablet bound is the lower one.
Veltro::ScreenFamily GameConfigurationModel::FindScreenFamily() const {
  const auto device = VeltroContext()->App()->Device();
  const std::string name = device->DeviceHighLevel().value_or("");
  const auto is = [&](std::string_view model) { return name.find(model) != name.npos; };
  if (is("iPad")) return ScreenFamily::Tablet;
  if (is("iPhone") || is("iPod")) return ScreenFamily::Phone;
  const float ratio = device->AspectRatio();
  if (ratio < AspectRatioUpperBoundTablet) return ScreenFamily::Tablet;
  return ratio > AspectRatioLowerBoundWidePhone ? ScreenFamily::WidePhone : ScreenFamily::Phone;
}

// Measures at once, so that Width() and Height() have values before the first canvas is created.
void PallowGameConfigurationModel::Initialize() {
  GameConfigurationModel::Initialize();
  MeasureScreen();
}

Ref<IPavexAssetConfiguration> PallowGameConfigurationModel::CreateAssetConfiguration() {
  const auto packages = Get<IGameAssetsModel>();
  // The common package serves twice: its root is the provider's common path, and its GAMES folder
  // holds the provider's games. Both packages looked up here must be known to the assets model, as
  // the results are used unchecked.
  const auto shared = packages->GetZipAsset(packages->DefaultCommonAsset())->LocalRawUrl;
  return MakeRef<IPavexAssetConfiguration>(
      PavexAssetConfiguration{.GamePath = packages->GetZipAsset(CurrentGame())->LocalRawUrl,
                              .ProviderGamesPath = shared / "GAMES",
                              .ProviderCommonPath = shared,
                              .TextureFormat = {}});
}

PavexRect PallowGameConfigurationModel::CreateCanvas() {
  MeasureScreen();  // the window can have another size by now
  const auto game = CurrentGame();
  // Only Portrait asks for the portrait canvas; an Unknown mode is treated as landscape here too.
  const auto canvasOf = [&](const ICanvasStrategy& strategy) {
    const bool isPortrait = game->DisplayMode == GameDisplayMode::Portrait;
    return isPortrait ? strategy.GetPortraitCanvas() : strategy.GetLandscapeCanvas();
  };
  // A game without a provider becomes Unknown and ends in the exception below, as does a provider
  // with no strategy of its own.
  const ProviderType provider = game->Provider ? game->Provider->Type : ProviderType::Unknown;
  if (provider == ProviderType::Pavex) {
    canvasRect_ = canvasOf(ChooseTemplate(this));
  } else if (provider == ProviderType::Halden) {
    // Takes the stored size, which is why the screen is measured first. In portrait this strategy
    // throws, so a web-hosted game never reaches the fallback that way.
    canvasRect_ = canvasOf(HaldenCanvasStrategy(DesignAspectRatio, Width(), Height()));
  } else {
    throw InvalidOperationException("No engine runs the games of this provider");
  }
  // The way portrait games of the kit go: their strategy returns an empty rect and the base class
  // lays them out by screen family. canvasRect_ stays empty then, so it is not the canvas in use.
  if (canvasRect_ == Lumen::Rect()) return GameConfigurationModel::CreateCanvas();
  return {canvasRect_.X, canvasRect_.Y, canvasRect_.Width, canvasRect_.Height};
}

}  // namespace Veltro
