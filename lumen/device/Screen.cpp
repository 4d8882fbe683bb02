/*
 * Keeps the state of the one screen, which a painter draws either in an SDL window or in memory.
 * Open makes the window before the painter, and Close lets them go in reverse. New sizes from
 * Open, SetResolution and the window itself meet in SizeChanged, which resizes the painter and
 * tells the canvas scalers. In each frame, work in the input phase answers a wish to come to the
 * front; two pieces in the drawing phase begin and end the picture, and the second then turns the
 * screen if its orientation has to change.
 */
#include "lumen/device/Screen.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <memory>
#include <optional>

#include "base/Exception.h"
#include "base/Format.h"
#include "base/ProcessState.h"
#include "lumen/device/App.h"
#include "lumen/drawing/Painter.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"
#include "lumen/ui/CanvasScaler.h"

namespace Lumen {
namespace {

constexpr int UsualRefreshRate = 60;
constexpr float UsualDotsPerInch = 96;

struct {
  int width = 1280;
  int height = 720;
  // The size that was last asked for, and what the display had room for.
  SDL_Point asked{};
  SDL_Point given{};
  std::shared_ptr<SDL_Window> window;
  std::unique_ptr<Lumen::Painter> painter;
  std::optional<Rect> safeArea;
  ScreenOrientation orientation = ScreenOrientation::LandscapeLeft;
  ScreenOrientation wish = ScreenOrientation::Automatic;
  // Indexed by the values of ScreenOrientation, from Unknown to Automatic. Only the four real
  // orientations start out allowed.
  std::array<bool, 6> allowed{false, true, true, true, true, false};
  int sleepTimeout = Screen::SystemSleep;
} screen;
// Atomic because Raise may run on any thread; the frame work takes and clears it in one step.
std::atomic<bool> wantsPlayer = false;

const Veltro::ProcessState freshScreen([] {
  // Closing comes first so that the painter goes before its window. The assignment alone would
  // replace the members in the order of their declaration, the window first.
  Screen::Close();
  screen = {};
  wantsPlayer = false;
});

void SizeChanged(int width, int height) {
  // A window event that only repeats what SetResolution has already stored ends here, without a
  // second resize.
  if (width == screen.width && height == screen.height) return;
  screen.width = width;
  screen.height = height;
  if (screen.painter) screen.painter->Resize(width, height);
  CanvasScaler::WhenScreenChanged();
}

bool IsPortrait(ScreenOrientation orientation) {
  return orientation == ScreenOrientation::Portrait || orientation == ScreenOrientation::PortraitUpsideDown;
}

// An explicit wish wins even where Allows says no. Automatic tries the present orientation first,
// then the four in this order, and stays as it is when none is allowed.
ScreenOrientation Wanted() {
  if (screen.wish != ScreenOrientation::Automatic) return screen.wish;
  for (const auto one :
       {screen.orientation, ScreenOrientation::LandscapeLeft, ScreenOrientation::LandscapeRight,
        ScreenOrientation::Portrait, ScreenOrientation::PortraitUpsideDown}) {
    if (Screen::Allows(one)) return one;
  }
  return screen.orientation;
}

void Turn() {
  const ScreenOrientation wanted = Wanted();
  // The sides change places only on a turn between portrait and landscape, and only if the size
  // doesn't have the wanted shape yet. At 40x20, LandscapeLeft to Portrait swaps, but
  // LandscapeLeft to LandscapeRight doesn't.
  const bool swap = IsPortrait(wanted) != IsPortrait(screen.orientation) &&
                    IsPortrait(wanted) != (screen.height > screen.width);
  screen.orientation = wanted;
  if (!swap) return;
  // A window that had to shrink gets its size back, unless the player has given it another one.
  const bool isAsGiven = screen.width == screen.given.x && screen.height == screen.given.y;
  // Say 400x200 was asked for in a room of 600x300. Turned, 200x400 is asked for and 150x300
  // given. On the way back the window is still as given, so the asked size is swapped to 400x200;
  // swapping the given one would leave 300x150.
  const SDL_Point size = isAsGiven ? screen.asked : SDL_Point{screen.width, screen.height};
  Screen::SetResolution(size.y, size.x);
}

// Where the contents of windows can lie on a display. Only an open window knows its frame.
std::optional<SDL_Rect> RoomFor(SDL_Window* window) {
  SDL_Rect room;
  const int display = window ? std::max(SDL_GetWindowDisplayIndex(window), 0) : 0;
  if (SDL_GetDisplayUsableBounds(display, &room) != 0) return {};
  int top = 0, left = 0, bottom = 0, right = 0;
  if (window) SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
  // The usable bounds include the title bar and edges of a window, which are taken off here;
  // without a window they count as zero.
  room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
  return room.w > 0 && room.h > 0 ? std::optional(room) : std::nullopt;
}

// The same shape, as large as there is room for.
SDL_Point Shrink(SDL_Point size, const std::optional<SDL_Rect>& room) {
  if (!room || (size.x <= room->w && size.y <= room->h)) return size;
  // The smaller ratio serves both sides, which keeps the shape: 1000x600 in a room of 500x500 gets
  // the scale 0.5 and becomes 500x300. A very thin size keeps at least one pixel.
  const double scale = std::min(1. * room->w / size.x, 1. * room->h / size.y);
  const auto side = [scale](int length) { return std::max(static_cast<int>(length * scale), 1); };
  return {side(size.x), side(size.y)};
}

// Around the same middle, but without leaving the display.
void ResizeWindow(SDL_Window* window, SDL_Point size, const std::optional<SDL_Rect>& room) {
  SDL_Point place;
  SDL_Point old;
  SDL_GetWindowPosition(window, &place.x, &place.y);
  SDL_GetWindowSize(window, &old.x, &old.y);
  if (old.x == size.x && old.y == size.y) return;
  SDL_SetWindowSize(window, size.x, size.y);
  if (!room) return;
  // Centres the length, then moves it so that all of it lies in the room. A middle of 900 and a
  // length of 400 give 700; in a room from 0 to 1000 that becomes 600. The clamp needs a length no
  // greater than the space, so the size must have gone through Shrink with the same room.
  const auto put = [](int middle, int length, int from, int space) {
    return std::clamp(middle - length / 2, from, from + space - length);
  };
  SDL_SetWindowPosition(window, put(place.x + old.x / 2, size.x, room->x, room->w),
                        put(place.y + old.y / 2, size.y, room->y, room->h));
}

const FrameWork comeToFront(Phase::Input, -1, [] {
  if (!wantsPlayer.exchange(false)) return;
  SDL_Window* window = screen.window.get();
  // Without a window there is nothing to raise, so the pause is ended directly.
  if (!window) return App::SetPaused(false);
  // One that isn't minimized would only lose its full size.
  if (SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(window);
  SDL_RaiseWindow(window);
});

const FrameWork begin(Phase::Drawing, -100, [] {
  if (screen.painter) screen.painter->Begin();
});

const FrameWork end(Phase::Drawing, 1000, [] {
  if (screen.painter) screen.painter->End(FrameTime::VerticalSync() > 0);
  // Turning waits until the picture is finished, so that it never resizes the painter between
  // Begin and End.
  Turn();
});

Screen::Resolution FromMode(const SDL_DisplayMode& mode) {
  return {mode.w, mode.h, mode.refresh_rate > 0 ? mode.refresh_rate : UsualRefreshRate};
}

}  // namespace

void Screen::Open(int width, int height, bool visible, const std::string& title) {
  Close();
  std::unique_ptr<Lumen::Painter> painter;
  if (visible) {
    // Else each finger would come a second time as a mouse, and the mouse as a finger.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
      throw Veltro::InvalidOperationException(Veltro::Format("There is no display: {0}", SDL_GetError()));
    }
    const SDL_Point size = Shrink({width, height}, RoomFor(nullptr));
    SDL_Window* window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                          size.x, size.y, SDL_WINDOW_RESIZABLE);
    // The deleter is in place before the check, and a shared_ptr calls it for a null pointer too.
    // So even when no window opens, the next Close gives the video subsystem back.
    screen.window.reset(window, [](SDL_Window* one) {
      if (one) SDL_DestroyWindow(one);
      SDL_QuitSubSystem(SDL_INIT_VIDEO);
    });
    if (!window)
      throw Veltro::InvalidOperationException(Veltro::Format("No window opens: {0}", SDL_GetError()));
    // A timeout set while there was no window was only remembered; now it is applied.
    Screen::SetSleepTimeout(screen.sleepTimeout);
    painter = std::make_unique<Lumen::Painter>(window);
  } else {
    painter = std::make_unique<Lumen::Painter>(width, height);
  }
  // The painter is handed over only afterwards, or it would be resized to the size it already has.
  SizeChanged(painter->Width(), painter->Height());
  screen.painter = std::move(painter);
  screen.orientation =
      screen.height > screen.width ? ScreenOrientation::Portrait : ScreenOrientation::LandscapeLeft;
}

void Screen::Close() {
  screen.painter.reset();  // it draws in the window
  screen.window.reset();
}

bool Screen::HasWindow() { return screen.window != nullptr; }
void Screen::Raise() { wantsPlayer = true; }

int Screen::Width() { return screen.width; }
int Screen::Height() { return screen.height; }

Rect Screen::SafeArea() {
  return screen.safeArea.value_or(
      Rect{0, 0, static_cast<float>(screen.width), static_cast<float>(screen.height)});
}
void Screen::SetSafeArea(const Rect& area) { screen.safeArea = area; }

float Screen::DotsPerInch() {
  float dots = 0;
  if (!screen.window) return UsualDotsPerInch;
  const int display = SDL_GetWindowDisplayIndex(screen.window.get());
  return SDL_GetDisplayDPI(display, &dots, nullptr, nullptr) == 0 && dots > 0 ? dots : UsualDotsPerInch;
}

Screen::Resolution Screen::CurrentResolution() {
  SDL_DisplayMode mode{};
  // Without a window the mode stays zero, and FromMode turns its refresh rate of 0 into 60.
  if (screen.window) SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(screen.window.get()), &mode);
  return {screen.width, screen.height, FromMode(mode).RefreshRate};
}

std::vector<Screen::Resolution> Screen::Resolutions() {
  std::vector<Resolution> all;
  const int display = screen.window ? SDL_GetWindowDisplayIndex(screen.window.get()) : -1;
  for (int i = 0; display >= 0 && i < SDL_GetNumDisplayModes(display); ++i) {
    SDL_DisplayMode mode;
    if (SDL_GetDisplayMode(display, i, &mode) != 0) continue;
    // SDL lists modes apart that differ only in their pixel format; here they would look like
    // duplicates.
    if (std::ranges::find(all, FromMode(mode)) == all.end()) all.push_back(FromMode(mode));
  }
  if (all.empty()) all.push_back(CurrentResolution());
  return all;
}

void Screen::SetResolution(int width, int height) {
  if (width < 1 || height < 1 || width > Texture::LongestSide || height > Texture::LongestSide) {
    throw Veltro::ArgumentException(Veltro::Format("A screen can't have {0}x{1} pixels", width, height));
  }
  // Without a window nothing limits the size, so the asked and the given one agree.
  screen.asked = screen.given = {width, height};
  if (SDL_Window* window = screen.window.get()) {
    const auto room = RoomFor(window);
    screen.given = Shrink(screen.asked, room);
    ResizeWindow(window, screen.given, room);
  }
  SizeChanged(screen.given.x, screen.given.y);
}

ScreenOrientation Screen::Orientation() { return screen.orientation; }

void Screen::SetOrientation(ScreenOrientation orientation) {
  if (orientation != ScreenOrientation::Unknown) screen.wish = orientation;
}

bool Screen::Allows(ScreenOrientation orientation) {
  return screen.allowed.at(static_cast<std::size_t>(orientation));
}

void Screen::SetAllowed(ScreenOrientation orientation, bool allowed) {
  screen.allowed.at(static_cast<std::size_t>(orientation)) = allowed;
}

int Screen::SleepTimeout() { return screen.sleepTimeout; }

void Screen::SetSleepTimeout(int seconds) {
  screen.sleepTimeout = seconds;
  if (!screen.window) return;  // it is told when it opens
  if (seconds == NeverSleep) {
    SDL_DisableScreenSaver();
  } else {
    SDL_EnableScreenSaver();
  }
}

Lumen::Painter* Screen::Painter() { return screen.painter.get(); }

Veltro::Ref<Texture> Screen::Capture() {
  if (!screen.painter) throw Veltro::InvalidOperationException("The screen is closed");
  // While only captures are drawn, the painter has no current picture. It is made to see for one
  // drawing and blinded again; otherwise the last frame is taken as it is.
  if (std::exchange(screen.painter->Blind, false)) {
    World::Draw();
    screen.painter->Blind = true;
  }
  return screen.painter->Capture();
}

// Needs an open screen. The flag belongs to the painter and goes with it on Close.
void Screen::DrawOnlyCaptures() { screen.painter->Blind = true; }

void Screen::WhenResized() {
  if (!screen.window) return;
  WhenExposed();
  int width = 0;
  int height = 0;
  SDL_GetWindowSize(screen.window.get(), &width, &height);
  // A size without any pixels isn't passed on; the last one stays.
  if (width > 0 && height > 0) SizeChanged(width, height);
}

void Screen::WhenExposed() {
  if (screen.painter) screen.painter->ShowAgain();
}

}  // namespace Lumen
