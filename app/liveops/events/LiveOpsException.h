#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

#include "base/Format.h"
#include "base/Json.h"

namespace Veltro {

// Numbered like the errors of the platform's store.
BOOST_DEFINE_FIXED_ENUM_CLASS(LiveOpsErrorCode, std::int32_t, Unknown, PluginNotInitialised, ActionFailed,
                              InvalidArgument, ParsingException, UserCancelled, PaymentNotAllowed,
                              ProductNotAvailable, ItemAlreadyOwned, NotSupported)

// Why the event page doesn't get what it asked for.
class LiveOpsException final : public Exception {
 public:
  LiveOpsException(LiveOpsErrorCode code, Text message)
      : Exception(Format("Live Ops Exception: {0} - {1}", code, message)),
        code_(code),
        errorMessage_(std::move(message)) {}
  explicit LiveOpsException(const Failure& inner)
      : Exception("Live Ops Exception", inner), errorMessage_(inner ? Text(inner->what()) : Text()) {}

  // As the page reads it.
  std::string ToJson() const {
    JsonWriter json;
    json.BeginObject().Key("code").Value(static_cast<std::int32_t>(code_));
    return json.Key("message").Value(errorMessage_).EndObject().Text();
  }

 private:
  const LiveOpsErrorCode code_ = LiveOpsErrorCode::Unknown;
  const Text errorMessage_;
};

}  // namespace Veltro
