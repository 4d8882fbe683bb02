/*
 * Builds the exceptions for a refused call, taking the address and the HTTP method from the
 * response, which must not be null.
 */
#include "backend/api/EbrixException.h"

#include "contracts/configuration/VersionControl.h"

namespace Veltro {

EbrixException::EbrixException(const Ref<const HttpResponse>& response, Text message, EbrixError error)
    : HttpException(response, std::move(message), false),
      Error(error),
      Url(response->Url),
      HttpMethod(response->HttpMethod) {}

// The base is built before Versioning, so the message reads the version before std::move empties
// the pointer.
VersionRequiredException::VersionRequiredException(const Ref<const HttpResponse>& response,
                                                   Ref<IVersionControl> versioning)
    : EbrixException(response, "Version is invalid. Required version is: " + versioning->Version.value_or(""),
                     EbrixError::VersionIsInvalidOrNotSpecified),
      Versioning(std::move(versioning)) {}

}  // namespace Veltro
