/*
 * Hands out request objects for a URL, each made with the connection factory that the derived
 * class supplies. The public templates can't be virtual, so they meet in Begin, which asks the
 * virtual Connections() for the part that varies.
 */
#pragma once

#include "backend/transport/RestRequest.h"

namespace Veltro {

// Begins calls to the small services of the features.
//
//   requests->Create<Club, IClub>(host + "/api/club")
//       ->WithHttpMethod("GET")->WithQueryParam("api_token", token)->Execute()
//       ->Then(this, &ClubsModel::TakeClub);
class IHttpRequestFactory {
 public:
  virtual ~IHttpRequestFactory() = default;

  template <class... T>
  Ref<RestRequest<T...>> Create(std::string url) {
    return Begin<RestRequest<T...>>(std::move(url));
  }
  template <class TConcrete, class TAbstract, class TError = void>
  Ref<RestRequestEnumerable<TConcrete, TAbstract, TError>> CreateEnumerable(std::string url) {
    return Begin<RestRequestEnumerable<TConcrete, TAbstract, TError>>(std::move(url));
  }

 protected:
  virtual Ref<IRestConnectionFactory> Connections() const = 0;

 private:
  template <class Request>
  Ref<Request> Begin(std::string url) {
    // Asked anew for each request, so a derived class may answer with another factory from one
    // call to the next.
    return MakeRef<Request>(std::move(url), Connections());
  }
};

class RestRequestFactory final : public IHttpRequestFactory {
 public:
  explicit RestRequestFactory(Ref<IRestConnectionFactory> connections)
      : connections_(std::move(connections)) {}

 protected:
  Ref<IRestConnectionFactory> Connections() const override { return connections_; }

 private:
  const Ref<IRestConnectionFactory> connections_;
};

}  // namespace Veltro
