/*
 * Starts the application behind a loading screen. The presenter asks the application model to
 * start up; on success it starts Faye, loads the locale and fires Completed, and on failure it
 * posts an error whose callback runs the same startup again. The view only follows the progress
 * value, from which it draws both the bar and the caption.
 */
#include "app/lobby/ApplicationPreloader.h"

#include "app/lobby/PreloaderView.h"
#include "backend/api/EbrixException.h"
#include "bridges/realtime/IFayeModel.h"
#include "core/log/Log.h"
#include "framework/app/Error.h"
#include "framework/app/IApplicationModel.h"
#include "games/locale/ILocaleModel.h"

namespace Veltro {

DESCRIBE(PreloaderPresenter, (PresenterBehaviour), ())
DESCRIBE(ApplicationPreloaderPresenter, (PreloaderPresenter), (Completed))
DESCRIBE(ApplicationPreloaderView, (ApplicationPreloaderView::Base), ())

void ApplicationPreloaderPresenter::Initialize() {
  // Raised here and not in StartApplication(), so that a retry after an error does not raise it a
  // second time.
  StartAssetHandling.Raise();
  StartApplication();
}

void ApplicationPreloaderPresenter::StartApplication() {
  Log::Info(this, "StartupApplication");
  // Brings the bar back to the start on a retry too.
  ReportDownloadProgress(0);
  Get<IApplicationModel>()
      ->Startup()
      ->Then(this,
             [this] {
               Get<IFayeModel>()->StartFaye();
               Get<Norvik::ILocaleModel>()->Load();
               // Comes before Completed, so that the view has drawn the full bar by the time
               // listeners move on.
               ReportDownloadProgress(1);
               Completed.Fire();
             })
      ->Fail(this, &ApplicationPreloaderPresenter::OnStartupFailed);
}

void ApplicationPreloaderPresenter::OnStartupFailed(const Failure& exception) {
  Log::Info(this, "OnStartupFailed\n{0}", exception);
  // An EbrixException selects the connection error, and every other failure the general one; both
  // lead to the same retry.
  const bool refused = static_cast<bool>(dynamic_pointer_cast<const EbrixException>(exception));
  ThrowError(refused ? Error::ApplicationStartConnectionError : Error::ApplicationStart,
             {this, &ApplicationPreloaderPresenter::StartApplication});
}

void ApplicationPreloaderPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<Norvik::ILocaleModel>()->Translate(image, embedded);
}

void ApplicationPreloaderView::Initialize() {
  Presenter()->Translate(*Prefab()->GameLogo, true);
  // Has to follow Translate(), which may give the logo its sprite. A logo without one is disabled.
  Prefab()->GameLogo->SetEnabled(static_cast<bool>(Prefab()->GameLogo->Sprite()));
  Presenter()->LoadingProgress().AddListenerAndCallIt(this,
                                                      &ApplicationPreloaderView::OnLoadingProgressChanged);
}

void ApplicationPreloaderView::Dispose() {
  // Must name the same object and method as Initialize() did, or the property would go on calling
  // a disposed view.
  Presenter()->LoadingProgress().OnChange.Remove(this, &ApplicationPreloaderView::OnLoadingProgressChanged);
}

void ApplicationPreloaderView::OnLoadingProgressChanged(float progress) {
  Prefab()->LoadingBar->SetFillAmount(progress);
  Prefab()->LoadingText->SetText(LoadingCaption(Translator(), progress));
}

}  // namespace Veltro
