#pragma once

#include <cstdint>

#include "backend/transport/RestParameters.h"
#include "base/Exception.h"
#include "base/WireNames.h"

namespace Veltro::Networking {

// The client toolkit's own way to describe a call, for the services that it came with.

enum class HttpMethod : std::int32_t { Get, Post, Create, Put, Delete, Fetch, Patch, Head };

struct HttpMethodExtension {
  static std::string AsString(HttpMethod method);
  static HttpMethod FromString(std::string_view text);  // in whatever case
};

struct IRequest {
  std::string Url;
  Networking::HttpMethod HttpMethod = Networking::HttpMethod::Post;
  Text Body;
};

// RequestBuilder().WithHost(host + "/loyalty").WithQueryParam("api_token", token).Build()
class RequestBuilder {
 public:
  RequestBuilder& WithHost(std::string host) {
    host_ = std::move(host);
    return *this;
  }
  RequestBuilder& WithHttpMethod(HttpMethod method) {
    method_ = method;
    return *this;
  }
  RequestBuilder& WithBody(std::string json) {
    body_ = std::move(json);
    return *this;
  }
  RequestBuilder& WithQueryParam(const std::string& name, const UrlVariables::Value& value) {
    query_.Add(name, value);
    return *this;
  }

  IRequest Build() const { return {query_.AppendTo(host_), method_, body_}; }

 private:
  std::string host_;
  HttpMethod method_ = HttpMethod::Post;
  Text body_;
  RestParameters query_;
};

// A call that can't be made as it is: an argument is missing.
class ApiException : public Exception {
 public:
  ApiException(std::int32_t errorCode, std::string message)
      : Exception(std::move(message)), ErrorCode(errorCode) {}

  const std::int32_t ErrorCode;
};

// The server has refused it.
class HttpException : public Exception {
 public:
  HttpException(std::string message, std::int64_t errorCode)
      : Exception(std::move(message)), ErrorCode(errorCode) {}

  const std::int64_t ErrorCode;
};

// Nobody has answered.
class NetworkException : public Exception {
 public:
  using Exception::Exception;
};

class JsonResponseException : public Exception {
 public:
  JsonResponseException(Text rawData, Failure inner)
      : Exception("Unable to parse Json", std::move(inner)), RawData(std::move(rawData)) {}

  const Text RawData;  // never to be logged
};

}  // namespace Veltro::Networking
