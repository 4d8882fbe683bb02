/*
 * Plays the clips of a graph on the components around an animator and goes from state to state
 * when a change holds. Setters and Play put the animator on the awake list; each frame advance_
 * takes that list and calls Advance, which picks a change, shows the clip's channels at the
 * current time and runs the calls that have come due. Enter binds the tracks of a clip to live
 * fields beforehand. Since a field or a call can lead back in here, entered_ counts the switches
 * of state, and loops stop when it has moved.
 */
#include "lumen/motion/Animator.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "base/Classes.h"
#include "base/Format.h"
#include "base/ProcessState.h"
#include "lumen/assets/FileContext.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/BoundEvent.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/Values.h"
#include "lumen/scene/World.h"

namespace Lumen {

DESCRIBE(AnimationGraph, (Asset), (States, Changes, Flags))
DESCRIBE(Animator, (Component), (Graph, SetTrigger, Play))

void ReadField(ClipTrack::Key& key, Veltro::JsonValue json, Veltro::FieldContext&) {
  // The value stays JSON, because its type is known only once Bind has found the field.
  key = {json["Time"].AsFloat(), Veltro::KeptJson::Parse(json["Value"].Compact())};
}

void ReadField(ClipCall& call, Veltro::JsonValue json, Veltro::FieldContext&) {
  call = {json["Time"].AsDouble(), json["Method"].AsString(), {}};
  if (const auto argument = json.Find("Argument"))
    call.Argument = Veltro::KeptJson::Parse(argument->Compact());
}

namespace {

std::vector<Handle<Animator>> awake;

const Veltro::ProcessState freshAnimator([] { awake.clear(); });

// How a value of that type runs from key to key; none: it jumps.
using Blending = void (*)(void* value, const void* from, const void* to, float part);

template <class T>
void BlendAs(void* value, const void* from, const void* to, float part) {
  *static_cast<T*>(value) = Blend(*static_cast<const T*>(from), *static_cast<const T*>(to), part);
}

// Looks for exactly this type, so another kind of value needs its own entry and a Blend that takes
// it.
Blending BlendingOf(std::type_index type) {
  static const std::pair<std::type_index, Blending> known[] = {{typeid(float), &BlendAs<float>},
                                                               {typeid(Vector2), &BlendAs<Vector2>},
                                                               {typeid(Vector3), &BlendAs<Vector3>},
                                                               {typeid(Color), &BlendAs<Color>}};
  const auto found = std::ranges::find(known, type, &std::pair<std::type_index, Blending>::first);
  return found == std::end(known) ? nullptr : found->second;
}

}  // namespace

// A track bound to what it changes, with its keys read into values. Either object is set, or
// component together with field and owner. The track pointer leads into the graph's clip, so a
// channel is of use only as long as that graph lives.
struct Animator::Channel {
  const ClipTrack* track;
  Handle<Object> object;        // of which "Active" changes
  Handle<Component> component;  // or else of this one that field
  const Veltro::FieldInfo* field = nullptr;
  void* owner = nullptr;
  std::vector<std::shared_ptr<void>> values{};  // one a key

  static Channel Find(const ClipTrack& track, const Object& object) {
    if (track.Component.empty() && track.Field == "Active") {
      return {.track = &track, .object = const_cast<Object*>(&object), .component = nullptr};
    }
    const Veltro::ClassInfo* wanted = Veltro::Classes::Find(track.Component);
    for (const auto& component : object.GetAll<Component>()) {
      const Veltro::ClassInfo* info = Veltro::Classes::Of(*component);
      // With an unknown class every component is passed over, and the search ends in the exception
      // below.
      if (!wanted || !info || !info->IsA(wanted->Type)) continue;
      // Gives the start of the whole object, which can differ from the address of its Component
      // part.
      void* owner = dynamic_cast<void*>(component.Get());
      const Veltro::FieldInfo* field = info->FindField(track.Field, owner);
      if (field) return {&track, nullptr, component, field, owner};
    }
    throw Veltro::Exception("there is no such field");
  }

  void Show(float time) const {
    const auto& keys = track->Keys;
    // Finds the first key later than the time, so keys must be sorted, and Bind sees to it that
    // there is one. With keys at 0, 1 and 2, a time of 1.5 gives next 2, before 1 and a part of
    // 0.5. Ahead of the first key that one's value shows, behind the last the last one's.
    const auto after = std::ranges::upper_bound(keys, time, {}, &ClipTrack::Key::Time);
    const auto next = static_cast<std::size_t>(after - keys.begin());
    const std::size_t before = next == 0 ? 0 : next - 1;
    if (object) return object->SetActive(*static_cast<const bool*>(values[before].get()));
    // The component may have gone since the clip was bound.
    if (!component) return;
    field->Change(owner, [&](void* value) {
      const Blending blend = BlendingOf(field->Type->Type());
      if (blend && next > 0 && next < keys.size()) {
        // The key before isn't later than the time and the next one is, so the divisor is above 0.
        const float part = (time - keys[before].Time) / (keys[next].Time - keys[before].Time);
        blend(value, values[before].get(), values[next].get(), part);
      } else {
        FileContext context(track->Field);
        field->Type->Copy(value, values[before].get(), context);
      }
      return true;
    });
  }
};

Animator::Animator() = default;
Animator::~Animator() = default;

// ---- What is set

bool Animator::Takes(std::string AnimationChange::*kind, const std::string& name) {
  if (!Running() || !Graph) return false;
  // The pointer says which member of a change must bear the name, so one search serves triggers,
  // flags and values. A name that no change asks for is refused and doesn't wake the animator.
  if (std::ranges::find(Graph->Changes, name, kind) == Graph->Changes.end()) {
    EngineLog::Warning(Veltro::Format("{0} doesn't know {1}", Graph->Name(), name), this);
    return false;
  }
  Wake();
  return true;
}

void Animator::SetTrigger(const std::string& name) {
  if (Takes(&AnimationChange::Trigger, name)) triggers_.insert(name);
}

void Animator::SetFlag(const std::string& name, bool on) {
  if (Takes(&AnimationChange::Flag, name)) flags_[name] = on;
}

void Animator::SetValue(const std::string& name, float value) {
  if (Takes(&AnimationChange::Value, name)) values_[name] = value;
}

bool Animator::IsOn(const std::string& flag) const {
  // What was set by hand goes before the graph's list, so a flag that is listed there can be
  // switched off.
  const auto set = flags_.find(flag);
  if (set != flags_.end()) return set->second;
  return std::ranges::find(Graph->Flags, flag) != Graph->Flags.end();
}

bool Animator::Holds(const AnimationChange& change) const {
  if (!change.From.empty() && change.From != State()) return false;
  // Without this, such a change would hold again in each frame and keep restarting its own state.
  // With a trigger it may lead back there, since the trigger is used up.
  if (change.From.empty() && change.Trigger.empty() && change.To == State()) return false;
  if (!change.Trigger.empty() && !triggers_.contains(change.Trigger)) return false;
  if (!change.Flag.empty() && IsOn(change.Flag) != change.Is) return false;
  if (!change.Value.empty()) {
    const auto value = values_.find(change.Value);
    // A value that nobody has set counts as 0. Both bounds are excluded: with Above at 1, a value
    // of 1 doesn't hold.
    const float now = value == values_.end() ? 0 : value->second;
    if (now <= change.Above || now >= change.Below) return false;
  }
  // The time is still that of the previous Advance, so a change at the end comes one frame after
  // the end was shown. In a loop it holds from the end of the first pass on.
  return !change.AtEnd || time_ >= state_->Clip.Length;
}

// ---- States

void Animator::Play(const std::string& state) {
  if (!Running() || !Graph) return;
  Enter(state);
  Wake();
}

void Animator::Enter(const std::string& state) {
  const auto found = std::ranges::find(Graph->States, state, &AnimationState::Name);
  if (found == Graph->States.end()) {
    return EngineLog::Warning(Veltro::Format("{0} has no state {1}", Graph->Name(), state), this);
  }
  // The state points into this graph's list. Advance compares the two graphs to notice that
  // another one has been set.
  playing_ = Graph;
  state_ = &*found;
  channels_ = Bind(found->Clip);
  start_ = FrameTime::Elapsed();
  time_ = -1;  // so that calls at 0 come too
  ++entered_;
}

std::vector<Animator::Channel> Animator::Bind(const AnimationClip& clip) {
  std::vector<Channel> channels;
  FileContext context(Graph->Name());
  for (const ClipTrack& track : clip.Tracks) {
    context.At({track.Object, ", ", track.Component, ".", track.Field}, [&] {
      const Handle<Object> object = track.Object.empty() ? &Owner() : Owner().Find(track.Object);
      if (!object) throw Veltro::Exception("there is no such object");
      if (track.Keys.empty()) throw Veltro::Exception("it has no keys");
      Channel channel = Channel::Find(track, *object);
      // Without a field the channel switches an object on or off, and Show then reads its values
      // as bool.
      const Veltro::FieldType& type = channel.field ? *channel.field->Type : Veltro::FieldType::Of<bool>();
      for (const ClipTrack::Key& key : track.Keys) {
        channel.values.push_back(type.Make());
        type.Read(channel.values.back().get(), *key.Value, context);
      }
      // Added last, so a track that throws on the way leaves no half-filled channel.
      channels.push_back(std::move(channel));
    });
  }
  return channels;
}

void Animator::Check() {
  if (!Graph) return;
  FileContext context(Graph->Name());
  for (const AnimationState& state : Graph->States) {
    // The channels are dropped at once; binding them is only a trial of the tracks.
    Bind(state.Clip);
    for (const ClipCall& call : state.Clip.Calls) {
      context.At({state.Name, ", ", call.Method}, [&] {
        const Veltro::MethodInfo* method = FindMethod(Owner(), call.Method).first;
        if (!method) throw Veltro::Exception("no component beside the animator has this method");
        if (!method->Parameter) return;
        // Read into a value that is thrown away, to see whether the argument fits the parameter.
        method->Parameter->Read(method->Parameter->Make().get(), *call.Argument, context);
      });
    }
  }
  const auto check = [&](const std::string& name) {
    const bool known = std::ranges::find(Graph->States, name, &AnimationState::Name) != Graph->States.end();
    if (!known) context.Warn("there is no state " + name);
  };
  for (const AnimationChange& change : Graph->Changes) {
    check(change.To);
    if (!change.From.empty()) check(change.From);
  }
  for (const std::string& flag : Graph->Flags) {
    const bool counts =
        std::ranges::find(Graph->Changes, flag, &AnimationChange::Flag) != Graph->Changes.end();
    if (!counts) context.Warn("nothing depends on the flag " + flag);
  }
}

void Animator::WhenDisabled() {
  triggers_.clear();
  flags_.clear();
  values_.clear();
  // Without a state, the next Advance begins in the first one again, with nothing set.
  state_ = nullptr;
  channels_.clear();
  // Stops an Advance or RunCalls that is under way, if one of its own steps has disabled the
  // animator.
  ++entered_;
}

// ---- Frames

// One whose clip is over and for whom nothing has been set costs nothing.
void Animator::Wake() {
  // The exchange sets the mark and tells whether it was set already, so an animator is listed
  // once.
  if (!std::exchange(awake_, true)) awake.emplace_back(this);
}

const FrameWork Animator::advance_(Phase::Motion, -10, [] {
  // The list is taken away first: whoever wakes during the loop goes into a new one, for the next
  // round.
  for (const auto& animator : std::exchange(awake, {})) {
    if (!animator) continue;
    // Cleared before Advance, or Wake would take the animator for listed and it would stop after
    // one frame.
    animator->awake_ = false;
    if (animator->Running()) Frames::Guard(animator.Get(), [&animator] { animator->Advance(); });
  }
});

void Animator::Advance() {
  if (!Graph || Graph->States.empty()) return;
  if (!state_ || playing_ != Graph) Enter(Graph->States.front().Name);
  const auto change = std::ranges::find_if(Graph->Changes, [this](const auto& one) { return Holds(one); });
  if (change != Graph->Changes.end()) {
    // A trigger serves one change. Others that were set stay until a change uses them.
    triggers_.erase(change->Trigger);
    Enter(change->To);
  }
  const AnimationClip& clip = state_->Clip;
  // A loop of length 0 is played as a single pass, because the length is divided by below.
  const bool loops = clip.Loop && clip.Length > 0;
  const double length = clip.Length;
  const double passed = (FrameTime::Elapsed() - start_).TotalSeconds();
  // In a loop the time runs on past the length, so that RunCalls can tell the passes apart.
  const double now = loops ? passed : std::min(passed, length);
  const double before = std::exchange(time_, now);
  // The step onto the end wakes it once more, so that changes waiting for the end are looked at.
  // With a length of 1, going from 0.9 to 1 wakes; from 1 to 1 doesn't.
  if (loops || now < length || before < now) Wake();

  // What is changed may switch off this animator, or have it play something else.
  const std::uint64_t entered = entered_;
  // Enter may fill channels_ anew during the loop, so the loop walks over its own vector. It is
  // put back only if the state is still the same.
  std::vector<Channel> channels = std::exchange(channels_, {});
  for (const Channel& channel : channels) {
    Frames::Guard(this, [&] { channel.Show(static_cast<float>(loops ? std::fmod(now, length) : now)); });
    if (entered != entered_) return;
  }
  channels_ = std::move(channels);
  RunCalls(before, now);
}

// Each call comes once a pass, however long the frame was.
void Animator::RunCalls(double from, double to) {
  // A call may have another graph played, while clip still refers to this one.
  const auto playing = playing_;
  const AnimationClip& clip = state_->Clip;
  const std::uint64_t entered = entered_;
  const bool loops = clip.Loop && clip.Length > 0;
  // Begins one pass early, since a call later than the length falls due during the next pass: with
  // a length of 2, one at 2.5 belongs to pass 0.
  const double first = loops ? std::max(std::floor(from / clip.Length) - 1, 0.0) : 0;
  const double last = loops ? std::floor(to / clip.Length) : 0;
  for (double pass = first; pass <= last; ++pass) {
    for (const ClipCall& call : clip.Calls) {
      const double due = pass * clip.Length + call.Time;
      // The start is excluded and the end included, so a call on the border of two frames comes
      // once. With a length of 2, a call at 1 and a frame from 1.5 to 4.5, the passes give 1, 3
      // and 5, and only 3 runs.
      if (due <= from || due > to) continue;
      const BoundCall bound{&Owner(), call.Method, call.Argument, nullptr};
      Frames::Guard(this, [&] { bound.Run(nullptr, nullptr); });
      if (entered != entered_) return;  // the clip has gone
    }
  }
}

}  // namespace Lumen
