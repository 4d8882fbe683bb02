/*
 * Turns a JSON push into a function that publishes its record on a router. The message is read
 * when the handler is asked for and published when the function runs, so the two can happen on
 * different threads. FayeParserOf reads with the record's Factory; Parser replaces only that step
 * with a given function.
 */
#pragma once

#include <functional>

#include "backend/routing/DataRouterService.h"
#include "contracts/registry/Registry.h"

namespace Veltro::Integration::Faye {

// Reads a push on the connection's thread. What it gives runs on the main thread and publishes the record, or
// why there is none.
using Routing = std::function<void(IDataRouterService& router)>;

class FayeParser {
 public:
  virtual ~FayeParser() = default;
  virtual Routing GetMessageRoutingHandler(const JsonValue& message) const = 0;

 protected:
  static Ref<const ParseException> NoRecord(const std::string& type, const JsonValue& message);
  static void TellOfNothing();
};

template <class T>
class FayeParserOf : public FayeParser {
 public:
  Routing GetMessageRoutingHandler(const JsonValue& message) const override {
    Ref<const ParseException> exception;
    const Ref<const T> record = Parse(message, exception);
    // Captures by value, since the message may be gone when this runs. A failure goes first; a
    // null record without one is only logged.
    return [exception, record](IDataRouterService& router) {
      if (exception) return router.Publish<ParseException>(exception);
      if (record) return router.Publish<T>(record);
      TellOfNothing();
    };
  }

 protected:
  virtual Ref<const T> Parse(const JsonValue& message, Ref<const ParseException>& exception) const {
    return Factory<T>::Parse(message, exception);
  }
};

// Reads with a function.
template <class T>
class Parser final : public FayeParserOf<T> {
 public:
  explicit Parser(std::function<Ref<T>(const JsonValue&)> parse) : parse_(std::move(parse)) {}

 protected:
  Ref<const T> Parse(const JsonValue& message, Ref<const ParseException>& exception) const override {
    try {
      return parse_(message);
    } catch (...) {
      // Whatever the function throws becomes a record to publish, so nothing escapes on the
      // reading thread.
      exception = this->NoRecord(TypeName<T>(), message);
      return nullptr;
    }
  }

 private:
  const std::function<Ref<T>(const JsonValue&)> parse_;
};

}  // namespace Veltro::Integration::Faye
