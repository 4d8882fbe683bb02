#pragma once

#include "backend/api/EbrixHttpResponse.h"
#include "backend/transport/IRestConnectionFactory.h"

// How the calls to the backend are made: a request goes to the address of its answer's type.
namespace Veltro {

class ContactUsHttpRequest;
class GeotrackingHttpRequest;
class LogErrorHttpRequest;
class LogEventsHttpRequest;
class ObjectivesOptInHttpRequest;
class PlayerProfileDataHttpRequest;
class SetSeasonInfoPopUpSeenHttpRequest;

// Gives the record of the answer.
template <class T, template <class> class Response = EbrixHttpResponseOf>
Ref<Promise<Ref<const T>>> Ask(const Ref<IRestConnectionFactory>& connections,
                               const Ref<HttpRequest>& request) {
  return Following<Ref<const T>>(
      connections->PostUntyped<Response<T>>(request),
      [](const Ref<HttpResponse>& response) { return static_cast<const Response<T>&>(*response).Data; });
}

// Tells only that the backend has taken the request.
template <class Response>
Ref<Promise<>> Tell(const Ref<IRestConnectionFactory>& connections, const Ref<HttpRequest>& request) {
  return OutcomeOf(connections->PostUntyped<Response>(request));
}

}  // namespace Veltro
