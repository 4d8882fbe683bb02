/*
 * Runs the popup that asks for a club name and a country. Each change of either field decides anew
 * whether the confirm button can be pressed. Confirming writes both criteria to the clubs model
 * and closes the popup.
 */
#include "app/clubs/join/ClubSearch.h"

#include "app/clubs/IClubsModel.h"
#include "base/Classes.h"
#include "framework/ui/text/KeepWords.h"
#include "framework/ui/widgets/RegionOptionData.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ClubSearchProperties, (PrefabBehaviour),
         (CloseButton, ConfirmButton, ClubSearchTitle, ConfirmButtonText, ClubNameInputField,
          ClubNamePlaceholder, CountryDropdown))
DESCRIBE(ClubSearchPresenter, (PresenterBehaviour), (Close))
DESCRIBE(ClubSearchView, (ClubSearchView::Base), ())

namespace {

// Counted in UTF-16 units and not in bytes, so "été" is long enough with three, though it takes
// five bytes in UTF-8.
constexpr std::size_t MinClubNameLength = 3;

}  // namespace

std::string RegionKey(std::string_view country) { return "REGION_NAME_" + ToUpper(country); }

void ClubSearchPresenter::ConfirmSearch(std::string_view clubName, const std::string& region) {
  // The criteria must be stored before Close fires, since the screen behind reads them when it is
  // entered again.
  Get<IClubsModel>()->SetClubSearchCriteria(std::string(Trim(clubName)), region);
  Close.Fire();
}

void ClubSearchView::Initialize() {
  const auto popup = Prefab();
  Lumen::Dropdown::OptionList countries;
  for (const ClubsClient::Countries country : ClubsClient::AllCountries()) {
    const std::string name = ClubsClient::CountriesConverter::ToString(country);
    // Each option keeps the wire string beside the translated name, so Confirm can hand on the
    // country without translating back.
    countries.push_back(MakeRef<RegionOptionData>(name, Translate(RegionKey(name))));
  }
  popup->CountryDropdown->SetOptions(std::move(countries));
  popup->ClubSearchTitle->SetText(InCapitals(Translate(TranslationKeys::CLUBS_SEARCH_TITLE)));
  popup->ClubNamePlaceholder->SetText(Translate(TranslationKeys::CLUBS_SEARCH_NAME_PLACEHOLDER));
  popup->ConfirmButtonText->SetText(Translate(TranslationKeys::CLUBS_SEARCH_CONFIRM_BUTTON));
}

void ClubSearchView::OnEnterState() {
  const auto popup = Prefab();
  popup->CloseButton->Clicked.Add(Entered(), Presenter().Get(), &ClubSearchPresenter::ClosePopup);
  popup->ConfirmButton->Clicked.Add(Entered(), this, &ClubSearchView::Confirm);
  popup->ClubNameInputField->Changed.Add(Entered(), this, &ClubSearchView::OnNameChanged);
  popup->CountryDropdown->Changed.Add(Entered(), [this](std::int32_t) { AllowConfirm(); });
}

void ClubSearchView::OnNameChanged(const std::string& name) {
  // The filtered text is written back first, because AllowConfirm reads the field and not the
  // argument. "ab!?" becomes "ab" and is then too short.
  Prefab()->ClubNameInputField->SetText(KeepWords(name, " "));
  AllowConfirm();
}

void ClubSearchView::AllowConfirm() {
  const std::string& name = Prefab()->ClubNameInputField->Text();
  // A country suffices only while the name is empty. Index 0 is the entry that names no single
  // country, so it never suffices by itself. With "ab" typed, even index 1 leaves the button
  // disabled.
  const bool isCountryEnough = Prefab()->CountryDropdown->Index() >= 1 && name.empty();
  Prefab()->ConfirmButton->SetInteractable(isCountryEnough || ToUtf16(name).size() >= MinClubNameLength);
}

void ClubSearchView::Confirm() {
  const auto& countries = *Prefab()->CountryDropdown;
  // Initialize fills the dropdown with RegionOptionData alone, which is what lets the result of
  // the cast be used without a check.
  const auto chosen = dynamic_pointer_cast<RegionOptionData>(
      countries.Options()[static_cast<std::size_t>(countries.Index())]);
  Presenter()->ConfirmSearch(Prefab()->ClubNameInputField->Text(), chosen->RegionStringEnum);
}

}  // namespace Veltro
