#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {
class AudioSource;
}

namespace Veltro {

// Its object goes some time after its start.
class AutomaticallyDestroyAfter : public Lumen::Component {
 public:
  float Seconds = 0;

  void InvokeDestroy();  // now

 protected:
  void WhenStarted() override;

 private:
  Lumen::Routine DestroyLater();
};

// Plays a sound again and again; for the first time when the time has passed once.
class LoopAudioOverTime : public Lumen::Component {
 public:
  float LoopTime = 0;
  Lumen::Handle<Lumen::AudioSource> AudioSource;  // none: the one beside it
  bool PlayOnEnable = false;

  void SetNextPlayTime();  // counts from now

 protected:
  void WhenEnabled() override;
  void WhenStarted() override;
  void EachFrame() override;

 private:
  bool playing_ = false;
  double nextPlayTime_ = 0;
};

class RotateImage : public Lumen::Component {
 public:
  float Speed = 5;  // degrees a second

 protected:
  void EachFrame() override;
};

}  // namespace Veltro
