#pragma once

#include "app/holders/Views.h"
#include "app/lobby/PreloaderPresenter.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Lumen {
class Image;
}

namespace Veltro {

// The screen that is shown while the app starts, and again after each restart.
class ApplicationPreloaderPresenter : public PreloaderPresenter, public IStateComponentWithManualControl {
 public:
  Trigger<> Completed;

  void Initialize() override;
  // What it shows is packaged.
  void SetLoadTokens(const Ref<IBundlesLoadTokenReader>&, const Ref<IBundlesDownloadTokenReader>&) override {}

  void Translate(Lumen::Image& image, bool embedded);

 private:
  void StartApplication();
  void OnStartupFailed(const Failure& exception);
};

class ApplicationPreloaderView
    : public ViewBehaviour<ApplicationPreloaderPresenter, Prefabs::Views::ApplicationPreloaderProperties> {
 public:
  void Initialize() override;
  void Dispose() override;
  void OnLoadingProgressChanged(float progress);
};

}  // namespace Veltro
