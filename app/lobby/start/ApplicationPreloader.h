#pragma once

#include <vector>

#include "app/lobby/start/PreloaderPresenter.h"
#include "contracts/configuration/Account.h"
#include "contracts/configuration/VersionControl.h"
#include "framework/errors/Error.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Views {

class ApplicationPreloaderProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> LoadingText;
  Lumen::Handle<Lumen::Image> LoadingBar, GameLogo;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// Brings up all that the lobby needs, step by step, while its screen shows how far that is. The backend can
// refuse the player or this version; any other failure ends in an error that restarts the app.
class ApplicationPreloaderPresenter : public PreloaderPresenter, public IStateComponentWithManualControl {
 public:
  Trigger<Ref<IAccountStatus>> UserBlocked;
  Trigger<Ref<IVersionControl>> UpdateRequired;
  Trigger<> Completed;

  void Initialize() override;
  // What it shows is packaged.
  void SetLoadTokens(const Ref<IBundlesLoadTokenReader>&, const Ref<IBundlesDownloadTokenReader>&) override {}

 private:
  struct Step;

  void StartApplication();
  std::vector<Step> Steps();
  Ref<Promise<>> Run(const Step& step);

  Ref<Promise<>> DownloadProviderAssets();
  Ref<Promise<>> DownloadGameAssets();
  Ref<Promise<>> LoadLocale();
  void PreloadTiles();

  void OnStartupFailed(const Failure& why);
  void OnDownloadAssetsFailed(const Failure& why);
  void RestartAfter(const Ref<const Error>& error);
  void RestartApplication();
  void ForgetAccount();
};

class ApplicationPreloaderView
    : public ViewBehaviour<ApplicationPreloaderPresenter, Prefabs::Views::ApplicationPreloaderProperties> {
 public:
  void Initialize() override;
  void OnLoadingProgressChanged(float progress);
};

}  // namespace Veltro
