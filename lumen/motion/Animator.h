#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "lumen/motion/AnimationGraph.h"
#include "lumen/scene/Component.h"

namespace Lumen {

class FrameWork;

// Plays the clips of a graph. What a clip changes wins over values that were set in the same frame's updates.
// Deactivating the object takes it back to its first state, with nothing set.
class Animator : public Component {
 public:
  Animator();
  ~Animator() override;

  Veltro::Ref<AnimationGraph> Graph;  // none: nothing moves

  // By the names that the graph uses; it warns of others.
  void SetTrigger(const std::string& name);  // holds until a state has changed because of it
  void SetFlag(const std::string& name, bool on);
  void SetValue(const std::string& name, float value);

  // From the beginning of its clip.
  void Play(const std::string& state);
  std::string_view State() const { return state_ ? state_->Name : std::string_view(); }

  // Warns of everything in the graph that doesn't fit the objects below.
  void Check();

 protected:
  void WhenEnabled() override { Wake(); }
  void WhenDisabled() override;

 private:
  // A track of the present clip, with what it changes.
  struct Channel;

  bool Takes(std::string AnimationChange::*kind, const std::string& name);
  bool IsOn(const std::string& flag) const;
  bool Holds(const AnimationChange& change) const;
  void Enter(const std::string& state);
  std::vector<Channel> Bind(const AnimationClip& clip);
  void Wake();
  void Advance();
  void RunCalls(double from, double to);

  static const FrameWork advance_;

  std::set<std::string> triggers_;
  std::map<std::string, bool> flags_;
  std::map<std::string, float> values_;
  Veltro::Ref<AnimationGraph> playing_;  // to which the state belongs
  const AnimationState* state_ = nullptr;
  std::vector<Channel> channels_;
  Veltro::TimeSpan start_;
  double time_ = 0;            // of the clip, as it was shown last
  std::uint64_t entered_ = 0;  // how often the state has changed
  bool awake_ = false;
};

}  // namespace Lumen
