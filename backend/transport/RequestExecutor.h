/*
 * Describes an executor that turns a request into a promise of a typed result. Execute joins two
 * promises: one for the raw response, which the attempts settle, and one for the parsed value,
 * which the caller gets. A derived class has to supply Send, a single attempt, while retries and
 * parsing stay in the base.
 */
#pragma once

#include <functional>

#include "backend/transport/RequestBuilder.h"
#include "contracts/registry/Reading.h"
#include "core/promises/Follow.h"
#include "core/promises/ToolkitPromise.h"
#include "core/toolkit/ILumenAsyncRunner.h"
#include "core/utilities/Retries.h"

namespace Veltro::Networking {

struct Response {
  IRequest Request;
  Lumen::HeaderList Headers;
  std::int64_t HttpStatus = 0;
  std::string Url;
  Text RawData;  // absent when no body was kept
};
using IResponse = const Response;

// Sends the toolkit's requests, again and again while nobody answers. An answer that says no is an answer.
class RequestExecutor : public Tracked {
 public:
  template <class... T>
  using Promise = Oxbel::Types::Promises::Promise<T...>;

  explicit RequestExecutor(Ref<Oxbel::Types::Async::IScheduler> scheduler)
      : scheduler_(std::move(scheduler)) {}

  // Both strategies are read at each failure, so a replacement counts from the next one on.
  Ref<IRetryStrategy> RetryStrategy = MakeRef<MaxRetriesStrategy>(5);
  Ref<IEscalationStrategy> EscalationStrategy = MakeRef<ExponentialEscalationStrategy>(1.0, 3);

  // The answer as a record that reads itself.
  template <class TAbstract, class TConcrete>
  Ref<Promise<Ref<TAbstract>>> Execute(const IRequest& request) {
    // The parsed document is a temporary that lasts until ToObject has returned.
    return Execute<TAbstract>(
        request, [](const Text& text) -> Ref<TAbstract> { return ToObject<TConcrete>(*ToJsonObject(text)); });
  }
  // The answer as the parser makes it.
  template <class TAbstract>
  Ref<Promise<Ref<TAbstract>>> Execute(const IRequest& request,
                                       std::function<Ref<TAbstract>(const Text&)> customParser) {
    const auto answer = MakeRef<Promise<Ref<IResponse>>>();
    const auto result = MakeRef<Promise<Ref<TAbstract>>>();
    // Parsing comes after the attempts, so a parser that throws doesn't cause another request.
    Follow(Ref<Veltro::Promise<Ref<IResponse>>>(answer), Ref<Veltro::Promise<Ref<TAbstract>>>(result),
           [customParser](const Ref<IResponse>& response) { return customParser(response->RawData); });
    Attempt(request, answer, 1);
    return result;
  }

  // Must fail with HttpException when the server answered with a refusal, as Attempt retries after
  // other failures for as long as the strategy agrees.
  virtual Ref<Promise<Ref<IResponse>>> Send(const IRequest& request) = 0;

 private:
  static KeptJson ToJsonObject(const Text& text);
  void Attempt(const IRequest& request, const Ref<Promise<Ref<IResponse>>>& answer, std::int32_t number);

  const Ref<Oxbel::Types::Async::IScheduler> scheduler_;
};

class LumenRequestExecutor final : public RequestExecutor {
 public:
  LumenRequestExecutor();

  Ref<Promise<Ref<IResponse>>> Send(const IRequest& request) override;

 private:
  const Ref<ILumenAsyncRunner> lumenAsyncRunner_;
};

}  // namespace Veltro::Networking
