/*
 * Declares two kinds of repeating shine: one for a button with a steady rhythm that can be started
 * and stopped, and one for an image at random intervals. The random one leaves its easing and end
 * position to virtual methods, which subclasses replace.
 */
#pragma once

#include "lumen/drawing/Material.h"
#include "lumen/motion/Tween.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class Button;
class Image;
}  // namespace Lumen

namespace Veltro {

// Again and again a band of light runs over a button.
class UIShineEffectController : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Button> TargetButton;
  Lumen::Easing TweenEase = Lumen::Easing::Linear;
  Lumen::Vector2 ShineScale{1, 1};
  Lumen::Vector2 ShineOffset;
  // Seconds before the first sweep only.
  float DelayAtStart = .5f;
  float Speed = 1;  // seconds that it takes
  // Seconds from the end of one sweep to the start of the next.
  float DelayBetweenShines = 2;

  void StartShineEffect();
  void Stop();

 protected:
  void WhenStarted() override { StartShineEffect(); }

 private:
  Lumen::Routine ShineForEver();

  // Empty until the routine has first run, so Stop has to test it.
  Ref<Lumen::Material> material_;
};

// The same over a picture, now and then.
class RandomShine : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Image> Image;
  // The first wait is drawn between 1 second and this.
  float MaximumDelayAtStart = 50;
  float Duration = 5;
  float MinimumDelayBetweenShines = 30;
  float MaximumDelayBetweenShines = 100;

 protected:
  void WhenStarted() override;
  void EachFrame() override;

  // Both are asked anew for each sweep, so a changed value counts from the next one on.
  virtual Lumen::Easing Ease() const { return Lumen::Easing::Linear; }
  virtual float Target() const { return 1; }

 private:
  Ref<Lumen::Material> material_;
  double nextStart_ = 0;
};

// Keeps the linear sweep to 1 of its base.
class UIShineEffectController_Jackpot : public RandomShine {};

class UIShineEffectController_Tile : public RandomShine {
 public:
  Lumen::Easing TweenEase = Lumen::Easing::Linear;
  float TargetValue = 1;

 protected:
  Lumen::Easing Ease() const override { return TweenEase; }
  float Target() const override { return TargetValue; }
};

}  // namespace Veltro
