#pragma once

#include "app/clubs/ClubsUserProfile.h"
#include "contracts/campaigns/CrmTarget.h"
#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class ClubLogoLibrary;
class CountryFlagLibrary;
struct MemberInput;
namespace TournamentsClient {
struct LeaderboardItem;
using ILeaderboardItem = const LeaderboardItem;
}  // namespace TournamentsClient

// The player's club, its members, and all that is asked of the clubs service.
class IClubsModel : public virtual IModel {
 public:
  using Profiles = List<Ref<IClubsUserProfile>>;

  Event<> UserRemovedFromClubNotified;  // the club is still there; it goes when all have heard of it
  Event<> ClubChanged;                  // or has been read, which may be after the start
  // What a campaign wants the club's home to open next.
  Veltro::CrmUiElementType CrmUiElementType = Veltro::CrmUiElementType::None;
  std::optional<std::int64_t> MemberToBeRemoved;  // whom an admin has chosen

  virtual Ref<Promise<>> InitClubs() = 0;
  virtual Ref<Promise<>> UpdateClubInfo() = 0;       // nothing to do for who has no club
  virtual Ref<Promise<>> UpdateLocalInfoClub() = 0;  // reads only the club again

  virtual Ref<ClubsClient::IClub> Club() const = 0;  // none, or one without an id, outside of clubs
  bool IsInClub() const {
    const auto club = Club();
    return club && club->Id;
  }
  virtual Ref<IClubObject> ClubInfo() const = 0;
  virtual Ref<IClubMembers> UserInClub() const = 0;
  virtual bool IsPlayerAdmin() const = 0;  // or the owner
  virtual bool IsCurrentUser(std::optional<std::int64_t> memberId) const = 0;
  virtual bool IsCurrentClub(std::optional<std::int64_t> clubId) const = 0;
  virtual void ResetClubInfo() = 0;   // the player has left or lost her club
  virtual bool CheckKickedOut() = 0;  // once: she had a club and has none any more
  virtual void RemoveStoredClubValue() = 0;

  // Members in the order of the screens: first those on the tournament's leaderboard.
  virtual void SetOrderedClubMembers(const List<Ref<TournamentsClient::ILeaderboardItem>>& leaderboard) = 0;
  virtual List<Ref<IClubMembers>> OrderedClubMembers() const = 0;
  virtual List<std::int32_t> OrderedClubMembersIds() const = 0;  // user ids
  virtual Profiles ClubUserProfiles() const = 0;                 // as a club's screen last showed them
  virtual void SetClubUserProfiles(const Profiles& profiles) = 0;
  virtual void AddUserProfile(const Ref<IClubsUserProfile>& profile) = 0;
  virtual void ClearClubUserProfiles() = 0;

  virtual Ref<IClubsUserProfile> ClubsUserProfile() const = 0;  // the player herself
  virtual void SetUserInLeaderboard() = 0;                      // takes her points and rank from there
  virtual void UpdateClubPlayerPoints() = 0;
  // In the club's own tournament, as screens show them.
  virtual IBindableProperty<std::int32_t>& DisplayClubPlayerPoints() = 0;
  virtual IBindableProperty<std::int32_t>& DisplayClubPlayerRank() = 0;

  virtual Ref<Promise<Ref<IJoinResponse>>> CreateClub(const Text& name, const Text& description,
                                                      ClubsClient::Countries country, Affiliation affiliation,
                                                      std::int32_t logoMainId, std::int32_t logoBackgroundId,
                                                      const Text& logoColour) = 0;
  virtual Ref<Promise<>> UpdateClub(const Text& name, const Text& description,
                                    std::optional<ClubsClient::Countries> country,
                                    std::optional<Affiliation> affiliation, std::int32_t logoMainId,
                                    std::int32_t logoBackgroundId, const Text& logoColour) = 0;
  virtual Ref<Promise<Ref<IJoinResponse>>> JoinClub(std::int32_t clubId) = 0;
  virtual Ref<Promise<Ref<IClubObject>>> LeaveClub() = 0;
  virtual Ref<Promise<Ref<IClubObject>>> GetClub() = 0;
  virtual Ref<Promise<Ref<ISingleClub>>> GetClubById(std::int32_t clubId) = 0;
  virtual Ref<Promise<Ref<ClubsClient::IClubs>>> FindClubs(std::optional<ClubsClient::Countries> country,
                                                           const Text& name,
                                                           std::optional<Affiliation> affiliation,
                                                           const List<std::int32_t>& clubIds) = 0;
  virtual Ref<Promise<Ref<ClubsClient::IClubs>>> FindClubsInLeague(const List<std::int32_t>& clubIds) = 0;
  virtual Ref<Promise<>> RemoveClubMember(const List<std::int32_t>& memberIds) = 0;
  virtual Ref<Promise<>> UpdateRole(const Ref<const MemberInput>& body, std::int32_t memberId) = 0;
  virtual Ref<Promise<>> ReportClubMember(std::int32_t memberId, std::int32_t reasonId) = 0;

  // What the search screen leaves for the list of clubs. True if there is anything to search for.
  virtual void SetClubSearchCriteria(const Text& name, const Text& country) = 0;
  virtual bool GetClubSearchCriteria(Text& name, Text& country) const = 0;
  virtual void ClearClubSearchCriteria() = 0;
  virtual void ResetCrmUiElement() = 0;

  // None before InitClubs.
  virtual Ref<Veltro::ClubLogoLibrary> ClubLogoLibrary() const = 0;
  virtual Ref<Veltro::CountryFlagLibrary> CountryFlagLibrary() const = 0;
};

}  // namespace Veltro
