#pragma once

#include "app/economy/ITutorialModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// There is nothing to teach yet, so it counts as seen.
class TutorialModel final : public Model, public virtual ITutorialModel {
 public:
  void Load() override {}
  bool HasSeenTutorial() const override { return true; }
  void SetTutorialSeen() override {}
};

}  // namespace Veltro
