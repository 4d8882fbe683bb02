/*
 * Hands out a promise that has already failed, so whoever asks gets the reason without any
 * waiting.
 */
#include "bridges/attribution/AdvertisingInfoIosNativeBridgeStub.h"

#include "core/promises/PromiseFactory.h"

namespace Veltro {

Ref<Promise<Text, bool>> AdvertisingInfoIosNativeBridgeStub::RequestAdvertisingIdentifier() {
  return PromiseFactory::CreateFailedPromise<Text, bool>(
      "Request Advertising Identifier is not supported in Editor");
}

}  // namespace Veltro
