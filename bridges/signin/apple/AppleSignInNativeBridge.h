#pragma once

#include "bridges/signin/ISocialAccountNativeBridge.h"

namespace Veltro {

// The functions of the plug-in, which do nothing where it is missing.
struct AppleSignInPlugin {
  using NativeOneParamHandler = void (*)(const char* error);
  using NativeTwoParamsHandler = void (*)(const char* result, const char* error);

  // Answers an error, or a null pointer.
  const char* (*OXSocialSignInInit)(NativeTwoParamsHandler signIn, NativeOneParamHandler signOut,
                                    NativeTwoParamsHandler status, NativeOneParamHandler revoked) =
      [](auto...) -> const char* { return nullptr; };
  void (*signIn)() = [] {};
  void (*signOut)() = [] {};
  void (*requestStatus)() = [] {};
  void (*setNativeLogLevel)(std::int32_t level) = [](auto) {};
  bool (*nativeIsSupported)() = [] { return false; };
  bool (*nativeIsInitialised)() = [] { return false; };
};

class AppleSignInNativeBridge final : public ISocialAccountNativeBridge {
 public:
  AppleSignInNativeBridge(const AppleSignInPlugin& plugin, Ref<ISocialAccountNativeEventNotifier> notifier);

  void Init(const Ref<ISocialAccountConfigs>& configs) override;  // needs none
  void RequestStatus() override { plugin_.requestStatus(); }
  void SignIn() override { plugin_.signIn(); }
  void SignOut() override { plugin_.signOut(); }
  void SetLogLevel(LogLevel level) override { plugin_.setNativeLogLevel(static_cast<std::int32_t>(level)); }
  Veltro::AccountType AccountType() const override { return AccountType::Apple; }
  bool IsSupported() const override { return plugin_.nativeIsSupported(); }
  Ref<ISocialAccountEventNotifier> EventNotifier() const override;
  bool IsInitialised() const override { return plugin_.nativeIsInitialised(); }
  bool IsSignedIn() const override { return false; }

 private:
  const AppleSignInPlugin plugin_;
};

}  // namespace Veltro
