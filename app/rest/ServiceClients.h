/*
 * Gives the service clients a shared way to ask: a request factory kept for life and a
 * token-checked GET for the simple reads. The concrete clients inherit both from RestClient, along
 * with its constructor, and add the calls of their own service. The notice client stands apart
 * behind an abstract interface and keeps a factory of its own. Both branches get their addresses
 * from ServiceAddress.
 */
#pragma once

#include "backend/transport/IHttpRequestFactory.h"
#include "backend/transport/ServiceAddress.h"
#include "contracts/accounts/PlayerNotice.h"
#include "contracts/player/BalanceLevels.h"
#include "contracts/player/PublicProfile.h"
#include "contracts/player/UserFlags.h"
#include "contracts/thermometer/PrizeCollectResponse.h"
#include "contracts/thermometer/ThermometerConfig.h"

// The clients of the small services about the player.
namespace Veltro {

class RestClient : public ServiceAddress {
 public:
  // The derived clients take this constructor over with a using declaration, so a change to its
  // parameters reaches whoever builds them.
  explicit RestClient(Ref<IHttpRequestFactory> requestFactory) : requestFactory_(std::move(requestFactory)) {}

 protected:
  // What the service has of the player.
  template <class Record, class... TError>
  Ref<Promise<Ref<const Record>>> GetRecord(std::string_view path, std::string_view operation,
                                            const Text& apiToken) const {
    // This tests for an absent token; one that is present but empty passes and is sent. The
    // operation name serves this refusal alone.
    if (!apiToken) return Rest::WithoutParameter<Ref<const Record>>("apiToken", operation);
    // An empty pack makes this Create<Record, const Record>; with ErrorModel in it, that becomes
    // the third type.
    return requestFactory_->Create<Record, const Record, TError...>(UrlOf(path))
        ->WithHttpMethod("GET")
        ->WithQueryParam("api_token", apiToken)
        ->Execute();
  }

  // The methods call through this without a check, so a client must not be built with a null
  // factory.
  const Ref<IHttpRequestFactory> requestFactory_;
};

// Ids travel as a list of long numbers.
List<std::int64_t> Widened(const List<std::int32_t>& ids);

class BalanceLevelApi final : public RestClient {
 public:
  using RestClient::RestClient;
  Ref<Promise<Ref<IBalanceLevelList>>> BalanceLevelsListGet(const Text& apiToken);
};

class PlayerProfileApi final : public RestClient {
 public:
  using RestClient::RestClient;
  Ref<Promise<Ref<PlayerProfileClient::IPlayerProfile>>> PlayerProfileGet(const Text& apiToken);
  Ref<Promise<Ref<PlayerProfileClient::IPlayerProfile>>> PlayerProfilePut(
      const Ref<const PlayerProfileUpdate>& body, const Text& apiToken);
  Ref<Promise<Ref<PlayerProfileClient::IInlineResponse200>>> PlayersProfilesGet(
      const Text& apiToken, const List<std::int32_t>& userIds);
};

class UserflagsApi final : public RestClient {
 public:
  using RestClient::RestClient;
  Ref<Promise<Ref<UserFlagsApi::IInlineResponse200>>> UserFlagsGet(const Text& apiToken);
  Ref<Promise<>> UserFlagsUpdatePost(const Ref<const Body>& body, const Text& apiToken);
};

class ThermometerApi final : public RestClient {
 public:
  using RestClient::RestClient;
  Ref<Promise<Ref<IThermometerData>>> ThermometerGet(const Text& apiToken);
  Ref<Promise<Ref<IPrizeCollectResponse>>> ThermometerCollectGet(const Text& apiToken, const Text& prizeId);
};

// Derives from ServiceAddress itself, so a holder of the interface has the address part without
// knowing NoticeApi.
class INoticeApi : public ServiceAddress {
 public:
  virtual ~INoticeApi() = default;
  virtual Ref<Promise<Ref<INoticeList>>> PendingNotices(const Text& apiToken, const Text& language) = 0;
  virtual Ref<Promise<Ref<IUpdatePNResponse>>> UpdatePlayerNotice(const Text& apiToken, std::int32_t noticeId,
                                                                  const Text& playerAnswer) = 0;
};

class NoticeApi final : public INoticeApi {
 public:
  explicit NoticeApi(Ref<IHttpRequestFactory> requestFactory) : requestFactory_(std::move(requestFactory)) {}

  Ref<Promise<Ref<INoticeList>>> PendingNotices(const Text& apiToken, const Text& language) override;
  Ref<Promise<Ref<IUpdatePNResponse>>> UpdatePlayerNotice(const Text& apiToken, std::int32_t noticeId,
                                                          const Text& playerAnswer) override;

 private:
  // NoticeApi isn't a RestClient, so it needs this field and has no GetRecord.
  const Ref<IHttpRequestFactory> requestFactory_;
};

}  // namespace Veltro
