#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "base/DateTime.h"
#include "lumen/motion/Tween.h"

namespace Lumen {

// Tweens, pauses and calls, one after the other without a gap.
//
//   Sequence::Make(this)
//       ->Add([this] { return Turn(WheelTransform(), -5760, 4); })
//       ->Call([this] { OnSlowingDownStarted.Raise(); })
//       ->Start();
//
// It ends with its owner. Nobody else needs to hold it while it runs.
class Sequence : public Veltro::Tracked, public std::enable_shared_from_this<Sequence> {
 public:
  static Veltro::Ref<Sequence> Make(const Veltro::Tracked* owner);
  explicit Sequence(const Veltro::Tracked* owner);

  Veltro::Event<> Completed;

  // The tween is made when its turn comes, so it starts from the value of that moment.
  Veltro::Ref<Sequence> Add(std::function<Veltro::Ref<Tween>()> make);
  Veltro::Ref<Sequence> Call(std::function<void()> call);
  Veltro::Ref<Sequence> Wait(double seconds);

  // From its beginning, also while it runs.
  Veltro::Ref<Sequence> Start();
  bool Running() const { return running_; }
  void Stop();

 private:
  void Continue(Veltro::TimeSpan at, int run);

  const Veltro::Tracked* owner_;
  Veltro::Lifeline life_;
  std::vector<std::function<Veltro::Ref<Tween>()>> steps_;
  std::size_t next_ = 0;
  std::weak_ptr<Tween> present_;  // which holds the sequence
  bool running_ = false;
  int run_ = 0;  // grows with each start and stop
};

}  // namespace Lumen
