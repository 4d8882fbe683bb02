/*
 * Plays the clubs model for tests without any backend. Getters hand back public fields that a test
 * fills beforehand, while requests that return a promise note their name in Asked and come back
 * already fulfilled. The two sides aren't linked: a join, a removal or a change of role leaves
 * Home, Member and Rows as they were, and a test that needs the effect sets it itself. Where the
 * outcome of a request matters, a derived model overrides that one method.
 */
#pragma once

#include "app/clubs/IClubsModel.h"
#include "contracts/clubs/ClubInput.h"
#include "contracts/leagues/ClubTournament.h"
#include "core/promises/PromiseFactory.h"
#include "games/assets/TextureLibraries.h"

namespace Veltro {

// For test models that only some questions concern. What they show is set from outside; what they are asked
// is counted in Asked, and ends well without contents.
class TestClubsModel : public virtual IClubsModel {
 public:
  Ref<ClubsClient::IClub> Home;  // the player's club
  Ref<IClubMembers> Member;
  Ref<IClubsUserProfile> Player;
  // An empty list and not null, because AddUserProfile and the users of ClubUserProfiles
  // dereference it unchecked. A test that replaces it has to keep to that.
  Profiles Rows = MakeList<Ref<IClubsUserProfile>>({});
  Ref<Veltro::ClubLogoLibrary> Logos;
  Ref<Veltro::CountryFlagLibrary> Flags;
  // Handed out by reference, so this model has to outlive whatever listens to them.
  MutableBindableProperty<std::int32_t> ClubPoints, ClubRank;
  Text SearchName, SearchCountry;
  // In the order of the calls, repeats included, but without their arguments. SetUserInLeaderboard
  // and the other empty methods leave no trace here.
  std::vector<std::string> Asked;

  Ref<Promise<>> InitClubs() override { return Done("InitClubs"); }
  Ref<Promise<>> UpdateClubInfo() override { return Done("UpdateClubInfo"); }
  Ref<Promise<>> UpdateLocalInfoClub() override { return Done("UpdateLocalInfoClub"); }

  Ref<ClubsClient::IClub> Club() const override { return Home; }
  Ref<IClubObject> ClubInfo() const override { return nullptr; }
  Ref<IClubMembers> UserInClub() const override { return Member; }
  // Every role but MEMBER counts, so an owner passes too. It reads Member alone and doesn't look
  // into Home's list, so a test sets both if both are used.
  bool IsPlayerAdmin() const override { return Member && Member->Role && *Member->Role != Roles::MEMBER; }
  // Both ids must be there: an absent one never equals another absent one, so without a club the
  // answer is no.
  bool IsCurrentUser(std::optional<std::int64_t> memberId) const override {
    return memberId && Home && Home->CurrentMemberId && *memberId == *Home->CurrentMemberId;
  }
  bool IsCurrentClub(std::optional<std::int64_t> clubId) const override {
    return clubId && Home && Home->Id && *clubId == *Home->Id;
  }
  // Leaves a blank club and not null, so code that follows the pointer from Club() still works
  // after the reset.
  void ResetClubInfo() override {
    Asked.emplace_back("ResetClubInfo");
    Home = MakeRef<ClubsClient::Club>();
  }
  bool CheckKickedOut() override { return false; }
  void RemoveStoredClubValue() override { Asked.emplace_back("RemoveStoredClubValue"); }

  void SetOrderedClubMembers(const List<Ref<TournamentsClient::ILeaderboardItem>>&) override {}
  // In the order of Home's own list, as SetOrderedClubMembers ignores the leaderboard. Null
  // without a club.
  List<Ref<IClubMembers>> OrderedClubMembers() const override { return Home ? Home->Members : nullptr; }
  List<std::int32_t> OrderedClubMembersIds() const override { return MakeList<std::int32_t>({}); }
  Profiles ClubUserProfiles() const override { return Rows; }
  void SetClubUserProfiles(const Profiles& profiles) override { Rows = profiles; }
  // Builds a new list instead of growing the old one, so whoever holds an earlier result of
  // ClubUserProfiles keeps it unchanged: a list of two stays at two while Rows now has three.
  void AddUserProfile(const Ref<IClubsUserProfile>& profile) override {
    auto profiles = *Rows;
    profiles.push_back(profile);
    Rows = MakeList(std::move(profiles));
  }
  void ClearClubUserProfiles() override { Rows = MakeList<Ref<IClubsUserProfile>>({}); }

  Ref<IClubsUserProfile> ClubsUserProfile() const override { return Player; }
  void SetUserInLeaderboard() override {}
  void UpdateClubPlayerPoints() override {}
  IBindableProperty<std::int32_t>& DisplayClubPlayerPoints() override { return ClubPoints; }
  IBindableProperty<std::int32_t>& DisplayClubPlayerRank() override { return ClubRank; }

  Ref<Promise<Ref<IJoinResponse>>> CreateClub(const Text&, const Text&, ClubsClient::Countries, Affiliation,
                                              std::int32_t, std::int32_t, const Text&) override {
    return Answer<IJoinResponse>("CreateClub");
  }
  Ref<Promise<>> UpdateClub(const Text&, const Text&, std::optional<ClubsClient::Countries>,
                            std::optional<Affiliation>, std::int32_t, std::int32_t, const Text&) override {
    return Done("UpdateClub");
  }
  Ref<Promise<Ref<IJoinResponse>>> JoinClub(std::int32_t) override {
    return Answer<IJoinResponse>("JoinClub");
  }
  Ref<Promise<Ref<IClubObject>>> LeaveClub() override { return Answer<IClubObject>("LeaveClub"); }
  Ref<Promise<Ref<IClubObject>>> GetClub() override { return Answer<IClubObject>("GetClub"); }
  Ref<Promise<Ref<ISingleClub>>> GetClubById(std::int32_t) override {
    return Answer<ISingleClub>("GetClubById");
  }
  Ref<Promise<Ref<ClubsClient::IClubs>>> FindClubs(std::optional<ClubsClient::Countries>, const Text&,
                                                   std::optional<Affiliation>,
                                                   const List<std::int32_t>&) override {
    return Answer<ClubsClient::IClubs>("FindClubs");
  }
  Ref<Promise<Ref<ClubsClient::IClubs>>> FindClubsInLeague(const List<std::int32_t>&) override {
    return Answer<ClubsClient::IClubs>("FindClubsInLeague");
  }
  Ref<Promise<>> RemoveClubMember(const List<std::int32_t>&) override { return Done("RemoveClubMember"); }
  Ref<Promise<>> UpdateRole(const Ref<const MemberInput>&, std::int32_t) override {
    return Done("UpdateRole");
  }
  Ref<Promise<>> ReportClubMember(std::int32_t, std::int32_t) override { return Done("ReportClubMember"); }

  void SetClubSearchCriteria(const Text& name, const Text& country) override {
    SearchName = name;
    SearchCountry = country;
  }
  // Both outputs are overwritten even when the answer is false. A missing text and an empty one
  // count alike, so a name alone is enough for true, and so is a country alone.
  bool GetClubSearchCriteria(Text& name, Text& country) const override {
    name = SearchName;
    country = SearchCountry;
    return !name.value_or("").empty() || !country.value_or("").empty();
  }
  void ClearClubSearchCriteria() override { SearchName = SearchCountry = std::nullopt; }
  void ResetCrmUiElement() override { CrmUiElementType = Veltro::CrmUiElementType::None; }

  Ref<Veltro::ClubLogoLibrary> ClubLogoLibrary() const override { return Logos; }
  Ref<Veltro::CountryFlagLibrary> CountryFlagLibrary() const override { return Flags; }

 private:
  Ref<Promise<>> Done(const char* what) {
    Asked.emplace_back(what);
    return PromiseUtil::CreateSuccessfulPromise();
  }
  // The record is default-made and never null, so a caller can dereference the answer but finds
  // nothing filled in. Naming Ref<Record> gives the promise the type that the interface declares.
  template <class Record>
  Ref<Promise<Ref<Record>>> Answer(const char* what) {
    Asked.emplace_back(what);
    return PromiseFactory::CreateFulfilledPromise(Ref<Record>(MakeRef<Record>()));
  }
};

}  // namespace Veltro
