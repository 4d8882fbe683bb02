#pragma once

#include <optional>

#include "contracts/games/GameConfiguration.h"
#include "framework/mvp/Model.h"
#include "games/catalogue/IGameConfigurationModel.h"

namespace Veltro {

class GameConfigurationModel : public Model, public virtual IGameConfigurationModel {
 public:
  static constexpr float DesignAspectRatio = 1.6f;  // of width to height, as all of them
  static constexpr float TabletAspectRatio = 1.084f;
  static constexpr float WidePhoneAspectRatio = 1.218f;
  static constexpr float AspectRatioUpperBoundTablet = 1.7f;
  static constexpr float AspectRatioLowerBoundWidePhone = 1.8f;

  PavexRect CreateCanvas() override;
  PavexRect CreateLandscapeCanvas() { return LayOut(false); }
  PavexRect CreatePortraitCanvas() { return LayOut(true); }

  float GameAspectRatio() const override { return gameAspectRatio_; }
  void SetGameAspectRatio(float ratio) override { gameAspectRatio_ = ratio; }
  Veltro::ScreenFamily ScreenFamily() override;
  void SetScreenFamily(Veltro::ScreenFamily family) override { screenFamily_ = family; }
  std::int32_t TopBarSize() const override { return topBarSize_; }
  void SetTopBarSize(std::int32_t size) override { topBarSize_ = size; }

 protected:
  Ref<IGameConfiguration> CurrentGame() const;
  void MeasureScreen();
  std::int32_t Width() const { return width_; }    // the screen's longer side
  std::int32_t Height() const { return height_; }  // its shorter side

 private:
  Veltro::ScreenFamily FindScreenFamily() const;
  PavexRect LayOut(bool isPortrait);

  std::int32_t width_ = 0;
  std::int32_t height_ = 0;
  std::optional<Veltro::ScreenFamily> screenFamily_;
  std::int32_t topBarSize_ = 0;
  float gameAspectRatio_ = 1.65f;
};

// Gives each game the canvas that was designed for its provider, and the plain one where there is none.
class PallowGameConfigurationModel : public GameConfigurationModel,
                                     public virtual IPallowGameConfigurationModel {
 public:
  void Initialize() override;

  PavexRect CreateCanvas() override;
  const Lumen::Rect& CanvasRect() const override { return canvasRect_; }
  Veltro::ScreenSize ScreenSize() const override { return {Width(), Height()}; }

 private:
  Lumen::Rect canvasRect_;
};

}  // namespace Veltro
