/*
 * Puts effect components on objects in a world that is stepped by hand, so that elapsed time is
 * exact, and checks what they leave on rectangles, pixels, materials and animator states. Some
 * tests call the component's methods directly, others set its fields and let the steps drive it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/ui/effects/ButtonOffset.h"
#include "framework/ui/effects/ControlAnimatorBlend.h"
#include "framework/ui/effects/GradientImage.h"
#include "framework/ui/effects/LanternMovement.h"
#include "framework/ui/effects/LerpObjectToPosition.h"
#include "framework/ui/effects/ParallaxImageMovement.h"
#include "framework/ui/effects/ShineEffects.h"
#include "framework/ui/effects/SpriteAnimation.h"
#include "framework/ui/effects/TimedEffects.h"
#include "lumen/device/Input.h"
#include "lumen/device/Screen.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

using Lumen::Vector2;
using testing::ElementsAre;

TEST(ParallaxImageMovementTest, FollowsTheTiltWithinItsArea) {
  const auto parallax = Lumen::Object::Make("Sky")->Add<ParallaxImageMovement>();
  parallax->XSensitivity = parallax->YSensitivity = .01f;
  parallax->MinPosition = {-.2f, -.2f};
  parallax->MaxPosition = {1.2f, 1.2f};
  parallax->InvertY = true;
  // This step lets WhenStarted note the anchors that later moves are measured from.
  Lumen::World::Step(.1);
  const auto& rectangle = parallax->Owner().Rectangle();
  // X moves by 10 * .01 = .1. For Y, 350 wraps to -10 and is inverted to 10, which gives .1 as
  // well.
  parallax->TestUpdatePosition({10, 350});
  EXPECT_NEAR(rectangle.AnchorMin().X, .1f, 1e-5);
  EXPECT_NEAR(rectangle.AnchorMin().Y, .1f, 1e-5);
  // 90 * .01 would put the anchors at .9 and 1.9. The upper limit of 1.2 holds the far one, and
  // the near one follows at 1.2 - 1 = .2.
  parallax->TestUpdatePosition({90, 0});
  EXPECT_NEAR(rectangle.AnchorMin().X, .2f, 1e-5);
  EXPECT_NEAR(rectangle.AnchorMax().X, 1.2f, 1e-5) << "it keeps its size";
  parallax->ResetPosition();
  EXPECT_EQ(rectangle.AnchorMin(), Vector2());

  // The half angle is .1 radians, so the device is turned by .2 radians, about 11.5 degrees, about
  // X. At this sensitivity that is a shift of roughly .11, inside the limits.
  Lumen::Input::FeedAttitude(Lumen::Quaternion{std::sin(.1f), 0, 0, -std::cos(.1f)});
  Lumen::World::Step(.1);
  EXPECT_NE(rectangle.AnchorMin(), Vector2()) << "by itself, now that there is a sensor";
}

TEST(GradientImageTest, RunsFromOneColourToTheOther) {
  Lumen::Screen::Open(100, 10, false);
  const auto canvas = Lumen::Object::Make("Canvas");
  canvas->Add<Lumen::Canvas>();
  const auto image = Lumen::Object::Make("Bar", canvas)->Add<GradientImage>();
  image->Horizontal = true;
  const auto light = image->Owner().Add<GradientImageLightenColour>();
  light->LightenAmount = .5f;
  // The gradient now runs from a red of .5 to one of .5 + .5 = 1.
  light->SetColour({.5f, 0, 0, 1});
  const auto at = [](int x) {
    Lumen::World::Step(.1);
    return Lumen::Screen::Capture()->PixelAt(x, 5).R;
  };
  // Two pixels into a bar of 100 the blend has barely begun, so red is about .51, which the
  // tolerance covers.
  EXPECT_NEAR(at(2), .5f, .03f);
  EXPECT_NEAR(at(97), 1, .03f);
  // An offset of 1 lifts the blend to 1 or more everywhere, so even the left end shows the second
  // colour.
  image->Offset = 1;
  image->Rebuild();
  EXPECT_NEAR(at(2), 1, .03f);
}

TEST(ButtonOffsetTest, ShiftsWhatLiesOnAHeldButton) {
  const auto button = Lumen::Object::Make("Button")->Add<Lumen::Button>();
  const auto text = Lumen::Object::Make("Text", &button->Owner());
  const auto offset = button->Owner().Add<ButtonOffset>();
  offset->Button = button;
  // The empty entry checks that a missing object is passed over without upsetting the pairing of
  // objects and noted places.
  offset->ObjectsToOffset = {nullptr, &text->Rectangle()};
  std::vector<float> heights;
  for (const auto act :
       {&ButtonOffset::PointerEnter, &ButtonOffset::PointerDown, &ButtonOffset::PointerExit,
        &ButtonOffset::PointerEnter, &ButtonOffset::PointerUp, &ButtonOffset::PointerEnter}) {
    (offset.Get()->*act)();
    heights.push_back(text->Rectangle().AnchoredPosition().Y);
  }
  // Entering before the press does nothing. The press shifts by the default -10, leaving puts the
  // text back, returning shifts it again, and letting go restores it. The last entry finds no
  // press and changes nothing.
  EXPECT_THAT(heights, ElementsAre(0, -10, 0, -10, 0, 0));
  button->SetInteractable(false);
  offset->PointerDown();
  EXPECT_EQ(text->Rectangle().AnchoredPosition().Y, 0);
}

TEST(LerpObjectToPositionTest, ChangesTheAnchorsWithoutAJump) {
  const auto room = Lumen::Object::Make("Room");
  room->Rectangle().SetSizeDelta({100, 100});
  const auto coin = Lumen::Object::Make("Coin", room);
  const auto lerp = room->Add<LerpObjectToPosition>();
  lerp->MainParent = &room->Rectangle();
  lerp->ObjectName = "Coin";
  // The anchors go from a centre of .5 to one of 0, as MinAnchors and MaxAnchors stay at their
  // defaults. In a room of 100 that adds 50 to the anchored position, so the coin stays where it
  // was seen.
  lerp->ChangeAnchors = true;
  lerp->LerpTime = 2;
  lerp->TargetPosition = {10, 10};
  lerp->BeginLerp();
  EXPECT_EQ(coin->Transform().Position().Flat(), Vector2());
  Lumen::World::Step(1);
  // Halfway through the two seconds, the coin is midway between 50 and 10.
  EXPECT_EQ(coin->Rectangle().AnchoredPosition(), Vector2(30, 30));
  Lumen::World::Step(1);
  EXPECT_EQ(coin->Rectangle().AnchoredPosition(), Vector2(10, 10));
}

TEST(ShineTest, EachControllerMovesAMaterialOfItsOwn) {
  const auto material = MakeRef<Lumen::Material>();
  material->Effect = Lumen::Effect::Shine;
  const auto button = Lumen::Object::Make("Button")->Add<Lumen::Button>();
  const auto frame = button->Owner().Add<Lumen::Image>();
  const auto image = Lumen::Object::Make("Face", &button->Owner())->Add<Lumen::Image>();
  image->SetMaterial(material);
  // The button's target is the face, not the image on the button's own object, so the test can
  // tell which of them the controller picks.
  button->Target = image;
  const auto shine = button->Owner().Add<UIShineEffectController>();
  shine->TargetButton = button;
  const auto position = [&](double seconds) {
    Lumen::World::Step(seconds);
    return image->Material()->Real("_ShinePos");
  };
  EXPECT_EQ(position(.01), 0);
  EXPECT_EQ(position(.5), 0);
  // The position is still 0 after .51 seconds and has reached .5 half a second later.
  EXPECT_FLOAT_EQ(position(.5), .5f);
  // The shared material keeps its value, since the movement is written to the one that the image
  // now holds.
  EXPECT_EQ(material->Real("_ShinePos"), 0);
  EXPECT_FALSE(frame->Material());
  shine->Stop();
  EXPECT_EQ(position(.1), 0);
  // A long step shows that a stopped shine does not start again by itself.
  EXPECT_EQ(position(5), 0);
}

TEST(SpriteAnimationTest, GoesAwayAfterItsLastFrame) {
  const auto book = Lumen::Object::Make("Book");
  const auto image = book->Add<Lumen::Image>();
  const auto pages = book->Add<SpriteAnimation>();
  for (const char* name : {"0", "1", "2"}) {
    pages->Sprites.push_back(MakeRef<Lumen::Sprite>());
    pages->Sprites.back()->SetName(name);
  }
  // Eight frames a second make .125 seconds each, so every step is one picture. The number is
  // exact in binary, and no rounding error builds up.
  pages->FramesPerSecond = 8;
  pages->Looping = false;
  std::string seen;
  for (int i = 0; i < 6; ++i) {
    Lumen::World::Step(.125);
    seen += book->Active() ? image->Sprite()->Name() : "-";
  }
  // Three steps show the three pictures; from the fourth on the object is inactive, as the
  // animation does not loop.
  EXPECT_EQ(seen, "012---");
}

TEST(ControlAnimatorBlendTest, RunsUpAndBack) {
  const auto object = Lumen::Object::Make("Blended");
  const auto animator = object->Add<Lumen::Animator>();
  animator->Graph = MakeRef<Lumen::AnimationGraph>();
  animator->Graph->States = {{"Low", {}}, {"High", {}}};
  animator->Graph->Changes = {{.From = "Low", .To = "High", .Value = "Blend", .Above = .5f},
                              {.From = "High", .To = "Low", .Value = "Blend", .Below = .5f}};
  const auto blend = object->Add<ControlAnimatorBlend>();
  blend->AnimatorParameterName = "Blend";
  blend->AnimationSpeed = 1;
  blend->PingPong = blend->Begin = true;
  std::string states;
  for (int i = 0; i < 12; ++i) {
    Lumen::World::Step(.2);
    states += animator->State()[0];
  }
  // The values written are 0, .2, .4, .6, .8 and 1, then 1, .8, .6, .4, .2 and 0. The state
  // changes where they cross .5: after three steps on the way up, and after three more on the way
  // down.
  EXPECT_EQ(states, "LLLHHHHHHLLL");
  EXPECT_FALSE(blend->Reverse);
}

TEST(TimedEffectsTest, AnObjectGoesWhenItsTimeIsUp) {
  const auto brief = Lumen::Object::Make("Brief");
  brief->Add<AutomaticallyDestroyAfter>();
  const auto longer = Lumen::Object::Make("Longer");
  longer->Add<AutomaticallyDestroyAfter>()->Seconds = 1;
  Lumen::World::Step(.1);
  Lumen::World::Step(.1);
  // The first object has no Seconds set, and the default is over within these two short steps.
  EXPECT_FALSE(brief);
  EXPECT_TRUE(longer);
  // This brings the total to 1.2 seconds, past the one second that was asked for.
  Lumen::World::Step(1);
  EXPECT_FALSE(longer);
}

TEST(LanternMovementTest, RisesThroughItsRoomOrStops) {
  const auto sky = Lumen::Object::Make("Sky");
  sky->Rectangle().SetSizeDelta({400, 950});
  const auto make = [&] {
    const auto lantern = Lumen::Object::Make("Lantern", sky);
    // With both anchors in one corner, the size delta is the lantern's real size, here 100 high.
    lantern->Rectangle().SetAnchorMax({0, 0});
    lantern->Rectangle().SetSizeDelta({50, 100});
    const auto movement = lantern->Add<LanternMovement>();
    movement->StartLantern(&sky->Rectangle(), 10);
    return movement;
  };
  const auto free = make();
  const auto stopped = make();
  for (int i = 0; i < 50; ++i) Lumen::World::Step(.1);
  // The lantern climbs (950 + 100 / 2) / 10 = 100 a second, which makes 500 in five seconds.
  EXPECT_NEAR(free->Owner().Rectangle().AnchoredPosition().Y, 500, .1);
  stopped->IsMoving = false;
  // Six more seconds take the clock past the duration of ten, which removes the free lantern. The
  // stopped one moves 10 and then 5 further, and is kept because its frames end before the check
  // of the duration.
  for (int i = 0; i < 60; ++i) Lumen::World::Step(.1);
  EXPECT_FALSE(free);
  EXPECT_NEAR(stopped->Owner().Rectangle().AnchoredPosition().Y, 515, .1)
      << "two more frames, slower and slower";
}

}  // namespace
}  // namespace Veltro
