/*
 * Runs two support screens through models from the locator. One opens the help center and
 * completes at once, while the other shows the messenger and lets network loss, pause and the
 * state's exit switch its visibility.
 */
#include "app/accounts/screens/Support.h"

#include "base/Classes.h"
#include "bridges/support/IIntercomModel.h"
#include "bridges/support/IZendeskModel.h"
#include "framework/errors/IErrorModel.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::ZendeskProperties, (PrefabBehaviour), ())
DESCRIBE(ZendeskPresenter, (PresenterBehaviour), (ZendeskClosed))
DESCRIBE(ZendeskView, (ZendeskView::Base), ())
DESCRIBE(IntercomPresenter, (PresenterBehaviour), ())

void ZendeskPresenter::OnStartState() {
  Get<IZendeskModel>()->ShowHelpCenter();
  ZendeskClosed.Fire();
}

void IntercomPresenter::OnStartState() {
  if (!Get<IIntercomModel>()->IsEnabled()) return;
  Get<IIntercomModel>()->SetIsVisible(true);
  // Tied to Entered(), as is the pause below, so a resume after the exit can't bring the launcher
  // back.
  Get<IErrorModel>()->IsDisplayingNetworkLoss().OnChange.Add(Entered(), this, &IntercomPresenter::HideWhile);
  ModelLocator().OnPause.Add(Entered(), this, &IntercomPresenter::HideWhile);
}

void IntercomPresenter::HideWhile(bool isHidden) {
  const auto messenger = Get<IIntercomModel>();
  if (messenger->IsEnabled()) messenger->SetIsVisible(!isHidden);
}

}  // namespace Veltro
