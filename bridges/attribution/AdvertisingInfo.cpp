/*
 * Asks a native bridge for the advertising identifier as soon as the object is made, and keeps the
 * answer for the getters. The shared instance is made on first use, with the Android bridge.
 * Success and failure both fulfil the promise handed out, so callers learn from HasDataAvailable
 * how it went.
 */
#include "bridges/attribution/AdvertisingInfo.h"

#include "base/ProcessState.h"
#include "bridges/attribution/AdvertisingInfoAndroidNativeBridge.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

Ref<IAdvertisingInfo> sharedAdvertisingInfo;

const ProcessState freshAdvertisingInfo([] { sharedAdvertisingInfo = nullptr; });

}  // namespace

const Ref<IAdvertisingInfo>& AdvertisingInfo::Instance() {
  if (!sharedAdvertisingInfo) {
    sharedAdvertisingInfo = MakeRef<AdvertisingInfo>(MakeRef<AdvertisingInfoAndroidNativeBridge>());
  }
  return sharedAdvertisingInfo;
}

AdvertisingInfo::AdvertisingInfo(Ref<IAdvertisingInfoNativeBridge> nativeBridge)
    : nativeBridge_(std::move(nativeBridge)) {
  RequestAdvertisingIdentifier();
}

Ref<Promise<>> AdvertisingInfo::RequestAdvertisingIdentifier() {
  const auto done = MakeRef<Promise<>>();
  // Until the answer comes, the old identifier can still be read but counts as unavailable.
  hasData_ = false;
  nativeBridge_->RequestAdvertisingIdentifier()
      ->Then(this,
             [this, done](const Text& id, bool isTrackingEnabled) {
               Log::Debug(this, "Received Ad ID from native bridge advertisingId:{0}, trackingEnabled:{1}",
                          id, isTrackingEnabled);
               hasData_ = isSupported_ = true;
               advertisingId_ = id;
               isTrackingEnabled_ = isTrackingEnabled;
               done->Dispatch();
             })
      ->Fail(this, [this, done](const Failure& why) {
        Log::Debug(this, "Fail to request Ad ID from native bridge error:{0}", why->what());
        // An identifier from an earlier answer isn't erased here.
        hasData_ = isSupported_ = false;
        done->Dispatch();
      });
  return done;
}

}  // namespace Veltro
