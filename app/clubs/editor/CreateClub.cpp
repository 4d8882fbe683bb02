/*
 * Lets a player found a club or change the one they have, with one screen serving both cases. The
 * view reads the texts from its input fields and keeps the chosen look in look_, which its Take
 * methods fill, either from the existing club or from the static events of the choices. On a press
 * it hands both to the presenter, which turns the UI off, sends the request and turns the UI on
 * again with the answer. Refused fields travel back through an event to be marked on the screen.
 * The presenter's Initialize settles whether this is founding or editing, so it must run before
 * the view asks HasClub.
 */
#include "app/clubs/editor/CreateClub.h"

#include "app/competitions/ILeaguesModel.h"
#include "base/Classes.h"
#include "core/promises/PromiseChain.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/Error.h"
#include "framework/ui/text/KeepWords.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "games/assets/TextureLibraries.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Toggle.h"

namespace Veltro {

// The names have to match the members declared in the header, odd spellings such as PheonixBorder
// included, so a field renamed there must be renamed here too.
DESCRIBE(Prefabs::Views::CreateClubProperties, (PrefabBehaviour),
         (LaunchClubButton, SaveClubButton, LobbyButton, BackButton, ClubNameInputEditButton,
          ClubInfoInputEditButton, ClubNameInputLockIcon, LaunchClubParent, BackButtonText, CreateLogoTabText,
          CreateLogoTabSelectedText, CreateAffiliationTabText, CreateAffiliationTabSelectedText,
          CreateRegionTabText, CreateRegionTabSelectedText, CreateCreateLogoText, CreateChooseLogoImageText,
          CreateChooseBackgroundLogoText, CreateChooseBackgroundColorText, CreateBackButtonText,
          CreateSelectAffiliationText, CreateSelectRegionText, CreateLaunchText, SaveAndExitText,
          ClubNameInput, ClubInfoInput, ClubElements, LogoForeground, LogoBackground, AffiliationBorder,
          RegionFlag, ForegroundPreview, BackgroundPreview, ColorPreview, NameErrorImage,
          DescriptionErrorImage, GemDivision, PheonixBorder, TigerBorder, DragonBorder, CreateClubAnimator,
          CreateNameClubText, CreateDescriptionClubText, GemsDivisions))
DESCRIBE(CreateClubPresenter, (ClubScreenPresenter),
         (ClubCreated, Back, BackToAdmin, BackToLobby, ValidationError))
DESCRIBE(CreateClubView, (CreateClubView::Base), ())

// ---- Founding and changing

void CreateClubPresenter::Initialize() {
  // Read once and kept, so the screen doesn't turn from founding to editing midway when the player
  // gains a club.
  hasClub_ = Get<IClubsModel>()->IsInClub();
  // The base class is started only for a player with a club. OnStartState decides by the same
  // flag, so either both steps of the base run or neither does.
  if (hasClub_) ClubScreenPresenter::Initialize();
}

void CreateClubPresenter::OnStartState() {
  if (hasClub_) ClubScreenPresenter::OnStartState();
}

std::int32_t CreateClubPresenter::GetClubDivision(std::int64_t tierId) {
  return Get<ILeaguesModel>()->GetDivisionForTier(tierId);
}

IBindableProperty<bool>& CreateClubPresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }
void CreateClubPresenter::EnableUI() { Get<IApplicationModel>()->EnableUI(); }
void CreateClubPresenter::DisableUI() { Get<IApplicationModel>()->DisableUI(); }

// The UI stays off from here until the answer, and both outcomes turn it on again: success in the
// handler below, failure at the end of OnFailed. The name is trimmed, while the description goes
// out as written. A country or animal that nobody has chosen is replaced by a fixed default, ALL
// or PHOENIX.
void CreateClubPresenter::LaunchClub(std::string_view name, const std::string& description,
                                     const ClubLook& look) {
  DisableUI();
  Get<IClubsModel>()
      ->CreateClub(std::string(Trim(name)), description, look.Country.value_or(ClubsClient::Countries::ALL),
                   look.Affiliation.value_or(Affiliation::PHOENIX), look.MainId, look.BackgroundId,
                   look.Color)
      ->Then(this,
             [this](const Ref<IJoinResponse>& response) {
               // The UI comes back before the trigger fires, so whoever answers ClubCreated meets
               // it enabled and may turn it off again.
               EnableUI();
               ClubCreated.Fire({true, response->Club});
             })
      ->Fail(this, &CreateClubPresenter::OnFailed);
}

// Sends the club's present name, since the name can't be edited. Country and animal are passed on
// as optionals, so unset ones reach the model unset, unlike in LaunchClub. The local copy is
// refreshed after the update, and BackToAdmin fires only when both steps are done.
void CreateClubPresenter::UpdateClub(const std::string& description, const ClubLook& look) {
  DisableUI();
  // The first step copies description and look, because they come in as references that may be
  // gone by the time the chain runs it.
  PromiseChain::Make()
      ->Chain(this,
              [=, this] {
                return Get<IClubsModel>()->UpdateClub(GetClubName(), description, look.Country,
                                                      look.Affiliation, look.MainId, look.BackgroundId,
                                                      look.Color);
              })
      ->Chain(this, [this] { return Get<IClubsModel>()->UpdateLocalInfoClub(); })
      ->Do()
      ->Then(this,
             [this] {
               EnableUI();
               BackToAdmin.Fire();
             })
      ->Fail(this, &CreateClubPresenter::OnFailed);
}

// Both requests end here when they fail. A failure that names fields goes two ways: by the event
// to the view, which marks them, and by the trigger to whoever is linked to it. Any other failure
// raises the generic error.
void CreateClubPresenter::OnFailed(const Failure& why) {
  if (const RefusedFields fields = FieldsOf(why)) {
    ValidationErrorEvent.Raise(fields);
    ValidationError.Fire(fields);
  } else {
    ThrowErrorAndRestart(Error::GenericError);
  }
  // Needed for either kind of failure, since LaunchClub and UpdateClub have turned the UI off.
  EnableUI();
}

// ---- The screen

// What is written and chosen stays while a popup lies above, so all is filled in here.
void CreateClubView::Initialize() {
  using Choices = ClubElementsPresenter;
  const auto screen = Prefab();
  WriteTexts();
  FollowTabs();
  // This one flag decides the layout: the launch button and a free name for founding, the save
  // button, the lock icon and a fixed name for editing.
  const bool isEditing = Presenter()->HasClub();
  screen->LaunchClubParent->SetActive(!isEditing);
  screen->SaveClubButton->Owner().SetActive(isEditing);
  screen->ClubNameInputLockIcon->SetActive(isEditing);
  screen->ClubNameInputEditButton->Owner().SetActive(!isEditing);
  screen->ClubNameInput->SetInteractable(!isEditing);
  // The club is dereferenced without a null check, so this rests on the flag. It comes before the
  // subscriptions below, so that what the choices report replaces what the club had.
  if (isEditing) ShowClub(*Presenter()->Club());
  ShowDivision();

  // The events are static, so no handle on the presenter of the choices is needed. For a new club
  // they are what first fills look_, so listening has to start before the choices begin to report.
  Choices::OnBackgroundSelected.Add(this, &CreateClubView::TakeBackground);
  Choices::OnForegroundselected.Add(this, &CreateClubView::TakeForeground);
  Choices::OnColorSelected.Add(this, &CreateClubView::TakeColor);
  Choices::OnAffiliationSelected.Add(this, &CreateClubView::TakeAffiliation);
  Choices::OnRegionselected.Add(this, &CreateClubView::TakeRegion);
  Presenter()->UIEnabled().OnChange.Add(this, &CreateClubView::OnUIEnabledChanged);
  Presenter()->ValidationErrorEvent.Add(this, &CreateClubView::MarkRefused);
}

// Handlers of the player's input are added with Entered() as owner, unlike those in Initialize,
// which are added with the view. The lambdas read the texts and look_ when a button is pressed,
// not when they are added, so the latest entries are sent.
void CreateClubView::OnEnterState() {
  const auto screen = Prefab();
  auto* const presenter = Presenter().Get();
  screen->ClubNameInput->Changed.Add(Entered(), this, &CreateClubView::OnNameChanged);
  screen->ClubInfoInput->Changed.Add(Entered(), this, &CreateClubView::OnDescriptionChanged);
  screen->LaunchClubButton->Clicked.Add(Entered(), [this] {
    Presenter()->LaunchClub(Prefab()->ClubNameInput->Text(), Prefab()->ClubInfoInput->Text(), look_);
  });
  screen->SaveClubButton->Clicked.Add(
      Entered(), [this] { Presenter()->UpdateClub(Prefab()->ClubInfoInput->Text(), look_); });
  screen->BackButton->Clicked.Add(Entered(), presenter, &CreateClubPresenter::GoBack);
  screen->LobbyButton->Clicked.Add(Entered(), presenter, &CreateClubPresenter::GoBackToLobby);
  screen->ClubNameInputEditButton->Clicked.Add(Entered(), [this] { Prefab()->ClubNameInput->Focus(); });
  screen->ClubInfoInputEditButton->Clicked.Add(Entered(), [this] { Prefab()->ClubInfoInput->Focus(); });
}

void CreateClubView::WriteTexts() {
  using enum TranslationKeys;
  const auto screen = Prefab();
  // A tab has one label for its plain state and one for its selected state, so both take the same
  // key.
  const std::pair<Lumen::Handle<Lumen::Label>, TranslationKeys> texts[] = {
      {screen->BackButtonText, COMPONENT_BACK_BUTTON},
      {screen->CreateLogoTabText, CREATE_CLUB_LOGO_TAB},
      {screen->CreateLogoTabSelectedText, CREATE_CLUB_LOGO_TAB},
      {screen->CreateAffiliationTabText, CREATE_CLUB_AFFILIATION_TAB},
      {screen->CreateAffiliationTabSelectedText, CREATE_CLUB_AFFILIATION_TAB},
      {screen->CreateRegionTabText, CREATE_CLUB_REGION_TAB},
      {screen->CreateRegionTabSelectedText, CREATE_CLUB_REGION_TAB},
      {screen->CreateCreateLogoText, CREATE_CLUB_CREATE_LOGO_TEXT},
      {screen->CreateChooseLogoImageText, CREATE_CLUB_CHOOSE_LOGO_IMAGE_TEXT},
      {screen->CreateChooseBackgroundLogoText, CREATE_CLUB_CHOOSE_BACKGROUND_LOGO_TEXT},
      {screen->CreateChooseBackgroundColorText, CREATE_CLUB_CHOOSE_BACKGROUND_COLOR_TEXT},
      {screen->CreateNameClubText, CREATE_CLUB_NAME_YOUR_CLUB_TEXT},
      {screen->CreateDescriptionClubText, CREATE_CLUB_DESCRIPTION_HERE_TEXT},
      {screen->CreateBackButtonText, CREATE_CLUB_BACK_BUTTON},
      {screen->CreateSelectAffiliationText, CREATE_CLUB_SELECT_AFFILIATION},
      {screen->CreateSelectRegionText, CREATE_CLUB_SELECT_REGION},
      {screen->CreateLaunchText, CREATE_CLUB_LAUNCH_BUTTON},
      {screen->SaveAndExitText, CREATE_CLUB_SAVE_AND_EXIT_BUTTON}};
  for (const auto& [label, key] : texts) label->SetText(Translate(key));
}

// The page of the tab that has changed last is shown.
void CreateClubView::FollowTabs() {
  const auto editor = Prefab()->ClubElements;
  // The index counts the toggles in the order in which GetAllBelow yields them, so the pages must
  // stand in the same order: the third toggle shows the page at index 2. The handler copies pages
  // and index, as it outlives this call.
  const auto follow = [this](const Lumen::Handle<Lumen::Object>& tabs,
                             const Lumen::Handle<ActiveViewSelector>& pages) {
    std::int32_t index = 0;
    for (const auto& tab : tabs->GetAllBelow<Lumen::Toggle>()) {
      tab->Changed.Add(this, [pages, index](bool) { pages->SelectViewGameObject(index); });
      ++index;
    }
  };
  follow(editor->PageTabsContainer, editor->PageTabContentSelector);
  follow(editor->LogoTabsContainer, editor->LogoTabContentSelector);
}

// What isn't on offer tells nothing of itself, and stays as the club has it.
void CreateClubView::ShowClub(const ClubsClient::IClub& club) {
  // Uses the same Take methods as the events, so a part that nobody touches is saved with the
  // club's own value. The country isn't taken here: look_.Country stays unset until a region is
  // reported.
  const auto screen = Prefab();
  screen->ClubNameInput->SetText(Presenter()->GetClubName().value_or(""));
  screen->ClubInfoInput->SetText(Presenter()->GetClubDescription().value_or(""));
  const auto pictures = Presenter()->ClubLogoLibrary();
  // The club keeps its ids as text, and one that doesn't parse leaves the default 0 in look_.
  // Without a library the picture is null, yet the id is still taken, so saving sends it back
  // unchanged.
  if (const auto id = ParseInteger<std::int32_t>(club.LogoMainId.value_or(""))) {
    TakeForeground(pictures ? pictures->GetForegroundLogo(*id) : nullptr, *id);
  }
  if (const auto id = ParseInteger<std::int32_t>(club.LogoBackgroundId.value_or(""))) {
    TakeBackground(pictures ? pictures->GetBackgroundLogo(*id) : nullptr, *id);
  }
  // The 0 is a filler, as TakeColor ignores the place among the colors.
  if (const auto color = Lumen::Color::Parse(club.LogoHex.value_or(""))) TakeColor(*color, 0);
  if (club.Affiliation) TakeAffiliation(*club.Affiliation);
}

// A new club, or one without a league status or a tier, counts as division 0. If GemOf finds no
// gem, the sprite stays as it was.
void CreateClubView::ShowDivision() {
  const auto club = Presenter()->HasClub() ? Presenter()->Club() : nullptr;
  const auto status = club ? club->LeaguesOverallParticipationStatus : nullptr;
  const std::int32_t division =
      status && status->CurrentTierId ? Presenter()->GetClubDivision(*status->CurrentTierId) : 0;
  if (const auto gem = GemOf(Prefab()->GemsDivisions, division)) Prefab()->GemDivision->SetSprite(gem);
}

// ---- What is chosen

void CreateClubView::TakeBackground(const Ref<Lumen::Sprite>& picture, std::int32_t id) {
  // look_ is what will be sent and the images only show it, so they have to change together.
  look_.BackgroundId = id;
  Prefab()->LogoBackground->SetSprite(picture);
  Prefab()->LogoBackground->SetEnabled(true);
  Prefab()->BackgroundPreview->SetSprite(picture);
}

// Works like TakeBackground, for the symbol in front.
void CreateClubView::TakeForeground(const Ref<Lumen::Sprite>& picture, std::int32_t id) {
  look_.MainId = id;
  Prefab()->LogoForeground->SetSprite(picture);
  Prefab()->LogoForeground->SetEnabled(true);
  Prefab()->ForegroundPreview->SetSprite(picture);
}

// The place among the colors on offer stays unnamed, because the club's color is sent as hex text.
// Only the background is tinted, not the symbol.
void CreateClubView::TakeColor(const Lumen::Color& color, std::int32_t) {
  look_.Color = color.Hex();
  Prefab()->LogoBackground->SetColor(color);
  Prefab()->ColorPreview->SetColor(color);
}

void CreateClubView::TakeAffiliation(Affiliation affiliation) {
  look_.Affiliation = affiliation;
  Prefab()->AffiliationBorder->SetSprite(BorderOf(*Prefab(), affiliation));
}

// Once this has run, LaunchClub no longer falls back to ALL, and UpdateClub sends a country
// instead of an unset one.
void CreateClubView::TakeRegion(const Ref<Lumen::Sprite>& flag, ClubsClient::Countries country) {
  look_.Country = country;
  Prefab()->RegionFlag->SetSprite(flag);
  Prefab()->RegionFlag->SetEnabled(true);
}

// ---- What is written

void CreateClubView::OnNameChanged(const std::string& name) {
  // The mark belonged to the text that was refused, so an edit clears it.
  Prefab()->NameErrorImage->SetEnabled(false);
  // The filtered text goes back into the field before the check below, which reads the field and
  // not the argument.
  Prefab()->ClubNameInput->SetText(KeepWords(name, " "));
  CheckEnableCreateClubUI();
}

void CreateClubView::OnDescriptionChanged(const std::string& description) {
  Prefab()->DescriptionErrorImage->SetEnabled(false);
  Prefab()->ClubInfoInput->SetText(KeepDescription(description));
  CheckEnableCreateClubUI();
}

// Marks are only set here and are cleared by the change handlers, so each stays until its field is
// edited. One answer may mark both fields, and other field names are passed over.
void CreateClubView::MarkRefused(const CreateClubPresenter::RefusedFields& fields) {
  for (const auto& refused : *fields) {
    if (refused->Field == "name") Prefab()->NameErrorImage->SetEnabled(true);
    if (refused->Field == "description") Prefab()->DescriptionErrorImage->SetEnabled(true);
  }
}

// True as soon as one of the two is empty, in spite of the name: the name Foxes without a
// description gives true.
bool CreateClubView::NameAndDescrEmpty() const {
  return Prefab()->ClubNameInput->Text().empty() || Prefab()->ClubInfoInput->Text().empty();
}

void CreateClubView::CheckEnableCreateClubUI() {
  if (NameAndDescrEmpty()) return;
  // Follows the UI state instead of being plainly set to true, so an edit can't bring the button
  // back while a request keeps the UI off.
  Prefab()->LaunchClubButton->SetInteractable(Presenter()->UIEnabled().Value());
  Prefab()->CreateClubAnimator->SetFlag("Open", true);
}

// Turning the UI on must not undo other rules: the name stays locked for an existing club, and
// launching still needs both texts. With enabled true, a name and an empty description, the launch
// button stays off while the five buttons in the loop come on.
void CreateClubView::OnUIEnabledChanged(bool enabled) {
  const auto screen = Prefab();
  for (const auto& button : {screen->BackButton, screen->LobbyButton, screen->SaveClubButton,
                             screen->ClubNameInputEditButton, screen->ClubInfoInputEditButton}) {
    button->SetInteractable(enabled);
  }
  screen->ClubNameInput->SetInteractable(enabled && !Presenter()->HasClub());
  screen->ClubInfoInput->SetInteractable(enabled);
  screen->LaunchClubButton->SetInteractable(enabled && !NameAndDescrEmpty());
}

}  // namespace Veltro
