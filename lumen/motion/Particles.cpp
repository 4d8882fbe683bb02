/*
 * Moves and draws short-lived pictures. Play sends out a burst and opens the stream; EachFrame
 * then adds what the rate demands, moves everything, drops what has run out and has the mesh built
 * anew. Particles are kept in world space, so they don't follow their object when it moves, and
 * Build takes them back into its local space.
 */
#include "lumen/motion/Particles.h"

#include <algorithm>
#include <cmath>

#include "base/Classes.h"
#include "lumen/drawing/Mesh2D.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Random.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(Particles, (Graphic),
         (Sprite, Burst, Rate, Duration, Maximum, StartLifetime, StartSpeed, StartAngle, Spread, Gravity,
          Size, PlaysAtOnce, Play, Stop, Clear))

Particles::Particles() { TakesHits = false; }

// Starts the stream over but keeps what still lives, which counts towards Maximum.
void Particles::Play() {
  for (const auto& system : Owner().GetAllBelow<Particles>()) {
    system->emitting_ = true;
    system->age_ = 0;
    system->due_ = 0;
    system->Emit(system->Burst);
  }
}

void Particles::Stop() {
  for (const auto& system : Owner().GetAllBelow<Particles>(Object::Search::All)) system->emitting_ = false;
}

void Particles::Clear() {
  for (const auto& system : Owner().GetAllBelow<Particles>(Object::Search::All)) {
    system->live_.clear();
    system->Rebuild();
  }
}

void Particles::Emit(std::int32_t count) {
  const RectTransform& rectangle = Owner().Rectangle();
  const float scale = rectangle.Scale().Y;
  const Vector3 place = rectangle.Position();
  // What goes beyond Maximum is dropped, not made up for later.
  for (; count > 0 && Count() < Maximum; --count) {
    const float angle = StartAngle + Random::Between(-Spread / 2, Spread / 2);
    // The scale turns canvas units into world units: a speed of 300 at a scale of .01 gives 1.5 to
    // 3 a second.
    const Vector3 way =
        Quaternion::AboutZ(angle) * Vector3{StartSpeed * scale * Random::Between(.5f, 1.f), 0};
    live_.push_back({place, way, StartLifetime});
  }
}

void Particles::WhenEnabled() {
  if (PlaysAtOnce) Play();
}

void Particles::WhenDisabled() {
  emitting_ = false;
  live_.clear();
}

void Particles::EachFrame() {
  // The frame in which the last one died has already rebuilt the mesh without it, so nothing is
  // left to do.
  if (!Alive()) return;
  const auto seconds = static_cast<float>(FrameTime::Delta());
  if (emitting_) {
    age_ += seconds;
    due_ += Rate * seconds;
    // Only whole particles can come out. At a rate of 25 and frames of .1 seconds, 2.5 are due: 2
    // come now, and the .5 left over makes it 3 in the next frame.
    const float whole = std::floor(due_);
    due_ -= whole;
    Emit(static_cast<std::int32_t>(whole));
    if (age_ >= Duration) emitting_ = false;
  }
  const float fall = Gravity * Owner().Transform().Scale().Y * seconds;
  for (Particle& particle : live_) {
    particle.Velocity.Y -= fall;
    particle.Position = particle.Position + particle.Velocity * seconds;
    particle.Left -= seconds;
  }
  std::erase_if(live_, [](const Particle& particle) { return particle.Left <= 0; });
  Rebuild();
}

void Particles::Build(Mesh2D& mesh, const Place&) {
  Rect part{0, 0, 1, 1};
  if (Sprite && Sprite->Texture) {
    mesh.Picture = Sprite->Texture;
    part = Sprite->Part();
  }
  // With a lifetime of 2 the last .5 seconds fade, so .25 before the end the alpha is halved. The
  // lower bound keeps the division below from being one by 0.
  const float fading = std::max(StartLifetime / 4, .01f);  // at the end of its life
  for (const Particle& particle : live_) {
    const Vector2 middle = Owner().Transform().ToLocal(particle.Position).Flat();
    const Lumen::Color color = Color().WithAlpha(Color().A * std::min(particle.Left / fading, 1.f));
    mesh.Add({middle.X - Size / 2, middle.Y - Size / 2, Size, Size}, part, color);
  }
}

}  // namespace Lumen
