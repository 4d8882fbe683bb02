#pragma once

#include "framework/mvp/IModelLocator.h"
#include "framework/ui/device/DeviceUtils.h"
#include "games/kit/native/PavexRect.h"
#include "games/kit/payloads/PavexConfiguration.h"
#include "lumen/scene/Values.h"

namespace Veltro {

struct RecoveryAssetConfiguration;

enum class ScreenFamily : std::int32_t { Phone, WidePhone, Tablet };

// What the game of the present session is told when it starts, whole and in parts.
class IGameConfigurationModel : public virtual IModel {
 public:
  virtual Ref<Configuration::IPavexConfiguration> CreateConfiguration() = 0;
  virtual Ref<IPavexAssetConfiguration> CreateAssetConfiguration() = 0;
  virtual Ref<IPavexSessionConfiguration> CreateSessionConfiguration() = 0;
  virtual Ref<IPavexBetConfiguration> CreateBetConfiguration() = 0;
  virtual Ref<IPavexSoundConfiguration> CreateSoundConfiguration() = 0;
  virtual Ref<IPavexJackpotConfiguration> CreateJackpotConfiguration() = 0;  // none without jackpots
  virtual PavexRect CreateCanvas() = 0;  // the part of the screen that it gets

  // Of the last configuration that was made. None before.
  virtual Ref<const Veltro::RecoveryAssetConfiguration> RecoveryAssetConfiguration() const = 0;

  virtual float GameAspectRatio() const = 0;
  virtual void SetGameAspectRatio(float ratio) = 0;
  virtual Veltro::ScreenFamily ScreenFamily() = 0;
  virtual void SetScreenFamily(Veltro::ScreenFamily family) = 0;
  virtual std::int32_t TopBarSize() const = 0;  // in pixels
  virtual void SetTopBarSize(std::int32_t size) = 0;
};

class IPallowGameConfigurationModel : public virtual IGameConfigurationModel {
 public:
  virtual const Lumen::Rect& CanvasRect()
      const = 0;  // of the last game; without size where it has no template
  virtual Veltro::ScreenSize ScreenSize() const = 0;  // held in landscape
};

}  // namespace Veltro
