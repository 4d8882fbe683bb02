/*
 * Takes the player home from a game: a tap goes from the view to the presenter, which fires Home
 * with the featured category and then sets the orientation. The button follows the application's
 * UIEnabled from Initialize to Dispose, but listens for taps only between entering and leaving its
 * state.
 */
#include "app/economy/HomeButton.h"

#include "framework/app/IApplicationModel.h"
#include "framework/app/IOrientationModel.h"
#include "lumen/ui/Button.h"

namespace Veltro {

DESCRIBE(HomeButtonPresenter, (PresenterBehaviour), (Home, TriggerClosed))
DESCRIBE(HomeButtonView, (HomeButtonView::Base), ())

void HomeButtonPresenter::Initialize() { applicationModel_ = Get<IApplicationModel>(); }

IBindableProperty<bool>& HomeButtonPresenter::UIEnabled() { return applicationModel_->UIEnabled(); }

void HomeButtonPresenter::TriggerClosed() {
  // Without a listener nothing would leave the game, so the orientation isn't touched either.
  if (!Home.HasListeners()) return;
  // Fetched first, so nothing of this presenter is used after Home has fired.
  const auto orientation = Get<IOrientationModel>();
  Home.Fire(GameCategory::Featured);
  orientation->SetOrientationPortrait(false);
}

void HomeButtonView::Initialize() {
  Presenter()->UIEnabled().AddListenerAndCallIt(this, &HomeButtonView::Enable);
}

void HomeButtonView::OnEnterState() {
  Prefab()->Button->Clicked.Add(Presenter().Get(), &HomeButtonPresenter::TriggerClosed);
}

void HomeButtonView::OnExitState() {
  Prefab()->Button->Clicked.Remove(Presenter().Get(), &HomeButtonPresenter::TriggerClosed);
}

void HomeButtonView::Dispose() { Presenter()->UIEnabled().OnChange.Remove(this, &HomeButtonView::Enable); }

void HomeButtonView::Enable(bool enabled) { Prefab()->Button->SetInteractable(enabled); }

}  // namespace Veltro
