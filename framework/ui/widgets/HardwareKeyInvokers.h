#pragma once

#include "framework/app/KeyHandlers.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// A key of the device clicks the button beside one of these, as long as a finger could.

class HardwareBackButtonInvoker : public Lumen::Component, public IBackKeyPressedHandler {
 public:
  std::int32_t buttonPriority = 0;

  bool BackKeyPressed() override;
  std::int32_t Priority() const override { return buttonPriority; }
};

class HardwareHomeButtonInvoker : public Lumen::Component, public IHomeKeyPressedHandler {
 public:
  bool HomeKeyPressed() override;
  std::int32_t Priority() const override { return priority_; }
  void SetPriority(std::int32_t priority) { priority_ = priority; }

 private:
  std::int32_t priority_ = 0;
};

class HardwareMenuButtonInvoker : public Lumen::Component, public IMenuKeyPressedHandler {
 public:
  bool MenuKeyPressed() override;
  std::int32_t Priority() const override { return priority_; }
  void SetPriority(std::int32_t priority) { priority_ = priority; }

 private:
  std::int32_t priority_ = 0;
};

}  // namespace Veltro
