/*
 * Collects play, stop, replay and clear requests in a queue and works them off in one routine at
 * the end of the frame. The public calls pass through Queue, which drops what can't be done and
 * starts WorkOff if no pass is running. Requests keep their order, even where a replay spreads
 * them over several frames.
 */
#include "framework/ui/effects/ParticleEffectAnimation.h"

#include <algorithm>
#include <utility>

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "lumen/motion/Particles.h"

namespace Veltro {

DESCRIBE(ParticleEffectAnimation, (Lumen::Component),
         (particleSystems, PlayParticle, StopParticle, ReplayParticle, ClearParticle))

void ParticleEffectAnimation::PlayParticle(std::int32_t index) { Queue(index, ParticleEffectCommand::Play); }
void ParticleEffectAnimation::StopParticle(std::int32_t index) { Queue(index, ParticleEffectCommand::Stop); }
void ParticleEffectAnimation::ReplayParticle(std::int32_t index) {
  Queue(index, ParticleEffectCommand::Replay);
}
void ParticleEffectAnimation::ClearParticle(std::int32_t index) {
  Queue(index, ParticleEffectCommand::Clear);
}

// Looks at each system alone, not at their sum, and needs more than count: 20 particles satisfy 19
// but not 20.
bool ParticleEffectAnimation::HasAtLeastParticles(std::int32_t count) const {
  return std::ranges::any_of(particleSystems,
                             [count](const auto& system) { return system && system->Count() > count; });
}

void ParticleEffectAnimation::Queue(std::int32_t index, ParticleEffectCommand command) {
  if (index < 0 || !std::cmp_less(index, particleSystems.size())) {
    return Lumen::EngineLog::Warning(Format("There is no particle system {0}", index), this);
  }
  const auto& system = particleSystems[static_cast<std::size_t>(index)];
  // Alive is asked now, not at the frame's end. A Stop followed by a Play on a living system
  // therefore leaves just the Stop.
  if (!system || (command == ParticleEffectCommand::Play && system->Alive())) return;
  actionQueue_.push_back({system, command});
  if (!pass_ || pass_.Ended()) pass_ = StartRoutine(WorkOff());
}

Lumen::Routine ParticleEffectAnimation::WorkOff() {
  while (!actionQueue_.empty()) {
    co_yield Lumen::EndOfFrame{};
    // The list is taken out whole, so requests that come in during a wait below fill a fresh queue
    // and can't disturb this loop. The outer loop finds them afterwards.
    for (const auto& [system, command] : std::exchange(actionQueue_, {})) {
      if (!system) continue;
      if (command == ParticleEffectCommand::Clear) system->Clear();
      if (command == ParticleEffectCommand::Stop || command == ParticleEffectCommand::Replay) system->Stop();
      // Everything behind the replay in this list waits for the next frame too.
      if (command == ParticleEffectCommand::Replay) co_yield Lumen::NextFrame{};
      // Asked again because the system may have gone during that wait.
      if (system && (command == ParticleEffectCommand::Play || command == ParticleEffectCommand::Replay))
        system->Play();
    }
  }
}

}  // namespace Veltro
