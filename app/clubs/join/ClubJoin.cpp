/*
 * Lets the player search for a club, look at the results and join one. The presenter owns the
 * search criteria and the running request; the view owns the rows and the chosen club. New
 * criteria travel as an event to the view, which clears its list and asks the presenter for clubs
 * by the open tab. The answer comes back through Take, which fills ClubItems and then changes
 * clubs_, and that change makes the view draw the rows. At most one request is kept, and starting
 * or clearing a list cancels the one before.
 */
#include "app/clubs/join/ClubJoin.h"

#include "app/clubs/join/ClubSearch.h"
#include "app/clubs/model/ClubsModel.h"
#include "app/clubs/rows/ClubLogo.h"
#include "app/competitions/ILeaguesModel.h"
#include "base/Classes.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/Error.h"
#include "framework/ui/text/KeepWords.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ClubJoinProperties, (PrefabBehaviour),
         (LobbyButton, BackButton, JoinClubButton, ClubJoinRequestCancelButton, SearchButton,
          ClearRegionSearchButton, ClearClubNameSearchButton, AllAffiliationToggle, TigerAffiliationToggle,
          DragonAffiliationToggle, PhoenixAffiliationToggle, ClubListItemPrefab, AffiliationImageTiger,
          AffiliationImageDragon, AffiliationImagePhoenix, NoClubFound, ClubsLoading,
          ClubListContentTransform, TabInfoText, JoinClubButtonText, JoinBackButtonText, JoinAllTabText,
          JoinAllTabSelectedText, JoinTigerTabText, JoinTigerTabSelectedText, JoinPhoenixTabText,
          JoinPhoenixTabSelectedText, JoinDragonTabText, JoinDragonTabSelectedText, JoinNoClubsText,
          JoinLoadingClubsText, ClubJoinRequestSentText, ClubJoinSuccessTitleText, ClubJoinSuccessBodyText,
          ClubAffiliationText, ClubBlurbText, ClubNameText, ClubSearchRegionText, ClubSearchNameText,
          CurrentClubLogoForeground, CurrentClubLogoBackground, SelectedClubFlagImage, AffiliationBorder,
          GemDivision, PheonixBorder, TigerBorder, DragonBorder, GemsDivisions))
DESCRIBE(ClubJoinPresenter, (PresenterBehaviour), (BackToLobby, Back, ClubSearch, ShowJoinClub))
DESCRIBE(ClubJoinView, (ClubJoinView::Base), ())

namespace {

using enum TranslationKeys;

// The country text that stands for no region at all. OnEnterState treats it like an empty one.
constexpr std::string_view AllCountriesText = "all";

// Drawn only while there is something to draw.
void ShowPicture(const Lumen::Handle<Lumen::Image>& image, const Ref<Lumen::Sprite>& picture) {
  // A null picture also replaces the old sprite, so the former club's image can't come back when
  // the widget is enabled.
  image->SetSprite(picture);
  image->SetEnabled(static_cast<bool>(picture));
}

}  // namespace

// ---- Searching

void ClubJoinPresenter::OnEnterState() {
  // Takes over criteria that were set in the clubs model while this screen wasn't active, for
  // example by the search screen.
  Text name, country;
  const bool isSearching = Get<IClubsModel>()->GetClubSearchCriteria(name, country);
  std::optional<ClubsClient::Countries> region;
  // The region stays empty if no search is set, the country is missing or empty, or it is "all".
  // Other texts are converted to the enum.
  if (isSearching && !country.value_or("").empty() && country != AllCountriesText) {
    region = ClubsClient::CountriesConverter::FromString(country);
  }
  // Nothing new to look for, so the list and the chosen club stay as they were.
  if (region == countrySearchEnum_ && name == clubSearchName_) return;
  countrySearchEnum_ = region;
  clubSearchName_ = name;
  // Fields are set before the event, because the view's handler asks for clubs at once and Request
  // reads them.
  ClubSearchCriteriaUpdated.Raise(clubSearchName_, CountryStringEnum());
}

// The criteria live in the model and would outlast this presenter, so they are cleared with it.
void ClubJoinPresenter::Dispose() {
  CancelClubsRequest();
  Get<IClubsModel>()->ClearClubSearchCriteria();
}

IBindableProperty<bool>& ClubJoinPresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }

// No region gives no text, which the view shows as its default caption.
Text ClubJoinPresenter::CountryStringEnum() const {
  if (!countrySearchEnum_) return std::nullopt;
  return ClubsClient::CountriesConverter::ToString(*countrySearchEnum_);
}

void ClubJoinPresenter::ClearClubNameSearch() {
  // With nothing to clear, the early return spares a new request and keeps the list.
  if (!clubSearchName_) return;
  clubSearchName_.reset();
  SearchAnew();
}

void ClubJoinPresenter::ClearClubRegionSearch() {
  if (!countrySearchEnum_) return;
  countrySearchEnum_.reset();
  SearchAnew();
}

// Whoever shows the list asks for it.
void ClubJoinPresenter::SearchAnew() {
  // The model gets the reduced criteria as well. Otherwise the next OnEnterState would read the
  // old ones there and bring back what the player has just cleared.
  Get<IClubsModel>()->SetClubSearchCriteria(clubSearchName_, CountryStringEnum());
  // Take enables it again once the new list, or an empty one after a failure, has arrived.
  Get<IApplicationModel>()->DisableUI();
  ClubSearchCriteriaUpdated.Raise(clubSearchName_, CountryStringEnum());
}

// Uses the name and region held in the fields, while the animal comes from the open tab. An empty
// affiliation asks for clubs of all animals.
void ClubJoinPresenter::Request(std::optional<Affiliation> affiliation) {
  // Comes before the new request, so that an old answer can't replace the newer list.
  CancelClubsRequest();
  clubsPromise_ =
      Get<IClubsModel>()->FindClubs(countrySearchEnum_, clubSearchName_, affiliation, EmptyList());
  // What can't be had is shown like an empty list.
  clubsPromise_->Then(this, &ClubJoinPresenter::Take)->Fail(this, [this](const Failure&) {
    // CancelClubsRequest empties clubsPromise_ before it aborts, so a failure caused by cancelling
    // finds null here and draws nothing. A real failure passes on an object without ClubsData.
    if (clubsPromise_) Take(MakeRef<ClubsClient::IClubs>());
  });
}

void ClubJoinPresenter::CancelClubsRequest() {
  // The field is emptied first and the abort follows, an order that the failure handler in Request
  // depends on.
  const auto search = std::exchange(clubsPromise_, nullptr);
  // A request that is already settled is just let go.
  if (search && search->State() == PromiseState::Pending) search->Abort();
}

// Serves both good answers and failed ones, so each of them ends with the loading sign gone and
// the UI enabled.
void ClubJoinPresenter::Take(const Ref<ClubsClient::IClubs>& found) {
  // Must be filled before clubs_ changes: OnClubsFound ignores the value it is handed and reads
  // ClubItems.
  ClubItems.clear();
  // Absent data leaves the list empty, and the view then shows its no-clubs sign.
  if (found->ClubsData) {
    for (const auto& club : *found->ClubsData) {
      ClubItems.push_back(MakeRef<IClubListItemDecorator>(club, Get<IClubsModel>(), Get<ILeaguesModel>()));
    }
  }
  clubs_.Set(found);
  Get<IApplicationModel>()->EnableUI();
}

// ---- Joining

void ClubJoinPresenter::JoinClub(const Ref<ClubsClient::IClub>& club) {
  // Checked before the UI is disabled, since without a request nothing would enable it again.
  if (!club->Id) return;
  // Blocks a second press while the join is under way. Success enables the UI in ShowClubJoined;
  // failure restarts with a generic error.
  Get<IApplicationModel>()->DisableUI();
  Get<IClubsModel>()
      ->JoinClub(*club->Id)
      ->Then(this, &ClubJoinPresenter::ShowClubJoined)
      ->Fail(this, [this](const Failure&) { ThrowErrorAndRestart(Error::GenericError); });
}

void ClubJoinPresenter::ShowClubJoined(const Ref<IJoinResponse>& response) {
  Get<IApplicationModel>()->EnableUI();
  ShowJoinClub.Fire({false, response->Club});
}

// ---- The screen

void ClubJoinView::Initialize() {
  const auto screen = Prefab();
  WriteTexts();
  rows_.WithPrefab(screen->ClubListItemPrefab, &screen->ClubListContentTransform->Owner());
  // Starts with empty criteria: default captions, no clear buttons, a cleared list. If the tab for
  // all clubs is on already, this also asks for the first list.
  OnCriteriaUpdated({}, {});
  // Ties a tab to its list. The inner handler copies the animal, because it outlives this local
  // helper.
  const auto request = [this](const Lumen::Handle<Lumen::Toggle>& tab, std::optional<Affiliation> animal) {
    tab->Changed.Add(this, [this, animal](bool on) {
      // Changing tabs raises an event for the one that goes off as well. Skipping it keeps a
      // change to a single request.
      if (!on) return;
      if (animal) {
        ShowOf(*animal);
      } else {
        ShowAll();
      }
    });
  };
  // The empty value marks the tab for all clubs.
  request(screen->AllAffiliationToggle, {});
  request(screen->TigerAffiliationToggle, Affiliation::TIGER);
  request(screen->DragonAffiliationToggle, Affiliation::DRAGON);
  request(screen->PhoenixAffiliationToggle, Affiliation::PHOENIX);
  Presenter()->UIEnabled().OnChange.Add(this, &ClubJoinView::OnUIEnabledChanged);
  Presenter()->Clubs().OnChange.Add(this, &ClubJoinView::OnClubsFound);
  Presenter()->ClubSearchCriteriaUpdated.Add(this, &ClubJoinView::OnCriteriaUpdated);
}

void ClubJoinView::OnEnterState() {
  const auto screen = Prefab();
  auto* const presenter = Presenter().Get();
  screen->LobbyButton->Clicked.Add(Entered(), presenter, &ClubJoinPresenter::GoToLobby);
  screen->BackButton->Clicked.Add(Entered(), presenter, &ClubJoinPresenter::GoBack);
  screen->SearchButton->Clicked.Add(Entered(), presenter, &ClubJoinPresenter::ShowClubSearch);
  screen->ClearClubNameSearchButton->Clicked.Add(Entered(), presenter,
                                                 &ClubJoinPresenter::ClearClubNameSearch);
  screen->ClearRegionSearchButton->Clicked.Add(Entered(), presenter,
                                               &ClubJoinPresenter::ClearClubRegionSearch);
  screen->JoinClubButton->Clicked.Add(Entered(), [this] {
    // Looks for a chosen row at the moment of the press; with none, the press does nothing.
    if (rows_.Selected()) Presenter()->JoinClub(rows_.Selected()->Decorator->Club);
  });
}

void ClubJoinView::WriteTexts() {
  const auto screen = Prefab();
  // Each tab has a normal and a selected label with the same key, so both must stay in the table.
  const std::pair<Lumen::Handle<Lumen::Label>, TranslationKeys> texts[] = {
      {screen->JoinBackButtonText, JOIN_CLUB_BACK_BUTTON},
      {screen->JoinAllTabText, JOIN_CLUB_ALL_TAB},
      {screen->JoinAllTabSelectedText, JOIN_CLUB_ALL_TAB},
      {screen->JoinTigerTabText, JOIN_CLUB_TIGER_TAB},
      {screen->JoinTigerTabSelectedText, JOIN_CLUB_TIGER_TAB},
      {screen->JoinPhoenixTabText, JOIN_CLUB_PHOENIX_TAB},
      {screen->JoinPhoenixTabSelectedText, JOIN_CLUB_PHOENIX_TAB},
      {screen->JoinDragonTabText, JOIN_CLUB_DRAGON_TAB},
      {screen->JoinDragonTabSelectedText, JOIN_CLUB_DRAGON_TAB},
      {screen->JoinClubButtonText, JOIN_CLUB_JOIN_BUTTON},
      {screen->JoinNoClubsText, JOIN_CLUB_NO_CLUBS},
      {screen->JoinLoadingClubsText, JOIN_LOADING_CLUB}};
  for (const auto& [label, key] : texts) label->SetText(Translate(key));
}

void ClubJoinView::OnUIEnabledChanged(bool enabled) {
  const auto screen = Prefab();
  for (const auto& button :
       {screen->JoinClubButton, screen->LobbyButton, screen->BackButton, screen->SearchButton}) {
    button->SetInteractable(enabled);
  }
  screen->ClearClubNameSearchButton->SetEnabled(enabled);
  screen->ClearRegionSearchButton->SetEnabled(enabled);
  screen->AllAffiliationToggle->SetInteractable(enabled);
  // Goes through EnableAnimals, so the animal tabs stay off during a search by name even when the
  // rest is enabled.
  EnableAnimals(enabled);
}

// A search for a name is for clubs of all animals.
void ClubJoinView::EnableAnimals(bool enabled) {
  const auto screen = Prefab();
  for (const auto& tab :
       {screen->TigerAffiliationToggle, screen->DragonAffiliationToggle, screen->PhoenixAffiliationToggle}) {
    tab->SetInteractable(enabled && !Presenter()->IsSearchingClubName());
  }
}

// Shows the criteria and starts over from the tab for all clubs. A missing text and an empty one
// are treated alike: default caption, and no button to clear it.
void ClubJoinView::OnCriteriaUpdated(const Text& name, const Text& country) {
  const auto screen = Prefab();
  ClearList();
  screen->ClubSearchNameText->SetText(
      name.value_or("").empty() ? InCapitals(Translate(CLUBS_SEARCH_NAME_DEFAULT)) : *name);
  screen->ClubSearchRegionText->SetText(country.value_or("").empty()
                                            ? InCapitals(Translate(CLUBS_SEARCH_REGION_DEFAULT))
                                            : RegionName(*country));
  screen->ClearClubNameSearchButton->Owner().SetActive(!name.value_or("").empty());
  screen->ClearRegionSearchButton->Owner().SetActive(!country.value_or("").empty());
  // A toggle that is on already wouldn't change, so the clubs are asked for directly. In the other
  // case the change leads to ShowAll through the handler from Initialize.
  if (screen->AllAffiliationToggle->On()) {
    ShowAll();
  } else {
    screen->AllAffiliationToggle->SetOn(true);  // which asks for them
  }
  EnableAnimals(true);  // at the end, because a tab that goes off can be pressed again
}

std::string ClubJoinView::RegionName(const std::string& country) const {
  const std::string key = RegionKey(country);
  const std::string name = Translate(key);
  // Without a translation the key itself is shown, so the region's field is never blank on that
  // account.
  return name.empty() ? key : name;
}

void ClubJoinView::ShowAll() {
  // Comes before the request, because ClearList cancels whatever is running and would stop the new
  // one too.
  ClearList();
  Prefab()->TabInfoText->SetText("");
  ShowAnimal({});
  Presenter()->RequestAllClubs();
}

void ClubJoinView::ShowOf(Affiliation affiliation) {
  // Indexed by the affiliation's number, so the order must match the enum, and a new affiliation
  // needs a text here.
  static constexpr std::array Briefs{CLUBS_AFFILIATION_PHOENIX_BRIEF, CLUBS_AFFILIATION_TIGER_BRIEF,
                                     CLUBS_AFFILIATION_DRAGON_BRIEF};
  ClearList();
  Prefab()->TabInfoText->SetText(InCapitals(Translate(Briefs[static_cast<std::size_t>(affiliation)])));
  // Shows the tab's animal while the clubs load; Select later replaces it with that of the chosen
  // club.
  ShowAnimal(affiliation);
  Presenter()->RequestClubsWithAffiliation(affiliation);
}

// Puts the screen into its loading state: no rows, no details, the loading sign on and joining
// off. OnClubsFound ends that state.
void ClubJoinView::ClearList() {
  const auto screen = Prefab();
  // An answer that came after the clearing would otherwise fill the list with clubs from the
  // former search.
  Presenter()->CancelClubsRequest();
  rows_.Clear();
  for (const auto& picture :
       {screen->CurrentClubLogoBackground, screen->CurrentClubLogoForeground, screen->SelectedClubFlagImage,
        screen->AffiliationBorder, screen->GemDivision}) {
    ShowPicture(picture, nullptr);
  }
  screen->JoinClubButton->SetInteractable(false);
  screen->ClubsLoading->SetActive(true);
  screen->NoClubFound->SetActive(false);
  screen->ClubNameText->SetText("");
  screen->ClubBlurbText->SetText("");
  screen->ClubAffiliationText->SetText("");
}

void ClubJoinView::OnClubsFound(const Ref<ClubsClient::IClubs>&) {
  const auto screen = Prefab();
  // Rows are dropped here too, so the list is replaced and not added to, whatever came before.
  rows_.Clear();
  screen->ClubsLoading->SetActive(false);
  for (const auto& club : Presenter()->ClubItems) Fill(rows_.Add(club));
  screen->NoClubFound->SetActive(rows_.IsEmpty());
  // The first club is chosen at once, so the details aren't empty and the join button has a club
  // to act on.
  if (!rows_.IsEmpty()) Select(rows_.All().front());
  screen->JoinClubButton->SetInteractable(!rows_.IsEmpty());
}

void ClubJoinView::Fill(const Row& row) {
  const auto& club = *row->Decorator;
  const auto& widgets = *row->Prefab();
  // A press on the row calls the same Select as the first choice in OnClubsFound.
  row->Pressed.Add(this, &ClubJoinView::Select);
  widgets.ClubNameText->SetText(club.ClubName().value_or(""));
  // The row has separate labels for its normal and selected look, and both are filled now so that
  // choosing it needs no new text.
  widgets.SelectedClubNameText->SetText(club.ClubName().value_or(""));
  // Without a maximum the count isn't written. With one of 50, 7 members read "7/50" and an
  // unknown number reads "/50".
  if (club.ClubMaxMembers()) {
    const auto members = club.ClubNumberMembers();
    const std::string count = Format("{0}/{1}", members ? ToText(*members) : "", *club.ClubMaxMembers());
    widgets.MemberTotalMaxNumberText->SetText(count);
    widgets.MemberTotalMaxNumberSelectedText->SetText(count);
  }
  ShowPicture(widgets.ClubLogoBackground, club.ClubLogoBackground.Value());
  ShowPicture(widgets.ClubLogoForeground, club.ClubLogoForeground.Value());
  ShowPicture(widgets.ClubCountryFlag, club.ClubCountryFlag.Value());
  widgets.ClubLogoBackground->SetColor(club.ClubLogoColor.Value());
  if (club.Club->Affiliation) row->UpdateFrame(*club.Club->Affiliation);
  // If there is no gem for the division, the row keeps the sprite of its template. The details in
  // Select hide the picture instead.
  if (const auto gem = GemOf(Prefab()->GemsDivisions, club.DivisionIndex)) {
    widgets.GemDivision->SetSprite(gem);
  }
}

// Marks the row and copies its club into the details. The join button reads the selection from
// rows_, so the details and the club that is joined stay the same.
void ClubJoinView::Select(const Row& row) {
  const auto screen = Prefab();
  rows_.Select(row);
  const auto& club = *row->Decorator;
  ShowPicture(screen->CurrentClubLogoBackground, club.ClubLogoBackground.Value());
  ShowPicture(screen->CurrentClubLogoForeground, club.ClubLogoForeground.Value());
  ShowPicture(screen->SelectedClubFlagImage, club.ClubCountryFlag.Value());
  screen->CurrentClubLogoBackground->SetColor(club.ClubLogoColor.Value());
  const auto& animal = club.Club->Affiliation;
  // Takes the club's own affiliation, so on the tab for all clubs the picture changes with each
  // choice.
  ShowAnimal(animal);
  if (animal) {
    ShowPicture(screen->AffiliationBorder, BorderOf(*screen, *animal));
    screen->ClubAffiliationText->SetText(Translate(ClubsModel::GetAffiliationTranslationKey(*animal)));
  } else {
    // A club without an affiliation is still shown and can be joined; just its animal text is left
    // empty.
    Lumen::EngineLog::Warning("Unsupported Affiliation ", this);
    screen->ClubAffiliationText->SetText("");
  }
  screen->ClubNameText->SetText(club.ClubName().value_or(""));
  screen->ClubBlurbText->SetText(club.Club->Description.value_or(""));
  ShowPicture(screen->GemDivision, GemOf(screen->GemsDivisions, club.DivisionIndex));
}

// An empty value equals none of the three, so all pictures go off, as ShowAll needs. Otherwise the
// matching one is on.
void ClubJoinView::ShowAnimal(std::optional<Affiliation> affiliation) {
  Prefab()->AffiliationImagePhoenix->SetActive(affiliation == Affiliation::PHOENIX);
  Prefab()->AffiliationImageTiger->SetActive(affiliation == Affiliation::TIGER);
  Prefab()->AffiliationImageDragon->SetActive(affiliation == Affiliation::DRAGON);
}

}  // namespace Veltro
