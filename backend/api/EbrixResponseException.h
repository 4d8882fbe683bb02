#pragma once

#include "backend/api/EbrixException.h"
#include "base/TypeName.h"

namespace Veltro {

// A good answer has told of an error.
class EbrixResponseException : public Exception {
 public:
  EbrixResponseException(const std::string& message, std::int32_t code);

  const std::string ErrorMessage;
  const EbrixError Error;  // UnknownError for a code without a name
};

// An answer with a record of that type.
template <class T>
class EbrixResponseExceptionOf final : public EbrixResponseException {
 public:
  EbrixResponseExceptionOf(const Text& message, std::int32_t code)
      : EbrixResponseException(message.value_or("") + " : " + TypeName<T>(), code) {}
};

}  // namespace Veltro
