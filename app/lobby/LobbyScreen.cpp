/*
 * Ties the lobby's music to the application's setting and passes the back key on. The view listens
 * to the setting from Initialize() to Dispose(), and its first call comes at once, so the music is
 * right from the start.
 */
#include "app/lobby/LobbyScreen.h"

#include "framework/ui/sound/AudioComponent.h"

namespace Veltro {

DESCRIBE(LobbyPresenter, (PresenterBehaviour), (OnBackButtonPressed, HandleBackButtonPressed))
DESCRIBE(LobbyView, (LobbyView::Base), ())

void LobbyPresenter::Initialize() { applicationModel_ = Get<IPallowApplicationModel>(); }

IBindableProperty<bool>& LobbyPresenter::BackgroundMusicEnabled() {
  return applicationModel_->BackgroundMusicEnabled();
}

void LobbyView::Initialize() {
  Presenter()->BackgroundMusicEnabled().AddListenerAndCallIt(this, &LobbyView::PlayMusic);
}

void LobbyView::Dispose() {
  Presenter()->BackgroundMusicEnabled().OnChange.Remove(this, &LobbyView::PlayMusic);
}

void LobbyView::PlayMusic(bool on) {
  if (on) {
    Prefab()->LobbyMusic->Play();
  } else {
    Prefab()->LobbyMusic->Stop();
  }
}

bool LobbyView::BackKeyPressed() {
  Presenter()->HandleBackButtonPressed();
  // The key counts as taken even if nobody listens to the presenter's trigger.
  return true;
}

}  // namespace Veltro
