#pragma once

#include "framework/errors/ErrorMap.h"
#include "framework/errors/IErrorModel.h"
#include "games/kit/native/ErrorPayload.h"

namespace Veltro {

// What the player is told of those errors that the kit's host knows.
using KitError = std::pair<Ref<IErrorPayload>, Ref<const Error>>;
const std::vector<KitError>& KitErrors();

// Tells the player of the kit's errors. They are known by their code, whoever has made the record.
class ErrorHandler {
 public:
  ErrorHandler(Lumen::Handle<IErrorModel> errorModel, Listener<> unhandledErrorCallback)
      : errorModel_(std::move(errorModel)), unhandledErrorCallback_(std::move(unhandledErrorCallback)) {}

  void AddHandler(const Ref<IErrorPayload>& errorPayload, const Ref<const Error>& error,
                  const Listener<>& callback) {
    handledErrors_.AddHandledError(errorPayload->Code, error, callback);
  }
  void ProcessError(const Ref<IErrorPayload>& errorPayload) const;
  void ClearHandlers() { handledErrors_ = {}; }

 private:
  const Lumen::Handle<IErrorModel> errorModel_;
  const Listener<> unhandledErrorCallback_;
  ErrorMap<std::int32_t> handledErrors_;
};

}  // namespace Veltro
