#include "games/catalogue/GameConfigurationModel.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "contracts/games/Provider.h"
#include "games/catalogue/CanvasStrategies.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/host/IPavexModel.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/IDeviceDataProvider.h"

namespace Veltro {
namespace {

constexpr float WidePhonePortraitRatio = .82101804f;
constexpr float PortraitAspectRatio = .625f;

PavexCanvasStrategy ChooseTemplate(const GameConfigurationModel* model) {
  if (DeviceUtils::IsSixteenToTenDevice()) {
    Log::Info(model, "Selected template: iPhone");
    const bool isIos = Lumen::App::Platform() == Lumen::RuntimePlatform::IPhone;
    return {1.6f, isIos ? 16 / 9.f : 2, 1800, 60, 0};
  }
  Log::Info(model, "Selected template: Tablet");
  return {4 / 3.f, 16 / 9.f, 1633, -84, 120};
}

}  // namespace

Ref<IGameConfiguration> GameConfigurationModel::CurrentGame() const {
  return Get<IPavexModel>()->CurrentGameSession()->Game();
}

void GameConfigurationModel::MeasureScreen() {
  std::tie(height_, width_) = std::minmax({Lumen::Screen::Width(), Lumen::Screen::Height()});
}

PavexRect GameConfigurationModel::CreateCanvas() {
  const GameDisplayMode mode = CurrentGame()->DisplayMode;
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
  return {std::nearbyint(canvas.X), std::nearbyint(canvas.Y), std::nearbyint(canvas.Width),
          std::nearbyint(canvas.Height)};
}

Veltro::ScreenFamily GameConfigurationModel::ScreenFamily() {
  if (!screenFamily_) screenFamily_ = FindScreenFamily();
  return *screenFamily_;
}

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

void PallowGameConfigurationModel::Initialize() { MeasureScreen(); }

PavexRect PallowGameConfigurationModel::CreateCanvas() {
  MeasureScreen();  // the window can have another size by now
  const auto game = CurrentGame();
  const auto canvasOf = [&](const ICanvasStrategy& strategy) {
    const bool isPortrait = game->DisplayMode == GameDisplayMode::Portrait;
    return isPortrait ? strategy.GetPortraitCanvas() : strategy.GetLandscapeCanvas();
  };
  const ProviderType provider = game->Provider ? game->Provider->Type : ProviderType::Unknown;
  if (provider == ProviderType::Pavex) {
    canvasRect_ = canvasOf(ChooseTemplate(this));
  } else if (provider == ProviderType::Halden) {
    canvasRect_ = canvasOf(HaldenCanvasStrategy(DesignAspectRatio, Width(), Height()));
  } else {
    throw InvalidOperationException("No engine runs the games of this provider");
  }
  if (canvasRect_ == Lumen::Rect()) return GameConfigurationModel::CreateCanvas();
  return {canvasRect_.X, canvasRect_.Y, canvasRect_.Width, canvasRect_.Height};
}

}  // namespace Veltro
