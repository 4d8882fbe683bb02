#pragma once

#include "bridges/telemetry/INewRelicService.h"

namespace Veltro {

// Keeps the events that it is told.
class TestMonitoring final : public INewRelicService {
 public:
  std::vector<std::pair<std::string, Attributes>> Events;

  void RecordEvent(const std::string& name, const Attributes& attributes) override {
    Events.emplace_back(name, attributes);
  }
  void RecordExceptionEvent(const Text&, const Text&, const Text&, const Text&) override {}
  bool RecordHandledException(const Failure&, const Attributes&) override { return false; }
  void StartInteraction(const std::string&, const NewRelicMethodInfo&, const Attributes&) override {}
  void TraceMethod(const NewRelicMethodInfo&, bool, const Attributes&) override {}
  void StopCurrentInteraction(const Attributes&) override {}
  void Start(const std::string&, NewRelicLogLevel, bool) override {}
  void CrashNow(const Text&) override {}
};

}  // namespace Veltro
