/*
 * Publishes loading progress for a view and limits how long optional steps may hold it up. The
 * waits of one presenter are all tied to the same promise, endOfPatience_.
 */
#include "app/lobby/start/PreloaderPresenter.h"

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "core/promises/EndOf.h"
#include "games/locale/ILocaleModel.h"

namespace Veltro {

DESCRIBE(PreloaderPresenter, (PresenterBehaviour), ())

namespace {

constexpr TimeSpan UsualPatience = TimeSpan::FromSeconds(5);

const ProcessState freshPatience([] { PreloaderPresenter::Patience = UsualPatience; });

}  // namespace

TimeSpan PreloaderPresenter::Patience = UsualPatience;

void PreloaderPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<Norvik::ILocaleModel>()->Translate(image, embedded);
}

Ref<Promise<>> PreloaderPresenter::WaitPatiently(const Ref<Promise<>>& outcome) {
  if (!endOfPatience_) {
    // Made once, so later waits get what is left: if the first takes 3 of 5 seconds, the second
    // has 2.
    endOfPatience_ = MakeRef<Promise<>>();
    // The closure holds the promise and not the presenter, so it does not depend on the presenter
    // still being there.
    GenericDeferredCall::Execute(Patience, [end = endOfPatience_] { end->Dispatch(); });
  }
  const auto wait = EndOf(outcome);
  endOfPatience_->Then([wait] { wait->Dispatch(); });
  return wait;
}

}  // namespace Veltro
