/*
 * Runs an HTTP exchange as a routine on the scheduler. Start ties a promise of the response to one
 * of the body and submits the routine. Run then backs off, sends and judges in a loop until an
 * answer is good, a failure isn't worth repeating or the attempts are used up, and settles the
 * body's promise at its end. All attempts fill the same response object, so the network events and
 * exceptions show the state of the latest one.
 */
#include "backend/transport/HttpConnection.h"

#include "backend/transport/ConnectionSpeedMonitor.h"
#include "backend/transport/JsonResponse.h"
#include "backend/transport/PingConnectivity.h"
#include "base/Clock.h"
#include "base/ProcessState.h"
#include "core/promises/Follow.h"

namespace Veltro {
namespace {

// Both events are static, so their listeners would otherwise stay beyond the tests or sessions
// that added them.
const ProcessState freshHttpConnection([] {
  HttpConnection::NetworkSuccess.RemoveAll();
  HttpConnection::NetworkFailure.RemoveAll();
});

// Whoever can't be pinged may still answer: so often that is tried out.
constexpr TimeSpan TrialInterval = TimeSpan::FromMinutes(1);

// An exchange has failed until it says otherwise, also when its routine is dropped.
struct SpeedCheck {
  ~SpeedCheck() { ConnectionSpeedMonitor::Instance().StopSpeedCheck(Call, Succeeded); }

  const Ref<IDeferredCall> Call = ConnectionSpeedMonitor::Instance().StartSpeedCheck();
  bool Succeeded = false;
};

// A fresh web request for the next attempt.
Ref<Lumen::WebRequest> Build(const HttpExchange& exchange) {
  const auto attempt = exchange.Request->Execute(exchange.Url, exchange.Method, exchange.NoCache);
  // Thrown for a method that this kind of request doesn't support, such as a JSON request by GET.
  if (!attempt) throw InvalidOperationException("The request can't be sent by " + exchange.Method);
  attempt->SetTimeout(exchange.Request->TimeoutSeconds);
  // The request may send to another address or by another method than was asked, so the response
  // notes the real ones.
  exchange.Response->Url = attempt->Url();
  exchange.Response->HttpMethod = attempt->Method();
  return attempt;
}

void Read(const Ref<HttpResponse>& response, const Text& body) {
  try {
    response->Read(body);
  } catch (const Http::HttpException&) {
    throw;
  } catch (const JsonResponse::Exception&) {
    throw;
  } catch (...) {
    // Other errors are wrapped, so whoever handles them gets the response too. The two kinds above
    // pass unchanged.
    throw Http::HttpException(response, CurrentFailure());
  }
  if (!response->IsValid) throw Http::HttpException(response, "bad or unsupported data", true);
}

}  // namespace

HttpConnection::AttemptEvent HttpConnection::NetworkSuccess;
HttpConnection::AttemptEvent HttpConnection::NetworkFailure;

Ref<Promise<Ref<HttpResponse>>> HttpConnection::Start(const Ref<IScheduler>& scheduler,
                                                      const HttpExchange& exchange) {
  const auto body = MakeRef<Promise<Text>>();
  const auto outcome = Following<Ref<HttpResponse>>(body, [response = exchange.Response](const Text& text) {
    Read(response, text);
    return response;
  });
  // Added before the routine is submitted, so a failure in its first step is logged as well.
  outcome->Fail([self = Ref<HttpConnection>(shared_from_this())](const Failure& why) {
    Log::LogWithLevel(self->failures_, self->name_, "{0}", why);
  });
  scheduler->SubmitCoroutine(MakeRequest(exchange, body));
  return outcome;
}

Lumen::Routine HttpConnection::MakeRequest(HttpExchange exchange, Ref<Promise<Text>> outcome) {
  // Run is static and takes the connection as a reference of its own, which the coroutine's frame
  // keeps. With a bare this, the connection could be gone when the routine resumes.
  return Run(shared_from_this(), std::move(exchange), std::move(outcome));
}

Lumen::Routine HttpConnection::Run(Ref<HttpConnection> self, HttpExchange exchange,
                                   Ref<Promise<Text>> outcome) {
  // Declared outside the try block, so it is still there when its success is set below.
  SpeedCheck speed;
  Failure failure;
  try {
    if (!exchange.Request) throw ArgumentException("There is no request");
    HttpRequest& request = *exchange.Request;
    HttpResponse& response = *exchange.Response;
    response.HttpRequest = exchange.Request;
    response.CustomTrackingObject = request.CreateCustomTrackingObject();

    // Counts the requests that were sent. With the default strategies the waits before the six
    // attempts are 0, 1, 2, 4, 4 and 4 seconds.
    for (std::int32_t attempts = 0;;) {
      const TimeSpan delay = request.BackOffEscalationStrategy->TimeForRetry(attempts);
      if (delay > TimeSpan()) co_yield Lumen::Seconds{delay.TotalSeconds()};

      // What can't be built throws out of the loop and is never retried.
      auto attempt = Build(exchange);
      ++attempts;
      co_yield attempt->Send();

      response.HttpStatus = attempt->Status();
      // Kept apart, since the attempt is released below while its error is still needed.
      std::string error = attempt->Error();
      if (attempt->NetworkError()) {
        // Frees the web request before a wait that may be long.
        attempt = nullptr;
        NetworkFailure.Raise(response.CustomTrackingObject, exchange.Request, exchange.Response);
        if (!self->ShouldWaitForNetwork()) throw Http::HttpException(exchange.Response, error, true);
        PingConnectivity& network = PingConnectivity::Instance();
        network.NetworkIsDown();
        // The wait ends when the network is back or after a minute, whichever comes first.
        const TimeSpan nextTrial = Clock::Current().Steady() + TrialInterval;
        while (!network.IsNetworkReachable() && Clock::Current().Steady() < nextTrial)
          co_yield Lumen::NextFrame{};
        if (!network.IsNetworkReachable()) {
          // Takes the trial back: with attempts at 1 it returns to 0, so neither the limit nor the
          // back-off moves on while the network is away.
          --attempts;
          continue;
        }
        // Here the failed attempt stays counted. With a limit of six, five more can follow.
        Log::Info(self->name_, "Network re-established. Initiating remaining retries");
      } else {
        response.RawData = attempt->Body();
        response.Headers = attempt->AnswerHeaders();
        NetworkSuccess.Raise(response.CustomTrackingObject, exchange.Request, exchange.Response);
        failure = self->Judge(*attempt, response);
        const auto refusal = dynamic_pointer_cast<const Http::HttpException>(failure);
        // Ends the loop with a good answer, where the failure is null, or with one that another
        // attempt won't help.
        if (!refusal || !refusal->Retriable) break;
        error = refusal->what();
      }
      if (!request.RetryStrategy->ShouldRetry(attempts)) {
        // Back to the address and method that were asked for, as Build had put in those of the
        // attempt.
        response.Url = exchange.Url;
        response.HttpMethod = exchange.Method;
        throw Http::HttpException(exchange.Response, error, true);
      }
    }
  } catch (...) {
    // Every failure of the routine is caught here, so the outcome is settled in one place.
    failure = CurrentFailure();
  }
  speed.Succeeded = !failure;
  if (failure) {
    outcome->ReportFail(failure);
  } else {
    outcome->Dispatch(exchange.Response->RawData);
  }
}

// None when the answer is good.
Failure HttpConnection::Judge(const Lumen::WebRequest& answered, HttpResponse& response) const {
  // Returns the failure rather than throwing it, so Run can look at Retriable while it is still in
  // its loop. An error that isn't an HttpException ends the exchange without another attempt.
  try {
    response.Validate();
    return nullptr;
  } catch (const Http::HttpException& exception) {
    Log::Debug(name_, "System HttpException: HTTP{0} {1} {2} - Retriable: {3}", answered.Status(),
               answered.Error(), exception.what(), exception.Retriable);
    return CurrentFailure();
  } catch (const std::exception& exception) {
    Log::Debug(name_, "System exception: {0} HTTP{1} {2}", answered.Status(), answered.Error(),
               exception.what());
    return CurrentFailure();
  }
}

}  // namespace Veltro
