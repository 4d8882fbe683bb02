#pragma once

#include <typeindex>

#include "backend/transport/HttpRequest.h"
#include "backend/transport/HttpResponse.h"
#include "base/TypeName.h"
#include "core/promises/Follow.h"

namespace Veltro {

// Where the answers of one type come from.
struct UrlInfo {
  std::string Url;
  bool NoCache = false;
};

// Knows the address of each kind of answer, and sends requests there. Without an address the promise has
// already failed.
//
//   connections->Cache<EbrixHttpResponseOf<ILeaderboard>>(baseUrl + "/api/leaderboard");
//   connections->Post<EbrixHttpResponseOf<ILeaderboard>>(request)->Then(...);
class IRestConnectionFactory {
 public:
  virtual ~IRestConnectionFactory() = default;

  template <class T>
  void Cache(std::string url, bool noCache = false) {
    Keep(typeid(T), {std::move(url), noCache});
  }

  template <class T>
  Ref<Promise<Ref<T>>> Post(const Ref<HttpRequest>& request) {
    return Send<T>(HttpVerbs::Post, request);
  }
  template <class T>
  Ref<Promise<Ref<T>>> Get(const Ref<HttpRequest>& request) {
    return Send<T>(HttpVerbs::Get, request);
  }
  template <class T>
  Ref<Promise<Ref<T>>> Put(const Ref<HttpRequest>& request) {
    return Send<T>(HttpVerbs::Put, request);
  }
  template <class T>
  Ref<Promise<Ref<T>>> Delete(const Ref<HttpRequest>& request) {
    return Send<T>(HttpVerbs::Delete, request);
  }
  // The same answer as its base class: for the many calls that only take a part of it, each of which would
  // else cost the compiler a promise of its own.
  template <class T>
  Ref<Promise<Ref<HttpResponse>>> PostUntyped(const Ref<HttpRequest>& request) {
    return Send(TypeOf<T>(), HttpVerbs::Post, request);
  }
  template <class T>
  Ref<Promise<Ref<T>>> Create(const Ref<HttpRequest>& request) {
    return Post<T>(request);
  }

 protected:
  // What the exchange knows of a kind of answer, so that it is compiled only once.
  struct ResponseType {
    const std::type_info& Type;
    Ref<HttpResponse> (*Make)();
  };

  virtual void Keep(std::type_index type, UrlInfo endpoint) = 0;
  virtual Ref<Promise<Ref<HttpResponse>>> Send(const ResponseType& type, const char* method,
                                               const Ref<HttpRequest>& request) = 0;

 private:
  template <class T>
  static ResponseType TypeOf() {
    return {typeid(T), []() -> Ref<HttpResponse> { return MakeRef<T>(); }};
  }
  template <class T>
  Ref<Promise<Ref<T>>> Send(const char* method, const Ref<HttpRequest>& request) {
    return Following<Ref<T>>(Send(TypeOf<T>(), method, request), [](const Ref<HttpResponse>& response) {
      return static_pointer_cast<T>(response);
    });
  }
};

}  // namespace Veltro
