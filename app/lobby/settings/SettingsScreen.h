/*
 * Declares the two halves of the settings screen: a presenter that answers what can be shown and
 * carries out what the player picks, and a view bound to it and to the widgets of the prefab.
 * Support, closing and a changed language are told through the presenter's triggers, so whoever
 * opens the screen listens there and not to the widgets. The view takes part in the state machine
 * and in the handling of the back key.
 */
#pragma once

#include "app/lobby/settings/SettingsProperties.h"
#include "framework/app/KeyHandlers.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/device/SystemLanguage.h"

namespace Veltro {

namespace Norvik {

// Language, sound, support and the legal pages.
class SettingsPresenter final : public PresenterBehaviour {
 public:
  Trigger<> OpenSupport, SelectedLanguageChanged, Close;

  void Initialize() override;

  IBindableProperty<bool>& UIEnabled();
  void SetNotificationsStatus(bool enabled);

  IBindableProperty<bool>& IsAudioMuted() { return isAudioMuted_; }  // as it was when the screen opened
  // The flag runs opposite to the sound toggle: the toggle switched off means muted mixers.
  void SetAllMixersStatus(bool isMuted);

  Lumen::SystemLanguage SelectedLanguage();
  std::vector<Lumen::SystemLanguage> SupportedLanguages();
  void SetSelectedLanguage(Lumen::SystemLanguage language);  // loads its texts, then tells

  bool ShouldWrapLinkText();
  bool IsTermsAndConditionsAvailable();
  bool IsPrivacySettingsAvailable();
  bool IsPrivacyPolicyAvailable();
  bool IsResponsiblePlayAvailable();
  bool IsNoSellDataAvailable();

  void InvokeOpenSupport();
  // Does no more than fire the trigger; taking the screen down is up to a listener of Close.
  void InvokeClose() { Close.Fire(); }
  void ShowTermsOfService();
  void ShowPrivacySettings();
  void ShowPrivacyPolicy();
  void ShowResponsiblePlayDetails();
  void ShowNoSellDataDetails();

 private:
  // Handed out by reference through IsAudioMuted(), so the presenter has to live as long as that
  // reference is used.
  MutableBindableProperty<bool> isAudioMuted_;
  std::string termsAndConditionsUrl_, privacyPolicyUrl_, responsiblePlayUrl_, noSellDataUrl_;
};

}  // namespace Norvik

class SettingsView final
    : public ViewBehaviour<Norvik::SettingsPresenter, Prefabs::Views::SettingsProperties>,
      public IStateComponentWithStartState,
      public IBackKeyPressedHandler {
 public:
  static constexpr std::int32_t KeyPriority = -1;

  void Initialize() override;
  void OnEnterState() override;
  void OnExitState() override;
  void OnStartState() override;

  bool BackKeyPressed() override;  // taken while the screen can be used
  std::int32_t Priority() const override { return KeyPriority; }

 private:
  void SetupLanguages();
  void SetupSupport();
  void SetupSound();
  void SetupLinks();
  void ShowMuted(bool isMuted);
};

}  // namespace Veltro
