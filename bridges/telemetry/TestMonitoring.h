/*
 * Stands in for the service in tests and writes calls down as plain text for comparison.
 * Interactions, methods and stops share one list, so their order can be checked too.
 */
#pragma once

#include "bridges/telemetry/INewRelicService.h"

namespace Veltro {

// Keeps what it is told.
class TestMonitoring final : public INewRelicService {
 public:
  std::vector<std::pair<std::string, Attributes>> Events;
  std::vector<std::string> Interactions;  // with their methods

  void RecordEvent(const std::string& name, const Attributes& attributes) override {
    Events.emplace_back(name, attributes);
  }
  void RecordExceptionEvent(const Text&, const Text&, const Text&, const Text&) override {}
  // False, as if nothing was recorded.
  bool RecordHandledException(const Failure&, const Attributes&) override { return false; }
  void StartInteraction(const std::string& name, const NewRelicMethodInfo& method,
                        const Attributes& attributes) override {
    // The name comes first, then its first method, the order in which the real service tells them.
    Interactions.push_back(name);
    TraceMethod(method, true, attributes);
  }
  // Start and end of a method look the same here.
  void TraceMethod(const NewRelicMethodInfo& method, bool, const Attributes& attributes) override {
    Interactions.push_back(method.ClassName + "." + method.MethodName);
    for (const auto& [name, value] : attributes) {
      // Expects texts: std::get throws for another type of value. A null text shows as empty.
      Interactions.back() += " " + name + "=" + std::get<Text>(value).value_or("");
    }
  }
  void StopCurrentInteraction(const Attributes&) override { Interactions.emplace_back("stop"); }
  void Start(const std::string&, NewRelicLogLevel, bool) override {}
  void CrashNow(const Text&) override {}
};

}  // namespace Veltro
