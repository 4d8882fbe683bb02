#pragma once

#include <cstdint>
#include <string>

#include "lumen/scene/Component.h"

namespace Lumen {
class Label;
}

namespace Veltro {

// Shows that something is going on: none to three dots behind a text.
class TextMeshEllipsisAnimator : public Lumen::Component {
 public:
  Lumen::ExplicitHandle<Lumen::Label> Target;  // none: the label beside it
  std::int32_t UpdateInterval = 1;             // in seconds

  // To be called when the label has got another text meanwhile.
  void Refresh();

 protected:
  void WhenCreated() override;
  void WhenEnabled() override;
  void WhenDisabled() override;

 private:
  Lumen::Routine AddDots();
  void Show();

  std::string originalText_;
  std::string dots_;
};

}  // namespace Veltro
