/*
 * Plays the AppsFlyer plugin: it passes each call to ThirdParty and, once started, sends the app a
 * fixed result. InitSdk has to come before StartSdk, because it names the object that receives
 * this result. The result goes through attributionTalk, where Hold can keep it back.
 */
#include "sandbox/device/Attribution.h"

#include "base/ProcessState.h"
#include "lumen/scene/World.h"
#include "sandbox/device/HashMap.h"
#include "sandbox/device/KeptId.h"
#include "sandbox/device/PluginTalk.h"
#include "sandbox/device/ThirdParty.h"

namespace Veltro {
namespace {

using Lumen::Java;

constinit KeptId attributionId("sandbox-attribution.txt");

enum class AttributionReply { ConversionData };
PluginTalk<AttributionReply> attributionTalk;

const ProcessState freshAttribution([] { attributionTalk.Reset(); });

bool TakeCall(std::string_view call, const std::vector<Java::Value>& arguments = {}) {
  return ThirdParty::Takes("AppsFlyer", call, arguments);
}

// Copies the texts into an object of their own, so the call doesn't depend on the caller's map.
Java::Value MapOf(const TextMap& texts) {
  const auto map = MakeRef<HashMap>();
  map->Entries = texts;
  return Ref<Java::Object>(map);
}

}  // namespace

void Attribution::Hold() { attributionTalk.Hold(AttributionReply::ConversionData); }

void Attribution::SetIsDebug(bool isDebug) { TakeCall("setIsDebug", {isDebug}); }

// With its name the key is blanked in the file.
void Attribution::InitSdk(const std::string& developerKey, const std::string& appId,
                          const std::string& receiver) {
  TakeCall("initSDK", {MapOf({{"developer_key", developerKey}, {"app_id", appId}})});
  // Kept even when the call isn't taken, since StartSdk asks ThirdParty again for itself.
  receiver_ = receiver;
}

void Attribution::StartSdk() {
  if (!TakeCall("startSDK")) return;
  // The receiver's name is copied, so news that is held back still goes to the one known at the
  // start.
  attributionTalk.Tell(AttributionReply::ConversionData, [receiver = receiver_] {
    Lumen::World::Send(receiver, "onConversionDataSuccess",
                       R"({"af_status":"Organic","is_first_launch":"true"})");
  });
}

void Attribution::SendEvent(const std::string& name, const TextMap& payload) {
  TakeCall("sendEvent", {Text(name), MapOf(payload)});
}
void Attribution::SetCustomerUserId(const Text& id) { TakeCall("setCustomerUserId", {id}); }
void Attribution::SetCurrencyCode(const std::string& code) { TakeCall("setCurrencyCode", {Text(code)}); }

// A call that isn't taken gives an empty id, and the kept one isn't touched.
std::string Attribution::GetAppsFlyerId() { return TakeCall("getAppsFlyerId") ? attributionId.Value() : ""; }

void Attribution::UpdateServerUninstallToken(const std::string& token) {
  TakeCall("updateServerUninstallToken", {MapOf({{"token", token}})});
}

}  // namespace Veltro
