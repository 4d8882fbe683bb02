/*
 * Joins the lobby screen and its top bar to the application's models. The views bind to values
 * their presenters fetch, music to one flag and the settings button to another, while the back key
 * and the settings button end in triggers that others listen to. Apart from the views, each update
 * of the league data makes LobbyPresenter refresh the standings of the player's club.
 */
#include "app/lobby/widgets/LobbyScreen.h"

#include "app/clubs/IClubsModel.h"
#include "app/competitions/ILeaguesModel.h"
#include "app/competitions/ITournamentsModel.h"
#include "games/catalogue/IGameModel.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::LobbyProperties, (PrefabBehaviour), (LobbyMusic))
DESCRIBE(Prefabs::Views::LobbyTopBarProperties, (PrefabBehaviour), (HomeContainer, SettingsButton))
DESCRIBE(LobbyPresenter, (PresenterBehaviour), (OnBackButtonPressed, HandleBackButtonPressed))
DESCRIBE(LobbyView, (LobbyView::Base), ())
DESCRIBE(LobbyTopBarPresenter, (PresenterBehaviour), (OpenAppSettings, InvokeOpenAppSettings))
DESCRIBE(LobbyTopBarView, (LobbyTopBarView::Base), ())

void LobbyPresenter::Initialize() {
  applicationModel_ = Get<IPallowApplicationModel>();
  Get<ILeaguesModel>()->LeagueDataUpdated.Add(this, [this](const auto&) { UpdateStandings(); });
}

// A new round may have begun.
void LobbyPresenter::UpdateStandings() {
  const auto clubs = Get<IClubsModel>();
  if (!clubs->IsInClub()) return;
  // Holds clubs by value, since it runs after this method has returned.
  const auto show = [clubs] { clubs->ClubChanged.Raise(); };
  clubs->UpdateClubInfo()->Then(show);
  // The three requests don't wait for one another, so one league update can raise ClubChanged up
  // to three times, in whatever order the answers come.
  Get<ILeaguesModel>()->UpdateLeaderboard()->Then(show);
  Get<ITournamentsModel>()
      ->RetrieveIntraGroupLeaderboard()
      ->Then([clubs] {
        // Both calls come before show in the chain, so those who hear ClubChanged find the
        // leaderboard entry and points already renewed.
        clubs->SetUserInLeaderboard();
        clubs->UpdateClubPlayerPoints();
      })
      ->Then(show);
}

IBindableProperty<bool>& LobbyPresenter::BackgroundMusicEnabled() {
  return applicationModel_->BackgroundMusicEnabled();
}

void LobbyView::Initialize() {
  // Applies the present value as well as later changes, so music that is already enabled starts
  // with the screen.
  Presenter()->BackgroundMusicEnabled().AddListenerAndCallIt(this, &LobbyView::PlayMusic);
}

void LobbyView::Dispose() {
  if (Presenter()->BackgroundMusicEnabled().Value()) Prefab()->LobbyMusic->FadeOut();  // else it rings on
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
  return true;
}

// ---- Top bar

IBindableProperty<Ref<ICategory>>& LobbyTopBarPresenter::CurrentCategory() {
  return Get<IGameModel>()->CurrentCategory();
}
IBindableProperty<bool>& LobbyTopBarPresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }

void LobbyTopBarView::OnEnterState() {
  const auto& category = Presenter()->CurrentCategory().Value();
  // Without a current category the test stops at the null check and the way home stays hidden.
  Prefab()->HomeContainer->SetActive(category && category->Name == GameCategory::HighRollerRoom);
  Prefab()->SettingsButton->Clicked.Add(Entered(), Presenter().Get(),
                                        &LobbyTopBarPresenter::InvokeOpenAppSettings);
  // Listeners are tied to Entered() here, not to the view as in LobbyView, because this method
  // belongs to entering the state and not to Initialize.
  Presenter()->UIEnabled().AddListenerAndCallIt(Entered(), this, &LobbyTopBarView::EnableSettings);
}

void LobbyTopBarView::EnableSettings(bool enabled) { Prefab()->SettingsButton->SetInteractable(enabled); }

}  // namespace Veltro
