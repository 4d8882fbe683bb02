#pragma once

#include <string>

#include "sandbox/kit/Machine.h"
#include "sandbox/kit/SoundMixer.h"

namespace Ferrowane {

// What is heard of a machine. It follows what is seen.
class Sound {
 public:
  explicit Sound(const Machine& machine);

  // After each frame, and whenever the lobby may have changed something.
  void Follow(const Machine& machine);
  void Click() { mixer_.Strike("click"); }

 private:
  SoundMixer mixer_;
  // What had been seen until the last frame.
  int standing_ = 0;      // reels of the spin
  std::size_t sums_ = 0;  // spins of the round whose wins were counted
  std::string tune_;      // of the last win
};

}  // namespace Ferrowane
