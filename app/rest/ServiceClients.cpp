/*
 * Turns calls about the player into HTTP requests and returns promises of typed answers. A method
 * first checks the parameters it can't do without; if one is absent it returns the promise from
 * Rest::WithoutParameter and leaves the request factory alone. Otherwise it takes the address from
 * UrlOf, puts the token in the query and ends the chain with Execute. Reads that need just a token
 * go through RestClient::GetRecord, while the others spell the chain out here.
 */
#include "app/rest/ServiceClients.h"

#include "contracts/registry/Errors.h"

namespace Veltro {
namespace {

// Both notice calls give this to UrlOf as a second argument; the other clients call UrlOf with the
// path alone.
constexpr std::string_view NoticesPath = "/Kelvane/PlayerNotice/1.0.0";

}  // namespace

// A null list gives null instead of being read. {7, 9} gives the same two values in 64 bits.
List<std::int64_t> Widened(const List<std::int32_t>& ids) {
  return ids ? MakeList(std::vector<std::int64_t>(ids->begin(), ids->end())) : nullptr;
}

// ErrorModel passes through GetRecord's parameter pack and becomes the third type of Create; the
// other GetRecord calls here leave the pack empty.
Ref<Promise<Ref<IBalanceLevelList>>> BalanceLevelApi::BalanceLevelsListGet(const Text& apiToken) {
  return GetRecord<BalanceLevelList, Rest::ErrorModel>("/balance_levels/list", "BalanceLevelsListGet",
                                                       apiToken);
}

Ref<Promise<Ref<PlayerProfileClient::IPlayerProfile>>> PlayerProfileApi::PlayerProfileGet(
    const Text& apiToken) {
  return GetRecord<PlayerProfileClient::PlayerProfile>("/player_profile", "PlayerProfileGet", apiToken);
}

Ref<Promise<Ref<PlayerProfileClient::IPlayerProfile>>> PlayerProfileApi::PlayerProfilePut(
    const Ref<const PlayerProfileUpdate>& body, const Text& apiToken) {
  using namespace PlayerProfileClient;
  // With both absent the promise names "body". This check must stay ahead of body->ToString(),
  // which reads through the reference.
  if (!body) return Rest::WithoutParameter<Ref<IPlayerProfile>>("body", "PlayerProfilePut");
  if (!apiToken) return Rest::WithoutParameter<Ref<IPlayerProfile>>("apiToken", "PlayerProfilePut");
  return requestFactory_->Create<PlayerProfile, IPlayerProfile>(UrlOf("/player_profile"))
      ->WithHttpMethod("PUT")
      ->WithQueryParam("api_token", apiToken)
      ->WithBody(body->ToString())
      ->Execute();
}

Ref<Promise<Ref<PlayerProfileClient::IInlineResponse200>>> PlayerProfileApi::PlayersProfilesGet(
    const Text& apiToken, const List<std::int32_t>& userIds) {
  using namespace PlayerProfileClient;
  if (!apiToken) return Rest::WithoutParameter<Ref<IInlineResponse200>>("apiToken", "PlayersProfilesGet");
  // userIds isn't required: a null list reaches WithQueryParam as null and the request is still
  // made.
  return requestFactory_->Create<InlineResponse200, IInlineResponse200>(UrlOf("/players_profiles"))
      ->WithHttpMethod("GET")
      ->WithQueryParam("api_token", apiToken)
      ->WithQueryParam("user_ids", Widened(userIds))
      ->Execute();
}

Ref<Promise<Ref<UserFlagsApi::IInlineResponse200>>> UserflagsApi::UserFlagsGet(const Text& apiToken) {
  return GetRecord<UserFlagsApi::InlineResponse200>("/user_flags", "UserFlagsGet", apiToken);
}

Ref<Promise<>> UserflagsApi::UserFlagsUpdatePost(const Ref<const Body>& body, const Text& apiToken) {
  if (!body) return Rest::WithoutParameter("body", "UserFlagsUpdatePost");
  if (!apiToken) return Rest::WithoutParameter("apiToken", "UserFlagsUpdatePost");
  // Without type arguments Create leads to a promise with no value, so a caller learns of success
  // or failure and nothing more.
  return requestFactory_->Create(UrlOf("/user_flags/update"))
      ->WithHttpMethod("POST")
      ->WithQueryParam("api_token", apiToken)
      ->WithBody(body->ToString())
      ->Execute();
}

Ref<Promise<Ref<IThermometerData>>> ThermometerApi::ThermometerGet(const Text& apiToken) {
  return GetRecord<ThermometerData>("/thermometer", "ThermometerGet", apiToken);
}

Ref<Promise<Ref<IPrizeCollectResponse>>> ThermometerApi::ThermometerCollectGet(const Text& apiToken,
                                                                               const Text& prizeId) {
  // Fixes the result type and the operation name, so the two checks differ in the parameter alone.
  // With both absent, "apiToken" is named.
  const auto without = [](std::string_view parameter) {
    return Rest::WithoutParameter<Ref<IPrizeCollectResponse>>(parameter, "ThermometerCollectGet");
  };
  if (!apiToken) return without("apiToken");
  if (!prizeId) return without("prizeId");
  return requestFactory_->Create<PrizeCollectResponse, IPrizeCollectResponse>(UrlOf("/thermometer/collect"))
      ->WithHttpMethod("GET")
      ->WithQueryParam("api_token", apiToken)
      ->WithQueryParam("prize_id", prizeId)
      ->Execute();
}

Ref<Promise<Ref<INoticeList>>> NoticeApi::PendingNotices(const Text& apiToken, const Text& language) {
  if (!apiToken) return Rest::WithoutParameter<Ref<INoticeList>>("apiToken", "PendingNotices");
  // A null language isn't refused; it goes to WithQueryParam as it is.
  return requestFactory_
      ->Create<NoticeList, INoticeList, Rest::ErrorModel>(UrlOf("/notices/list", NoticesPath))
      ->WithHttpMethod("GET")
      ->WithQueryParam("api_token", apiToken)
      ->WithQueryParam("language", language)
      ->Execute();
}

Ref<Promise<Ref<IUpdatePNResponse>>> NoticeApi::UpdatePlayerNotice(const Text& apiToken,
                                                                   std::int32_t noticeId,
                                                                   const Text& playerAnswer) {
  const auto without = [](std::string_view parameter) {
    return Rest::WithoutParameter<Ref<IUpdatePNResponse>>(parameter, "UpdatePlayerNotice");
  };
  // noticeId is a plain number and can't be absent, so 0 is sent like any other. The answer
  // travels in the query, and the POST is given no body.
  if (!apiToken) return without("apiToken");
  if (!playerAnswer) return without("playerAnswer");
  return requestFactory_
      ->Create<UpdatePNResponse, IUpdatePNResponse, Rest::ErrorModel>(UrlOf("/notices/answer", NoticesPath))
      ->WithHttpMethod("POST")
      ->WithQueryParam("api_token", apiToken)
      ->WithQueryParam("notice_id", noticeId)
      ->WithQueryParam("player_answer", playerAnswer)
      ->Execute();
}

}  // namespace Veltro
