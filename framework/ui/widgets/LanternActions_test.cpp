/*
 * Steps a lantern through its burning with chosen frame times and checks colours, scales and the
 * final event. One test stops halfway through each phase, the other gives both phases no length.
 */
#include "framework/ui/widgets/LanternActions.h"

#include <gtest/gtest.h>

#include "framework/ui/effects/ParticleAttractor.h"
#include "lumen/motion/Particles.h"
#include "lumen/scene/World.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

// Builds a lantern under a parent of its own, with a child for each part that LanternActions
// changes, and counts how often the final event is raised. Burn and fade times stay 0 until a test
// sets them.
class LanternActionsTest : public testing::Test {
 protected:
  LanternActionsTest() {
    const auto child = [this](const char* name) { return Lumen::Object::Make(name, lantern); };
    actions = lantern->Add<LanternActions>();
    actions->_popScale = 3;
    actions->_particles = child("Particles");
    actions->_particles->SetActive(false);
    actions->_particles->Add<ParticleAttractor>()->ParticleSystem =
        actions->_particles->Add<Lumen::Particles>();
    actions->_points = &child("Points")->Rectangle();
    actions->_pointsText = actions->_points->Owner().Add<Lumen::Label>();
    actions->_lantern = child("Lantern")->Add<Lumen::Image>();
    actions->_shadow = child("Shadow")->Add<Lumen::Image>();
    actions->_tassle = child("Tassle")->Add<Lumen::Image>();
    actions->_mainCanvasGroup = lantern->Add<Lumen::CanvasGroup>();
    actions->OnBurningAnimationFinished.Add([this] { ++finished; });
  }

  // Stands before the lantern because members are initialised in this order and the lantern needs
  // its parent.
  const Lumen::Handle<Lumen::Object> sky = Lumen::Object::Make("Sky");
  const Lumen::Handle<Lumen::Object> lantern = Lumen::Object::Make("Lantern", sky);
  Lumen::Handle<LanternActions> actions;
  int finished = 0;
};

TEST_F(LanternActionsTest, BurnsAwayThenItsAwardFades) {
  actions->_burnTime = 1;
  actions->_fadeTime = 1;
  actions->SetAwardValue(1234567);
  actions->SetLanternColor({1, 0, 0});
  EXPECT_EQ(actions->_pointsText->Text(), "1,234,567");

  actions->BurnLantern();
  // The particles have moved from the lantern to its parent.
  EXPECT_EQ(actions->_particles->Parent(), sky);
  EXPECT_FALSE(actions->_mainCanvasGroup->Interactable());
  Lumen::World::Step(0.5);
  EXPECT_EQ(actions->_lantern->Color(), Lumen::Color(1, 0, 0, .5f));
  EXPECT_EQ(actions->_shadow->Color(), Lumen::White.WithAlpha(.5f));
  // Half of the way from 1 to 3.
  EXPECT_EQ(lantern->Transform().LocalScale(), Lumen::Vector3(2, 2, 2));
  EXPECT_EQ(actions->_points->LocalScale(), Lumen::Vector3(.5f, .5f, .5f));
  Lumen::World::Step(0.5);
  // The burning has just ended and the fade starts its own clock at this moment, so the award is
  // still opaque.
  EXPECT_EQ(actions->_pointsText->Color().A, 1);
  Lumen::World::Step(0.5);
  EXPECT_EQ(actions->_pointsText->Color().A, .5f);
  EXPECT_EQ(finished, 0);
  // The first step ends the fade, and the other two show that the event isn't raised again.
  for (int i = 0; i < 3; ++i) Lumen::World::Step(0.5);
  EXPECT_EQ(finished, 1);
}

TEST_F(LanternActionsTest, WithoutTimesItIsOverAtOnce) {
  actions->BurnLantern();
  // No time passes, yet one frame goes through burning and fading, since a phase without length
  // counts as over.
  Lumen::World::Step(0);
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(actions->_lantern->Color().A, 0);
  EXPECT_EQ(actions->_pointsText->Color().A, 0);
  EXPECT_EQ(lantern->Transform().LocalScale(), Lumen::Vector3(3, 3, 3));
}

}  // namespace
}  // namespace Veltro
