/*
 * Gathers input in a queue and deals it out once a frame. SDL's events are translated to
 * happenings and fed to the queue, as anybody else may do with Feed. At order 0 of phase Input the
 * queue is emptied: what passes becomes the frame's list, typed input that somebody has taken goes
 * to a list of its own, and hidden fingers are dropped. Take can then remove from the frame's
 * list, before order 6 turns the pointers left in it into touches with one phase each. The queries
 * read these lists, so their answers change with the frame and not with Feed.
 */
#include "lumen/device/Input.h"

#include <SDL.h>

#include <algorithm>
#include <iterator>
#include <optional>
#include <utility>

#include "base/ProcessState.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

using Happening = Input::Happening;
using Kind = Happening::Kind;

std::vector<Happening> queue;
std::vector<Happening> frame;
std::vector<Input::Touch> touches;  // the mouse among them
std::vector<Happening> late;        // what they can't show before the next frame
std::vector<int> fingersDown;       // those that everybody knows of
// The window system numbers fingers as it likes. Here each has its place, which is free again when it is
// lifted.
std::vector<std::optional<SDL_FingerID>> fingerIds;
bool singleFinger = false;
// The last one gets the keys.
struct KeyTaker {
  std::weak_ptr<void> Holder;
  bool IsApp;
};
// The list holds weak pointers only, so a taker leaves by letting go of what it was given. Its
// entry is swept at the start of the next frame.
std::vector<KeyTaker> keyTakers;
std::vector<Happening> takenKeys;
std::optional<Quaternion> attitude;  // none without a sensor
bool sensesTilt = false;

const Veltro::ProcessState freshInput([] {
  queue.clear();
  frame.clear();
  takenKeys.clear();
  touches.clear();
  late.clear();
  fingersDown.clear();
  fingerIds.clear();
  singleFinger = false;
  attitude.reset();
  sensesTilt = false;
});

bool IsPointer(Kind kind) { return kind == Kind::Down || kind == Kind::Move || kind == Kind::Up; }

bool IsTyped(Kind kind) { return kind == Kind::Key || kind == Kind::Text; }

// Whether the app gets to know it. A finger that was hidden when it came stays so until it is lifted.
bool Passes(const Happening& happening) {
  if (happening.What == Kind::Key && happening.Key == Key::F1) return true;  // for developers' tools
  // Keys and texts share one fate: with nobody in the list they are the app's, otherwise the last
  // entry decides.
  if (IsTyped(happening.What)) return keyTakers.empty() || keyTakers.back().IsApp;
  if (!IsPointer(happening.What) || happening.Finger == Input::Mouse) return true;
  const auto known = std::ranges::find(fingersDown, happening.Finger);
  if (happening.What == Kind::Down) {
    // With a single finger allowed, finger 1 is refused while 0 is down and isn't noted as down.
    // Its moves and its lifting are then refused below, even if 0 has gone in the meantime.
    if (known != fingersDown.end() || (singleFinger && !fingersDown.empty())) return false;
    fingersDown.push_back(happening.Finger);
    return true;
  }
  if (known == fingersDown.end()) return false;
  if (happening.What == Kind::Up) fingersDown.erase(known);
  return true;
}

// False when the finger has shown something else in this frame already.
bool Show(const Happening& happening) {
  const auto touch = std::ranges::find(touches, happening.Finger, &Input::Touch::Finger);
  const bool known = touch != touches.end();
  if (happening.What == Kind::Down) {
    // A finger that comes back while its last touch is still listed has to wait: the list has one
    // entry for each finger, and that one must show Ended first.
    if (!known) touches.push_back({happening.Finger, happening.Position, TouchPhase::Began});
    return !known;
  }
  // A finger can get here as well, when its Down was taken out of the frame. Its moves and its
  // lifting then count as shown and leave no touch.
  if (!known) return true;  // the mouse moves without its button
  // Ended would overwrite Began before anybody has seen it, so the lifting waits for the next
  // frame.
  if (happening.What == Kind::Up && touch->Phase == TouchPhase::Began) return false;
  touch->Position = happening.Position;
  if (happening.What == Kind::Up) {
    touch->Phase = TouchPhase::Ended;
  } else if (touch->Phase == TouchPhase::Stationary) {
    // Only Stationary turns into Moved. A finger that comes and moves within one frame stays
    // Began, at its newest position.
    touch->Phase = TouchPhase::Moved;
  }
  return true;
}

// Makes the touches of this frame from those of the last. The ended ones have been seen for a
// frame and go first, which frees their fingers for a new Down. What was left waiting is then
// replayed before the new happenings, as it is older.
void FollowTouches() {
  std::erase_if(touches, [](const Input::Touch& touch) { return touch.Phase == TouchPhase::Ended; });
  for (Input::Touch& touch : touches) touch.Phase = TouchPhase::Stationary;
  auto happenings = std::exchange(late, {});
  std::ranges::copy_if(frame, std::back_inserter(happenings), IsPointer, &Happening::What);
  for (const Happening& happening : happenings) {
    // Once something of a finger waits, whatever follows from it waits too, or its order would be
    // lost. Down, Up, Down, Up in one frame thus show as Began, Ended, Began, Ended over four
    // frames.
    const bool waits = std::ranges::find(late, happening.Finger, &Happening::Finger) != late.end();
    if (waits || !Show(happening)) late.push_back(happening);
  }
}

std::shared_ptr<void> AddTaker(bool isApp) {
  auto taken = std::make_shared<char>();
  keyTakers.push_back({taken, isApp});
  return taken;
}

// Touches are appended as they begin, so the first match is the one that came first. One that has
// ended is still found during that frame.
std::optional<Input::Touch> FirstTouch(bool mouse) {
  const auto first = std::ranges::find(
      touches, mouse, [](const Input::Touch& touch) { return touch.Finger == Input::Mouse; });
  return first == touches.end() ? std::nullopt : std::optional(*first);
}

// ---- The window system

// The window counts from its top left.
Vector2 FromWindow(int x, int y) {
  // Rows count from 0, hence the 1: in a window 100 high, row 0 at the top becomes 99.
  return {static_cast<float>(x), static_cast<float>(Screen::Height() - 1 - y)};
}

void FeedFinger(Kind what, const SDL_TouchFingerEvent& finger) {
  // Looks for the finger's own place, then for a free one, and only then adds one. The numbers so
  // stay small and count from 0, whatever SDL calls the fingers.
  auto id = std::ranges::find(fingerIds, std::optional(finger.fingerId));
  if (id == fingerIds.end()) id = std::ranges::find(fingerIds, std::optional<SDL_FingerID>());
  if (id == fingerIds.end()) id = fingerIds.emplace(fingerIds.end());
  *id = finger.fingerId;
  // SDL gives fingers as fractions of the window, from its top left. In 200 by 100 pixels, .5 and
  // .75 become 100 and 25.
  const Vector2 position{finger.x * static_cast<float>(Screen::Width()),
                         (1 - finger.y) * static_cast<float>(Screen::Height())};
  Input::Feed({.What = what, .Finger = static_cast<int>(id - fingerIds.begin()), .Position = position});
  // The place is emptied but not removed, since the numbers of the other fingers are their places
  // in the list. It must come after Feed has got the number.
  if (what == Kind::Up) id->reset();
}

// Several keys may mean the same to the app. Apart from the letters, a key that isn't listed here
// is dropped.
constexpr std::pair<SDL_Keycode, Key> Keys[] = {{SDLK_ESCAPE, Key::Escape},
                                                {SDLK_AC_BACK, Key::Escape},
                                                {SDLK_MENU, Key::Menu},
                                                {SDLK_APPLICATION, Key::Menu},
                                                {SDLK_HOME, Key::Home},
                                                {SDLK_AC_HOME, Key::Home},
                                                {SDLK_BACKSPACE, Key::Backspace},
                                                {SDLK_DELETE, Key::Delete},
                                                {SDLK_RETURN, Key::Return},
                                                {SDLK_KP_ENTER, Key::Return},
                                                {SDLK_LEFT, Key::Left},
                                                {SDLK_RIGHT, Key::Right},
                                                {SDLK_UP, Key::Up},
                                                {SDLK_DOWN, Key::Down},
                                                {SDLK_F1, Key::F1}};

void FeedKey(const SDL_KeyboardEvent& event) {
  const SDL_Keycode code = event.keysym.sym;
  Happening happening{.What = Kind::Key, .Repeated = event.repeat != 0};
  // SDL's codes for these are the small letters' own characters, so the code can be kept as it is.
  if (code >= SDLK_a && code <= SDLK_z) {
    happening.Key = Key::Letter;
    happening.Letter = static_cast<char>(code);
  } else {
    const auto known = std::ranges::find(Keys, code, &std::pair<SDL_Keycode, Key>::first);
    if (known == std::end(Keys)) return;
    happening.Key = known->second;
  }
  Input::Feed(std::move(happening));
}

void HandleWindow(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return App::SetFocused(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return App::SetFocused(false);
    case SDL_WINDOWEVENT_MINIMIZED:
      return App::SetPaused(true);
    case SDL_WINDOWEVENT_RESTORED:
      return App::SetPaused(false);
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      return Screen::WhenResized();
    case SDL_WINDOWEVENT_EXPOSED:
      return Screen::WhenExposed();
    default:
      break;
  }
}

void Receive(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      return App::Quit();
    case SDL_APP_LOWMEMORY:
      return App::MemoryLow.Raise();
    case SDL_WINDOWEVENT:
      return HandleWindow(event.window);
    case SDL_FINGERDOWN:
      return FeedFinger(Kind::Down, event.tfinger);
    case SDL_FINGERMOTION:
      return FeedFinger(Kind::Move, event.tfinger);
    case SDL_FINGERUP:
      return FeedFinger(Kind::Up, event.tfinger);
    case SDL_MOUSEMOTION:
      return Input::Feed({.What = Kind::Move,
                          .Finger = Input::Mouse,
                          .Position = FromWindow(event.motion.x, event.motion.y)});
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      // Only the left button makes the mouse a pointer that is down.
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return Input::Feed({.What = event.type == SDL_MOUSEBUTTONDOWN ? Kind::Down : Kind::Up,
                          .Finger = Input::Mouse,
                          .Position = FromWindow(event.button.x, event.button.y)});
    case SDL_MOUSEWHEEL:
      // It names the mouse but is no pointer event, so it reaches the frame's list without
      // touching the touches.
      return Input::Feed({.What = Kind::Scroll,
                          .Finger = Input::Mouse,
                          .Position = FromWindow(event.wheel.mouseX, event.wheel.mouseY),
                          .Notches = {event.wheel.preciseX, event.wheel.preciseY}});
    case SDL_KEYDOWN:
      return FeedKey(event.key);
    case SDL_TEXTINPUT:
      // The text is copied into the happening, as the event is overwritten by the next one.
      return Input::Feed({.What = Kind::Text, .Text = event.text.text});
    default:
      break;
  }
}

void Poll() {
  // Without SDL's video there is nothing to ask, and the queue holds just what was fed by hand.
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  SDL_Event event;
  while (SDL_PollEvent(&event)) Frames::Guard(nullptr, [&event] { Receive(event); });
}

const FrameWork takeInput(Phase::Input, 0, [] {
  Poll();
  frame.clear();
  takenKeys.clear();
  // This has to precede the sorting below, which asks the last taker. When that one has let go,
  // the one before it gets the keys from this frame on.
  std::erase_if(keyTakers, [](const KeyTaker& taker) { return taker.Holder.expired(); });
  for (Happening& happening : std::exchange(queue, {})) {
    if (Passes(happening)) {
      frame.push_back(std::move(happening));
    } else if (IsTyped(happening.What)) {
      // A refused finger goes nowhere, while refused keys and texts are kept for KeysOf.
      takenKeys.push_back(std::move(happening));
    }
  }
});

const FrameWork followTouches(Phase::Input, 6, FollowTouches);

}  // namespace

void Input::Feed(Happening happening) { queue.push_back(std::move(happening)); }

const std::vector<Happening>& Input::Frame() { return frame; }
// What is removed here at an order below 6 makes no touch either, as the touches are made from the
// same list.
void Input::Take(bool (*wants)(const Happening& happening)) { std::erase_if(frame, wants); }

std::optional<Input::Touch> Input::FirstFinger() { return FirstTouch(false); }
std::optional<Input::Touch> Input::MouseButton() { return FirstTouch(true); }

// Looks at what the app got, so a key that somebody has taken isn't down here. Repeats of a held
// key don't count.
bool Input::WentDown(Key key) {
  return std::ranges::any_of(frame, [key](const Happening& one) {
    return one.What == Kind::Key && one.Key == key && !one.Repeated;
  });
}

bool Input::WentDown(char letter) {
  return std::ranges::any_of(frame, [letter](const Happening& one) {
    return one.What == Kind::Key && one.Key == Key::Letter && one.Letter == letter && !one.Repeated;
  });
}

std::shared_ptr<void> Input::TakeKeys() { return AddTaker(false); }
std::shared_ptr<void> Input::ReturnKeys() { return AddTaker(true); }

const std::vector<Happening>& Input::KeysOf(const std::shared_ptr<void>& taken) {
  static const std::vector<Happening> none;
  // An empty pointer is turned away first, because a holder that has expired since the sweep would
  // lock to null and equal it.
  return taken && !keyTakers.empty() && keyTakers.back().Holder.lock() == taken ? takenKeys : none;
}

void Input::SetTyping(bool on) {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  if (on) {
    SDL_StartTextInput();
  } else {
    SDL_StopTextInput();
  }
}

// Needs both the switch and a first word from the sensor; until then Attitude gives a default
// Quaternion.
bool Input::SensesTilt() { return sensesTilt && attitude; }
void Input::SetSensesTilt(bool on) { sensesTilt = on; }
Quaternion Input::Attitude() { return SensesTilt() ? *attitude : Quaternion(); }
void Input::FeedAttitude(const Quaternion& now) { attitude = now; }

// Asked only when a finger comes down, so those already known stay known.
void Input::SetSingleFinger(bool single) { singleFinger = single; }

}  // namespace Lumen
