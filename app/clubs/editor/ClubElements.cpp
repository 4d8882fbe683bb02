/*
 * Offers the parts of a club's look and identity, namely two logo layers, a colour, an affiliation
 * and a region, and announces each choice through static events of the presenter. The view's
 * Initialize fills the lists, and for a player in a club it chooses what the club has already. A
 * player without one starts with the first of each list except the countries, which are only
 * compared with the club's value. These opening choices go through the same methods as a press, so
 * they raise the same events while the view is still being set up.
 */
#include "app/clubs/editor/ClubElements.h"

#include "app/clubs/join/ClubSearch.h"
#include "app/clubs/model/ClubsModel.h"
#include "base/Classes.h"
#include "base/ProcessState.h"
#include "games/assets/TextureLibraries.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/scene/Random.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ClubElementsProperties, (PrefabBehaviour),
         (PageTabContentSelector, LogoTabContentSelector, PageTabsContainer, LogoTabsContainer,
          ClubLogoComponentMainPrefab, ClubLogoComponentBackgroundPrefab, RegionOptionGameObject,
          AffiliationLabel, AffiliationDescriptionLabel, RegionNameLabel, LogoColorsHighlights,
          AffiliationSelections, ClubLogoComponentsMainParent, ClubLogoComponentsBackgroundParent,
          ClubRegionOptionsParent))
DESCRIBE(ClubElementsPresenter, (PresenterBehaviour), ())
DESCRIBE(ClubElementsView, (ClubElementsView::Base), ())

namespace {

// The events are static and so outlive any single presenter or view; this takes the listeners off
// all five.
const ProcessState freshClubElements([] {
  ClubElementsPresenter::OnBackgroundSelected.RemoveAll();
  ClubElementsPresenter::OnForegroundselected.RemoveAll();
  ClubElementsPresenter::OnColorSelected.RemoveAll();
  ClubElementsPresenter::OnAffiliationSelected.RemoveAll();
  ClubElementsPresenter::OnRegionselected.RemoveAll();
});

}  // namespace

Event<Ref<Lumen::Sprite>, std::int32_t> ClubElementsPresenter::OnBackgroundSelected;
Event<Ref<Lumen::Sprite>, std::int32_t> ClubElementsPresenter::OnForegroundselected;
Event<Lumen::Color, std::int32_t> ClubElementsPresenter::OnColorSelected;
Event<Affiliation> ClubElementsPresenter::OnAffiliationSelected;
Event<Ref<Lumen::Sprite>, ClubsClient::Countries> ClubElementsPresenter::OnRegionselected;

// Read once; it decides for the whole set-up between matching the club's values and taking the
// first choice.
void ClubElementsPresenter::Initialize() { hasClub_ = ClubsModel()->IsInClub(); }

void ClubElementsPresenter::SelectBackground(const Ref<Lumen::Sprite>& picture, std::int32_t id) {
  OnBackgroundSelected.Raise(picture, id);
}

void ClubElementsPresenter::SelectForeground(const Ref<Lumen::Sprite>& picture, std::int32_t id) {
  OnForegroundselected.Raise(picture, id);
}

void ClubElementsPresenter::SelectColor(const Lumen::Color& color, std::int32_t id) {
  OnColorSelected.Raise(color, id);
}

void ClubElementsPresenter::SelectAffiliation(Affiliation affiliation) {
  OnAffiliationSelected.Raise(affiliation);
}

void ClubElementsPresenter::SelectRegion(const Ref<Lumen::Sprite>& flag, ClubsClient::Countries country) {
  OnRegionselected.Raise(flag, country);
}

void ClubElementsView::Initialize() {
  const auto editor = Prefab();
  foregrounds_.WithPrefab(editor->ClubLogoComponentMainPrefab,
                          &editor->ClubLogoComponentsMainParent->Owner());
  backgrounds_.WithPrefab(editor->ClubLogoComponentBackgroundPrefab,
                          &editor->ClubLogoComponentsBackgroundParent->Owner());
  countries_.WithPrefab(editor->RegionOptionGameObject, &editor->ClubRegionOptionsParent->Owner());

  const auto clubs = Presenter()->ClubsModel();
  // Without a club an empty one takes its place, so the reads below need no null checks.
  const auto club = Presenter()->HasClub() ? clubs->Club() : MakeRef<ClubsClient::IClub>();
  if (const auto pictures = clubs->ClubLogoLibrary()) {
    OfferSymbols(foregrounds_, pictures->Foregrounds(), true, club->LogoMainId,
                 &ClubElementsPresenter::SelectForeground);
    OfferSymbols(backgrounds_, pictures->Backgrounds(), false, club->LogoBackgroundId,
                 &ClubElementsPresenter::SelectBackground);
  }
  OfferCountries(club->Country);
  // Colours are matched by value and not by index, so a club whose colour is none of those offered
  // starts with none chosen.
  const auto color = Lumen::Color::Parse(club->LogoHex.value_or(""));
  Offer(
      editor->LogoColorsHighlights, [&](const auto& choice) { return choice.Content->Color() == color; },
      &ClubElementsView::ChooseColor);
  Offer(
      editor->AffiliationSelections,
      [&](const auto& choice) { return choice.Affiliation == club->Affiliation; },
      &ClubElementsView::ChooseAnimal);
}

// Adds a row for each symbol and chooses the club's own, or the first of the shuffled rows when
// there is no club. symbols is taken by value, so the shuffle leaves the caller's list alone. The
// listeners hold rows by reference, so it has to outlive them; both callers pass a member of the
// view.
void ClubElementsView::OfferSymbols(Symbols& rows, std::vector<TextureDefinition> symbols, bool isForeground,
                                    const Text& current, Tell tell) {
  const auto choose = [this, &rows, tell](const Symbols::Row& row) {
    rows.Select(row);
    (*Presenter().*tell)(row->Decorator->Logo.Value(), row->Decorator->Id);
  };
  Lumen::Random::Shuffle(symbols);
  for (const TextureDefinition& symbol : symbols) {
    const auto row =
        rows.Add(MakeRef<IClubLogoComponentDecorator>(Presenter()->ClubsModel(), symbol.id, isForeground));
    row->Prefab()->Logo->SetSprite(row->Decorator->Logo.Value());
    row->Pressed.Add(this, choose);
  }
  // Needed for front() below, which must not be called on an empty list.
  if (rows.IsEmpty()) return;
  const auto id = ParseInteger<std::int32_t>(current.value_or(""));
  const auto first = Presenter()->HasClub() ? rows.Find([&](const auto& symbol) { return symbol.Id == id; })
                                            : rows.All().front();
  // No row is chosen when the club's id matches none of the symbols.
  if (first) choose(first);
}

void ClubElementsView::OfferCountries(std::optional<ClubsClient::Countries> current) {
  for (const ClubsClient::Countries country : ClubsClient::AllCountries()) {
    if (country == ClubsClient::Countries::ALL) continue;
    const auto row =
        countries_.Add(MakeRef<IClubRegionComponentDecorator>(Presenter()->ClubsModel(), country));
    row->Pressed.Add(this, &ClubElementsView::ChooseCountry);
    // An unset current equals no country, so then none is chosen.
    if (country == current) ChooseCountry(row);
  }
}

void ClubElementsView::ChooseCountry(const Countries::Row& row) {
  const ClubsClient::Countries country = row->Decorator->Id;
  countries_.Select(row);
  Prefab()->RegionNameLabel->SetText(
      Translate(RegionKey(ClubsClient::CountriesConverter::ToString(country))));
  Presenter()->SelectRegion(row->Decorator->Sprite.Value(), country);
}

// Numbers the choices, clears their highlights, wires their buttons and picks the opening one. The
// listeners keep references into choices, so the vector must not grow or be reordered afterwards.
template <class Choice, class IsCurrent>
void ClubElementsView::Offer(std::vector<Choice>& choices, IsCurrent isCurrent,
                             void (ClubElementsView::*choose)(const Choice&)) {
  const Choice* first = nullptr;
  for (Choice& choice : choices) {
    // The index in the vector: the third choice gets 2.
    choice.Id = static_cast<std::int32_t>(&choice - choices.data());
    choice.OnSelect(false);
    choice.Button->Clicked.Add(this, [this, &choice, choose] { (this->*choose)(choice); });
    // Without a club the first choice wins and isCurrent isn't asked; with one, the first match
    // wins.
    if (!first && (!Presenter()->HasClub() || isCurrent(choice))) first = &choice;
  }
  // Chosen after the loop, because ChooseColor and ChooseAnimal compare the Ids of all choices,
  // and those must be set by then.
  if (first) (this->*choose)(*first);
}

void ClubElementsView::ChooseColor(const Prefabs::Views::ClubElementSelection& chosen) {
  // Sets each highlight and not just the new one, so the previous choice is cleared without being
  // remembered.
  for (const auto& color : Prefab()->LogoColorsHighlights) color.OnSelect(color.Id == chosen.Id);
  Presenter()->SelectColor(chosen.Content->Color(), chosen.Id);
}

// The highlight takes the place of the animal's own picture.
void ClubElementsView::ChooseAnimal(const Prefabs::Views::AffiliationElementSelection& chosen) {
  for (const auto& animal : Prefab()->AffiliationSelections) {
    animal.Content->Owner().SetActive(animal.Id != chosen.Id);
    animal.OnSelect(animal.Id == chosen.Id);
  }
  Presenter()->SelectAffiliation(chosen.Affiliation);
  // Both texts are found by affiliation; the Id serves to tell the highlights apart.
  Prefab()->AffiliationLabel->SetText(
      Translate(ClubsModel::GetAffiliationTranslationKey(chosen.Affiliation)));
  Prefab()->AffiliationDescriptionLabel->SetText(
      Translate(ClubsModel::GetAffiliationDescriptionTranslationKey(chosen.Affiliation)));
}

}  // namespace Veltro
