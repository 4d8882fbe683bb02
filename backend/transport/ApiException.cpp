/*
 * Turns a transport failure into one of the service's: a 422 becomes the typed exception with the
 * body, another status a plain one.
 */
#include "backend/transport/ApiException.h"

#include "backend/transport/HttpResponse.h"

namespace Veltro::Rest {

Failure ApiExceptionFactory::Create(const Failure& exception, const std::string& errorType,
                                    const MakeInvalid& makeInvalid) {
  constexpr std::int32_t Unprocessable = 422;
  const auto http = dynamic_pointer_cast<const Http::HttpException>(exception);
  // Without a response there is no status to report, so the failure passes unchanged.
  if (!http || !http->Response) return exception;
  const HttpResponse& response = *http->Response;
  const auto status = static_cast<std::int32_t>(response.HttpStatus);
  // With no question mark, find gives npos and the whole address stays.
  const std::string location = response.Url.substr(0, response.Url.find('?'));  // the query holds the token
  if (status != Unprocessable) return MakeFailure<ApiException>(status, "Http Error: " + location);
  return makeInvalid(status, "Validation Error: " + location + " when creating: " + errorType,
                     response.RawData);
}

}  // namespace Veltro::Rest
