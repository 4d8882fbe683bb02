#pragma once

#include <memory>

#include "base/Exception.h"
#include "base/Text.h"
#include "lumen/net/Transfer.h"

namespace Veltro {

class HttpRequest;

// What came back. Every attempt fills it anew; its class says which answers are failures and what the body
// means.
class HttpResponse : public std::enable_shared_from_this<HttpResponse> {
 public:
  virtual ~HttpResponse() = default;

  Text RawData;                 // absent when no body was kept
  std::int64_t HttpStatus = 0;  // below 1: no answer
  std::string Url;
  std::string HttpMethod;
  std::shared_ptr<void> CustomTrackingObject;
  bool IsValid = false;  // the body has been read
  Ref<Veltro::HttpRequest> HttpRequest;
  Lumen::HeaderList Headers;

  // Judges status and headers. A failure is thrown; what is no Http::HttpException is never tried again.
  virtual void Validate();
  virtual void Read(const Text& rawData) = 0;
};

template <class TContent>
class HttpResponseOf : public HttpResponse {
 public:
  TContent Data{};
};

// The body as it stands.
class TextResponse : public HttpResponseOf<Text> {
 public:
  void Validate() override;
  void Read(const Text& rawData) override { Data = rawData; }
};

namespace Http {

// An exchange that failed, and whether another attempt may help.
class HttpException : public Exception {
 public:
  HttpException(Ref<const HttpResponse> response, Text message, bool retriable);
  HttpException(Ref<const HttpResponse> response, const Failure& inner);

  const Ref<const HttpResponse> Response;
  const bool Retriable;
};

}  // namespace Http
}  // namespace Veltro
