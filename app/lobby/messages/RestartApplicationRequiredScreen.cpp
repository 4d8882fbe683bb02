/*
 * Starting the state calls EnableRestart with true on the application model; the view adds no
 * behaviour of its own.
 */
#include "app/lobby/messages/RestartApplicationRequiredScreen.h"

#include "base/Classes.h"
#include "framework/app/IApplicationModel.h"

namespace Veltro {

DESCRIBE(RestartApplicationRequiredPresenter, (PresenterBehaviour), ())
DESCRIBE(RestartApplicationRequiredView, (RestartApplicationRequiredView::Base), ())

void RestartApplicationRequiredPresenter::OnStartState() { Get<IApplicationModel>()->EnableRestart(true); }

}  // namespace Veltro
