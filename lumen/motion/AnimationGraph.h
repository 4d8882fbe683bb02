#pragma once

#include <boost/describe/class.hpp>
#include <limits>
#include <string>
#include <vector>

#include "base/Json.h"
#include "lumen/assets/Asset.h"

namespace Lumen {

// What a clip changes over time: a described field of a component at or below the animator's object, or
// "Active" of an object itself. Numbers, vectors and colours run from key to key; all else jumps.
struct ClipTrack {
  struct Key {
    float Time = 0;
    Veltro::KeptJson Value;  // as a template would write it
  };

  std::string Object;     // path below the animator's; empty: that one
  std::string Component;  // its class; empty: the object itself
  std::string Field;
  std::vector<Key> Keys;  // in the order of time
};
void ReadField(ClipTrack::Key& key, Veltro::JsonValue json, Veltro::FieldContext& context);

// A method of a component on the animator's own object that the clip calls.
struct ClipCall {
  double Time = 0;
  std::string Method;
  Veltro::KeptJson Argument;
};
void ReadField(ClipCall& call, Veltro::JsonValue json, Veltro::FieldContext& context);

struct AnimationClip {
  double Length = 0;  // in seconds
  bool Loop = false;
  std::vector<ClipTrack> Tracks;
  std::vector<ClipCall> Calls;  // in the order of time
};

struct AnimationState {
  std::string Name;
  AnimationClip Clip;
};

// When one state follows another. All that is said must hold.
struct AnimationChange {
  std::string From{};  // empty: any state
  std::string To{};
  std::string Trigger{};
  std::string Flag{};
  bool Is = true;       // what the flag must be
  std::string Value{};  // a number that must lie between the two
  float Above = std::numeric_limits<float>::lowest();
  float Below = std::numeric_limits<float>::max();
  bool AtEnd = false;  // the clip is over
};

// What an animator can do. It begins in the first state.
class AnimationGraph final : public Asset {
 public:
  std::vector<AnimationState> States;
  std::vector<AnimationChange> Changes;  // the first that holds counts
  std::vector<std::string> Flags;        // that are on until somebody sets them
};

BOOST_DESCRIBE_STRUCT(ClipTrack, (), (Object, Component, Field, Keys))
BOOST_DESCRIBE_STRUCT(AnimationClip, (), (Length, Loop, Tracks, Calls))
BOOST_DESCRIBE_STRUCT(AnimationState, (), (Name, Clip))
BOOST_DESCRIBE_STRUCT(AnimationChange, (), (From, To, Trigger, Flag, Is, Value, Above, Below, AtEnd))

}  // namespace Lumen
