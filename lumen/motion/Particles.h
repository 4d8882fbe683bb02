#pragma once

#include <vector>

#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Graphic.h"

namespace Lumen {

struct Particle {
  Vector3 Position;  // in the world
  Vector3 Velocity;  // in units of the world a second
  float Left = 0;    // seconds to live
};

// A burst of small pictures, or a stream of them. It is drawn at its object's place among the siblings; code
// can steer every single one.
class Particles : public Graphic {
 public:
  Particles();

  Veltro::Ref<Lumen::Sprite> Sprite;
  std::int32_t Burst = 20;     // at once
  float Rate = 0;              // and a second
  float Duration = 1;          // of the stream
  std::int32_t Maximum = 100;  // that live at the same time
  float StartLifetime = 2;
  float StartSpeed = 300;  // in units of the canvas a second, like all below
  float StartAngle = 90;   // degrees from the right, counter-clockwise
  float Spread = 360;      // degrees around it
  float Gravity = 0;
  float Size = 32;
  bool PlaysAtOnce = false;  // as soon as it is enabled

  // Both with the systems below. What lives when it is stopped fades out.
  void Play();
  void Stop();
  void Clear();

  bool Emitting() const { return emitting_; }
  bool Alive() const { return emitting_ || !live_.empty(); }
  std::int32_t Count() const { return static_cast<std::int32_t>(live_.size()); }

  std::vector<Particle>& Live() { return live_; }

 protected:
  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachFrame() override;
  void Build(Mesh2D& mesh, const Place& place) override;

 private:
  void Emit(std::int32_t count);

  std::vector<Particle> live_;
  bool emitting_ = false;
  double age_ = 0;
  float due_ = 0;  // the part of a particle that the stream still owes
};

}  // namespace Lumen
