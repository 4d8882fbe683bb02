#pragma once

#include <cstdint>
#include <string>

#include "lumen/motion/Tween.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class Label;
}

namespace Veltro {

// Shows a number, and can run it from one value to another.
class TextMeshValueTicker : public Lumen::Component {
 public:
  Lumen::ExplicitHandle<Lumen::Label> Target;  // none: the label beside it
  bool UseMonospace = false;
  float Monospace = 0;  // how wide each digit then is
  float Duration = 1;

  // Started already. A count that is still running goes on until its end, unless it is killed first.
  Ref<Lumen::Tween> Tween(std::int64_t startValue, std::int64_t endValue);
  Ref<Lumen::Tween> Tween(std::int64_t startValue, std::int64_t endValue, float duration);
  void KillTween();  // leaves the value that it has reached

  void UpdateText(std::int64_t value);
  void UpdateText(const std::string& value);

 protected:
  void WhenCreated() override;

 private:
  Ref<Lumen::Tween> count_;
};

}  // namespace Veltro
