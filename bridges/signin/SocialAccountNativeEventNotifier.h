#pragma once

#include "bridges/signin/ISocialAccountNativeBridge.h"
#include "core/toolkit/NativeRelay.h"

namespace Veltro {

class SocialAccountNativeEventNotifier final
    : public ISocialAccountNativeEventNotifier,
      public std::enable_shared_from_this<SocialAccountNativeEventNotifier> {
 public:
  explicit SocialAccountNativeEventNotifier(Ref<ISocialAccountObjectFactory> factory);

  void SignInComplete(const Text& accountJson, const Text& errorJson) override;
  void SignOutComplete(const Text& errorJson) override;
  void StatusRequestComplete(const Text& resultJson, const Text& errorJson) override;
  void Revoked(const Text& reasonJson) override;

 private:
  const Ref<ISocialAccountObjectFactory> factory_;
  const NativeRelay relay_;
};

}  // namespace Veltro
