/*
 * Declares the screen on which clubs are looked up and joined, as prefab fields, a presenter and a
 * view. The presenter holds the current search name and country and publishes the clubs found
 * through a bindable property. Both public request methods end in the same private Request, which
 * differs only by whether it is given an affiliation. The ways out are triggers, and joining is
 * the one that hands data on.
 */
#pragma once

#include <vector>

#include "app/clubs/ClubRows.h"
#include "app/clubs/ClubsUserProfile.h"
#include "app/clubs/rows/ClubListItem.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/Toggle.h"

namespace Veltro::Prefabs::Views {

class ClubJoinProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> LobbyButton, BackButton, JoinClubButton, ClubJoinRequestCancelButton,
      SearchButton, ClearRegionSearchButton, ClearClubNameSearchButton;
  Lumen::Handle<Lumen::Toggle> AllAffiliationToggle, TigerAffiliationToggle, DragonAffiliationToggle,
      PhoenixAffiliationToggle;
  Lumen::Handle<Lumen::Object> ClubListItemPrefab, AffiliationImageTiger, AffiliationImageDragon,
      AffiliationImagePhoenix, NoClubFound, ClubsLoading;
  Lumen::Handle<Lumen::RectTransform> ClubListContentTransform;
  Lumen::Handle<Lumen::Label> TabInfoText, JoinClubButtonText, JoinBackButtonText, JoinAllTabText,
      JoinAllTabSelectedText, JoinTigerTabText, JoinTigerTabSelectedText, JoinPhoenixTabText,
      JoinPhoenixTabSelectedText, JoinDragonTabText, JoinDragonTabSelectedText, JoinNoClubsText,
      JoinLoadingClubsText, ClubJoinRequestSentText, ClubJoinSuccessTitleText, ClubJoinSuccessBodyText,
      ClubAffiliationText;
  Lumen::Handle<Lumen::PlainLabel> ClubBlurbText, ClubNameText, ClubSearchRegionText, ClubSearchNameText;
  Lumen::Handle<Lumen::Image> CurrentClubLogoForeground, CurrentClubLogoBackground, SelectedClubFlagImage,
      AffiliationBorder, GemDivision;
  Ref<Lumen::Sprite> PheonixBorder, TigerBorder, DragonBorder;
  std::vector<Ref<Lumen::Sprite>> GemsDivisions;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// Searches for clubs, and joins one. What is searched for comes from the search's popup, by way of the clubs
// model.
class ClubJoinPresenter final : public PresenterBehaviour {
 public:
  Trigger<> BackToLobby;
  Trigger<> Back;
  Trigger<> ClubSearch;
  // Unlike the other triggers here it carries a value: the ClubWithContext type that
  // ClubCreatedPresenter takes as its payload.
  Trigger<ClubWithContext> ShowJoinClub;

  Event<Text, Text> ClubSearchCriteriaUpdated;  // the name, and the country's wire string

  std::vector<Ref<IClubListItemDecorator>> ClubItems;

  void OnEnterState() override;
  void Dispose() override;

  IBindableProperty<bool>& UIEnabled();
  // Gives out the private property under its read-only interface type, so a changed list is meant
  // to be set in here alone.
  IBindableProperty<Ref<ClubsClient::IClubs>>& Clubs() { return clubs_; }
  // An absent name and an empty one both count as no search by name, so callers need not tell them
  // apart.
  bool IsSearchingClubName() const { return !clubSearchName_.value_or("").empty(); }
  Text CountryStringEnum() const;

  // The empty optional stands for every affiliation.
  // RequestClubsWithAffiliation(Affiliation::TIGER) passes a filled one to the same method.
  void RequestAllClubs() { Request({}); }
  void RequestClubsWithAffiliation(Affiliation affiliation) { Request(affiliation); }
  void CancelClubsRequest();
  void ClearClubNameSearch();
  void ClearClubRegionSearch();

  void JoinClub(const Ref<ClubsClient::IClub>& club);

  void GoToLobby() { BackToLobby.Fire(); }
  void GoBack() { Back.Fire(); }
  void ShowClubSearch() { ClubSearch.Fire(); }

 private:
  void Request(std::optional<Affiliation> affiliation);
  void Take(const Ref<ClubsClient::IClubs>& found);
  void SearchAnew();
  void ShowClubJoined(const Ref<IJoinResponse>& response);

  // Request results are of this same type, so a list can be published whole rather than club by
  // club.
  MutableBindableProperty<Ref<ClubsClient::IClubs>> clubs_;
  Text clubSearchName_;
  // Kept as the enum and may be absent, whereas CountryStringEnum() and ClubSearchCriteriaUpdated
  // use the text form.
  std::optional<ClubsClient::Countries> countrySearchEnum_;
  Ref<Promise<Ref<ClubsClient::IClubs>>> clubsPromise_;
};

// A list of clubs with a tab for each animal, and the chosen one in large.
class ClubJoinView final : public ViewBehaviour<ClubJoinPresenter, Prefabs::Views::ClubJoinProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  using Row = Lumen::Handle<ClubListItemView>;

  void WriteTexts();
  void OnUIEnabledChanged(bool enabled);
  void EnableAnimals(bool enabled);
  void OnCriteriaUpdated(const Text& name, const Text& country);
  std::string RegionName(const std::string& country) const;
  void ShowAll();
  void ShowOf(Affiliation affiliation);
  void OnClubsFound(const Ref<ClubsClient::IClubs>& found);
  void ClearList();

  void Fill(const Row& row);
  void Select(const Row& row);
  // Takes an optional, so that a club without an affiliation can be passed as well.
  void ShowAnimal(std::optional<Affiliation> affiliation);

  ClubRows<ClubListItemView, IClubListItemDecorator> rows_;
};

}  // namespace Veltro
