/*
 * Turns each call on the clubs service into a request with a path, a method, the token and, where
 * needed, a body. Required arguments are checked first, and a missing one ends the call with
 * Rest::WithoutParameter before a request is built. The type arguments of Create name the record
 * to read, the interface handed out and, for some calls, the error content to expect. Nothing is
 * kept here between calls; what an answer means for the player's club is left to the caller.
 */
#include "app/clubs/model/ClubsApi.h"

#include "contracts/clubs/ValidationErrorContent.h"

namespace Veltro {
namespace {

// These texts go out in the query as they stand, in lower case, unlike the country and
// affiliation.
constexpr Converter RestrictionEnumConverter(
    NamesOf<ClubsApiTypes::RestrictionEnum>({{ClubsApiTypes::RestrictionEnum::PUBLIC, "public"},
                                             {ClubsApiTypes::RestrictionEnum::RESTRICTED, "restricted"}}));

// The service takes countries and animals by their members' names here.
template <class Enumeration, class Converter>
Text MemberName(std::optional<Enumeration> value, const Converter& converter) {
  // An absent filter stays absent and isn't turned into an empty name.
  if (!value) return std::nullopt;
  // A converter's "tiger" would go out as "TIGER".
  return ToUpper(std::string(converter.ToString(*value)));
}

}  // namespace

Ref<Promise<Ref<IClubObject>>> ClubsApi::ClubGet(const Text& apiToken) {
  // The token is passed on rather than checked here; the second text names the call, as it does
  // for WithoutParameter.
  return GetRecord<ClubObject, ValidationError>("/club", "ClubGet", apiToken);
}

Ref<Promise<Ref<IClubObject>>> ClubsApi::ClubLeavePost(const Text& apiToken) {
  if (!apiToken) return Rest::WithoutParameter<Ref<IClubObject>>("apiToken", "ClubLeavePost");
  // ClubObject is read and handed out as IClubObject. ClubsModel tells a refused leave by the
  // ValidationError failure, so dropping that type here would stop it from checking whether she
  // was out already.
  return requestFactory_->Create<ClubObject, IClubObject, ValidationError>(UrlOf("/club/leave"))
      ->WithHttpMethod("POST")
      ->WithQueryParam("api_token", apiToken)
      ->Execute();
}

Ref<Promise<>> ClubsApi::ClubMembersMemberIdPut(const Ref<const MemberInput>& body, const Text& apiToken,
                                                std::int32_t memberId) {
  // The body is checked before the token, so when both are missing it is the body that is named.
  // The check also has to precede body->ToString() below.
  if (!body) return Rest::WithoutParameter("body", "ClubMembersMemberIdPut");
  if (!apiToken) return Rest::WithoutParameter("apiToken", "ClubMembersMemberIdPut");
  // The member goes into the path and the change into the body: member 42 gives
  // "/club/members/42".
  return requestFactory_->Create(UrlOf(Format("/club/members/{0}", memberId)))
      ->WithHttpMethod("PUT")
      ->WithQueryParam("api_token", apiToken)
      ->WithBody(body->ToString())
      ->Execute();
}

Ref<Promise<>> ClubsApi::ClubMembersMemberIdReportPost(std::int32_t memberId, const Text& apiToken,
                                                       std::int32_t reportingReasonId) {
  if (!apiToken) return Rest::WithoutParameter("apiToken", "ClubMembersMemberIdReportPost");
  // The reason travels in the query, as this call has no body: member 42 gives
  // "/club/members/42/report".
  return requestFactory_->Create(UrlOf(Format("/club/members/{0}/report", memberId)))
      ->WithHttpMethod("POST")
      ->WithQueryParam("api_token", apiToken)
      ->WithQueryParam("reporting_reason_id", reportingReasonId)
      ->Execute();
}

Ref<Promise<>> ClubsApi::ClubPut(const Ref<const ClubInput>& body, const Text& apiToken) {
  if (!body) return Rest::WithoutParameter("body", "ClubPut");
  if (!apiToken) return Rest::WithoutParameter("apiToken", "ClubPut");
  // Only an error type is given, since success carries no record to read.
  return requestFactory_->Create<ValidationError>(UrlOf("/club"))
      ->WithHttpMethod("PUT")
      ->WithQueryParam("api_token", apiToken)
      ->WithBody(body->ToString())
      ->Execute();
}

Ref<Promise<>> ClubsApi::ClubRemoveMembersPost(const Ref<const RemoveMemberBody>& body,
                                               const Text& apiToken) {
  if (!body) return Rest::WithoutParameter("body", "ClubRemoveMembersPost");
  if (!apiToken) return Rest::WithoutParameter("apiToken", "ClubRemoveMembersPost");
  // The members to remove are listed in the body, so one request can take out several.
  return requestFactory_->Create<ValidationError>(UrlOf("/club/remove_members"))
      ->WithHttpMethod("POST")
      ->WithQueryParam("api_token", apiToken)
      ->WithBody(body->ToString())
      ->Execute();
}

Ref<Promise<Ref<ISingleClub>>> ClubsApi::ClubsClubIdGet(const Text& apiToken, std::int32_t clubId) {
  return GetRecord<SingleClub>(Format("/clubs/{0}", clubId), "ClubsClubIdGet", apiToken);
}

Ref<Promise<Ref<IJoinResponse>>> ClubsApi::ClubsClubIdJoinPost(const Text& apiToken, std::int32_t clubId) {
  if (!apiToken) return Rest::WithoutParameter<Ref<IJoinResponse>>("apiToken", "ClubsClubIdJoinPost");
  // Gives the same IJoinResponse as ClubsPost, so the caller can treat joining and founding a club
  // alike.
  return requestFactory_->Create<JoinResponse, IJoinResponse>(UrlOf(Format("/clubs/{0}/join", clubId)))
      ->WithHttpMethod("POST")
      ->WithQueryParam("api_token", apiToken)
      ->Execute();
}

Ref<Promise<Ref<ClubsClient::IClubs>>> ClubsApi::ClubsGet(
    const Text& apiToken, std::optional<ClubsClient::Countries> country,
    std::optional<Affiliation> affiliation, const Text& name, const List<std::int32_t>& clubIds,
    std::optional<ClubsApiTypes::RestrictionEnum> restriction) {
  // Only the token is required; the other arguments narrow the search and may be absent.
  if (!apiToken) return Rest::WithoutParameter<Ref<ClubsClient::IClubs>>("apiToken", "ClubsGet");
  return requestFactory_->Create<ClubsClient::Clubs, ClubsClient::IClubs>(UrlOf("/clubs"))
      ->WithHttpMethod("GET")
      ->WithQueryParam("api_token", apiToken)
      ->WithQueryParam("country", MemberName(country, ClubsClient::CountriesConverter()))
      ->WithQueryParam("affiliation", MemberName(affiliation, AffiliationConverter))
      ->WithQueryParam("name", name)
      ->WithQueryParam("club_ids", Widened(clubIds))
      ->WithQueryParam("restriction",
                       restriction ? Text(RestrictionEnumConverter.ToString(*restriction)) : std::nullopt)
      ->Execute();
}

Ref<Promise<Ref<IJoinResponse>>> ClubsApi::ClubsPost(const Ref<const ClubInput>& body, const Text& apiToken) {
  if (!body) return Rest::WithoutParameter<Ref<IJoinResponse>>("body", "ClubsPost");
  if (!apiToken) return Rest::WithoutParameter<Ref<IJoinResponse>>("apiToken", "ClubsPost");
  // Shares its path with ClubsGet; the POST method makes it a creation and not a search.
  return requestFactory_->Create<JoinResponse, IJoinResponse, ValidationError>(UrlOf("/clubs"))
      ->WithHttpMethod("POST")
      ->WithQueryParam("api_token", apiToken)
      ->WithBody(body->ToString())
      ->Execute();
}

}  // namespace Veltro
