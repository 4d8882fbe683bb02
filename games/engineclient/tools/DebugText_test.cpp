/*
 * Spawns texts on a canvas of 1400 by 1000 and follows their places, colours and ends through
 * steps of the world. Step(0) starts new components without letting time pass, so the first places
 * can be compared exactly.
 */
#include "games/engineclient/tools/DebugText.h"

#include <gmock/gmock.h>

#include "base/Json.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"

namespace Veltro {
namespace {

TEST(DebugTextTest, CommandsRiseOneBelowTheOtherAndFade) {
  Lumen::Screen::Open(1400, 1000, false);
  const auto canvas = Lumen::Object::Make("Canvas");
  canvas->Add<Lumen::Canvas>();
  const auto spawner = canvas->Add<DebugTextSpawner>();
  // Both anchors lie in the middle of the canvas, from which the places below are counted.
  spawner->Prefab =
      MakeRef<Lumen::Template>("Text.prefab", KeptJson::Parse(R"({"name": "Text", "components": [
      {"class": "Lumen.RectTransform", "AnchorMin": [0.5, 0.5], "AnchorMax": [0.5, 0.5]},
      {"class": "Lumen.Label"}, {"class": "DebugText", "text": "#"}]})"));
  Lumen::World::Step(0);
  spawner->SpawnText("spin", "{}");
  EXPECT_EQ(canvas->ChildCount(), 0) << "it isn't switched on";

  spawner->Enabled = true;
  spawner->SpawnText("spin", R"({"session_id":"s3cret"})");
  spawner->SpawnText("stop", "{}");
  Lumen::World::Step(0);
  const auto first = canvas->ChildAt(0);
  const auto second = canvas->ChildAt(1);
  EXPECT_EQ(second->Name(), "stop");
  EXPECT_EQ(second->Get<Lumen::Label>()->Text(), "command: stop payload: {}");
  // The session's id must not reach the screen, even though the payload is shown.
  EXPECT_EQ(first->Get<Lumen::Label>()->Text().find("s3cret"), std::string::npos);
  EXPECT_EQ(first->Transform().LocalPosition(), Lumen::Vector3(-350, -500, 0));
  EXPECT_EQ(second->Transform().LocalPosition(), Lumen::Vector3(-350, -520, 0));

  Lumen::World::Step(1);
  // After 1 of 5 seconds it has risen by a fifth of 500, from -500 to -400, and lost a fifth of
  // its alpha.
  EXPECT_EQ(first->Transform().LocalPosition().Y, -400);
  EXPECT_NEAR(first->Get<Lumen::Label>()->Color().A, .8, .001);
  spawner->SpawnDebug("loading", 0, 25'000);
  EXPECT_EQ(canvas->ChildAt(2)->Get<Lumen::Label>()->Text(), "command: loading payload: Time ms = 2.5");
  // The first two fall to .8 - 4.1 / 5 = -.02 and are destroyed; the third is younger, has .18
  // left and stays.
  Lumen::World::Step(4.1);
  EXPECT_EQ(canvas->ChildCount(), 1);
}

}  // namespace
}  // namespace Veltro
