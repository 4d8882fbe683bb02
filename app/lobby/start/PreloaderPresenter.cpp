#include "app/lobby/start/PreloaderPresenter.h"

#include "base/Classes.h"
#include "games/locale/ILocaleModel.h"

namespace Veltro {

DESCRIBE(PreloaderPresenter, (PresenterBehaviour), ())

void PreloaderPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<Norvik::ILocaleModel>()->Translate(image, embedded);
}

}  // namespace Veltro
