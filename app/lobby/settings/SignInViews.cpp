/*
 * Fills the sign-in screens and ties their buttons to the presenters. SignInButtons remembers the
 * buttons it is given, so that they can be locked together while a sign-in runs and released
 * afterwards; the landing and settings views get theirs through the SetupView of their base. The
 * conflict view shows two accounts and lets one of them be picked, once. The Facebook view has
 * nothing to press and asks for the login by itself.
 */
#include "app/lobby/settings/SignInViews.h"

#include "framework/ui/text/DayText.h"
#include "framework/ui/text/GroupedText.h"
#include "framework/ui/widgets/ButtonExtensions.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"

namespace Veltro {

DESCRIBE(LandingSocialSignInView, (LandingSocialSignInView::Base), ())
DESCRIBE(SettingsSocialSignInView, (SettingsSocialSignInView::Base), ())
DESCRIBE(AccountConflictView, (AccountConflictView::Base), ())
DESCRIBE(FacebookSignInView, (FacebookSignInView::Base), ())

void SignInButtons::Add(const Group& group, std::string label, const Listener<>& action) {
  // An empty listener stands for a button with nothing to do, such as that of a connected account.
  if (!action) group.Button->SetInteractable(false);
  Prefabs::Groups::Shared::ButtonGroupExtensions::Set(group, std::move(label), action, true);
  // Recorded without an account. AddAccount fills it in afterwards; for the guest button it stays
  // empty, so that one never counts as connected.
  buttons_.push_back({group.Button, {}});
}

void SignInButtons::AddAccount(const AccountGroup& group, SocialSignInPresenter& presenter) {
  const AccountType type = group.Type;
  const bool supported = presenter.IsSocialAccountSupported(type);
  group.Container->SetActive(supported);
  // A kind that isn't supported gets no entry, so later calls of SetInteractable pass it by.
  if (!supported) return;
  if (presenter.IsSocialAccountConnected(type)) {
    Add(group, presenter.Translator().Translate(group.SignedInLabelKey), {});
  } else {
    // The type is captured by value because the press comes long after this call has returned. The
    // presenter is captured by reference and so must still exist at that time.
    Add(group, presenter.Translator().Translate(group.SignInLabelKey),
        {&presenter, [&presenter, type] { presenter.SocialSignIn(type); }});
  }
  // Both branches have just added an entry, so the last one belongs to this group.
  buttons_.back().Account = type;
}

void SignInButtons::SetInteractable(bool interactable, SocialSignInPresenter& presenter) const {
  for (const Entry& entry : buttons_) {
    // Asked anew on each call, so an account connected after the setup stays locked too. With
    // Google connected and interactable true, Google gets false while Facebook and the guest
    // button get true.
    const bool done = entry.Account && presenter.IsSocialAccountConnected(*entry.Account);
    entry.Button->SetInteractable(interactable && !done);
  }
}

void LandingSocialSignInView::OnEnterState() { Buttons().SetInteractable(true, *Presenter()); }

void LandingSocialSignInView::SetupView() {
  // Has to come first: it clears the list, and a guest button added earlier would be dropped from
  // it.
  SocialSignInView::SetupView();
  Prefab()->HeaderLabel->SetText(Translate(TranslationKeys::VIEW_SOCIAL_LOGIN_CONNECT_AND_RECEIVE,
                                           GroupedText(Presenter()->SocialConnectBonus())));
  Presenter()->Translate(*Prefab()->GameLogo, true);
  // Goes into the same list as the accounts, and is therefore locked with them during a sign-in.
  Buttons().Add(Prefab()->GuestSignInButtonGroup, Translate(PLAY_AS_GUEST_BUTTON_LABEL_KEY),
                {Presenter().Get(), &LandingSocialSignInPresenter::GuestSignIn});
}

void SettingsSocialSignInView::OnEnterState() {
  // Shows the picture that is there now, then follows its changes, as it may arrive after the
  // screen has opened.
  Presenter()->UserAvatar().AddListenerAndCallIt(Entered(), this, &SettingsSocialSignInView::ShowAvatar);
}
void SettingsSocialSignInView::ShowAvatar(const Ref<Lumen::Texture>& texture) {
  Prefab()->UserImage->SetTexture(texture);
}

void SettingsSocialSignInView::SetupView() {
  SocialSignInView::SetupView();
  const auto presenter = Presenter();
  const auto& version = Prefab()->AppVersionGroup;
  version.UserIdLabel->SetText(
      Translate(TranslationKeys::COMPONENT_SETTINGS_USER_ID, presenter->PlatformAccountId()));
  version.VersionLabel->SetText(Translate(TranslationKeys::COMPONENT_SETTINGS_VERSION, presenter->Version()));
  version.EnvironmentLabel->SetText(Translate(TranslationKeys::NOT_LOCALISED, presenter->Environment()));
  Prefab()->UserNameLabel->SetText(
      Translate(TranslationKeys::COMPONENT_SETTINGS_USER_NAME, presenter->UserName()));

  const bool connected = presenter->IsAnyAccountConnected();
  // The footer is for players without a connected account. Otherwise its text is emptied as well,
  // so nothing is left over from an earlier setup.
  Prefab()->FooterContainer->SetActive(!connected);
  Prefab()->FooterLabel->SetText(
      connected ? "" : Translate(TranslationKeys::VIEW_SOCIAL_CONNECT_SETTINGS_FOOTER_NOT_SIGNED_IN));
}

void AccountConflictView::Initialize() {
  using enum TranslationKeys;
  Prefab()->HeaderLabel->SetText(Translate(VIEW_SOCIAL_ACCOUNT_CONFLICT_HEADER));
  Prefab()->SubHeaderLabel->SetText(Translate(VIEW_SOCIAL_ACCOUNT_CONFLICT_SUBHEADER));
  Setup(Prefab()->CurrentAccountDisplayGroup, Presenter()->CurrentAccount(),
        Translate(VIEW_SOCIAL_ACCOUNT_CONFLICT_CURRENT_HEADER),
        Translate(VIEW_SOCIAL_ACCOUNT_CONFLICT_CURRENT_BUTTON));
  Setup(Prefab()->OtherAccountDisplayGroup, Presenter()->OtherAccount(),
        Translate(VIEW_SOCIAL_ACCOUNT_CONFLICT_OTHER_HEADER),
        Translate(VIEW_SOCIAL_ACCOUNT_CONFLICT_OTHER_BUTTON));
}

void AccountConflictView::Setup(const Prefabs::Groups::SocialSignIn::AccountDisplayGroup& group,
                                const Ref<SocialSignIn::IMigratedAccount>& account, std::string header,
                                std::string button) {
  group.HeaderLabel->SetText(std::move(header));
  // Without an account the details keep the text they have; the header and the button are set in
  // either case.
  if (account) group.DetailsLabel->SetText(DetailsOf(*account->AccountInfo->UserSummary));
  group.SelectButtonGroup.Label->SetText(std::move(button));
  // A press does two things: it hands the account to the presenter and locks both buttons. The
  // lambda holds its own copies of the presenter handle and the account, because the parameter is
  // a reference that may be gone when the button is pressed.
  ButtonExtensions::SetExclusiveOnClickEventCallbacks(
      *group.SelectButtonGroup.Button,
      {{Presenter().Get(), [presenter = Presenter(), account] { presenter->SelectAccount(account); }},
       {this, &AccountConflictView::DisableButtons}});
}

std::string AccountConflictView::DetailsOf(const IAccountResponse& account) const {
  // Stays 0 if there is no list of currencies or none of its entries is of the coins type. With
  // gems 1 and coins 1500 the search passes the gems and the text is made from 1500.
  std::int64_t coins = 0;
  if (account.Currencies) {
    const auto found =
        std::ranges::find(*account.Currencies, CoinsCurrencyKey, [](const auto& one) { return one->Type; });
    if (found != account.Currencies->end()) coins = (*found)->Value;
  }
  return Translate(TranslationKeys::VIEW_SOCIAL_ACCOUNT_DETAIL_COINS_FORMAT, GroupedText(coins)) + "\n" +
         Translate(TranslationKeys::VIEW_SOCIAL_ACCOUNT_DETAIL_LEVEL_FORMAT, account.Experience->Level) +
         "\n" +
         Translate(TranslationKeys::VIEW_SOCIAL_ACCOUNT_DETAIL_DATE_LAST_VISIT_FORMAT,
                   DayText(account.LastVisitAt, Presenter()->LanguageCode()));
}

// Locks both, not just the pressed one, since choosing one account settles the matter for the
// other.
void AccountConflictView::DisableButtons() {
  Prefab()->CurrentAccountDisplayGroup.SelectButtonGroup.Button->SetInteractable(false);
  Prefab()->OtherAccountDisplayGroup.SelectButtonGroup.Button->SetInteractable(false);
}

void FacebookSignInView::OnStartState() { StartRoutine(LoginSoon()); }
Lumen::Routine FacebookSignInView::LoginSoon() {
  // Lets one frame go by, so that the login isn't started from within OnStartState.
  co_yield Lumen::NextFrame{};
  Presenter()->LoginToFacebook();
}

}  // namespace Veltro
