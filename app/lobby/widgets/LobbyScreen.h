/*
 * Declares the lobby screen and its top bar, each as prefab properties, a presenter and a view. A
 * view calls its presenter on input and listens to the bindable values it returns; the presenter
 * takes those from the models and passes input on through a trigger, so neither knows who acts on
 * it.
 */
#pragma once

#include "framework/app/IApplicationModel.h"
#include "framework/app/KeyHandlers.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/sound/AudioComponent.h"
#include "games/catalogue/GameTile.h"
#include "lumen/ui/Button.h"

namespace Veltro::Prefabs::Views {

class LobbyProperties : public PrefabBehaviour {
 public:
  // Filled from the prefab's child of the same name, so this name, the one in DESCRIBE and the one
  // in the prefab have to change together.
  Lumen::Handle<AudioComponent> LobbyMusic;
};

class LobbyTopBarProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> HomeContainer;
  Lumen::Handle<Lumen::Button> SettingsButton;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

class LobbyPresenter final : public PresenterBehaviour {
 public:
  Trigger<> OnBackButtonPressed;

  void Initialize() override;
  IBindableProperty<bool>& BackgroundMusicEnabled();
  void HandleBackButtonPressed() { OnBackButtonPressed.Fire(); }

 private:
  void UpdateStandings();

  // Set in Initialize and used unchecked by BackgroundMusicEnabled, which therefore mustn't be
  // called earlier.
  Lumen::Handle<IPallowApplicationModel> applicationModel_;
};

class LobbyView final : public ViewBehaviour<LobbyPresenter, Prefabs::Views::LobbyProperties>,
                        public ITransitionComponent,
                        public IBackKeyPressedHandler {
 public:
  std::int32_t Priority() const override { return 0; }
  bool BackKeyPressed() override;  // always takes the key

 protected:
  void Initialize() override;
  void Dispose() override;

 private:
  void PlayMusic(bool on);
};

class LobbyTopBarPresenter final : public PresenterBehaviour {
 public:
  Trigger<> OpenAppSettings;

  IBindableProperty<Ref<ICategory>>& CurrentCategory();
  IBindableProperty<bool>& UIEnabled();
  // Has the shape of a click listener, so the button can call it directly.
  void InvokeOpenAppSettings() { OpenAppSettings.Fire(); }
};

// The way to the settings, and the one home from the high-roller room.
class LobbyTopBarView final
    : public ViewBehaviour<LobbyTopBarPresenter, Prefabs::Views::LobbyTopBarProperties> {
 public:
  void OnEnterState() override;

 private:
  void EnableSettings(bool enabled);
};

}  // namespace Veltro
