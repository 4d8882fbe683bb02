#pragma once

#include <optional>
#include <vector>

#include "lumen/ui/Button.h"

namespace Veltro {

// A button that tints every graphic beside its target and below, not the target alone.
class UIMultiTargetButton : public Lumen::Button {
 protected:
  void ChangeState(State state, bool instant) override;

 private:
  const std::vector<Lumen::Handle<Lumen::Graphic>>& Graphics();

  std::optional<std::vector<Lumen::Handle<Lumen::Graphic>>> graphics_;  // found when first needed
};

}  // namespace Veltro
