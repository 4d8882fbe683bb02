#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Event.h"
#include "base/Text.h"
#include "core/log/Log.h"

namespace Veltro {

namespace FacebookLogin {
enum class LoginTrackingMode : std::int32_t { Enabled, Limited };
}

// What the plug-in calls, on any thread: a result and an error, both JSON.
class IFacebookLoginNativeCallbacks {
 public:
  virtual ~IFacebookLoginNativeCallbacks() = default;

  virtual void LoginComplete(const Text& resultJson, const Text& errorJson) = 0;
  virtual void RequestStatusComplete(const Text& resultJson, const Text& errorJson) = 0;
  virtual void RequestUserDetailsComplete(const Text& resultJson, const Text& errorJson) = 0;
  virtual void AccessTokenChanged(const Text& oldTokenJson, const Text& currentTokenJson) = 0;
};

// The same answers on the main thread. What comes while nobody listens is dropped.
class IFacebookLoginEventNotifier {
 public:
  virtual ~IFacebookLoginEventNotifier() = default;

  Event<Text, Text> OnLoginComplete;
  Event<Text, Text> OnRequestUserDetailsComplete;
  Event<Text, Text> OnRequestStatusComplete;
  Event<Text, Text> OnAccessTokenChanged;
};

// The plug-in that logs players in to Facebook.
class IFacebookLoginNativeBridge {
 public:
  virtual ~IFacebookLoginNativeBridge() = default;

  virtual void Init(FacebookLogin::LoginTrackingMode mode, bool stayLoggedInOnTrackingModeChange) = 0;
  virtual void Login(const std::vector<std::string>& permissions) = 0;
  virtual void LoginWithUserFields(const std::vector<std::string>& permissions,
                                   const std::vector<std::string>& userFields) = 0;
  virtual void RequestUserDetails(const std::vector<std::string>& userFields) = 0;
  virtual void RequestStatus() = 0;
  virtual void LogOut() = 0;  // isn't answered
  virtual void SetLogLevel(LogLevel level) = 0;
  virtual void SetLoginTrackingMode(FacebookLogin::LoginTrackingMode mode) = 0;
  virtual bool IsInitialised() const = 0;
  virtual Ref<IFacebookLoginEventNotifier> EventNotifier() const = 0;
  virtual bool IsLoggedIn() const = 0;
};

namespace FacebookLogin {
class INativeBridgeFactory {
 public:
  virtual ~INativeBridgeFactory() = default;
  virtual Ref<IFacebookLoginNativeBridge> Create() = 0;  // none where there is no plug-in
};
}  // namespace FacebookLogin

}  // namespace Veltro
