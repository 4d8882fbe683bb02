#pragma once

#include <functional>

#include "base/Exception.h"
#include "base/Ref.h"
#include "base/Text.h"
#include "base/TypeName.h"
#include "contracts/registry/Reading.h"

namespace Veltro::Rest {

// A small service has refused a call, or wasn't reached.
class ApiException : public Exception {
 public:
  ApiException(std::int32_t errorCode, std::string message)
      : Exception(std::move(message)), ErrorCode(errorCode) {}

  const std::int32_t ErrorCode;  // the status of the answer
};

// It has refused the arguments, and says why.
template <class T>
class ApiExceptionOf final : public ApiException {
 public:
  ApiExceptionOf(std::int32_t errorCode, std::string message, const Text& body)
      : ApiException(errorCode, std::move(message)) {
    try {
      ErrorContent = ToObject<T>(*KeptJson::Parse(body.value_or(""), KeptJson::AnswerDepth));
    } catch (const std::exception&) {
      InvalidContent = "Invalid Json: " + body.value_or("");
    }
  }

  Ref<const T> ErrorContent;
  Text InvalidContent;  // what was no record
};

struct ApiExceptionFactory {
  // Makes an exception of the service's out of one of the transport's; others stay as they are.
  template <class TError>
  static Failure Create(const Failure& exception) {
    if constexpr (std::is_void_v<TError>) {
      return exception;
    } else {
      return Create(exception, TypeName<TError>(),
                    [](std::int32_t code, std::string message, const Text& body) -> Failure {
                      return MakeFailure<ApiExceptionOf<TError>>(code, std::move(message), body);
                    });
    }
  }

 private:
  using MakeInvalid = std::function<Failure(std::int32_t code, std::string message, const Text& body)>;
  static Failure Create(const Failure& exception, const std::string& errorType,
                        const MakeInvalid& makeInvalid);
};

}  // namespace Veltro::Rest
