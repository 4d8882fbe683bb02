/*
 * Declares how to ask for a player's current events, apart from the class that does it over HTTP,
 * so that callers can depend on the interface alone. The address comes from Host in the base
 * class, which the call reads and may trim, so it belongs to the object and not to the single
 * request.
 */
#pragma once

#include "app/liveops/events/CurrentEvent.h"
#include "backend/transport/IHttpRequestFactory.h"
#include "backend/transport/ServiceAddress.h"

namespace Veltro {

// The client of the live-operations server.
class ICurrentEventApi : public ServiceAddress {
 public:
  virtual ~ICurrentEventApi() = default;
  // The player's events. Without tags: all of them.
  virtual Ref<Promise<Ref<LiveOps::ICurrentEvent>>> GetCurrentEvent(const Text& token,
                                                                    const Text& gameAccountId,
                                                                    const Text& version,
                                                                    const List<std::string>& tags) = 0;
};

class CurrentEventApi final : public ICurrentEventApi {
 public:
  explicit CurrentEventApi(Ref<IHttpRequestFactory> requestFactory)
      : requestFactory_(std::move(requestFactory)) {}

  // The promise fails if one of the three texts is null; tags are not checked.
  Ref<Promise<Ref<LiveOps::ICurrentEvent>>> GetCurrentEvent(const Text& token, const Text& gameAccountId,
                                                            const Text& version,
                                                            const List<std::string>& tags) override;

 private:
  const Ref<IHttpRequestFactory> requestFactory_;
};

}  // namespace Veltro
