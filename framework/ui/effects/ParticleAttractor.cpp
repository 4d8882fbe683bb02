/*
 * Play looks up the target with the same id, starts the particle system and runs a routine that
 * draws the live particles in. The routine moves them once a frame until none are left, then
 * raises AttractionCompleted and stops the system.
 */
#include "framework/ui/effects/ParticleAttractor.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/motion/Particles.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"

namespace Veltro {

DESCRIBE(ParticleAttractorTarget, (Lumen::Component), (AttractorId))
DESCRIBE(ParticleAttractor, (Lumen::Component),
         (AttractorId, ParticleSystem, AttractionSpeed, DestroyParticleMinDistance, VelocityCurve, YOffset,
          AttractionStartDelay, Play, Stop))

bool ParticleAttractor::Play() {
  const auto targets = Lumen::World::FindAll<ParticleAttractorTarget>();
  const auto target =
      std::ranges::find(targets, AttractorId, [](const auto& one) { return one->AttractorId; });
  if (target == targets.end() || !ParticleSystem || !Owner().ActiveInHierarchy()) return false;
  // The place is noted once, so a target that moves later is not followed.
  target_ = (*target)->Owner().Transform().Position();
  // Two routines at once would pull each particle twice a frame.
  StopRoutine(attraction_);
  ParticleSystem->Play();
  attraction_ = StartRoutine(Attract());
  return true;
}

void ParticleAttractor::Stop() {
  if (ParticleSystem) ParticleSystem->Stop();
}

void ParticleAttractor::WhenDestroyed() {
  if (attraction_) Stop();
}

Lumen::Routine ParticleAttractor::Attract() {
  co_yield Lumen::Seconds{AttractionStartDelay};
  const float duration = ParticleSystem->StartLifetime;
  float clock = 0;
  // The system is checked anew after each wait, as it may have gone meanwhile.
  while (ParticleSystem && ParticleSystem->Count() > 0) {
    for (Lumen::Particle& particle : ParticleSystem->Live())
      Pull(particle, duration > 0 ? clock / duration : 1);
    clock += static_cast<float>(Lumen::FrameTime::Delta()) * AttractionSpeed;
    co_yield Lumen::EndOfFrame{};
  }
  AttractionCompleted.Raise();
  Stop();
}

// The way begins anew at each frame's place, so they close in faster and faster.
void ParticleAttractor::Pull(Lumen::Particle& particle, float clock) const {
  const Lumen::Vector2 from = particle.Position.Flat();
  const Lumen::Vector2 to = target_.Flat();
  // Its remaining life is ended here, and the list being walked is left alone.
  if ((to - from).Length() <= DestroyParticleMinDistance) particle.Left = 0;
  particle.Velocity = {};  // or it would fly past the target again and again
  const Lumen::Vector2 bend = from + YOffset.Flat();
  const float part = VelocityCurve.At(clock);
  // This is a quadratic curve through three points: from (0, 0) over (0, 4) to (10, 0), a part of
  // .5 gives (2.5, 2).
  particle.Position = Blend(Blend(from, bend, part), Blend(bend, to, part), part);
}

}  // namespace Veltro
