#include "app/lobby/ApplicationPreloader.h"

#include <cmath>

#include "games/locale/ILocaleModel.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro {

DESCRIBE(PreloaderPresenter, (PresenterBehaviour), ())
DESCRIBE(ApplicationPreloaderPresenter, (PreloaderPresenter), (Completed))
DESCRIBE(ApplicationPreloaderView, (ApplicationPreloaderView::Base), ())

void ApplicationPreloaderPresenter::Initialize() {
  ReportDownloadProgress(0);
  StartAssetHandling.Raise();
  StartRoutine(StartApplication());
}

// So far there is one step, and it takes a second.
Lumen::Routine ApplicationPreloaderPresenter::StartApplication() {
  constexpr float Length = 1;
  for (float passed = 0; passed < Length; passed += static_cast<float>(Lumen::FrameTime::Delta())) {
    ReportDownloadProgress(passed / Length);
    co_yield Lumen::NextFrame{};
  }
  ReportDownloadProgress(1);
  Completed.Fire();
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
