/*
 * Sends a single GET or POST on a new connection and promises its answer as text; both methods
 * differ only in the verb.
 */
#include "backend/transport/WebConnection.h"

#include "core/promises/Follow.h"

namespace Veltro {
namespace {

WebConnection::Answer Send(const char* method, const Ref<HttpRequest>& request, const std::string& url,
                           bool noCache, const Ref<IScheduler>& scheduler) {
  // Thrown straight to the caller before anything starts, and not reported through the promise.
  if (!scheduler) throw ArgumentException("Scheduler must be set");
  const auto response = MakeRef<TextResponse>();
  return Following<Ref<TextResponse>>(
      MakeRef<WebConnection>()->Start(scheduler, {method, url, noCache, request, response}),
      [response](const Ref<HttpResponse>&) { return response; });
}

}  // namespace

WebConnection::Answer WebConnection::Get(const Ref<HttpRequest>& request, const std::string& url,
                                         bool noCache, const Ref<IScheduler>& scheduler) {
  return Send(HttpVerbs::Get, request, url, noCache, scheduler);
}

WebConnection::Answer WebConnection::Post(const Ref<HttpRequest>& request, const std::string& url,
                                          bool noCache, const Ref<IScheduler>& scheduler) {
  return Send(HttpVerbs::Post, request, url, noCache, scheduler);
}

}  // namespace Veltro
