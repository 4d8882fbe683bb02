/*
 * Declares the Android form of IFirebaseNative, whose overrides all go through the one provider
 * object that the constructor fetches.
 */
#pragma once

#include "bridges/firebase/IFirebase.h"
#include "core/toolkit/NativeRelay.h"
#include "lumen/device/Java.h"

namespace Veltro {

// Firebase behind its Java class, which answers on threads of its own.
class FirebaseAndroid final : public IFirebaseNative {
 public:
  // Static, so that it can be asked before an object is made: the constructor already needs the
  // provider.
  static bool IsFirebaseAvailable();

  explicit FirebaseAndroid(const InstanceIdRefreshHandler& refreshed);

  void SetLogLevel(LogLevel level) override;
  void GetInstanceId(const InstanceIdGetHandler& handler) override;
  void DeleteInstanceId(const InstanceIdDeleteHandler& handler) override;
  void GetAppInstanceId(const AppInstanceIdGetHandler& handler) override;
  void SetAnalyticsCollectionEnabled(bool enabled) override;

 private:
  // The handler's type fixes Texts, and so how many arguments are taken from Java.
  template <class... Texts>
  Ref<Lumen::Java::Object> Proxy(const char* type, const char* method,
                                 const Listener<Texts...>& handler) const;

  const NativeRelay relay_;
  const Ref<Lumen::Java::Object> firebaseProvider_;
};

}  // namespace Veltro
