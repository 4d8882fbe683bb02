#pragma once

#include "backend/transport/ApiException.h"
#include "backend/transport/IRestConnectionFactory.h"
#include "backend/transport/JsonResponse.h"
#include "backend/transport/RestParameters.h"

namespace Veltro {

// What all calls to the small services have in common.
class BaseRestRequest {
 public:
  BaseRestRequest(std::string url, Ref<IRestConnectionFactory> connections)
      : connections_(std::move(connections)), url_(std::move(url)) {}

 protected:
  Ref<HttpRequest> Build() const;

  Ref<IRestConnectionFactory> connections_;
  std::string url_;
  std::string method_ = HttpVerbs::Post;
  RestParameters queryParams_;
  RestParameters formParams_;
  Lumen::HeaderList headers_;
  Text body_;
};

// One call. Response reads the answer, TError what the service says of invalid arguments (void: failures stay
// those of the transport), and Content is what the promise gives.
template <class Response, class TError, class... Content>
class RestCall final : public BaseRestRequest,
                       public std::enable_shared_from_this<RestCall<Response, TError, Content...>> {
 public:
  using BaseRestRequest::BaseRestRequest;

  Ref<RestCall> WithHttpMethod(std::string method) {
    method_ = std::move(method);
    return this->shared_from_this();
  }
  Ref<RestCall> WithQueryParam(const std::string& name, const UrlVariables::Value& value) {
    queryParams_.Add(name, value);
    return this->shared_from_this();
  }
  Ref<RestCall> WithFormParam(const std::string& name, const UrlVariables::Value& value) {
    formParams_.Add(name, value);
    return this->shared_from_this();
  }
  Ref<RestCall> WithHeader(const std::string& name, std::string value) {
    std::erase_if(headers_, Lumen::IsNamed(name));
    headers_.emplace_back(name, std::move(value));
    return this->shared_from_this();
  }
  Ref<RestCall> WithBody(std::string json) {
    body_ = std::move(json);
    return this->shared_from_this();
  }

  // Each call sends a new request.
  Ref<Promise<Content...>> Execute() const {
    connections_->template Cache<Response>("");  // the request knows its own address
    const auto outcome = MakeRef<Promise<Content...>>();
    connections_->template Post<Response>(Build())
        ->Then([outcome](const Ref<Response>& response) {
          if constexpr (sizeof...(Content) == 0) {
            outcome->Dispatch();
          } else {
            outcome->Dispatch(response->Data);
          }
        })
        ->Fail([outcome](const Failure& exception) {
          outcome->ReportFail(Rest::ApiExceptionFactory::Create<TError>(exception));
        });
    return outcome;
  }
};

// A blank body has no value, and fails the call.
template <class TConcrete, class TAbstract>
class InnerRestResponse final : public JsonResponseOf<Ref<TAbstract>> {
 public:
  InnerRestResponse() {
    this->Parser = [](const std::optional<JsonValue>& json) -> Ref<TAbstract> {
      return ToObject<TConcrete>(json.value());
    };
  }
};

// What is no array reads like an empty one.
template <class TConcrete, class TAbstract>
class InnerRestListResponse final : public JsonResponseOf<List<Ref<TAbstract>>> {
 public:
  InnerRestListResponse() {
    this->Parser = [](const std::optional<JsonValue>& json) {
      std::vector<Ref<TAbstract>> items;
      if (json.value().IsArray()) {
        for (const JsonValue item : json->EachItem()) items.push_back(ToObject<TConcrete>(item));
      }
      return MakeList(std::move(items));
    };
  }
};

namespace Rest {

template <class... T>
struct CallOf;
template <>
struct CallOf<> {
  using Type = RestCall<TextResponse, void>;
};
template <class TError>
struct CallOf<TError> {
  using Type = RestCall<TextResponse, TError>;
};
template <class TConcrete, class TAbstract>
struct CallOf<TConcrete, TAbstract> {
  using Type = RestCall<InnerRestResponse<TConcrete, TAbstract>, void, Ref<TAbstract>>;
};
template <class TConcrete, class TAbstract, class TError>
struct CallOf<TConcrete, TAbstract, TError> {
  using Type = RestCall<InnerRestResponse<TConcrete, TAbstract>, TError, Ref<TAbstract>>;
};

}  // namespace Rest

// RestRequest<> answers nothing, RestRequest<Club, IClub> a record. One type more is that of the errors.
template <class... T>
using RestRequest = typename Rest::CallOf<T...>::Type;

// Answers a list of records.
template <class TConcrete, class TAbstract, class TError = void>
using RestRequestEnumerable =
    RestCall<InnerRestListResponse<TConcrete, TAbstract>, TError, List<Ref<TAbstract>>>;

}  // namespace Veltro
