/*
 * Runs the profile screen, both for looking at a player and for changing one's own profile.
 * Initialize builds the rows of avatars and countries once, and OnEnterState fills in the player
 * on show. What is picked is held in selectedAvatar_ and selectedCountry_, and goes to the
 * presenter only on saving. Which inputs can be used follows from three things together: edit
 * mode, whether the texts are complete, and whether the UI is enabled. EnableEditing combines them
 * and has to be called after any of them changes.
 */
#include "app/clubs/profile/PlayerProfileView.h"

#include <algorithm>

#include "app/clubs/rows/ClubLogo.h"
#include "base/Classes.h"
#include "framework/ui/text/KeepWords.h"
#include "games/assets/TextureLibraries.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/scene/Random.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::PlayerProfileProperties, (PrefabBehaviour),
         (NoClubContainer, AvatarSelectionPage, CountrySelectionPage, AvatarComponentPrefab,
          RegionOptionGameObject, PlayerLevelProgressBar, FacebookButtonContainer, EnterClubsButton,
          LobbyButton, AvatarButton, CountryButton, EditButton, SaveButton, AvatarSaveButton,
          CountrySaveButton, UseFacebookButton, EnterClubsText, EditButtonLabelText, SaveButtonLabelText,
          EnterClubsButtonText, AvatarTitleText, AvatarOkButtonText, FlagOkButtonText,
          AvatarSelectYourRegionText, FacebookButtonText, AffiliationDecorations, AvatarImage, NameInputField,
          AboutInputField, NamePlaceholderText, AboutPlaceholderText, AvatarComponentParent, AvatarHighlight,
          RegionContentTransform, NameEditImage, AvatarEditImage, DescriptionEditImage, CountryEditImage,
          GemDivision, GemsDivisions))
DESCRIBE(PlayerProfileView, (PlayerProfileView::Base), ())

namespace {

using enum TranslationKeys;

// Both minimums are compared with a count of UTF-16 units, not of bytes, so a letter such as "é"
// counts once although it takes two bytes in UTF-8.
constexpr std::size_t MinNameCharacters = 3;
constexpr std::size_t MinAboutCharacters = 1;

}  // namespace

void PlayerProfileView::Initialize() {
  Presenter()->PlayerInfoSaved.Add(this, [this] { SetEditState(false); });
  Presenter()->UIEnabled().OnChange.Add(this, &PlayerProfileView::OnUIEnabledChanged);
  // This listener has to be in place before OnEnterState, where ShowAvatar raises the event for
  // the first picture.
  AvatarTextureLoaded.Add(this, &PlayerProfileView::OnAvatarLoaded);
  PopulateAvatars();
  PopulateRegionOptions();
  WriteTexts();
}

void PlayerProfileView::WriteTexts() {
  const auto screen = Prefab();
  screen->EditButtonLabelText->SetText(Translate(VIEW_PLAYER_PROFILE_INFO_EDIT_BUTTON_LABEL));
  screen->SaveButtonLabelText->SetText(Translate(VIEW_PLAYER_PROFILE_INFO_SAVE_BUTTON_LABEL));
  screen->EnterClubsButtonText->SetText(Translate(VIEW_PLAYER_PROFILE_INFO_ENTER_CLUBS));
  screen->AvatarTitleText->SetText(Translate(VIEW_PLAYER_PROFILE_INFO_AVATAR_TITLE));
  screen->AvatarOkButtonText->SetText(Translate(VIEW_PLAYER_PROFILE_INFO_AVATAR_OK_BUTTON));
  screen->FlagOkButtonText->SetText(Translate(VIEW_PLAYER_PROFILE_INFO_AVATAR_OK_BUTTON));
  screen->AvatarSelectYourRegionText->SetText(Translate(VIEW_PLAYER_PROFILE_INFO_REGION_TITLE));
  screen->FacebookButtonText->SetText(Translate(VIEW_PLAYER_PROFILE_USE_FACEBOOK_BUTTON_TEXT));
}

void PlayerProfileView::OnEnterState() {
  const auto screen = Prefab();
  const auto& profile = Presenter()->PlayerClubsProfile()->ProfileInfo;
  // A profile that is not known yet is shown as an empty one. The fields are filled before the
  // Changed handlers below are added, so this cannot set off the handlers of this entry.
  SetProfileFields(profile ? *profile : PlayerProfileClient::PlayerProfile());
  AddButtonHandlers();
  screen->NameInputField->Changed.Add(Entered(), this, &PlayerProfileView::OnNameTextChanged);
  screen->AboutInputField->Changed.Add(Entered(), this, &PlayerProfileView::OnAboutTextChanged);
  screen->NoClubContainer->SetActive(!Presenter()->ClubsModel()->IsInClub());
  screen->AvatarSelectionPage->SetActive(false);
  screen->CountrySelectionPage->SetActive(false);
  SetAffiliationDecoration();
  SetLeagueGem();
  // Comes last to drop any edit mode left from an earlier visit and to set the buttons for the
  // player now on show.
  SetEditState(false);
}

// ---- Who is on show

void PlayerProfileView::SetProfileFields(const PlayerProfileClient::PlayerProfile& profile) {
  const auto screen = Prefab();
  const bool isSelf = Presenter()->IsSelf();
  screen->NamePlaceholderText->SetText(Translate(VIEW_PLAYER_PROFILE_INFO_NAME_PLACEHOLDER));
  screen->AboutPlaceholderText->SetText(isSelf ? Translate(VIEW_PLAYER_PROFILE_INFO_ABOUT_PLACEHOLDER)
                                               : Translate(NOT_LOCALISED, ""));
  screen->PlayerLevelProgressBar->SetActive(isSelf);
  // This button saves at once, so it shows only where the profile may be changed and there is an
  // account to take data from.
  screen->FacebookButtonContainer->SetActive(Presenter()->CanBeChanged() &&
                                             Presenter()->IsFacebookSignedIn());
  screen->NameInputField->SetText(profile.Name.value_or(""));
  screen->AboutInputField->SetText(profile.Description.value_or(""));
  ShowAvatar(profile.AvatarId);
  ShowFlag(ClubsClient::FromProfile(profile.CountryCode));
}

void PlayerProfileView::ShowAvatar(std::optional<std::int32_t> id) {
  // No id keeps the earlier choice. With 7 selected, an empty id leaves 7, while -1 replaces it
  // and makes a later save use the picture of the connected account.
  selectedAvatar_ = id.value_or(selectedAvatar_);
  const auto picture = PictureOfPlayer(id, Presenter()->PlayerAvatarLibrary(), Presenter()->OwnPicture());
  // With no picture to show, the event is not raised and the image stays as it was.
  if (picture) AvatarTextureLoaded.Raise(picture);
}

void PlayerProfileView::OnAvatarLoaded(const Ref<Lumen::Texture>& picture) {
  Prefab()->LobbyButton->SetInteractable(true);
  Prefab()->AvatarImage->SetTexture(picture);
}

void PlayerProfileView::ShowFlag(std::optional<ClubsClient::Countries> country) {
  // The choice is stored before the library is asked for, so it can be saved even when there are
  // no flags to draw.
  selectedCountry_ = country;
  if (const auto flags = Presenter()->CountryFlagLibrary()) {
    Prefab()->CountryButton->Owner().Get<Lumen::Image>()->SetSprite(country ? flags->GetFlag(*country)
                                                                            : flags->GetDefaultFlag());
  }
}

// Who is in no club gets any animal.
void PlayerProfileView::SetAffiliationDecoration() {
  const auto& decorations = Prefab()->AffiliationDecorations;
  const auto club = Presenter()->ClubsModel()->Club();
  // The affiliation serves as an index, so the decorations in the prefab must be in the order of
  // its values: value 2 shows the third one and hides the rest. Without a club, a club id or an
  // affiliation, the pick is drawn anew on each entry.
  const std::size_t shown = club && club->Id && club->Affiliation
                                ? static_cast<std::size_t>(*club->Affiliation)
                                : Lumen::Random::Between<std::size_t>(0, decorations.size());
  for (std::size_t i = 0; i < decorations.size(); ++i) decorations[i]->SetActive(i == shown);
}

void PlayerProfileView::SetLeagueGem() {
  const auto gem = GemOf(Prefab()->GemsDivisions, Presenter()->GetClubDivision());
  // A division without a gem leaves the present sprite alone.
  if (gem) Prefab()->GemDivision->SetSprite(gem);
}

// ---- Changing it

void PlayerProfileView::AddButtonHandlers() {
  const auto screen = Prefab();
  const auto presenter = Presenter();
  // Makes a click handler that opens or closes a page. The handler runs long after this method has
  // returned, so it holds its own copies of the page and the flag.
  const auto turn = [this](const Lumen::Handle<Lumen::Object>& page, bool isOpen) {
    return [this, page, isOpen] { OnPageSelected(page, isOpen); };
  };
  screen->LobbyButton->Clicked.Add(Entered(), presenter.Get(), &PlayerProfilePresenter::TriggerBackToLobby);
  screen->EnterClubsButton->Clicked.Add(Entered(), presenter.Get(),
                                        &PlayerProfilePresenter::TriggerToClubCreateOrJoin);
  screen->EditButton->Clicked.Add(Entered(), [this] { SetEditState(true); });
  screen->SaveButton->Clicked.Add(Entered(), this, &PlayerProfileView::OnSaveClicked);
  // The avatar and country buttons get two handlers each. The routine started here waits for the
  // end of the frame, and by then the handler added further down has opened the page in the same
  // click.
  screen->AvatarButton->Clicked.Add(Entered(), [this] { StartRoutine(HighlightSelectedAvatar()); });
  screen->CountryButton->Clicked.Add(Entered(), [this] { StartRoutine(HighlightSelectedCountry()); });
  screen->AvatarButton->Clicked.Add(Entered(), turn(screen->AvatarSelectionPage, true));
  screen->CountryButton->Clicked.Add(Entered(), turn(screen->CountrySelectionPage, true));
  screen->AvatarSaveButton->Clicked.Add(Entered(), turn(screen->AvatarSelectionPage, false));
  screen->CountrySaveButton->Clicked.Add(Entered(), turn(screen->CountrySelectionPage, false));
  screen->UseFacebookButton->Clicked.Add(Entered(), this, &PlayerProfileView::LoadFacebookData);
}

void PlayerProfileView::OnUIEnabledChanged(bool enabled) {
  const auto screen = Prefab();
  for (const auto& button :
       {screen->LobbyButton, screen->EditButton, screen->EnterClubsButton, screen->UseFacebookButton}) {
    button->SetInteractable(enabled);
  }
  // The inputs cannot simply follow the flag as the buttons above do, since that would open them
  // outside edit mode.
  EnableEditing();
}

void PlayerProfileView::SetEditState(bool isEditing) {
  const auto screen = Prefab();
  const bool canBeChanged = Presenter()->CanBeChanged();
  // A request to edit is ignored for another player's profile, or for one that is not loaded.
  // Neither Edit nor Save is shown then; otherwise exactly one of them is.
  isEditing_ = isEditing && canBeChanged;
  // Taken as true until a text changes, as only the Changed handlers work it out.
  isComplete_ = true;
  screen->SaveButton->Owner().SetActive(isEditing_);
  screen->EditButton->Owner().SetActive(canBeChanged && !isEditing_);
  for (const auto& mark : {screen->NameEditImage, screen->AvatarEditImage, screen->DescriptionEditImage,
                           screen->CountryEditImage}) {
    mark->SetEnabled(isEditing_);
  }
  EnableEditing();
}

// Not while it is being saved: what is typed then would be shown, but not kept.
void PlayerProfileView::EnableEditing() {
  const bool isEnabled = isEditing_ && Presenter()->UIEnabled().Value();
  Prefab()->NameInputField->SetInteractable(isEnabled);
  Prefab()->AboutInputField->SetInteractable(isEnabled);
  Prefab()->AvatarButton->SetInteractable(isEnabled);
  Prefab()->CountryButton->SetInteractable(isEnabled);
  // Only Save depends on complete texts. If the inputs did too, a name that had become too short
  // could not be put right.
  Prefab()->SaveButton->SetInteractable(isEnabled && isComplete_);
}

void PlayerProfileView::OnNameTextChanged(const std::string& name) {
  // The cleaned text must be back in the field before the check, which reads the field and not the
  // argument.
  Prefab()->NameInputField->SetText(KeepWords(name, " "));
  CheckAndSetSaveButtonInteractable();
}

void PlayerProfileView::OnAboutTextChanged(const std::string& about) {
  Prefab()->AboutInputField->SetText(KeepDescription(about));
  CheckAndSetSaveButtonInteractable();
}

void PlayerProfileView::CheckAndSetSaveButtonInteractable() {
  // The name is measured without the spaces around it: " Al " counts as 2 and blocks saving, while
  // "Ana" counts as 3 and passes. The description is measured as it stands.
  isComplete_ = ToUtf16(Trim(Prefab()->NameInputField->Text())).size() >= MinNameCharacters &&
                ToUtf16(Prefab()->AboutInputField->Text()).size() >= MinAboutCharacters;
  EnableEditing();
}

void PlayerProfileView::OnSaveClicked() {
  const auto screen = Prefab();
  // Trims the name in the field itself, so that what is shown is also what is sent and what was
  // measured.
  screen->NameInputField->SetText(std::string(Trim(screen->NameInputField->Text())));
  // The sign of the id decides whose picture is used: -1 passes true and the presenter adds the
  // address of the account's picture, while 12 passes false.
  Presenter()->UpdateProfile(screen->NameInputField->Text(), screen->AboutInputField->Text(),
                             selectedCountry_, selectedAvatar_, selectedAvatar_ < 0);
}

void PlayerProfileView::LoadFacebookData() {
  const std::string name = Presenter()->FacebookUserName();
  // An account without a name leaves the typed one in place. The save below takes the description
  // and country as they stand on the screen.
  if (!name.empty()) Prefab()->NameInputField->SetText(name);
  ShowAvatar(selectedAvatar_);
  OnSaveClicked();
}

// ---- Pictures and flags to choose from

void PlayerProfileView::PopulateAvatars() {
  avatars_.WithPrefab(Prefab()->AvatarComponentPrefab, &Prefab()->AvatarComponentParent->Owner());
  const auto pictures = Presenter()->PlayerAvatarLibrary();
  // With no library the page stays without rows, and the rest of the screen still works.
  if (!pictures) return;
  // The vector is a local one, so removing and shuffling entries leaves the library's own order
  // alone. NoAvatar goes first and so is never offered as a choice.
  std::vector<TextureDefinition> shuffled = pictures->Avatars();
  std::erase_if(shuffled,
                [](const TextureDefinition& picture) { return picture.id == PlayerAvatarLibrary::NoAvatar; });
  Lumen::Random::Shuffle(shuffled);
  for (const TextureDefinition& picture : shuffled) {
    const auto row =
        avatars_.Add(MakeRef<IAvatarComponentDecorator>(Presenter()->ProfileModel(), picture.id));
    row->Pressed.Add(this, &PlayerProfileView::OnAvatarSelected);
    // The listener is called at once to show the texture already there, and again if the decorator
    // is given another one later. It belongs to the row, whose image it fills.
    row->Decorator->Avatar().AddListenerAndCallIt(
        row.Get(),
        [image = row->Prefab()->Avatar](const Ref<Lumen::Texture>& texture) { image->SetTexture(texture); });
  }
}

void PlayerProfileView::PopulateRegionOptions() {
  countries_.WithPrefab(Prefab()->RegionOptionGameObject, &Prefab()->RegionContentTransform->Owner());
  for (const ClubsClient::Countries country : ClubsClient::AllCountries()) {
    // ALL is left out so that it cannot be picked as a player's country.
    if (country == ClubsClient::Countries::ALL) continue;
    const auto row =
        countries_.Add(MakeRef<IClubRegionComponentDecorator>(Presenter()->ClubsModel(), country));
    row->Pressed.Add(this, &PlayerProfileView::OnCountrySelected);
  }
}

void PlayerProfileView::OnAvatarSelected(const Lumen::Handle<AvatarComponentView>& chosen) {
  const auto& picture = chosen->Decorator->Avatar().Value();
  // Picking changes the screen and tells the listeners of the static event, but saves nothing. The
  // id is kept for OnSaveClicked, and for finding the row when the page is opened again.
  Presenter()->SelectAvatar(picture, chosen->Decorator->Id);
  Prefab()->AvatarImage->SetTexture(picture);
  SetHighlightPosition(chosen);
  selectedAvatar_ = chosen->Decorator->Id;
}

void PlayerProfileView::OnCountrySelected(const Lumen::Handle<ClubRegionComponentView>& chosen) {
  countries_.Select(chosen);
  Presenter()->SelectCountry(chosen->Decorator->Sprite.Value(), chosen->Decorator->Id);
  // ShowFlag also stores the country, so nothing more is needed here for the save.
  ShowFlag(chosen->Decorator->Id);
}

void PlayerProfileView::SetHighlightPosition(const Lumen::Handle<AvatarComponentView>& chosen) {
  avatars_.Select(chosen);
  Prefab()->AvatarHighlight->Owner().SetActive(true);
  // The highlight is a single object shared by all rows, placed where the chosen row is now. The
  // row must therefore have been laid out already.
  Prefab()->AvatarHighlight->SetPosition(chosen->Owner().Transform().Position());
}

// A page has just opened, and its rows have their places only when it is drawn.
Lumen::Routine PlayerProfileView::HighlightSelectedAvatar() {
  co_yield Lumen::EndOfFrame{};
  const auto isSelected = [this](const IAvatarComponentDecorator& row) { return row.Id == selectedAvatar_; };
  // If no row has the selected id, the highlight is left as it was.
  if (const auto row = avatars_.Find(isSelected)) SetHighlightPosition(row);
}

Lumen::Routine PlayerProfileView::HighlightSelectedCountry() {
  co_yield Lumen::EndOfFrame{};
  // An empty selectedCountry_ equals no row's id, so without a country nothing gets selected.
  const auto isSelected = [this](const IClubRegionComponentDecorator& row) {
    return row.Id == selectedCountry_;
  };
  if (const auto row = countries_.Find(isSelected)) countries_.Select(row);
}

}  // namespace Veltro
