#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <utility>

#include "base/Ref.h"
#include "core/utilities/Rect.h"

namespace Veltro {

// Where on the screen a web view lies.
BOOST_DEFINE_FIXED_ENUM_CLASS(Alignment, std::int32_t, Unknown, TopLeft, TopCenter, TopRight, CenterLeft,
                              Center, CenterRight, BottomLeft, BottomCenter, BottomRight)

class IFrameFactory {
 public:
  virtual ~IFrameFactory() = default;
};

// Places something on a screen of that size, in pixels from its top left.
class FrameFactory : public IFrameFactory {
 public:
  FrameFactory() = default;
  FrameFactory(float width, float height) : Width(width), Height(height) {}

  const float Width = 0;
  const float Height = 0;

  // The scales are fractions of the screen's width and height.
  virtual Ref<IRect> Create(Alignment alignment, float scaleX, float scaleY) const = 0;

 protected:
  Ref<IRect> Create(float screenWidth, float screenHeight, float anchorX, float anchorY, float scaleX,
                    float scaleY) const;
  static std::pair<float, float> SetAnchorFromAlignment(Alignment alignment);
};

class WebViewFrameFactory : public FrameFactory {
 public:
  using FrameFactory::FrameFactory;

  Ref<IRect> Create(Alignment alignment, float scaleX, float scaleY) const override;
};

}  // namespace Veltro
