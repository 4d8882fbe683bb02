#pragma once

#include "app/popups/BaseHandler.h"

namespace Veltro {

// Level-ups without a popup are collected on the way.
class LevelUpHandler final : public BaseHandlerOf<> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;

 private:
  void ChangeBetLevels() const;
};

}  // namespace Veltro
