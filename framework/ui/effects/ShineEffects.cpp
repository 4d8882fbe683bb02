/*
 * Moves a band of light over a graphic by tweening one material value from 0 to its end.
 * PrepareMaterial gives the graphic a material of its own, and Sweep runs one pass over it.
 * UIShineEffectController repeats the sweep in a routine with fixed pauses, while RandomShine
 * compares the clock with a random start time in each frame.
 */
#include "framework/ui/effects/ShineEffects.h"

#include <cstdlib>

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Random.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"

namespace Veltro {

DESCRIBE(UIShineEffectController, (Lumen::Component),
         (TargetButton, TweenEase, ShineScale, ShineOffset, DelayAtStart, Speed, DelayBetweenShines,
          StartShineEffect, Stop))
DESCRIBE(RandomShine, (Lumen::Component),
         (Image, MaximumDelayAtStart, Duration, MinimumDelayBetweenShines, MaximumDelayBetweenShines))
DESCRIBE(UIShineEffectController_Jackpot, (RandomShine), ())
DESCRIBE(UIShineEffectController_Tile, (RandomShine), (TweenEase, TargetValue))

namespace {

constexpr std::string_view Position = "_ShinePos";

Ref<Lumen::Material> PrepareMaterial(Lumen::Graphic& graphic) {
  // Has to be read before OwnMaterial, after which the graphic may no longer be plain. A material
  // that was already set keeps its own effect.
  const bool wasPlain = !graphic.Material();
  const auto material = graphic.OwnMaterial();
  if (wasPlain) material->Effect = Lumen::Effect::Shine;
  material->SetReal(Position, 0);
  return material;
}

void Sweep(Lumen::Component* owner, const Ref<Lumen::Material>& material, float to, float seconds,
           Lumen::Easing easing) {
  // Holds its own reference to the material, so the tween doesn't depend on the component's
  // member.
  const auto show = [material](float position) { material->SetReal(Position, position); };
  Lumen::Tween::Make(owner, 0, to, seconds, show, easing)->Start();
}

}  // namespace

void UIShineEffectController::StartShineEffect() {
  // Ends an earlier loop first, or a second call would leave two of them sweeping the same
  // material.
  StopRoutines();
  StartRoutine(ShineForEver());
}

void UIShineEffectController::Stop() {
  StopRoutines();
  // Ending the routine only prevents further sweeps; the one under way is a tween and has to be
  // stopped as well, before the position goes back to 0.
  Lumen::Tween::StopAll(this);
  if (material_) material_->SetReal(Position, 0);
}

Lumen::Routine UIShineEffectController::ShineForEver() {
  const Lumen::Handle<Lumen::Graphic> target = TargetButton->Target;  // chosen when it is first enabled
  material_ = PrepareMaterial(target ? *target : *TargetButton->Owner().Get<Lumen::Graphic>());
  material_->SetPlacement("_ShineTex", ShineScale, ShineOffset);
  co_yield Lumen::Seconds{DelayAtStart};
  for (;;) {
    Sweep(this, material_, 1, Speed, TweenEase);
    // The sweep runs beside this routine, so its length is part of the wait: with 1 and 2 seconds
    // a new one starts every 3 seconds.
    co_yield Lumen::Seconds{Speed + DelayBetweenShines};
  }
}

void RandomShine::WhenStarted() {
  // Without an image material_ stays empty, and EachFrame then does nothing.
  if (!Image) return;
  material_ = PrepareMaterial(*Image);
  material_->SetName(Format("UIShineEffectDiagonal{0}", std::abs(Owner().Id())));
  nextStart_ = Lumen::FrameTime::Now() + Lumen::Random::Between(1.f, MaximumDelayAtStart);
}

void RandomShine::EachFrame() {
  const double now = Lumen::FrameTime::Now();
  if (!material_ || now <= nextStart_) return;
  Sweep(this, material_, Target(), Duration, Ease());
  // Counted from the start of this sweep. With the defaults the next one comes 35 to 105 seconds
  // later: 5 for the sweep, then 30 to 100 of rest.
  nextStart_ = now + Duration + Lumen::Random::Between(MinimumDelayBetweenShines, MaximumDelayBetweenShines);
}

}  // namespace Veltro
