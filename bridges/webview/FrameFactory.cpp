/*
 * Turns an alignment and two scales into a frame on the screen. The alignment becomes an anchor
 * from 0 to 1 on each axis, which then divides the space the frame leaves free.
 */
#include "bridges/webview/FrameFactory.h"

#include "core/log/Log.h"

namespace Veltro {

Ref<IRect> FrameFactory::Create(float screenWidth, float screenHeight, float anchorX, float anchorY,
                                float scaleX, float scaleY) const {
  const float width = screenWidth * scaleX;
  const float height = screenHeight * scaleY;
  // On a width of 1000 with scale 0.8, 200 stay free; anchor 0.5 puts 100 of them on the left.
  const float x = (screenWidth - width) * anchorX;
  const float y = (screenHeight - height) * anchorY;
  Log::Debug(this, "SetFrame - Screen.width:{0} Screen.height:{1} xPos:{2} yPos:{3} width:{4} height:{5}",
             screenWidth, screenHeight, x, y, width, height);
  return MakeRef<IRect>(x, y, width, height);
}

// From the left and from the top, three to a row.
std::pair<float, float> FrameFactory::SetAnchorFromAlignment(Alignment alignment) {
  const int place = static_cast<int>(alignment) - static_cast<int>(Alignment::TopLeft);
  // Unknown or foreign values give 0 and 0, the top left.
  if (alignment < Alignment::TopLeft || alignment > Alignment::BottomRight) return {};
  // BottomCenter is place 7: column 1 and row 2, so 0.5 and 1.
  return {static_cast<float>(place % 3) / 2, static_cast<float>(place / 3) / 2};
}

Ref<IRect> WebViewFrameFactory::Create(Alignment alignment, float scaleX, float scaleY) const {
  const auto [anchorX, anchorY] = SetAnchorFromAlignment(alignment);
  return FrameFactory::Create(Width, Height, anchorX, anchorY, scaleX, scaleY);
}

}  // namespace Veltro
