/*
 * Builds the two requests of the bonuses service and passes them to the executor, which reads the
 * answers into the response types. Each call first checks what it needs and, if something is
 * missing, returns a refusal without sending anything.
 */
#include "app/economy/rest/BonusesApi.h"

#include "contracts/player/Player.h"

namespace Veltro {
namespace {

constexpr std::string_view BonusesPath = "/Kelvane/Bonuses/1.0.0";

}  // namespace

Ref<IBonusesApi::Promise<Ref<IBonusesCollectResponse>>> BonusesApi::BonusCollect(
    const Ref<const BonusCollectRequestDataParams>& body, const Text& apiToken,
    const List<std::string>& bonusType) {
  const auto without = [](std::string_view what) {
    return Networking::Without<Ref<IBonusesCollectResponse>>(what, "BonusCollect");
  };
  // The first thing missing is the one reported, so the order of these checks decides the message.
  // The body has to be checked before it is turned into text below.
  if (!Host) return without("host");
  if (!body) return without("required parameter 'body'");
  if (!apiToken) return without("required parameter 'apiToken'");
  return requestExecutor_->Execute<IBonusesCollectResponse, BonusesCollectResponse>(
      Networking::RequestBuilder()
          .WithHost(UrlOf("/bonuses/collect", BonusesPath))
          .WithHttpMethod(Networking::HttpMethod::Post)
          .WithQueryParam("api_token", apiToken)
          .WithQueryParam("bonus_type[]", bonusType)
          .WithBody(body->ToString())
          .Build());
}

// Sent as a POST although it has no body; the token in the query is its only input.
Ref<IBonusesApi::Promise<Ref<IBonusesStatusResponse>>> BonusesApi::BonusStatus(const Text& apiToken) {
  const auto without = [](std::string_view what) {
    return Networking::Without<Ref<IBonusesStatusResponse>>(what, "BonusStatus");
  };
  if (!Host) return without("host");
  if (!apiToken) return without("required parameter 'apiToken'");
  return requestExecutor_->Execute<IBonusesStatusResponse, BonusesStatusResponse>(
      Networking::RequestBuilder()
          .WithHost(UrlOf("/bonuses/status", BonusesPath))
          .WithHttpMethod(Networking::HttpMethod::Post)
          .WithQueryParam("api_token", apiToken)
          .Build());
}

}  // namespace Veltro
