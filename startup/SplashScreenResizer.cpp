/*
 * Reads the screen's width in WhenCreated and nowhere else: 1080 gives a rectangle of 1080 by 540.
 */
#include "startup/SplashScreenResizer.h"

#include "base/Classes.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(SplashScreenResizer, (Lumen::Component), ())

void SplashScreenResizer::WhenCreated() {
  const auto width = static_cast<float>(Lumen::Screen::Width());
  Owner().Rectangle().SetSize({width, width * 0.5f});
}

}  // namespace Veltro
