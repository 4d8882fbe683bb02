#pragma once

#include <cstdint>
#include <vector>

#include "lumen/scene/Component.h"

namespace Lumen {
class Particles;
}

namespace Veltro {

enum class ParticleEffectCommand : std::int32_t { Play, Stop, Replay, Clear };

// Lets a clip play particle systems, by their number. What it asks for within a frame is done together at the
// frame's end.
class ParticleEffectAnimation : public Lumen::Component {
 public:
  std::vector<Lumen::Handle<Lumen::Particles>> particleSystems;

  void PlayParticle(std::int32_t index);  // unless it is still alive
  void StopParticle(std::int32_t index);
  void ReplayParticle(std::int32_t index);
  void ClearParticle(std::int32_t index);

  // Whether one of the systems has more than that many.
  bool HasAtLeastParticles(std::int32_t count) const;

 private:
  struct ParticleEffectAction {
    Lumen::Handle<Lumen::Particles> system;
    ParticleEffectCommand command;
  };

  void Queue(std::int32_t index, ParticleEffectCommand command);
  Lumen::Routine WorkOff();

  std::vector<ParticleEffectAction> actionQueue_;
  Lumen::RoutineHandle pass_;
};

}  // namespace Veltro
