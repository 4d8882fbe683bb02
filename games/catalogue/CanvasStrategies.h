#pragma once

#include <cstdint>

#include "lumen/scene/Values.h"

namespace Veltro {

// Which part of the screen a game gets, in pixels. The lobby's bars fill the rest.
class ICanvasStrategy {
 public:
  virtual ~ICanvasStrategy() = default;

  virtual Lumen::Rect GetLandscapeCanvas() const = 0;
  virtual Lumen::Rect GetPortraitCanvas() const = 0;
};

// For games of the kit. Lengths are those of a template, which is scaled to the screen.
class PavexCanvasStrategy final : public ICanvasStrategy {
 public:
  PavexCanvasStrategy(float templateAspectRatio, float acceptableAspectRatio, std::int32_t templateWidth,
                      std::int32_t horizontalPadding, std::int32_t topOffset);

  Lumen::Rect GetLandscapeCanvas() const override;
  Lumen::Rect GetPortraitCanvas() const override;  // without size: there is no template

 private:
  const float templateAspectRatio_;
  const float acceptableAspectRatio_;  // wider screens have bars at both sides
  const std::int32_t templateWidth_;
  const std::int32_t horizontalPadding_;
  const std::int32_t topOffset_;
};

// For web-hosted games. They have no portrait canvas, and asking for it throws.
class HaldenCanvasStrategy final : public ICanvasStrategy {
 public:
  HaldenCanvasStrategy(float baseAspectRatio, std::int32_t screenWidth, std::int32_t screenHeight);

  Lumen::Rect GetLandscapeCanvas() const override;
  Lumen::Rect GetPortraitCanvas() const override;

 private:
  const float baseAspectRatio_;
  const float screenWidth_;
  const float screenHeight_;
};

}  // namespace Veltro
