/*
 * Checks how input passes from the queue to the frame's answers. Most tests feed happenings by
 * hand, step the world by a frame and look at what Input tells then. The last one sends events
 * through SDL itself, with a window that needs no display, to cover the translation to keys,
 * finger numbers and pixels.
 */
#include "lumen/device/Input.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

using Kind = Input::Happening::Kind;

// Feeds all of them into a single frame and gives the fingers of those that passed, in order.
std::vector<int> FingersOf(std::initializer_list<Input::Happening> happenings) {
  for (const auto& happening : happenings) Input::Feed(happening);
  World::Step(.02);
  std::vector<int> fingers;
  for (const auto& happening : Input::Frame()) fingers.push_back(happening.Finger);
  return fingers;
}

TEST(InputTest, KeysAreKnownForOneFrame) {
  Input::Feed({.What = Kind::Key, .Key = Key::Escape});
  Input::Feed({.What = Kind::Key, .Key = Key::Letter, .Letter = 'd'});
  Input::Feed({.What = Kind::Key, .Key = Key::Menu, .Repeated = true});
  // Feeding only queues; the key is known from the next step on.
  EXPECT_FALSE(Input::WentDown(Key::Escape));
  World::Step(.02);
  EXPECT_TRUE(Input::WentDown(Key::Escape) && Input::WentDown('d'));
  // Menu did arrive, but as a repeat, which is no new press.
  EXPECT_FALSE(Input::WentDown(Key::Menu) || Input::WentDown('e'));
  World::Step(.02);
  EXPECT_FALSE(Input::WentDown(Key::Escape));
}

TEST(InputTest, WhoHasTakenTheKeysLastGetsThem) {
  const auto press = [] {
    Input::Feed({.What = Kind::Key, .Key = Key::Escape});
    World::Step(.02);
  };
  const auto first = Input::TakeKeys();
  auto second = Input::TakeKeys();
  press();
  EXPECT_FALSE(Input::WentDown(Key::Escape));
  EXPECT_EQ(Input::KeysOf(first).size(), 0);
  EXPECT_EQ(Input::KeysOf(second).size(), 1);
  // Letting go is enough: the next step sweeps the entry away, and the first taker is the last in
  // the list again.
  second = nullptr;
  press();
  EXPECT_EQ(Input::KeysOf(first).size(), 1);

  const auto tool = Input::ReturnKeys();  // of the app's own
  // The first taker still holds its keys, but the tool came later and passes them to the app.
  press();
  EXPECT_TRUE(Input::WentDown(Key::Escape));
  EXPECT_EQ(Input::KeysOf(first).size(), 0);
}

TEST(InputTest, FurtherFingersStayHiddenUntilTheyAreLifted) {
  using testing::ElementsAre;
  Input::SetSingleFinger(true);
  EXPECT_THAT(FingersOf({{.What = Kind::Down, .Finger = 0}, {.What = Kind::Down, .Finger = 1}}),
              ElementsAre(0));
  // Finger 0 is gone before 1 moves, yet 1 stays hidden, as its coming was refused.
  EXPECT_THAT(FingersOf({{.What = Kind::Up, .Finger = 0}, {.What = Kind::Move, .Finger = 1}}),
              ElementsAre(0));
  EXPECT_THAT(FingersOf({{.What = Kind::Down, .Finger = 0}, {.What = Kind::Up, .Finger = 1}}),
              ElementsAre(0));
  // The mouse is no finger.
  EXPECT_THAT(FingersOf({{.What = Kind::Down, .Finger = Input::Mouse}}), ElementsAre(Input::Mouse));
  // Finger 0 is still down here, so with the switch left on, finger 1 would be refused below.
  Input::SetSingleFinger(false);
  EXPECT_THAT(FingersOf({{.What = Kind::Down, .Finger = 1}}), ElementsAre(1));
}

TEST(InputTest, WhoLooksOnceAFrameMissesNoPhase) {
  const auto phases = [](std::optional<Input::Touch> (*pointer)()) {
    std::vector<std::int32_t> seen;
    // Four phases and two frames more, to see that nothing is left over.
    for (int i = 0; i < 6; ++i) {
      World::Step(.02);
      const auto touch = pointer();
      seen.push_back(touch ? static_cast<std::int32_t>(touch->Phase) : -1);
    }
    return seen;
  };
  using testing::ElementsAre;
  for (const int finger : {0, Input::Mouse}) {
    const auto pointer = finger == Input::Mouse ? Input::MouseButton : Input::FirstFinger;
    // The finger's move is refused as unknown. The mouse's passes, but makes no touch.
    Input::Feed({.What = Kind::Move, .Finger = finger});  // of nothing that is pressed
    for (const Kind what : {Kind::Down, Kind::Up, Kind::Down, Kind::Up}) {
      Input::Feed({.What = what, .Finger = finger});
    }
    // 0 is Began, 3 is Ended and -1 is no touch at all. Each frame shows one of the four
    // happenings and leaves the rest waiting.
    EXPECT_THAT(phases(pointer), ElementsAre(0, 3, 0, 3, -1, -1));
  }
  Input::Feed({.What = Kind::Down, .Finger = 0});
  World::Step(.02);
  // A second finger must not displace the first, which is asked for below.
  Input::Feed({.What = Kind::Down, .Finger = 1});
  Input::Feed({.What = Kind::Move, .Finger = 0, .Position = {3, 4}});
  World::Step(.02);
  EXPECT_EQ(Input::FirstFinger()->Phase, TouchPhase::Moved);
  EXPECT_EQ(Input::FirstFinger()->Position, Vector2(3, 4));
  // Nothing was fed for this frame, so the finger rests.
  World::Step(.02);
  EXPECT_EQ(Input::FirstFinger()->Phase, TouchPhase::Stationary);
  EXPECT_FALSE(Input::MouseButton());
}

TEST(InputTest, TheWindowSystemsEventsArriveInPixelsFromTheBottomLeft) {
  // The driver is chosen when SDL's video starts, so this must come before the window opens.
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  Screen::Open(200, 100, true);
  // They would otherwise arrive along with the events below.
  World::Step(.02);  // the window's own first events

  SDL_Event event{};
  event.type = SDL_MOUSEBUTTONDOWN;
  event.button.x = 20;
  // The right button is to be dropped, which is why three happenings are expected from four
  // events.
  for (const int button : {SDL_BUTTON_RIGHT, SDL_BUTTON_LEFT}) {
    event.button.button = static_cast<Uint8>(button);
    SDL_PushEvent(&event);
  }
  event = {};
  event.type = SDL_FINGERDOWN;
  // Any number will do, as the first finger gets place 0.
  event.tfinger.fingerId = 4711;
  event.tfinger.x = .5f;
  event.tfinger.y = .75f;
  SDL_PushEvent(&event);
  event = {};
  event.type = SDL_KEYDOWN;
  event.key.keysym.sym = SDLK_AC_BACK;
  SDL_PushEvent(&event);
  World::Step(.02);

  ASSERT_EQ(Input::Frame().size(), 3u);
  EXPECT_EQ(Input::Frame()[0].Finger, Input::Mouse);
  // The event's y was left at 0, the top row, and 100 - 1 - 0 is 99.
  EXPECT_EQ(Input::Frame()[0].Position, Vector2(20, 99));
  EXPECT_EQ(Input::Frame()[1].Finger, 0);
  // .5 of 200 is 100, and .75 from the top leaves .25 of 100, which is 25.
  EXPECT_EQ(Input::Frame()[1].Position, Vector2(100, 25));
  EXPECT_TRUE(Input::WentDown(Key::Escape));

  event = {};
  event.type = SDL_WINDOWEVENT;
  event.window.event = SDL_WINDOWEVENT_MINIMIZED;
  SDL_PushEvent(&event);
  World::Step(.02);
  EXPECT_TRUE(App::InBackground());
}

}  // namespace
}  // namespace Lumen
