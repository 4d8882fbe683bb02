#pragma once

#include <boost/describe/class.hpp>

#include "framework/ui/sound/AudioState.h"

namespace Veltro {

// How a designer wants a sound to behave.
struct AudioScheme {
  bool Persistent = false;  // one for all components with this clip; it outlives them
  bool Looping = false;
  bool Autorun = false;          // when the component is made
  bool AutorunOnEnable = false;  // each time it is enabled
  AudioState AutorunState = AudioState::Play;
  float fadeOutTime = 0;  // seconds
  float fadeOutTargetVolume = 0;
  float fadeInTime = 0;
  float fadeInTargetVolume = 1;
};
BOOST_DESCRIBE_STRUCT(AudioScheme, (),
                      (Persistent, Looping, Autorun, AutorunOnEnable, AutorunState, fadeOutTime,
                       fadeOutTargetVolume, fadeInTime, fadeInTargetVolume))

}  // namespace Veltro
