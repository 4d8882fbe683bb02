/*
 * Writes tracking calls to the engine log: a payment with its currency and price, an event with
 * its name. The quantity, the event's parameters and the push token are left out of what is
 * written.
 */
#include "bridges/attribution/AppsFlyerLumenEditorTracker.h"

#include "base/Format.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {

using Lumen::EngineLog;

void AppsFlyerLumenEditorTracker::TrackPayment(std::string_view currency, std::string_view price,
                                               std::int32_t) {
  EngineLog::Information(
      Format("AppsflyerTracker - TrackPayment - currenty: {0} price: {1}", currency, price));
}
void AppsFlyerLumenEditorTracker::TrackEvent(std::string_view eventName,
                                             const std::map<std::string, std::string>&) {
  EngineLog::Information(Format("AppsflyerTracker - TrackEvent - EventName:{0}", eventName));
}
void AppsFlyerLumenEditorTracker::UpdatePushDeviceToken(const Text&) {
  EngineLog::Information("AppsflyerTracker - UpdatePushDeviceToken called");
}

}  // namespace Veltro
