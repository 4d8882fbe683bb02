/*
 * Checks each request at once but only queues it, and a single routine plays the whole queue when
 * the frame ends.
 */
#include "framework/ui/animation/AnimationInternalBehaviour.h"

#include <utility>

#include "base/Classes.h"
#include "base/Text.h"
#include "lumen/device/EngineLog.h"
#include "lumen/motion/Animator.h"

namespace Veltro {

DESCRIBE(AnimationInternalBehaviour, (Lumen::Component), (Animators, PlayAnimation))

void AnimationInternalBehaviour::PlayAnimation(const std::string& animatorAndState) {
  const std::vector<std::string_view> parts = Split(animatorAndState, ',');
  const auto index = ParseInteger(parts[0]);
  // The sign needs its own check: cmp_less compares true values, so -1 would pass as less than the
  // size.
  if (parts.size() < 2 || !index || *index < 0 || !std::cmp_less(*index, Animators.size())) {
    return Lumen::EngineLog::Warning("No animator and state: " + animatorAndState, this);
  }
  // The parts are views into the argument, so the name is copied to last until the end of the
  // frame.
  queued_.push_back({static_cast<std::size_t>(*index), std::string(parts[1])});
  // Later requests of the frame join the pass that is already waiting.
  if (!pass_ || pass_.Ended()) pass_ = StartRoutine(PlayAtEndOfFrame());
}

Lumen::Routine AnimationInternalBehaviour::PlayAtEndOfFrame() {
  co_yield Lumen::EndOfFrame{};
  // The queue is emptied before the first Play, so a request made meanwhile can't disturb this
  // loop.
  for (const auto& [index, state] : std::exchange(queued_, {})) {
    if (const auto& animator = Animators[index]) animator->Play(state);
  }
}

}  // namespace Veltro
