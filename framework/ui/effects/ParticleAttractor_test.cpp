/*
 * Drives both particle components in a world that moves only by World::Step. The tests build
 * objects, set their fields, ask for an effect and then count particles after a known number of
 * steps. No real time passes, so the frame in which something happens can be checked exactly.
 */
#include "framework/ui/effects/ParticleAttractor.h"

#include <gtest/gtest.h>

#include "framework/ui/effects/ParticleEffectAnimation.h"
#include "lumen/motion/Particles.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

// A burst of 20 makes the counts below easy to trace. The lifetime of 3 seconds is longer than the
// 2.05 seconds that the first test steps through, so no coin there ends by age alone.
Lumen::Handle<Lumen::Particles> MakeCoins() {
  const auto coins = Lumen::Object::Make("Coins")->Add<Lumen::Particles>();
  coins->Burst = 20;
  coins->StartLifetime = 3;
  return coins;
}

TEST(ParticleAttractorTest, AllCoinsArriveAndItTellsOnce) {
  const auto purse = Lumen::Object::Make("Purse");
  purse->Transform().SetPosition({500, 300});
  purse->Add<ParticleAttractorTarget>();
  const auto attractor = Lumen::Object::Make("Attractor")->Add<ParticleAttractor>();
  attractor->ParticleSystem = MakeCoins();
  attractor->VelocityCurve.Keys = {{0, 0}, {1, 1}};
  attractor->YOffset = {0, 40};
  int completed = 0;
  attractor->AttractionCompleted.Add([&] { ++completed; });

  attractor->Play();
  Lumen::World::Step(.05);
  // The second burst starts while the first is still flying: 2 times 20 gives the 40 coins
  // expected below, but only one completion.
  attractor->Play();
  std::vector<Lumen::Particle> last;
  for (int frame = 0; frame < 100; ++frame) {
    Lumen::World::Step(.02);
    for (const auto& coin : attractor->ParticleSystem->Live()) {
      // Nothing left of its life marks a coin that has ended but is still listed, so its last
      // position can be read.
      if (coin.Left == 0) last.push_back(coin);
    }
  }
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(attractor->ParticleSystem->Count(), 0);
  ASSERT_EQ(last.size(), 40u);
  // 3 is the default of DestroyParticleMinDistance.
  for (const auto& coin : last) EXPECT_LE((coin.Position - Lumen::Vector3{500, 300}).Length(), 3);
}

TEST(ParticleAttractorTest, WithoutATargetNothingHappens) {
  const auto attractor = Lumen::Object::Make("Attractor")->Add<ParticleAttractor>();
  attractor->ParticleSystem = MakeCoins();
  EXPECT_FALSE(attractor->Play());
  Lumen::World::Step(.1);
  EXPECT_EQ(attractor->ParticleSystem->Count(), 0);
}

// Play and Replay of system 0 share the first pass. The empty slot 2 and the index 3, one past the
// end, must both be ignored.
TEST(ParticleEffectAnimationTest, WorksOffAFramesRequestsTogether) {
  const auto effects = Lumen::Object::Make("Effects")->Add<ParticleEffectAnimation>();
  effects->particleSystems = {MakeCoins(), MakeCoins(), nullptr};
  const auto& [first, second] = std::tie(effects->particleSystems[0], effects->particleSystems[1]);
  effects->PlayParticle(0);
  effects->ReplayParticle(0);
  effects->PlayParticle(1);
  effects->PlayParticle(2);
  effects->PlayParticle(3);
  EXPECT_FALSE(first->Alive());
  Lumen::World::Step(.01);
  EXPECT_EQ(first->Count(), 20);
  EXPECT_FALSE(second->Alive()) << "what is behind a replay waits a frame";
  effects->ClearParticle(0);  // comes in the next pass, behind the replay
  Lumen::World::Step(.01);
  EXPECT_EQ(second->Count(), 20);
  // The comparison is strict: 20 is more than 19, and not even two bursts of 20 in one system
  // would be more than 40.
  EXPECT_TRUE(effects->HasAtLeastParticles(19));
  EXPECT_FALSE(effects->HasAtLeastParticles(40));
  Lumen::World::Step(.01);
  EXPECT_EQ(first->Count(), 0);
  EXPECT_EQ(second->Count(), 20);
}

}  // namespace
}  // namespace Veltro
