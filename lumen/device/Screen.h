#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "lumen/scene/Values.h"

namespace Lumen {

class Painter;
class Texture;

BOOST_DEFINE_FIXED_ENUM_CLASS(ScreenOrientation, std::int32_t, Unknown, Portrait, PortraitUpsideDown,
                              LandscapeLeft, LandscapeRight, Automatic)

// What is drawn on: a window, or memory of the same size.
class Screen {
 public:
  // Throws when a visible one is wanted and there is no display.
  static void Open(int width, int height, bool visible, const std::string& title = "");
  static void Close();
  static bool HasWindow();
  // Brings the app back to the player with the next look for input. On any thread.
  static void Raise();

  // In pixels; 1280x720 until it is opened.
  static int Width();
  static int Height();
  // In pixels from the bottom left; the whole screen unless a test sets it.
  static Rect SafeArea();
  static void SetSafeArea(const Rect& area);
  static float DotsPerInch();

  struct Resolution {
    int Width = 0;
    int Height = 0;
    int RefreshRate = 0;

    bool operator==(const Resolution&) const = default;
  };
  static Resolution CurrentResolution();
  static std::vector<Resolution> Resolutions();
  // Gives the window that size. If the display has no room for it, it keeps the shape and shrinks.
  static void SetResolution(int width, int height);

  // Never unknown or automatic: those are wishes, not states.
  static ScreenOrientation Orientation();
  // Acts at the end of the frame. Automatic keeps the present one where that is allowed.
  static void SetOrientation(ScreenOrientation orientation);
  static bool Allows(ScreenOrientation orientation);
  static void SetAllowed(ScreenOrientation orientation, bool allowed);

  // After how many seconds without a touch the device darkens it. Only "never" is enforced: for all others
  // the system keeps its own time.
  static constexpr int NeverSleep = -1;
  static constexpr int SystemSleep = -2;
  static int SleepTimeout();
  static void SetSleepTimeout(int seconds);

  // What draws on it; none while it is closed.
  static Lumen::Painter* Painter();
  // The last frame.
  static Veltro::Ref<Texture> Capture();
  // From now on no other frames are drawn, which saves most of the time of a long test.
  static void DrawOnlyCaptures();

  // The window has got another size.
  static void WhenResized();
  // The window has lost what it showed.
  static void WhenExposed();
};

}  // namespace Lumen
