/*
 * Declares the requests that can be made to the clubs service, each answered through a promise.
 * Those that only change something give a bare promise, the others a record behind an interface.
 * The token is passed in with each call and not kept by this class, so the caller decides whose
 * request it is.
 */
#pragma once

#include "app/rest/ServiceClients.h"
#include "contracts/clubs/ClubInput.h"

namespace Veltro {

namespace ClubsApiTypes {

// The text for each value is set in the source beside the requests; a new value needs its name
// there too.
enum class RestrictionEnum : std::int32_t { PUBLIC, RESTRICTED };

}  // namespace ClubsApiTypes

// The client of the clubs service. Refused input fails with an ApiException<ValidationError>.
class ClubsApi final : public RestClient {
 public:
  using RestClient::RestClient;

  Ref<Promise<Ref<IClubObject>>> ClubGet(const Text& apiToken);
  Ref<Promise<Ref<IClubObject>>> ClubLeavePost(const Text& apiToken);
  // Without a body or token no request is sent.
  Ref<Promise<>> ClubMembersMemberIdPut(const Ref<const MemberInput>& body, const Text& apiToken,
                                        std::int32_t memberId);
  Ref<Promise<>> ClubMembersMemberIdReportPost(std::int32_t memberId, const Text& apiToken,
                                               std::int32_t reportingReasonId);
  Ref<Promise<>> ClubPut(const Ref<const ClubInput>& body, const Text& apiToken);
  Ref<Promise<>> ClubRemoveMembersPost(const Ref<const RemoveMemberBody>& body, const Text& apiToken);
  Ref<Promise<Ref<ISingleClub>>> ClubsClubIdGet(const Text& apiToken, std::int32_t clubId);
  Ref<Promise<Ref<IJoinResponse>>> ClubsClubIdJoinPost(const Text& apiToken, std::int32_t clubId);
  // The token is required, while the optional filters can be left empty. An absent restriction
  // doesn't stand for PUBLIC; a caller who wants only public clubs has to say so.
  Ref<Promise<Ref<ClubsClient::IClubs>>> ClubsGet(const Text& apiToken,
                                                  std::optional<ClubsClient::Countries> country,
                                                  std::optional<Affiliation> affiliation, const Text& name,
                                                  const List<std::int32_t>& clubIds,
                                                  std::optional<ClubsApiTypes::RestrictionEnum> restriction);
  Ref<Promise<Ref<IJoinResponse>>> ClubsPost(const Ref<const ClubInput>& body, const Text& apiToken);
};

}  // namespace Veltro
