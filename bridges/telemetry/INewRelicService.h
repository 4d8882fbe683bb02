#pragma once

#include <cstdint>
#include <variant>

#include "base/Exception.h"
#include "base/TextMap.h"

namespace Veltro {

// The vendor's numbers.
enum class NewRelicLogLevel : std::int32_t { NONE, ERROR, WARNING, INFO, VERBOSE, DEBUG, AUDIT };

// What an event tells. An absent text is told as "No value".
using Attribute = std::variant<Text, bool, std::int64_t, double>;
using Attributes = NamedValues<Attribute>;

// A method that an interaction traces. Each has a hash of its own.
struct NewRelicMethodInfo {
  NewRelicMethodInfo(std::string methodName, std::string className);

  std::string MethodName;
  std::string ClassName;
  std::string Hash;
};

// One interaction is current at a time. All this is for the main thread.
class INewRelicInteractions {
 public:
  virtual ~INewRelicInteractions() = default;

  virtual void StartInteraction(const std::string& name, const NewRelicMethodInfo& method,
                                const Attributes& attributes) = 0;
  virtual void TraceMethod(const NewRelicMethodInfo& method, bool start, const Attributes& attributes) = 0;
  virtual void StopCurrentInteraction(const Attributes& attributes) = 0;
};

class INewRelicEvents {
 public:
  virtual ~INewRelicEvents() = default;

  // Sent once the network has been seen.
  virtual void RecordEvent(const std::string& name, const Attributes& attributes) = 0;
  // As a handled exception. Without a context log it gets the last lines of the log.
  virtual void RecordExceptionEvent(const Text& condition, const Text& trace, const Text& contextLog,
                                    const Text& channel) = 0;
  // An exception after which the app goes on. Whether it was recorded.
  virtual bool RecordHandledException(const Failure& exception, const Attributes& attributes) = 0;
};

// The monitoring.
class INewRelicService : public INewRelicInteractions, public INewRelicEvents {
 public:
  virtual void Start(const std::string& applicationToken, NewRelicLogLevel level, bool recordEngineLogs) = 0;
  virtual void CrashNow(const Text& message) = 0;
};

}  // namespace Veltro
