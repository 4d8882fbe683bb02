/*
 * Drives a coroutine one step at a time through a state that the copies of a Routine share.
 * Advance resumes the frame, then ends it if it has run out, thrown or been stopped meanwhile. A
 * Stop from inside a step only sets a flag, because a frame must not be destroyed while it runs.
 */
#include "lumen/scene/Routine.h"

#include <utility>

namespace Lumen {

struct Routine::State {
  explicit State(std::coroutine_handle<promise_type> made) : frame(made) {}
  ~State() { End(); }

  void End() {
    // Cleared before destroy, so that destructors of the coroutine's locals already find the
    // routine ended.
    if (frame) std::exchange(frame, nullptr).destroy();
  }

  std::coroutine_handle<promise_type> frame;  // gone once the routine has ended
  bool started = false;
  bool stepping = false;
  bool stopped = false;
};

Routine Routine::promise_type::get_return_object() {
  return Routine(std::make_shared<State>(std::coroutine_handle<promise_type>::from_promise(*this)));
}

bool Routine::Advance() {
  const auto state = state_;  // the step may drop the last other reference
  if (Ended() || state->stepping) return false;
  state->started = true;
  state->stepping = true;
  state->frame.resume();
  state->stepping = false;
  // Taken out before End, which destroys the promise that holds it.
  const auto thrown = std::exchange(state->frame.promise().thrown, nullptr);
  if (state->stopped || state->frame.done()) state->End();
  if (thrown) std::rethrow_exception(thrown);
  return !Ended();
}

const Wait& Routine::Yielded() const {
  static const Wait none;
  return Ended() ? none : state_->frame.promise().yielded;
}

bool Routine::Started() const { return state_ && state_->started; }

bool Routine::Ended() const { return !state_ || !state_->frame || state_->stopped; }

void Routine::Stop() {
  if (!state_) return;
  state_->stopped = true;
  if (!state_->stepping) state_->End();
}

}  // namespace Lumen
