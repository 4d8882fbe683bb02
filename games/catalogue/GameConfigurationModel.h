/*
 * Prepares what a game needs before it starts: a configuration put together from the current
 * session, one Create method for each section, and the canvas that the game is drawn on. The
 * screen's sides, its family, the top bar and the aspect ratio are shared state of the base class.
 * The derived class replaces the canvas and adds the asset section, and it keeps a rectangle of
 * its own for readers.
 */
#pragma once

#include <optional>

#include "contracts/games/GameConfiguration.h"
#include "framework/mvp/Model.h"
#include "games/catalogue/IGameConfigurationModel.h"

namespace Veltro {

// Declarations are enough here, as both types appear only behind a Ref.
class IGameSession;
struct ServerConfiguration;

class GameConfigurationModel : public Model, public virtual IGameConfigurationModel {
 public:
  static constexpr const char* HaldenProviderName = "halden";
  static constexpr float DesignAspectRatio = 1.6f;  // of width to height, as all of them
  static constexpr float TabletAspectRatio = 1.084f;
  static constexpr float WidePhoneAspectRatio = 1.218f;
  // Ratios between this bound and the next belong to neither group: 1.75 makes a plain phone, 1.6
  // a tablet and 2 a wide phone, unless the device's model settles it.
  static constexpr float AspectRatioUpperBoundTablet = 1.7f;
  static constexpr float AspectRatioLowerBoundWidePhone = 1.8f;

  void Initialize() override;

  Ref<Configuration::IPavexConfiguration> CreateConfiguration() override;
  Ref<IPavexSessionConfiguration> CreateSessionConfiguration() override;
  Ref<IPavexBetConfiguration> CreateBetConfiguration() override;
  Ref<IPavexSoundConfiguration> CreateSoundConfiguration() override;
  Ref<IPavexJackpotConfiguration> CreateJackpotConfiguration() override;
  virtual Ref<IHaldenConfiguration> CreateHaldenConfiguration();
  // Null at first. The file names in it contain the game and the player, so read it after
  // CreateConfiguration.
  Ref<const Veltro::RecoveryAssetConfiguration> RecoveryAssetConfiguration() const override {
    return recoveryAssetConfiguration_;
  }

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
  Ref<IGameSession> CurrentSession() const;
  Ref<IGameConfiguration> CurrentGame() const;
  void MeasureScreen();
  std::int32_t Width() const { return width_; }    // the screen's longer side
  std::int32_t Height() const { return height_; }  // its shorter side

 private:
  void OnConfiguration(const Ref<const ServerConfiguration>& configuration);
  Veltro::ScreenFamily FindScreenFamily() const;
  PavexRect LayOut(bool isPortrait);

  bool recoveryLogEnabled_ = false;
  Ref<const Veltro::RecoveryAssetConfiguration> recoveryAssetConfiguration_;
  std::int32_t width_ = 0;
  std::int32_t height_ = 0;
  // Empty means not known yet, so no value of the enum has to stand for that.
  std::optional<Veltro::ScreenFamily> screenFamily_;
  std::int32_t topBarSize_ = 0;
  float gameAspectRatio_ = 1.65f;
};

// Gives each game the canvas that was designed for its provider, and the plain one where there is none.
class PallowGameConfigurationModel : public GameConfigurationModel,
                                     public virtual IPallowGameConfigurationModel {
 public:
  void Initialize() override;

  Ref<IPavexAssetConfiguration> CreateAssetConfiguration() override;
  PavexRect CreateCanvas() override;
  // The reference is to the member itself, so copy the rectangle to keep it across a later change.
  const Lumen::Rect& CanvasRect() const override { return canvasRect_; }
  Veltro::ScreenSize ScreenSize() const override { return {Width(), Height()}; }

 private:
  Lumen::Rect canvasRect_;
};

}  // namespace Veltro
