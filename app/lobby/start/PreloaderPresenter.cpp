#include "app/lobby/start/PreloaderPresenter.h"

#include "base/Classes.h"
#include "core/promises/PromiseFactory.h"
#include "games/locale/ILocaleModel.h"

namespace Veltro {

DESCRIBE(PreloaderPresenter, (PresenterBehaviour), ())

void PreloaderPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<Norvik::ILocaleModel>()->Translate(image, embedded);
}

Ref<Promise<>> PreloaderPresenter::Begin(const PromiseStep& step) try { return step(); } catch (...) {
  return PromiseUtil::CreateFailedPromise(CurrentFailure());
}

}  // namespace Veltro
