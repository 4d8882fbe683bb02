#include "app/lobby/ApplicationPreloader.h"

#include <cmath>

#include "backend/api/EbrixException.h"
#include "bridges/realtime/IFayeModel.h"
#include "core/log/Log.h"
#include "framework/app/Error.h"
#include "framework/app/IApplicationModel.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro {

DESCRIBE(PreloaderPresenter, (PresenterBehaviour), ())
DESCRIBE(ApplicationPreloaderPresenter, (PreloaderPresenter), (Completed))
DESCRIBE(ApplicationPreloaderView, (ApplicationPreloaderView::Base), ())

void ApplicationPreloaderPresenter::Initialize() {
  StartAssetHandling.Raise();
  StartApplication();
}

void ApplicationPreloaderPresenter::StartApplication() {
  Log::Info(this, "StartupApplication");
  ReportDownloadProgress(0);
  Get<IApplicationModel>()
      ->Startup()
      ->Then(this,
             [this] {
               Get<IFayeModel>()->StartFaye();
               ReportDownloadProgress(1);
               Completed.Fire();
             })
      ->Fail(this, &ApplicationPreloaderPresenter::OnStartupFailed);
}

void ApplicationPreloaderPresenter::OnStartupFailed(const Failure& exception) {
  Log::Info(this, "OnStartupFailed\n{0}", exception);
  const bool refused = static_cast<bool>(dynamic_pointer_cast<const EbrixException>(exception));
  ThrowError(refused ? Error::ApplicationStartConnectionError : Error::ApplicationStart,
             {this, &ApplicationPreloaderPresenter::StartApplication});
}

void ApplicationPreloaderPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<Norvik::ILocaleModel>()->Translate(image, embedded);
}

void ApplicationPreloaderView::Initialize() {
  Presenter()->Translate(*Prefab()->GameLogo, true);
  Prefab()->GameLogo->SetEnabled(static_cast<bool>(Prefab()->GameLogo->Sprite()));
  Presenter()->LoadingProgress().AddListenerAndCallIt(this,
                                                      &ApplicationPreloaderView::OnLoadingProgressChanged);
}

void ApplicationPreloaderView::Dispose() {
  Presenter()->LoadingProgress().OnChange.Remove(this, &ApplicationPreloaderView::OnLoadingProgressChanged);
}

void ApplicationPreloaderView::OnLoadingProgressChanged(float progress) {
  Prefab()->LoadingBar->SetFillAmount(progress);
  const auto percent = static_cast<std::int32_t>(std::floor(progress * 100));
  Prefab()->LoadingText->SetText(progress > 0.99
                                     ? Translate(TranslationKeys::VIEW_APPLICATION_PRELOADER_LOADING_DEFAULT)
                                     : Translate(TranslationKeys::NOT_LOCALISED, Format("{0}%", percent)));
}

}  // namespace Veltro
