/*
 * Fills a confirmation popup from the payload its presenter holds and turns the clicks on its
 * three buttons into the presenter's triggers. Both happen on entry, so the payload must be set
 * before the state is entered.
 */
#include "app/lobby/messages/ConfirmationScreen.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ConfirmationProperties, (PrefabBehaviour),
         (MessageText, ConfirmationButtonText, CancelButtonText, ConfirmationButton, CancelButton,
          CloseButton))
DESCRIBE(ConfirmationPresenter, (PresenterBehaviour), (Confirm, Cancel, Closed))
DESCRIBE(ConfirmationView, (ConfirmationView::Base), ())

void ConfirmationView::OnEnterState() {
  const auto presenter = Presenter();
  // Set on entry and not once at the start, so a payload that changes between two entries shows
  // its new texts.
  Prefab()->MessageText->SetText(Translate(presenter->MessageKey()));
  Prefab()->ConfirmationButtonText->SetText(Translate(presenter->ConfirmationButtonKey()));
  Prefab()->CancelButtonText->SetText(Translate(presenter->CancelButtonKey()));
  Prefab()->ConfirmationButton->Clicked.Add(Entered(), presenter.Get(),
                                            &ConfirmationPresenter::TriggerConfirm);
  Prefab()->CancelButton->Clicked.Add(Entered(), presenter.Get(), &ConfirmationPresenter::TriggerCancel);
  Prefab()->CloseButton->Clicked.Add(Entered(), presenter.Get(), &ConfirmationPresenter::TriggerClosed);
}

}  // namespace Veltro
