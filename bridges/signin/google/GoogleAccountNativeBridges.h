/*
 * Declares a common base for Google sign-in and one bridge for each mobile platform. The base
 * answers the fixed questions and finds the client id, while the platform classes pass requests to
 * their plug-ins. Android calls methods of a Java object by name; iOS calls through a table of
 * function pointers. Neither returns a result directly: answers arrive later at the notifier.
 */
#pragma once

#include "bridges/signin/ISocialAccountNativeBridge.h"
#include "lumen/device/Java.h"

namespace Veltro {

// Its plug-ins tell who is signed in only when they are asked for the status.
class GoogleAccountNativeBridge : public ISocialAccountNativeBridge {
 public:
  // The return type is qualified because the method shares its name. In the body, lookup before ::
  // skips functions, so the short form still finds the type.
  Veltro::AccountType AccountType() const override { return AccountType::Google; }
  bool IsSupported() const override { return true; }
  bool IsInitialised() const override { return isInitialised_; }
  // False here doesn't prove that nobody is signed in; call RequestStatus and wait for
  // StatusRequestComplete.
  bool IsSignedIn() const override { return false; }

 protected:
  // Absent, with a warning, if the backend doesn't tell it.
  Text ClientId(const Ref<ISocialAccountConfigs>& configs) const;

  // Set by Init once the client id has been handed over, without waiting for an answer, and not
  // lowered again.
  bool isInitialised_ = false;
};

namespace Android {

class GoogleAccountNativeBridge final : public Veltro::GoogleAccountNativeBridge {
 public:
  explicit GoogleAccountNativeBridge(Ref<ISocialAccountNativeEventNotifier> notifier);

  void Init(const Ref<ISocialAccountConfigs>& configs) override;
  void RequestStatus() override { plugin_->Call("requestStatus"); }
  void SignIn() override { plugin_->Call("signIn"); }
  void SignOut() override;
  void SetLogLevel(LogLevel level) override {
    plugin_->Call("setLogLevel", static_cast<std::int32_t>(level));
  }
  Ref<ISocialAccountEventNotifier> EventNotifier() const override { return notifier_; }

 private:
  // Must stay above plugin_: members are built in the order of their declaration, and the
  // plug-in's callbacks are bound to this notifier.
  const Ref<ISocialAccountNativeEventNotifier> notifier_;
  const Ref<Lumen::Java::Object> plugin_;
};

}  // namespace Android

namespace Ios {

// The functions of the plug-in, which do nothing where it is missing.
struct GooglePlugin {
  using GoogleAccountResultHandler = void (*)(const char* result, const char* error);

  // The default accepts and drops all arguments, so callers need no null check, but then none of
  // the handlers is ever called.
  void (*InitGoogleAccount)(const char* clientId, GoogleAccountResultHandler signIn,
                            GoogleAccountResultHandler signOut, GoogleAccountResultHandler disconnect,
                            GoogleAccountResultHandler status) = [](auto...) {};
  void (*RequestGoogleAccountStatus)() = [] {};
  void (*SignInGoogleAccount)() = [] {};
  void (*SignOutGoogleAccount)() = [] {};
  void (*SetNativeLogLevel)(std::int32_t level) = [](auto) {};
};

class GoogleAccountNativeBridge final : public Veltro::GoogleAccountNativeBridge {
 public:
  GoogleAccountNativeBridge(const GooglePlugin& plugin, Ref<ISocialAccountNativeEventNotifier> notifier);

  void Init(const Ref<ISocialAccountConfigs>& configs) override;
  void RequestStatus() override { plugin_.RequestGoogleAccountStatus(); }
  void SignIn() override { plugin_.SignInGoogleAccount(); }
  // Unlike on Android, the plug-in is asked to sign out and the end is told by its signOut
  // handler.
  void SignOut() override { plugin_.SignOutGoogleAccount(); }
  void SetLogLevel(LogLevel level) override { plugin_.SetNativeLogLevel(static_cast<std::int32_t>(level)); }
  Ref<ISocialAccountEventNotifier> EventNotifier() const override;

 private:
  // A copy, so the caller's table needn't outlive the bridge.
  const GooglePlugin plugin_;
};

}  // namespace Ios
}  // namespace Veltro
