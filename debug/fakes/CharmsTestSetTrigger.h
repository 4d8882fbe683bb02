#pragma once

#include <string>

#include "lumen/scene/Component.h"

namespace Veltro {

// Sets off the animator beside it, to try out a scene.
class CharmsTestSetTrigger final : public Lumen::Component {
 public:
  std::string triggerToSet;
  std::string boolToSet;  // or none

 private:
  void WhenStarted() override;
};

}  // namespace Veltro
