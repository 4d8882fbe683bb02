/*
 * Keeps the club that the player belongs to: the club itself, her membership, the ordered members
 * with their profiles, and the points and rank on display. Getters hand out this kept state, while
 * the calls that return a promise go to the service through api_. InitClubs reads the state for a
 * player and UpdateClubInfo looks again later; joining, leaving, removals and tournament pushes
 * change it in between. GetClub, GetClubById and UpdateRole pass the service's answer straight to
 * the caller and leave the kept state as it is.
 */
#pragma once

#include "app/clubs/IClubsModel.h"
#include "app/clubs/model/ClubsApi.h"
#include "framework/app/ModelClient.h"

namespace Veltro {

// The fixed underlying type makes the enum complete here, so the static methods below can return
// it by value without its enumerators being known.
enum class TranslationKeys : std::int32_t;
struct IntraGroupTournamentUpdate;
struct UserRemovedFromClubUpdate;

class ClubsModel final : public Model, public virtual IClubsModel {
 public:
  // The stored id outlives a session. A start that finds no club compares against it to learn that
  // she had one, so leaving or losing a club has to remove it.
  static constexpr const char* StoredPreviousClubKey = "PreviousClub";

  static TranslationKeys GetAffiliationTranslationKey(Affiliation affiliationEnum);
  static TranslationKeys GetAffiliationDescriptionTranslationKey(Affiliation affiliationEnum);

  void Initialize() override;

  // Fails if the club can't be read, but is fulfilled without her profile, the leaderboard, the
  // channel or the pictures. A start that finds a club asks for it twice, and the second answer
  // may fail.
  Ref<Promise<>> InitClubs() override;
  Ref<Promise<>> UpdateClubInfo() override;
  // Both names run the same look, so either one can discover that she has lost her club.
  Ref<Promise<>> UpdateLocalInfoClub() override { return UpdateClubInfo(); }

  // After a start without a club, or after a loss, this is an object whose Id is empty, not null.
  // Callers test Club()->Id.
  Ref<ClubsClient::IClub> Club() const override { return club_; }
  Ref<IClubObject> ClubInfo() const override { return clubInfo_; }
  Ref<IClubMembers> UserInClub() const override { return userInClub_; }
  bool IsPlayerAdmin() const override;
  // Takes a member id, not a user id: user 11 may be member 32 of her club. An empty id is
  // nobody's.
  bool IsCurrentUser(std::optional<std::int64_t> memberId) const override;
  bool IsCurrentClub(std::optional<std::int64_t> clubId) const override;
  void ResetClubInfo() override;
  // Not const, since asking uses the answer up: after a start that finds the stored club gone, the
  // first call gives true and the next false. A failed start proves nothing and gives false.
  bool CheckKickedOut() override;
  void RemoveStoredClubValue() override;

  void SetOrderedClubMembers(const List<Ref<TournamentsClient::ILeaderboardItem>>& leaderboard) override;
  List<Ref<IClubMembers>> OrderedClubMembers() const override { return orderedClubMembers_; }
  List<std::int32_t> OrderedClubMembersIds() const override { return orderedClubMembersIds_; }
  Profiles ClubUserProfiles() const override { return clubUserProfiles_; }
  void SetClubUserProfiles(const Profiles& profiles) override { clubUserProfiles_ = profiles; }
  void AddUserProfile(const Ref<IClubsUserProfile>& profile) override;
  void ClearClubUserProfiles() override { clubUserProfiles_ = EmptyList(); }

  Ref<IClubsUserProfile> ClubsUserProfile() const override { return clubsUserProfile_; }
  void SetUserInLeaderboard() override;
  void UpdateClubPlayerPoints() override;
  // Falls to 0 when the club is lost, whereas UserPoints in ClubsUserProfile becomes empty.
  IBindableProperty<std::int32_t>& DisplayClubPlayerPoints() override { return displayClubPlayerPoints_; }
  IBindableProperty<std::int32_t>& DisplayClubPlayerRank() override { return displayClubPlayerRank_; }

  Ref<Promise<Ref<IJoinResponse>>> CreateClub(const Text& name, const Text& description,
                                              ClubsClient::Countries country, Affiliation affiliation,
                                              std::int32_t logoMainId, std::int32_t logoBackgroundId,
                                              const Text& logoColour) override;
  Ref<Promise<>> UpdateClub(const Text& name, const Text& description,
                            std::optional<ClubsClient::Countries> country,
                            std::optional<Affiliation> affiliation, std::int32_t logoMainId,
                            std::int32_t logoBackgroundId, const Text& logoColour) override;
  // She is a member as soon as the service has answered, but the promise also waits for the
  // league. If that fails, so does the promise, though she stays in the club.
  Ref<Promise<Ref<IJoinResponse>>> JoinClub(std::int32_t clubId) override;
  Ref<Promise<Ref<IClubObject>>> LeaveClub() override;
  Ref<Promise<Ref<IClubObject>>> GetClub() override { return api_->ClubGet(api_.Token()); }
  Ref<Promise<Ref<ISingleClub>>> GetClubById(std::int32_t clubId) override {
    return api_->ClubsClubIdGet(api_.Token(), clubId);
  }
  Ref<Promise<Ref<ClubsClient::IClubs>>> FindClubs(std::optional<ClubsClient::Countries> country,
                                                   const Text& name, std::optional<Affiliation> affiliation,
                                                   const List<std::int32_t>& clubIds) override;
  Ref<Promise<Ref<ClubsClient::IClubs>>> FindClubsInLeague(const List<std::int32_t>& clubIds) override {
    return FindClubs({}, {}, {}, clubIds);
  }
  Ref<Promise<>> RemoveClubMember(const List<std::int32_t>& memberIds) override;
  Ref<Promise<>> UpdateRole(const Ref<const MemberInput>& body, std::int32_t memberId) override {
    return api_->ClubMembersMemberIdPut(body, api_.Token(), memberId);
  }
  Ref<Promise<>> ReportClubMember(std::int32_t memberId, std::int32_t reasonId) override {
    return api_->ClubMembersMemberIdReportPost(memberId, api_.Token(), reasonId);
  }

  void SetClubSearchCriteria(const Text& name, const Text& country) override;
  bool GetClubSearchCriteria(Text& name, Text& country) const override;
  void ClearClubSearchCriteria() override { searchName_ = searchCountry_ = std::nullopt; }
  // The qualified name is needed because the member of the same name hides the enum inside the
  // class. The same goes for the two library types below.
  void ResetCrmUiElement() override { CrmUiElementType = Veltro::CrmUiElementType::None; }

  Ref<Veltro::ClubLogoLibrary> ClubLogoLibrary() const override { return clubLogoLibrary_; }
  Ref<Veltro::CountryFlagLibrary> CountryFlagLibrary() const override { return countryFlagLibrary_; }

 private:
  // Each is a step of the start.
  Ref<Promise<>> ReadClub();
  Ref<Promise<>> ReadProfile();
  Ref<Promise<>> ReadLeaderboard();

  void TakeClub(const Ref<ClubsClient::IClub>& club);
  void ForgetMembership();
  Ref<Promise<Ref<IJoinResponse>>> Enter(const Ref<Promise<Ref<IJoinResponse>>>& answer);
  // A refused leave still counts as done if another look shows that the club is gone; otherwise it
  // fails and she stays.
  void CheckRefusedLeave(const Ref<Promise<Ref<IClubObject>>>& outcome, const Failure& why);
  void JoinClubsFayeChannel(const Ref<IFaye>& channel);
  void TakeMembership();
  void SetClubProfile();
  void CollectOwedBonus();
  void LoadLibraries();

  void OnRemovedFromClub(const Ref<const UserRemovedFromClubUpdate>& removal);
  void LoseClub();
  void OnOwnerChanged(const std::string&, const std::string&);
  void OnTournamentContribution(const Ref<const IntraGroupTournamentUpdate>& standing);

  ModelClient<ClubsApi> api_;
  Ref<Promise<>> start_;  // the latest
  Ref<ClubsClient::IClub> club_;
  Ref<IClubObject> clubInfo_;
  Ref<IClubMembers> userInClub_;
  List<Ref<IClubMembers>> orderedClubMembers_ = EmptyList();
  List<std::int32_t> orderedClubMembersIds_ = EmptyList();
  Profiles clubUserProfiles_ = EmptyList();
  // The reference is const and the object behind it is changed in place, so whoever holds
  // ClubsUserProfile() sees later points and ranks.
  const Ref<IClubsUserProfile> clubsUserProfile_ = MakeRef<IClubsUserProfile>();
  MutableBindableProperty<std::int32_t> displayClubPlayerPoints_, displayClubPlayerRank_;
  Text searchName_, searchCountry_;
  Ref<Veltro::ClubLogoLibrary> clubLogoLibrary_;
  Ref<Veltro::CountryFlagLibrary> countryFlagLibrary_;
  bool wasConnected_ = false;  // to the club's channel
};

}  // namespace Veltro
