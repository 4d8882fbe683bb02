/*
 * Judges an answer by its status: a good one passes quietly, a bad one is thrown as an
 * HttpException that says whether another attempt may help.
 */
#include "backend/transport/HttpResponse.h"

namespace Veltro {

void HttpResponse::Validate() {
  constexpr std::int64_t ContentRefused = 422;  // as it will be the next time
  if (HttpStatus >= 200 && HttpStatus < 300) return;
  // A 503 or a 0 is thrown as retriable, a 422 is not.
  throw Http::HttpException(shared_from_this(), "Http Status: " + std::to_string(HttpStatus),
                            HttpStatus != ContentRefused);
}

void TextResponse::Validate() {
  // Throws first on a bad status, so IsValid is not set then.
  HttpResponse::Validate();
  IsValid = true;
}

namespace Http {

HttpException::HttpException(Ref<const HttpResponse> response, Text message, bool retriable)
    : Exception(std::move(message)), Response(std::move(response)), Retriable(retriable) {}

HttpException::HttpException(Ref<const HttpResponse> response, const Failure& inner)
    : Exception(inner->what(), inner), Response(std::move(response)), Retriable(false) {}

}  // namespace Http
}  // namespace Veltro
