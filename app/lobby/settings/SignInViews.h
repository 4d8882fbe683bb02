/*
 * Declares the views of the sign-in screens and the list of buttons that the landing and settings
 * views share. Their common base rebuilds that list each time the state starts, and locks or
 * releases it when the presenter begins or ends its work. Subclasses add their own widgets by
 * overriding SetupView. The conflict and Facebook views have no such list and derive from
 * ViewBehaviour directly.
 */
#pragma once

#include "app/accounts/signin/SignInPresenters.h"
#include "app/holders/ButtonGroup.h"
#include "app/lobby/settings/SignInProperties.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

// The buttons of a sign-in screen, each with what it does.
class SignInButtons {
 public:
  using Group = Prefabs::Groups::Shared::ButtonGroup;
  using AccountGroup = Prefabs::Groups::SocialSignIn::SocialSignInButtonGroup;

  // Forgets the entries only; the buttons themselves keep their state and listeners.
  void Clear() { buttons_.clear(); }
  // Pass an empty action for a button that has nothing to do; it then can't be pressed.
  void Add(const Group& group, std::string label, const Listener<>& action);
  void AddAccount(const AccountGroup& group, SocialSignInPresenter& presenter);

  // Those of connected accounts stay as they are: there is nothing to do with them.
  void SetInteractable(bool interactable, SocialSignInPresenter& presenter) const;

 private:
  struct Entry {
    Lumen::Handle<Lumen::Button> Button;
    // Empty for a button that isn't tied to an account, such as the guest button.
    std::optional<AccountType> Account;
  };
  std::vector<Entry> buttons_;
};

// A screen with a button for each kind of account.
template <class TPresenterBehaviour, class TPrefabBehaviour>
class SocialSignInView : public ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>,
                         public IStateComponentWithStartState {
  using Bound = ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = SocialSignInView;

  void Initialize() override {
    // The listener is also called on being added. While the list is still empty, that call changes
    // nothing.
    this->Presenter()->IsProcessing().AddListenerAndCallIt(this, &SocialSignInView::WhenProcessing);
  }
  void OnStartState() override { SetupView(); }

 protected:
  // Clearing first keeps a second start from listing the buttons twice. An override has to call
  // this before it adds buttons of its own.
  virtual void SetupView() {
    buttons_.Clear();
    for (const auto& group : this->Prefab()->SocialSignInButtonGroups) {
      buttons_.AddAccount(group, *this->Presenter());
    }
  }
  SignInButtons& Buttons() { return buttons_; }

 private:
  // True locks all the listed buttons; false releases those that still have something to do.
  void WhenProcessing(bool processing) { buttons_.SetInteractable(!processing, *this->Presenter()); }

  SignInButtons buttons_;

  // Names Bound as the base, which joins the views described with Base to the rest of the chain.
  BOOST_DESCRIBE_CLASS(SocialSignInView, (Bound), (), (), ())
};

class LandingSocialSignInView final
    : public SocialSignInView<LandingSocialSignInPresenter, Prefabs::Views::LandingSocialSignInProperties> {
 public:
  // A key for Translate, not the text that is shown.
  static constexpr const char* PLAY_AS_GUEST_BUTTON_LABEL_KEY = "VIEW_SOCIAL_LOGIN_PLAY_AS_GUEST_BUTTON";

  void OnEnterState() override;

 protected:
  void SetupView() override;
};

// The player's account, in the settings.
class SettingsSocialSignInView final
    : public SocialSignInView<SettingsSocialSignInPresenter, Prefabs::Views::SettingsSocialSignInProperties> {
 public:
  void OnEnterState() override;

 protected:
  void SetupView() override;

 private:
  void ShowAvatar(const Ref<Lumen::Texture>& texture);
};

class AccountConflictView final
    : public ViewBehaviour<AccountConflictPresenter, Prefabs::Views::AccountConflictProperties> {
 public:
  // Compared with the Type of each currency to find an account's coins.
  static constexpr const char* CoinsCurrencyKey = "coins";

  void Initialize() override;

 private:
  void Setup(const Prefabs::Groups::SocialSignIn::AccountDisplayGroup& group,
             const Ref<SocialSignIn::IMigratedAccount>& account, std::string header, std::string button);
  std::string DetailsOf(const IAccountResponse& account) const;
  void DisableButtons();
};

class FacebookSignInView final
    : public ViewBehaviour<FacebookSignInPresenter, Prefabs::Popups::FacebookSignInProperties>,
      public IStateComponentWithStartState {
 public:
  void OnStartState() override;

 private:
  Lumen::Routine LoginSoon();
};

}  // namespace Veltro
