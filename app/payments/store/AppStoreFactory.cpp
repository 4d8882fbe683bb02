/*
 * Picks the native bridge and object factory for a platform, joins them to a PurchasingClient
 * through one shared callbacks object, and builds an AppStore over that client. When the platform
 * has no bridge here, or making one throws, the store gets a client that logs its calls and leaves
 * their callbacks uncalled.
 */
#include "app/payments/store/AppStoreFactory.h"

#include "app/payments/bridges/AmazonStoreObjectFactory.h"
#include "app/payments/bridges/AndroidPurchasingNativeBridge.h"
#include "app/payments/bridges/GoogleStoreObjectFactory.h"
#include "app/payments/store/AppStore.h"
#include "app/payments/store/AppStoreNativeCallbacks.h"
#include "app/payments/store/PurchasingClient.h"

namespace Veltro {
namespace {

// Indexed by the numeric value of LogLevel, so the order must follow that enum and a new level
// needs its name here.
constexpr std::string_view LevelNames[] = {"Debug", "Info", "Warn", "Error", "Fatal", "None"};

void LogPurchasing(LogLevel level, std::string_view message, std::span<const std::string> parameters) {
  Log::Debug("PurchasingClient", "[{0}] {1}", LevelNames[static_cast<std::size_t>(level)],
             FormatWith(message, parameters));
}

template <class Bridge, class ObjectFactory>
Ref<IPurchasingClient> MakePurchasingClient() {
  // The bridge reports into the same object that the client listens to; with one object each, no
  // answer would reach the client.
  const auto callbacks = MakeRef<AppStoreNativeCallbacks>(MakeRef<ObjectFactory>());
  return MakeRef<PurchasingClient>(MakeRef<Bridge>(callbacks), callbacks);
}

}  // namespace

Ref<IAppStore> AppStoreFactory::Create(Platform platform, Lumen::Handle<IReceiptVerifier> verifier,
                                       Ref<IAppStoreLogger> appStoreLogger) const {
  const auto client = PurchasingClientFactory().Create(platform);
  // Level and logger are set before the store is made, because AppStore already initialises the
  // client while it is constructed.
  client->SetLogLevel(LogLevel::Debug);
  client->SetLogger(LogPurchasing);
  return MakeRef<AppStore>(client, std::move(verifier), std::move(appStoreLogger));
}

Ref<IPurchasingClient> PurchasingClientFactory::Create(Platform platform) const {
  try {
    if (platform == Platform::Amazon) {
      return MakePurchasingClient<AmazonPurchasingNativeBridge, AmazonStoreObjectFactory>();
    }
    if (platform == Platform::Android) {
      return MakePurchasingClient<GooglePurchasingNativeBridge, GoogleStoreObjectFactory>();
    }
  } catch (const std::exception& exception) {
    Log::Warn("PurchasingClientFactory", "The store's plug-in can't be made, so the shop stays closed: {0}",
              exception);
  }
  // Reached for other platforms and after a caught exception, so the caller gets a client in both
  // cases.
  Log::Debug("PurchasingClientFactory", "PurchasingClientFactory - using fake");
  return MakeRef<PurchasingClientFake>();
}

void PurchasingClientFake::Init(Done) { Log::Debug(this, "PurchasingClientFake > Init"); }
void PurchasingClientFake::Fetch(const std::vector<std::string>&, Fetched, bool) {
  Log::Debug(this, "PurchasingClientFake > Fetch");
}
void PurchasingClientFake::Purchase(const Text&) { Log::Debug(this, "PurchasingClientFake > Purchase"); }
void PurchasingClientFake::Finish(const Text&, Done) { Log::Debug(this, "PurchasingClientFake > Finish"); }
void PurchasingClientFake::Resync() { Log::Debug(this, "PurchasingClientFake > Resync"); }

}  // namespace Veltro
