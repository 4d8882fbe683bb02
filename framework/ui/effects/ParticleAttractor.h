#pragma once

#include <boost/describe/enum.hpp>

#include "base/Event.h"
#include "lumen/motion/Curve.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Lumen {
class Particles;
struct Particle;
}  // namespace Lumen

namespace Veltro {

enum class ParticleAttractorTargetId : std::int32_t {
  ParticleAttractor1 = 1,
  ParticleAttractor2,
  ParticleAttractor3,
  ParticleAttractor4,
  ParticleAttractor5,
  ParticleAttractor6,
  ParticleAttractor7,
  ParticleAttractor8,
  ParticleAttractor9
};
BOOST_DESCRIBE_ENUM(ParticleAttractorTargetId, ParticleAttractor1, ParticleAttractor2, ParticleAttractor3,
                    ParticleAttractor4, ParticleAttractor5, ParticleAttractor6, ParticleAttractor7,
                    ParticleAttractor8, ParticleAttractor9)

// Where the particles of an attractor fly to.
class ParticleAttractorTarget : public Lumen::Component {
 public:
  ParticleAttractorTargetId AttractorId = ParticleAttractorTargetId::ParticleAttractor1;
};

// Lets particles burst out and then pulls each of them along a curve into its target: coins that fly into the
// balance.
class ParticleAttractor : public Lumen::Component {
 public:
  ParticleAttractorTargetId AttractorId = ParticleAttractorTargetId::ParticleAttractor1;
  Lumen::Handle<Lumen::Particles> ParticleSystem;
  float AttractionSpeed = 20;
  float DestroyParticleMinDistance = 3;  // this close to the target they are there
  Lumen::Curve VelocityCurve;            // how far on its way a particle gets in one frame
  Lumen::Vector3 YOffset;                // from a particle to the point that its way bends to
  float AttractionStartDelay = .1f;

  Event<> AttractionCompleted;  // the last one has arrived

  bool Play();  // false if it can't: without a target, or where it isn't shown
  void Stop();  // no further particles

 protected:
  void WhenDestroyed() override;

 private:
  Lumen::Routine Attract();
  void Pull(Lumen::Particle& particle, float clock) const;

  Lumen::Vector3 target_;
  Lumen::RoutineHandle attraction_;
};

}  // namespace Veltro
