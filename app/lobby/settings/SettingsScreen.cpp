/*
 * Runs the settings screen with its language, sound, support and legal link controls. The view
 * fills the controls and passes clicks and changes to the presenter, which calls the models for
 * locale, mixers, consent, analytics and the application. The presenter's Initialize must run
 * before the links are set up, because most of them are judged by the addresses it stores. A
 * change of language ends with a restart of the app.
 */
#include "app/lobby/settings/SettingsScreen.h"

#include <algorithm>

#include "app/ingame/INotificationsModel.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "bridges/consent/GDPRModel.h"
#include "core/promises/PromiseChain.h"
#include "framework/app/IApplicationModel.h"
#include "framework/sound/IMixerModel.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/device/App.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Dropdown.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Toggle.h"

namespace Veltro {

using Prefabs::Groups::Shared::ButtonGroup;
using Prefabs::Groups::Shared::ButtonGroupExtensions;
using Prefabs::Views::SettingsProperties;

namespace Norvik {

DESCRIBE(SettingsPresenter, (PresenterBehaviour), (OpenSupport, SelectedLanguageChanged, Close))

namespace {

// A text that is missing gives its key in brackets, which is no page.
bool IsWebAddress(std::string_view url) { return url.starts_with("https://") || url.starts_with("http://"); }

}  // namespace

void SettingsPresenter::Initialize() {
  isAudioMuted_.Set(Get<IMixerModel>()->AreAllMixersMuted());

  // The addresses are fetched here once. Two come from the application model and two from the
  // translations, so the latter can differ by language.
  const auto application = Get<IApplicationModel>();
  termsAndConditionsUrl_ = application->TermsAndConditionsUrl().value_or("");
  privacyPolicyUrl_ = application->PrivatePolicyUrl().value_or("");
  responsiblePlayUrl_ = Translator().Translate(TranslationKeys::COMPONENT_SETTINGS_RESPONSIBLE_PLAY_LINK_URL);
  noSellDataUrl_ = Translator().Translate(TranslationKeys::COMPONENT_SETTINGS_NOSELLDATA_LINK_URL);
}

IBindableProperty<bool>& SettingsPresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }
void SettingsPresenter::SetNotificationsStatus(bool enabled) {
  Get<INotificationsModel>()->SetIsEnabled(enabled);
}

void SettingsPresenter::SetAllMixersStatus(bool isMuted) {
  const auto mixers = Get<IMixerModel>();
  isMuted ? mixers->MuteAllMixers() : mixers->UnmuteAllMixers();
  // The log takes whether sound is on, the opposite of the parameter: muting logs false.
  Get<Analytics::IAnalyticsModel>()->LogAudioToggled(!isMuted);
}

Lumen::SystemLanguage SettingsPresenter::SelectedLanguage() { return Get<ILocaleModel>()->Language(); }
std::vector<Lumen::SystemLanguage> SettingsPresenter::SupportedLanguages() {
  return Get<ILocaleModel>()->SupportedLanguages();
}
void SettingsPresenter::SetSelectedLanguage(Lumen::SystemLanguage language) {
  const auto locale = Get<ILocaleModel>();
  locale->SetLanguage(language);
  // The reset is chained before the load, and only the continuation fires the trigger and
  // restarts, so the app doesn't restart while the new texts are still loading. The steps hold
  // locale by copy, since they can run after this method has returned.
  PromiseSequence::Make()
      ->Chain([locale] { return locale->ResetLocale(); })
      ->Chain([locale] { return locale->Load(); })
      ->Do()
      ->Then(this, [this, application = Get<IApplicationModel>()] {
        SelectedLanguageChanged.Fire();
        application->RestartApplication();  // the backend writes in the language of the session's start
      });
}

// True only while the selected language is the default one. SetupLinks passes the result on for
// the legal links, whereas the support button always gets true.
bool SettingsPresenter::ShouldWrapLinkText() {
  return SelectedLanguage() == Get<ILocaleModel>()->DefaultLanguage();
}
bool SettingsPresenter::IsTermsAndConditionsAvailable() { return IsWebAddress(termsAndConditionsUrl_); }
bool SettingsPresenter::IsPrivacySettingsAvailable() { return Get<GDPRModel>()->CanReviewConsent(); }
bool SettingsPresenter::IsPrivacyPolicyAvailable() { return IsWebAddress(privacyPolicyUrl_); }
bool SettingsPresenter::IsResponsiblePlayAvailable() { return IsWebAddress(responsiblePlayUrl_); }
bool SettingsPresenter::IsNoSellDataAvailable() { return IsWebAddress(noSellDataUrl_); }

void SettingsPresenter::InvokeOpenSupport() {
  Get<Analytics::IAnalyticsModel>()->LogFeedbackFormOpened("settings_panel");
  OpenSupport.Fire();
}

void SettingsPresenter::ShowTermsOfService() { Lumen::App::OpenUrl(termsAndConditionsUrl_); }
void SettingsPresenter::ShowPrivacySettings() { Get<GDPRModel>()->ReviewConsent(); }
void SettingsPresenter::ShowPrivacyPolicy() { Lumen::App::OpenUrl(privacyPolicyUrl_); }
void SettingsPresenter::ShowResponsiblePlayDetails() {
  Get<Analytics::IAnalyticsModel>()->LogResponsiblePlayClicked();
  Lumen::App::OpenUrl(responsiblePlayUrl_);
}
void SettingsPresenter::ShowNoSellDataDetails() {
  Get<Analytics::IAnalyticsModel>()->LogNoSellDataClicked();
  Lumen::App::OpenUrl(noSellDataUrl_);
}

}  // namespace Norvik

DESCRIBE(SettingsView, (SettingsView::Base), ())

namespace {

// One legal link: its button group in the prefab, its text, a test and an action. Member pointers
// let the table be constexpr, as it then needs no live prefab or presenter.
struct LegalLink {
  ButtonGroup SettingsProperties::*Group;
  TranslationKeys Label;
  bool (Norvik::SettingsPresenter::*IsAvailable)();
  void (Norvik::SettingsPresenter::*Show)();
};

using Norvik::SettingsPresenter;
constexpr LegalLink LegalLinks[] = {
    {&SettingsProperties::TermsOfServiceButtonGroup,
     TranslationKeys::COMPONENT_SETTINGS_TERMS_OF_SERVICE_LINK,
     &SettingsPresenter::IsTermsAndConditionsAvailable, &SettingsPresenter::ShowTermsOfService},
    {&SettingsProperties::PrivacySettingsButtonGroup,
     TranslationKeys::COMPONENT_SETTINGS_PRIVACY_SETTINGS_LINK,
     &SettingsPresenter::IsPrivacySettingsAvailable, &SettingsPresenter::ShowPrivacySettings},
    {&SettingsProperties::PrivacyPolicyButtonGroup, TranslationKeys::COMPONENT_SETTINGS_PRIVACY_POLICY_LINK,
     &SettingsPresenter::IsPrivacyPolicyAvailable, &SettingsPresenter::ShowPrivacyPolicy},
    {&SettingsProperties::ResponsiblePlayButtonGroup,
     TranslationKeys::COMPONENT_SETTINGS_RESPONSIBLE_PLAY_LINK,
     &SettingsPresenter::IsResponsiblePlayAvailable, &SettingsPresenter::ShowResponsiblePlayDetails},
    {&SettingsProperties::DoNotSellButtonGroup, TranslationKeys::COMPONENT_SETTINGS_NOSELLDATA_LINK,
     &SettingsPresenter::IsNoSellDataAvailable, &SettingsPresenter::ShowNoSellDataDetails},
};

}  // namespace

void SettingsView::Initialize() {
  Prefab()->CloseButton->Clicked.Add(Presenter().Get(), &SettingsPresenter::InvokeClose);
}
void SettingsView::OnEnterState() {
  Presenter()->SetNotificationsStatus(false);
  // Calls ShowMuted at once as well as on later changes, so the toggle shows the stored state from
  // the start.
  Presenter()->IsAudioMuted().AddListenerAndCallIt(Entered(), this, &SettingsView::ShowMuted);
}
// Undoes the switch made in OnEnterState; nothing else in this view turns notifications back on.
void SettingsView::OnExitState() { Presenter()->SetNotificationsStatus(true); }

void SettingsView::OnStartState() {
  SetupLanguages();
  SetupSupport();
  SetupSound();
  SetupLinks();
}

bool SettingsView::BackKeyPressed() {
  // While the UI is disabled the key closes nothing and false is returned; true means that the
  // close was asked for.
  if (!Presenter()->UIEnabled().Value()) return false;
  Presenter()->InvokeClose();
  return true;
}

void SettingsView::SetupLanguages() {
  const auto& group = Prefab()->LanguageDropdownGroup;
  const auto supported = Presenter()->SupportedLanguages();
  // A copy, narrowed just as GetSupportedLanguageOptions narrows the options shown, so both lists
  // have the same length and order. With English, German and French as options and German
  // unsupported, index 1 means French in both; in the full list it would mean German.
  auto offered = group.LanguageOptions;
  std::erase_if(
      offered, [&](const auto& option) { return std::ranges::count(supported, option.SystemLanguage) == 0; });

  Lumen::Dropdown& dropdown = *group.DropdownGroup.Dropdown;
  dropdown.SetOptions(Prefabs::Groups::AppSettings::LanguageOptionExtensions::GetSupportedLanguageOptions(
      group.LanguageOptions, supported));
  dropdown.SetIndex(Prefabs::Groups::AppSettings::LanguageOptionExtensions::GetSelectedLanguageIndex(
      offered, Presenter()->SelectedLanguage()));
  // Added last, so that setting the options and the index above can't reach this listener, which
  // would change the language and restart the app. It holds its own copy of offered, as the local
  // is gone when a choice is made. at() throws for an index outside the list, such as -1.
  dropdown.Changed.Add(Entered(), [this, offered](std::int32_t index) {
    Presenter()->SetSelectedLanguage(offered.at(static_cast<std::size_t>(index)).SystemLanguage);
  });
}

void SettingsView::SetupSupport() {
  const auto& group = Prefab()->SupportDisplayGroup;
  group.HeaderLabel->SetText(Translate(TranslationKeys::COMPONENT_SETTINGS_GOT_AN_ISSUE));
  group.FooterLabel->SetText(Translate(TranslationKeys::COMPONENT_SETTINGS_SUPPORT_HELP_MESSAGE));
  ButtonGroupExtensions::Set(group.ButtonGroup, Translate(TranslationKeys::COMPONENT_SETTINGS_SUPPORT_BUTTON),
                             {Presenter().Get(), &SettingsPresenter::InvokeOpenSupport}, true);
}

void SettingsView::SetupSound() {
  const auto& group = Prefab()->SoundCheckboxGroup;
  group.Label->SetText(Translate(TranslationKeys::COMPONENT_SETTINGS_AUDIO_TOGGLE));
  // The toggle says that sound is on, the presenter takes muted, so the value is turned round:
  // switching on passes false, which unmutes.
  group.Toggle->Changed.Add(Entered(), [this](bool on) { Presenter()->SetAllMixersStatus(!on); });
}

void SettingsView::SetupLinks() {
  const auto presenter = Presenter();
  for (const LegalLink& link : LegalLinks) {
    const ButtonGroup& group = Prefab().Get()->*link.Group;
    const bool available = (presenter.Get()->*link.IsAvailable)();
    // Set in both cases, so a button hidden earlier comes back once its link is available. A
    // hidden one gets no text or handler below.
    group.Button->Owner().SetActive(available);
    if (!available) continue;
    ButtonGroupExtensions::Set(group, Translate(link.Label), {presenter.Get(), link.Show},
                               presenter->ShouldWrapLinkText());
  }
}

// Turns the value round as the toggle's listener does: muted shows as off.
void SettingsView::ShowMuted(bool isMuted) { Prefab()->SoundCheckboxGroup.Toggle->SetOn(!isMuted); }

}  // namespace Veltro
