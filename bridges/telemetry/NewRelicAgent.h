#pragma once

#include "bridges/telemetry/INewRelicService.h"

namespace Veltro {

// An exception that was caught elsewhere, with what is known of its stack.
class NewRelicCaughtException : public Exception {
 public:
  NewRelicCaughtException(Text message, std::string stackTrace)
      : Exception(std::move(message)), StackTrace(std::move(stackTrace)) {}

  const std::string StackTrace;
};

// The vendor's agent, behind its Java classes. Nobody needs it to play: what it refuses costs a warning, and
// answers nothing. It learns no secrets.
class NewRelicAgent {
 public:
  // These count from the start on.
  NewRelicLogLevel LogLevel = NewRelicLogLevel::NONE;
  bool SslEnabled = true;
  bool CrashReportingEnabled = true;
  bool NetworkRequestEventsEnabled = true;
  bool HttpResponseBodyCaptureEnabled = true;
  Text ApplicationVersion;
  Text ApplicationBuild;
  Text PlatformVersion;

  bool Started() const { return started_; }
  void Start(const std::string& applicationToken);
  void CrashNow(const Text& message);

  // Whatever is sent bears the attributes. They can be set before the start.
  bool SetAttribute(const std::string& name, const Attribute& value);
  bool IncrementAttribute(const std::string& name, double amount);
  bool RemoveAttribute(const std::string& name);
  bool RemoveAllAttributes();

  std::string StartInteraction(const std::string& name);  // gives its id
  void StopCurrentInteraction(const std::string& id);
  void StartTracingMethod(const NewRelicMethodInfo& method);
  void EndTracingMethod();  // the one that was started last

  // Whether it was recorded.
  bool RecordCustomEvent(const std::string& type, const std::string& name, const Attributes& attributes);
  bool RecordCustomEvent(const std::string& type, const Attributes& attributes);
  bool RecordHandledException(const Failure& exception, const Attributes& attributes);
  bool RecordBreadcrumb(const std::string& name, const Attributes& attributes);

 private:
  Attributes attributes_;  // that wait for the start
  bool started_ = false;
};

}  // namespace Veltro
