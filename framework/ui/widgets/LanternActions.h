#pragma once

#include <cstdint>

#include "base/Event.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Lumen {
class CanvasGroup;
class Image;
class Label;
class Object;
class RectTransform;
}  // namespace Lumen

namespace Veltro {

// A lantern that burns away when it is tapped, and leaves the award that was in it.
class LanternActions : public Lumen::Component {
 public:
  float _burnTime = 0;  // in seconds
  float _popScale = 0;  // to which it grows while it burns
  float _fadeTime = 0;  // of the award behind it
  Lumen::Handle<Lumen::Object> _particles;
  Lumen::Handle<Lumen::RectTransform> _points;
  Lumen::Handle<Lumen::Label> _pointsText;
  Lumen::Handle<Lumen::Image> _lantern;
  Lumen::Handle<Lumen::Image> _shadow;
  Lumen::Handle<Lumen::Image> _tassle;
  Lumen::Handle<Lumen::CanvasGroup> _mainCanvasGroup;

  Event<> OnBurningAnimationFinished;  // the award has gone too

  void SetAwardValue(std::int64_t value);
  void SetupFailedState();  // without an award
  void SetLanternColor(Lumen::Color color);
  void BurnLantern();

 protected:
  void EachFrame() override;

 private:
  enum class Phase { Idle, Burning, Fading, Finished };

  void Enter(Phase phase);
  // How much of the phase is over.
  float Part(float length) const;

  Phase phase_ = Phase::Idle;
  double start_ = 0;
};

}  // namespace Veltro
