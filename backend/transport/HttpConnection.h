#pragma once

#include "backend/transport/HttpRequest.h"
#include "backend/transport/HttpResponse.h"
#include "core/log/Log.h"
#include "core/promises/Promise.h"
#include "core/threads/IScheduler.h"

namespace Veltro {

// What a connection has to do.
struct HttpExchange {
  std::string Method;
  std::string Url;
  bool NoCache = false;
  Ref<HttpRequest> Request;
  Ref<HttpResponse> Response;  // to be filled
};

// Carries one exchange from its first attempt to its end: it backs off, sends, judges the answer, and tries
// again as long as the request allows. While there is no network it waits, and tries it out now
// and then, which costs no attempt.
class HttpConnection : public std::enable_shared_from_this<HttpConnection> {
 public:
  // For a monitoring, with the object that it has attached to the exchange.
  using AttemptEvent = Event<std::shared_ptr<void>, Ref<HttpRequest>, Ref<HttpResponse>>;
  static AttemptEvent NetworkSuccess;  // there was an answer, whatever it says
  static AttemptEvent NetworkFailure;  // there was none

  virtual ~HttpConnection() = default;

  // Settles the outcome with the body. A scheduler runs it.
  Lumen::Routine MakeRequest(HttpExchange exchange, Ref<Promise<Text>> outcome);

  // The same up to the response that has read its body.
  Ref<Promise<Ref<HttpResponse>>> Start(const Ref<IScheduler>& scheduler, const HttpExchange& exchange);

 protected:
  // The name stands in the log, and failures are written there at that level.
  HttpConnection(std::string name, LogLevel failures) : name_(std::move(name)), failures_(failures) {}

  virtual bool ShouldWaitForNetwork() const { return true; }

 private:
  static Lumen::Routine Run(Ref<HttpConnection> self, HttpExchange exchange, Ref<Promise<Text>> outcome);
  Failure Judge(const Lumen::WebRequest& answered, HttpResponse& response) const;

  const std::string name_;
  const LogLevel failures_;
};

}  // namespace Veltro
