/*
 * Reports that apps needn't ask and that the status is unknown. Requests are dropped, and the
 * listeners given to Init are never called.
 */
#pragma once

#include "bridges/attribution/IAppTrackingNativeBridge.h"

namespace Veltro {

// For systems that don't make apps ask.
class AppTrackingNativeBridgeStub final : public IAppTrackingNativeBridge {
 public:
  void Init(Listener<AppTrackingStatus>, Listener<>) override {}
  void RequestAuthorisation() override {}
  AppTrackingStatus GetAppTrackingStatus() const override { return AppTrackingStatus::Unknown; }
  bool RequiresTrackingTransparency() const override { return false; }
};

}  // namespace Veltro
