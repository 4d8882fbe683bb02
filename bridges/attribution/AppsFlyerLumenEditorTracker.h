/*
 * Takes the place of a real tracker in the editor. What is set stays in public fields, where it
 * can be read back, and tracking calls are logged whatever EventReportingEnabled says.
 */
#pragma once

#include <map>

#include "base/Event.h"
#include "bridges/attribution/IAppsFlyerTracker.h"

namespace Veltro {

class AppsFlyerException;

// The editor's tracker: it tells nobody but the console.
class AppsFlyerLumenEditorTracker final : public IAppsFlyerTracker {
 public:
  Event<Ref<const AppsFlyerException>> AppsFlyerInternalError;  // never raised

  Text UserId;
  bool EventReportingEnabled = false;
  std::string CurrencyCode;

  void SetUserId(Text id) override { UserId = std::move(id); }
  void SetEventReportingEnabled(bool enabled) override { EventReportingEnabled = enabled; }
  void SetCurrencyCode(std::string code) override { CurrencyCode = std::move(code); }
  // Being empty, it makes AppsFlyerService send its conversion data without a device id.
  std::string AppsFlyerId() const override { return {}; }

  void TrackPayment(std::string_view currency, std::string_view price, std::int32_t quantity) override;
  void TrackEvent(std::string_view eventName, const std::map<std::string, std::string>& parameters);
  void UpdatePushDeviceToken(const Text& token) override;
  void WaitForAdvertisingIdentifier(std::int32_t) {}
};

}  // namespace Veltro
