/*
 * Forwards each event and exception of the store as it comes, without holding any back.
 */
#pragma once

#include "app/payments/store/IAppStore.h"
#include "bridges/telemetry/INewRelicService.h"

namespace Veltro {

// Hands the store's diagnostics to the monitoring.
class AppStoreLogger final : public IAppStoreLogger {
 public:
  explicit AppStoreLogger(Ref<INewRelicService> monitoring) : monitoring_(std::move(monitoring)) {}

  void RecordEvent(const std::string& name, const TextMap& eventPayload) override {
    // The prefix tells the store's events from others: "Restore" arrives as "AppStore_Restore".
    monitoring_->RecordEvent("AppStore_" + name, eventPayload);
  }
  void RecordException(const Failure& exception) override {
    // Reported as handled, with no further attributes.
    monitoring_->RecordHandledException(exception, {});
  }

 private:
  const Ref<INewRelicService> monitoring_;
};

}  // namespace Veltro
