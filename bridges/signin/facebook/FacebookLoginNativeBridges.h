#pragma once

#include "bridges/signin/IFacebookLoginNativeBridge.h"
#include "core/toolkit/NativeRelay.h"
#include "lumen/device/Java.h"

namespace Veltro::FacebookLogin {

class NativeCallbacksEventNotifier final : public IFacebookLoginNativeCallbacks,
                                           public IFacebookLoginEventNotifier,
                                           public std::enable_shared_from_this<NativeCallbacksEventNotifier> {
 public:
  void LoginComplete(const Text& resultJson, const Text& errorJson) override;
  void RequestStatusComplete(const Text& resultJson, const Text& errorJson) override;
  void RequestUserDetailsComplete(const Text& resultJson, const Text& errorJson) override;
  void AccessTokenChanged(const Text& oldTokenJson, const Text& currentTokenJson) override;

 private:
  void Pass(const Event<Text, Text>& event, const Text& first, const Text& second) const;

  const NativeRelay relay_;
};

// Initialises its plug-in once, and tells it a log level only when that changes.
class NativeBridge : public IFacebookLoginNativeBridge {
 public:
  void Init(LoginTrackingMode mode, bool stayLoggedInOnTrackingModeChange) final;
  void SetLogLevel(LogLevel level) final;
  bool IsInitialised() const final { return isInitialised_; }
  Ref<IFacebookLoginEventNotifier> EventNotifier() const final { return eventNotifier_; }

 protected:
  explicit NativeBridge(Ref<IFacebookLoginEventNotifier> eventNotifier);

 private:
  virtual void InitPlugin(LoginTrackingMode mode, bool stayLoggedInOnTrackingModeChange) = 0;
  virtual void SendLogLevel(std::int32_t level) = 0;

  const Ref<IFacebookLoginEventNotifier> eventNotifier_;
  LogLevel logLevel_ = LogLevel::Debug;
  bool isInitialised_ = false;
};

// Its plug-in knows no tracking modes.
class AndroidNativeBridge final : public NativeBridge {
 public:
  AndroidNativeBridge(const Ref<IFacebookLoginNativeCallbacks>& callbacks,
                      Ref<IFacebookLoginEventNotifier> eventNotifier);

  void Login(const std::vector<std::string>& permissions) override { plugin_->Call("login", permissions); }
  void LoginWithUserFields(const std::vector<std::string>& permissions,
                           const std::vector<std::string>& userFields) override {
    plugin_->Call("loginWithUserFields", permissions, userFields);
  }
  void RequestUserDetails(const std::vector<std::string>& userFields) override {
    plugin_->Call("requestUserDetails", userFields);
  }
  void RequestStatus() override { plugin_->Call("requestStatus"); }
  void LogOut() override { plugin_->Call("logOut"); }
  void SetLoginTrackingMode(LoginTrackingMode) override {}
  bool IsLoggedIn() const override { return plugin_->Call<bool>("isLoggedIn"); }

 private:
  void InitPlugin(LoginTrackingMode, bool) override { plugin_->Call("init"); }
  void SendLogLevel(std::int32_t level) override { plugin_->Call("setLogLevel", level); }

  const Ref<Lumen::Java::Object> plugin_;
};

// The functions of the plug-in, which do nothing where it is missing.
struct IosPlugin {
  using FacebookResultHandler = void (*)(const char* result, const char* error);
  using FacebookAccessTokenChangeNotifier = void (*)(const char* oldToken, const char* currentToken);

  void (*InitNative)(FacebookResultHandler login, FacebookResultHandler status,
                     FacebookResultHandler userDetails, FacebookAccessTokenChangeNotifier accessToken,
                     std::int32_t loginTrackingMode, bool stayLoggedInOnTrackingModeChange) = [](auto...) {};
  void (*LoginNative)(const char* const* permissions, std::int32_t count) = [](auto...) {};
  void (*LoginWithUserFieldsNative)(const char* const* permissions, std::int32_t permissionCount,
                                    const char* const* userFields,
                                    std::int32_t userFieldCount) = [](auto...) {};
  void (*RequestUserDetailsNative)(const char* const* userFields, std::int32_t count) = [](auto...) {};
  void (*RequestStatusNative)() = [] {};
  void (*LogOutNative)() = [] {};
  void (*SetLogLevelNative)(std::int32_t level) = [](auto) {};
  void (*SetLoginTrackingModeNative)(std::int32_t mode) = [](auto) {};
  bool (*IsLoggedInNative)() = [] { return false; };
};

class IosNativeBridge final : public NativeBridge {
 public:
  IosNativeBridge(const IosPlugin& plugin, Ref<IFacebookLoginNativeCallbacks> callbacks,
                  Ref<IFacebookLoginEventNotifier> eventNotifier);

  void Login(const std::vector<std::string>& permissions) override;
  void LoginWithUserFields(const std::vector<std::string>& permissions,
                           const std::vector<std::string>& userFields) override;
  void RequestUserDetails(const std::vector<std::string>& userFields) override;
  void RequestStatus() override { plugin_.RequestStatusNative(); }
  void LogOut() override { plugin_.LogOutNative(); }
  void SetLoginTrackingMode(LoginTrackingMode mode) override {
    plugin_.SetLoginTrackingModeNative(static_cast<std::int32_t>(mode));
  }
  bool IsLoggedIn() const override { return plugin_.IsLoggedInNative(); }

 private:
  void InitPlugin(LoginTrackingMode mode, bool stayLoggedInOnTrackingModeChange) override;
  void SendLogLevel(std::int32_t level) override { plugin_.SetLogLevelNative(level); }

  const IosPlugin plugin_;
};

}  // namespace Veltro::FacebookLogin
