/*
 * Sends a request and repeats it while there is no answer. Attempt calls the virtual Send, passes
 * a response on to the caller's promise, and after a failure either reports it there or schedules
 * itself again with the next number. The Lumen implementation builds a web request and runs a
 * coroutine that sorts the outcome into a response, an HttpException or a NetworkException; that
 * choice decides whether Attempt may retry.
 */
#include "backend/transport/RequestExecutor.h"

#include "core/toolkit/VirtualLumen.h"

namespace Veltro::Networking {
namespace {

using Answer = Ref<RequestExecutor::Promise<Ref<IResponse>>>;

Ref<Lumen::WebRequest> Build(const IRequest& request) {
  const std::string method = HttpMethodExtension::AsString(request.HttpMethod);
  if (request.Body)
    return Lumen::WebRequest::Make(method, request.Url, request.Body, MakeRef<Lumen::MemoryDownload>());
  switch (request.HttpMethod) {
    case HttpMethod::Delete:
      return Lumen::WebRequest::Delete(request.Url);
    case HttpMethod::Head:
      return Lumen::WebRequest::Head(request.Url);
    case HttpMethod::Get:
    case HttpMethod::Fetch:
      return Lumen::WebRequest::Get(request.Url);
    default:
      // Post, Create, Put and Patch without a body: built as an empty POST, then given their own
      // method name.
      const auto post = Lumen::WebRequest::Post(request.Url, {});
      post->SetMethod(method);
      return post;
  }
}

// Takes its arguments by value, as the coroutine goes on after the caller's references are gone.
Lumen::Routine Exchange(IRequest request, Ref<Lumen::WebRequest> web, Answer answer) {
  co_yield web->Send();
  if (web->NetworkError()) {
    answer->ReportFail(MakeFailure<NetworkException>(web->Error()));
  } else if (web->HttpError()) {
    answer->ReportFail(MakeFailure<HttpException>(web->Error(), web->Status()));
  } else {
    answer->Dispatch(MakeRef<IResponse>(
        Response{std::move(request), web->AnswerHeaders(), web->Status(), web->Url(), web->Body()}));
  }
}

}  // namespace

KeptJson RequestExecutor::ToJsonObject(const Text& text) {
  try {
    return KeptJson::Parse(text.value_or(""), KeptJson::AnswerDepth);
  } catch (const JsonException&) {
    throw JsonResponseException(text, CurrentFailure());
  }
}

void RequestExecutor::Attempt(const IRequest& request, const Answer& answer, std::int32_t number) {
  const auto attempt = Send(request);
  attempt->Then([answer](const Ref<IResponse>& response) { answer->Dispatch(response); });
  // Also when the executor is gone by then, somebody waits for the answer.
  attempt->Fail([this, life = Life(), request, answer, number](const Failure& exception) {
    const bool answered = static_cast<bool>(dynamic_pointer_cast<const HttpException>(exception));
    // An HttpException means that the server did answer, so it is final. The first failure asks
    // the strategy about number 1.
    if (life.Ended() || answered || !RetryStrategy->ShouldRetry(number)) return answer->ReportFail(exception);
    const auto again = [this, life, request, answer, number, exception] {
      // The executor may have gone during the delay, so this is asked again before its members are
      // used.
      life.Ended() ? answer->ReportFail(exception) : Attempt(request, answer, number + 1);
    };
    scheduler_->Execute(again, EscalationStrategy->TimeForRetry(number));
  });
}

LumenRequestExecutor::LumenRequestExecutor()
    : RequestExecutor(VirtualLumen::CoroutineScheduler::Instance()),
      lumenAsyncRunner_(VirtualLumen::Lumen::Instance()) {}

Ref<RequestExecutor::Promise<Ref<IResponse>>> LumenRequestExecutor::Send(const IRequest& request) {
  // Counts for each attempt, not for all of them together.
  constexpr int Patience = 20;  // seconds, as for the backend's own calls
  const auto answer = MakeRef<Promise<Ref<IResponse>>>();
  const auto web = Build(request);
  web->SetTimeout(Patience);
  lumenAsyncRunner_->RunCoroutine(Exchange(request, web, answer));
  return answer;
}

}  // namespace Veltro::Networking
