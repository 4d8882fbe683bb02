#pragma once

#include <functional>

#include "base/TextMap.h"
#include "bridges/attribution/IAppsFlyerService.h"
#include "bridges/attribution/IAppsFlyerTracker.h"
#include "core/threads/RepeatedRequest.h"

namespace Veltro {

class IDataRouterService;
class IEbrixService;
class INotificationsService;
class IUserService;
struct AppsflyerConfiguration;
using IAppsflyerConfiguration = const AppsflyerConfiguration;

// Keeps AppsFlyer told who the player is, and tells the backend what AppsFlyer knows of where she came from.
class AppsFlyerService final : public Tracked, public IAppsFlyerService {
 public:
  using PaymentsStarter = std::function<void(const Lumen::Handle<IAppsFlyerTracker>&)>;

  // The starter gets the tracker once there is one. Notifications may be absent.
  AppsFlyerService(Ref<IAppsFlyerTrackerFactory> trackers, PaymentsStarter startTrackingPayments,
                   Ref<IEbrixService> ebrix, const Ref<IDataRouterService>& router,
                   const Ref<IUserService>& user, Ref<INotificationsService> notifications);

  void SetEnableDebug(bool enable) override { enableDebug_ = enable; }

  // Starts AppsFlyer, once. The settings have a key and an app id.
  void Initialise(const Text& platformAccountId, const Ref<IAppsflyerConfiguration>& configuration);

 private:
  void ListenTo(IAppsFlyerTracker& tracker);
  void UpdatePushDeviceToken();
  void SendConversionData(const std::string& data);

  const Ref<IAppsFlyerTrackerFactory> trackers_;
  const PaymentsStarter startTrackingPayments_;
  const Ref<IEbrixService> ebrix_;
  const Ref<INotificationsService> notifications_;
  bool enableDebug_ = false;
  Lumen::Handle<IAppsFlyerTracker> tracker_;
  Ref<TextMap> conversionData_;  // the first that came
  RepeatedRequest sending_;
};

}  // namespace Veltro
