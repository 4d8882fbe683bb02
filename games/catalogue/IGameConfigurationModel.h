#pragma once

#include "framework/mvp/IModelLocator.h"
#include "framework/ui/device/DeviceUtils.h"
#include "games/kit/native/PavexRect.h"
#include "lumen/scene/Values.h"

namespace Veltro {

enum class ScreenFamily : std::int32_t { Phone, WidePhone, Tablet };

// What a game is told when it starts.
class IGameConfigurationModel : public virtual IModel {
 public:
  // The part of the screen that the present game gets.
  virtual PavexRect CreateCanvas() = 0;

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
