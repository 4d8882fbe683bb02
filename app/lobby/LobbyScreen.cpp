#include "app/lobby/LobbyScreen.h"

namespace Veltro {

DESCRIBE(LobbyPresenter, (PresenterBehaviour), (OnBackButtonPressed, HandleBackButtonPressed))
DESCRIBE(LobbyView, (LobbyView::Base), ())

void LobbyPresenter::Initialize() { applicationModel_ = Get<IPallowApplicationModel>(); }

IBindableProperty<bool>& LobbyPresenter::BackgroundMusicEnabled() {
  return applicationModel_->BackgroundMusicEnabled();
}

bool LobbyView::BackKeyPressed() {
  Presenter()->HandleBackButtonPressed();
  return true;
}

}  // namespace Veltro
