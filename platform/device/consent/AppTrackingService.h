/*
 * Joins the system's tracking permission with the sending of the advertising identifier. The
 * status and its event come straight from the manager, so no copy here can grow stale, and what is
 * sent or logged leaves through the two functions given at construction. Initialise serves a start
 * without a permission request and uses the same repeated request.
 */
#pragma once

#include <functional>

#include "base/TextMap.h"
#include "core/threads/RepeatedRequest.h"
#include "platform/device/consent/IAppTrackingService.h"

namespace Veltro {

class IAdvertisingInfo;
struct EventData;

namespace AppTrackingStatusExtensions {
std::string AsString(AppTrackingStatus status);  // as the backend knows it
}

// Tells the backend the player's choice, and the identifier under which advertisers know the device.
class AppTrackingService final : public Tracked, public IAppTrackingService {
 public:
  AppTrackingService(std::function<void(Ref<TextMap>)> sendMobilePayload,
                     std::function<void(Ref<EventData>)> logEvent, Ref<IAdvertisingInfo> advertisingInfo,
                     Ref<IAppTrackingManager> manager);

  void Initialise();

  Event<Veltro::AppTrackingStatus>& AppTrackingStatusUpdated() override {
    return manager_->AppTrackingStatusUpdated;
  }
  Veltro::AppTrackingStatus AppTrackingStatus() const override { return manager_->Status(); }
  Ref<Promise<Veltro::AppTrackingStatus>> RequestAppTrackingPermission() override;

 private:
  void SendPayload();

  const std::function<void(Ref<TextMap>)> sendMobilePayload_;
  const std::function<void(Ref<EventData>)> logEvent_;
  const Ref<IAdvertisingInfo> advertisingInfo_;
  const Ref<IAppTrackingManager> manager_;
  // Its request uses the members above, so it stays declared last: built after them and destroyed
  // before them.
  RepeatedRequest advertisingId_;
};

}  // namespace Veltro
