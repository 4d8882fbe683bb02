#pragma once

#include <concepts>
#include <functional>

#include "core/utilities/Retries.h"
#include "lumen/net/WebRequest.h"

namespace Veltro {

struct HttpVerbs {
  static constexpr const char* Get = "GET";
  static constexpr const char* Post = "POST";
  static constexpr const char* Create = "CREATE";
  static constexpr const char* Put = "PUT";
  static constexpr const char* Delete = "DELETE";
};

// One logical request, with the patience that it deserves. Each attempt asks it for a fresh web request.
class HttpRequest {
 public:
  // Lets a monitoring attach an object of its own to each exchange.
  using AttachCustomTrackingObject = std::function<std::shared_ptr<void>()>;
  static AttachCustomTrackingObject CreateTrackingObject;

  static std::int32_t GlobalTimeoutSeconds;  // what new requests start with

  HttpRequest();
  virtual ~HttpRequest() = default;

  std::int32_t TimeoutSeconds = GlobalTimeoutSeconds;  // of each attempt; 0: none
  Ref<IRetryStrategy> RetryStrategy;                   // at most five more attempts
  Ref<IEscalationStrategy> BackOffEscalationStrategy;  // 1, 2 and then 4 seconds

  // None when the method can't carry the request.
  virtual Ref<Lumen::WebRequest> Execute(const std::string& url, const std::string& method, bool noCache) = 0;
  Ref<Lumen::WebRequest> Execute(const std::string& url, std::same_as<bool> auto isPost, bool noCache) {
    return Execute(url, std::string(isPost ? HttpVerbs::Post : HttpVerbs::Get), noCache);
  }

  virtual std::shared_ptr<void> CreateCustomTrackingObject();
};

}  // namespace Veltro
