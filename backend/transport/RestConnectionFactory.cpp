/*
 * Looks up the address kept for a type of response and starts a connection of its own for each
 * request. When the request or the address is missing, that is logged and nothing is sent.
 */
#include "backend/transport/RestConnectionFactory.h"

#include "backend/transport/HttpConnection.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {
namespace {

class RestConnection final : public HttpConnection {
 public:
  explicit RestConnection(const std::type_info& response)
      : HttpConnection(Format("RestConnection<{0}>", TypeName(response)), LogLevel::Warn) {}
};

}  // namespace

void RestConnectionFactory::Keep(std::type_index type, UrlInfo endpoint) {
  // Replaces an earlier address of the same type, where emplace would keep the old one.
  endpoints_.insert_or_assign(type, std::move(endpoint));
}

Ref<Promise<Ref<HttpResponse>>> RestConnectionFactory::Send(const ResponseType& type, const char* method,
                                                            const Ref<HttpRequest>& request) {
  const auto endpoint = endpoints_.find(type.Type);
  if (!request || endpoint == endpoints_.end()) {
    const std::string message = "Unrecognised request type " + TypeName(type.Type);
    Log::Warn(this, "{0}", message);
    return PromiseFactory::CreateFailedPromise<Ref<HttpResponse>>(message);
  }
  const auto& [url, noCache] = endpoint->second;
  // Make() gives each call a response object of its own.
  return MakeRef<RestConnection>(type.Type)->Start(scheduler_, {method, url, noCache, request, type.Make()});
}

}  // namespace Veltro
