#pragma once

#include <boost/describe/enum.hpp>
#include <vector>

#include "base/Event.h"
#include "bridges/signin/AccountType.h"

namespace Veltro {

class ISocialAccountNativeBridge;

namespace SocialAccount {

// Whether apps may track the player, as the networks' plug-ins see it.
enum class AppTrackingStatus : std::int32_t { Unknown, Denied, Restricted, Authorized, NotDetermined };
BOOST_DESCRIBE_ENUM(AppTrackingStatus, Unknown, Denied, Restricted, Authorized, NotDetermined)

}  // namespace SocialAccount

class IAppTrackingStatusProvider {
 public:
  virtual ~IAppTrackingStatusProvider() = default;

  virtual SocialAccount::AppTrackingStatus AppTrackingStatus() const = 0;
  Event<SocialAccount::AppTrackingStatus> AppTrackingStatusUpdated;
};

namespace SocialAccount {

// Makes a bridge for each network that can be used on this device.
class INativeBridgeFactory {
 public:
  virtual ~INativeBridgeFactory() = default;

  // Without types, for all that the platform knows.
  virtual std::vector<Ref<ISocialAccountNativeBridge>> Create(
      const Ref<IAppTrackingStatusProvider>& trackingStatus, bool stayLoggedInOnTrackingModeChange,
      const std::vector<AccountType>& types) = 0;
};

}  // namespace SocialAccount

}  // namespace Veltro
