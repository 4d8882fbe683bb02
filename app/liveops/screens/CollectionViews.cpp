/*
 * Connects the buttons of the locker and the collections screen when their state is entered. The
 * locker's buttons go straight to triggers of its presenter. The tabs are handled in the view
 * itself: a press sets the pictures of both tabs and lets the selector switch to the parent that
 * belongs to the pressed one.
 */
#include "app/liveops/screens/CollectionViews.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::CollectionLockerProperties, (PrefabBehaviour),
         (BackButton, LobbyButton, ClubSettingsButton))
DESCRIBE(Prefabs::Views::CollectionsProperties, (PrefabBehaviour),
         (CharmsTabButton, AvatarsTabButton, CharmsTabActiveImage, AvatarsTabActiveImage,
          CollectionActiveViewSelector, CharmsParent, AvatarsParent))
DESCRIBE(CollectionLockerView, (CollectionLockerView::Base), ())
DESCRIBE(CollectionsView, (CollectionsView::Base), ())

namespace {

// A tab has two pictures: the button's target for when it can be chosen, and the first one for when it is.
void ShowTab(const Lumen::Button& tab, bool isActive) {
  const Lumen::Handle<Lumen::Graphic> idle = tab.Target;
  const Lumen::Handle<Lumen::Graphic> active = tab.Owner().GetBelow<Lumen::Image>();
  if (idle == active) return;  // it has only one, and would be gone
  // Either handle can be empty, so each is checked by itself.
  if (idle) idle->SetEnabled(!isActive);
  if (active) active->SetEnabled(isActive);
}

}  // namespace

void CollectionLockerView::OnEnterState() {
  auto* presenter = Presenter().Get();
  // Bound to Entered(), so the buttons do nothing after the state is left, and a second visit
  // doesn't fire them twice.
  Prefab()->BackButton->Clicked.Add(Entered(), presenter, &CollectionLockerPresenter::TriggerClosed);
  Prefab()->LobbyButton->Clicked.Add(Entered(), presenter, &CollectionLockerPresenter::TriggerBackToLobby);
  Prefab()->ClubSettingsButton->Clicked.Add(Entered(), presenter,
                                            &CollectionLockerPresenter::TriggerOpenClubSettings);
}

void CollectionsView::OnEnterState() {
  Prefab()->CharmsTabButton->Clicked.Add(Entered(), this, &CollectionsView::ShowCharms);
  Prefab()->AvatarsTabButton->Clicked.Add(Entered(), this, &CollectionsView::ShowAvatars);
  // Each visit begins here, whichever tab was open at the last one.
  ShowCharms();
}

void CollectionsView::ShowCharms() {
  ShowTab(*Prefab()->CharmsTabButton, true);
  ShowTab(*Prefab()->AvatarsTabButton, false);
  Prefab()->CollectionActiveViewSelector->SelectViewGameObject(Prefab()->CharmsParent);
}
void CollectionsView::ShowAvatars() {
  ShowTab(*Prefab()->CharmsTabButton, false);
  ShowTab(*Prefab()->AvatarsTabButton, true);
  Prefab()->CollectionActiveViewSelector->SelectViewGameObject(Prefab()->AvatarsParent);
}

}  // namespace Veltro
