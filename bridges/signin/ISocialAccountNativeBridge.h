#pragma once

#include "base/Event.h"
#include "bridges/signin/NativeSocialAccount.h"
#include "bridges/signin/SocialAccountError.h"
#include "core/log/Log.h"

namespace Veltro {

// What a plug-in answers, as JSON and from any thread. A text that is absent or blank tells nothing.
class ISocialAccountNativeCallbacks {
 public:
  virtual ~ISocialAccountNativeCallbacks() = default;

  virtual void SignInComplete(const Text& accountJson, const Text& errorJson) = 0;
  virtual void SignOutComplete(const Text& errorJson) = 0;
  virtual void StatusRequestComplete(const Text& resultJson, const Text& errorJson) = 0;
  virtual void Revoked(const Text& reasonJson) = 0;
};

// The same answers, read and on the main thread. One that can't be read is an error.
class ISocialAccountEventNotifier {
 public:
  virtual ~ISocialAccountEventNotifier() = default;

  Event<Ref<ISocialAccountNativeError>> OnRevoked;
  Event<Ref<INativeSocialAccount>, Ref<ISocialAccountNativeError>> OnSignInComplete;
  Event<Ref<ISocialAccountNativeError>> OnSignOutComplete;
  Event<Ref<ISocialAccountStatus>, Ref<ISocialAccountNativeError>> OnStatusRequestComplete;
};

class ISocialAccountNativeEventNotifier : public ISocialAccountNativeCallbacks,
                                          public ISocialAccountEventNotifier {};

// Reads one plug-in's answers. A text that tells nothing gives none, and a status with nobody signed in. One
// that can't be read throws a SocialAccountError.
class ISocialAccountObjectFactory {
 public:
  virtual ~ISocialAccountObjectFactory() = default;

  virtual Ref<INativeSocialAccount> CreateAccount(const Text& json) const = 0;
  virtual Ref<ISocialAccountNativeError> CreateError(const Text& json) const = 0;
  virtual Ref<ISocialAccountStatus> CreateAccountStatus(const Text& json) const = 0;
};

// Signs the player in to one network, through its plug-in. The answers come to the notifier.
class ISocialAccountNativeBridge {
 public:
  virtual ~ISocialAccountNativeBridge() = default;

  virtual void Init(const Ref<ISocialAccountConfigs>& configs) = 0;  // before each sign-in
  virtual void RequestStatus() = 0;
  virtual void SignIn() = 0;  // asks the player
  virtual void SignOut() = 0;

  virtual void SetLogLevel(LogLevel level) = 0;
  virtual Veltro::AccountType AccountType() const = 0;
  virtual bool IsSupported() const = 0;  // on this device
  virtual Ref<ISocialAccountEventNotifier> EventNotifier() const = 0;
  virtual bool IsInitialised() const = 0;
  virtual bool IsSignedIn() const = 0;  // as far as the plug-in tells without being asked for its status
};

}  // namespace Veltro
