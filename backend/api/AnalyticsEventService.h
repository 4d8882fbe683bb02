#pragma once

#include <deque>
#include <functional>

#include "backend/api/IAnalyticsEventService.h"
#include "base/Tracked.h"

namespace Veltro {

class IApplicationInfoUtils;
class IEbrix;
class ILumenApplication;
class IReachability;

class AnalyticsEventService final : public Tracked, public IAnalyticsEventService {
 public:
  // Who measures the app's use of the disk may be absent.
  AnalyticsEventService(Text deviceOs, Text deviceHighLevel, Ref<IEbrix> ebrix,
                        Ref<IApplicationInfoUtils> applicationInfo, Ref<ILumenApplication> application,
                        Ref<IReachability> reachability, std::function<std::string()> diskUsage);

  // A session has started. Events of the first one go out behind those that waited for it.
  void Initialise();

  Ref<Promise<Ref<const CrmActionLoggedData>>> LogCrmAction(Text eventType, Text offerId, Ref<TextMap> data,
                                                            Text token) override;
  Ref<Promise<>> SendAnalyticsEvent(Ref<EventData> event) override;
  Ref<Promise<>> SendAnalyticsEvent(Text actionType, Text itemType, Text itemId, Text argumentType = {},
                                    std::optional<std::int32_t> argumentChange = {},
                                    std::optional<std::int32_t> argumentNewValue = {}) override;
  void SetLocation(Text location) override { location_ = std::move(location); }

 private:
  struct Held {
    Ref<EventData> event;
    Ref<Promise<>> outcome;
  };

  void SendHeld();

  const Text deviceOs_;
  const Text deviceHighLevel_;
  const Ref<IEbrix> ebrix_;
  const Ref<IApplicationInfoUtils> applicationInfo_;
  const Ref<ILumenApplication> application_;
  const Ref<IReachability> reachability_;
  const std::function<std::string()> diskUsage_;
  Text location_;
  bool isInitialised_ = false;
  std::deque<Held> held_;
  Ref<Promise<>> sending_;  // the last of the held events that went out
};

}  // namespace Veltro
