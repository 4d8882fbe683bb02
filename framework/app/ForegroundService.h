/*
 * Declares the service that ties the push connection to the app's pauses; it stays disabled until
 * Initialize has run.
 */
#pragma once

#include "framework/app/IForegroundService.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class ForegroundService final : public Model, public virtual IForegroundService {
 public:
  void Initialize() override;

  bool Enabled() const override { return enabled_; }
  // Counts from the next pause or resume on; the connection itself is not changed here.
  void SetEnabled(bool enabled) override { enabled_ = enabled; }

 private:
  void WhenPaused(bool paused);

  bool enabled_ = false;
};

}  // namespace Veltro
