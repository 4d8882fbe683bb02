#include "app/lobby/messages/ConfirmationScreen.h"

#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro {

DESCRIBE(ConfirmationPresenter, (PresenterBehaviour), (Confirm, Cancel, Closed))
DESCRIBE(ConfirmationView, (ConfirmationView::Base), ())

void ConfirmationView::OnEnterState() {
  const auto presenter = Presenter();
  Prefab()->MessageText->SetText(Translate(presenter->MessageKey()));
  Prefab()->ConfirmationButtonText->SetText(Translate(presenter->ConfirmationButtonKey()));
  Prefab()->CancelButtonText->SetText(Translate(presenter->CancelButtonKey()));
  Prefab()->ConfirmationButton->Clicked.Add(Entered(), presenter.Get(),
                                            &ConfirmationPresenter::TriggerConfirm);
  Prefab()->CancelButton->Clicked.Add(Entered(), presenter.Get(), &ConfirmationPresenter::TriggerCancel);
  Prefab()->CloseButton->Clicked.Add(Entered(), presenter.Get(), &ConfirmationPresenter::TriggerClosed);
}

}  // namespace Veltro
