#pragma once

#include "app/lobby/start/PreloaderView.h"
#include "backend/api/EbrixException.h"
#include "framework/errors/ErrorMap.h"
#include "framework/statemachine/Trigger.h"
#include "games/kit/host/IPavexModel.h"
#include "games/packages/PackageErrors.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Views {

class GamePreloaderProperties : public PreloaderProperties {
 public:
  Lumen::Handle<Lumen::Label> TitleText, SubtitleText, HeaderText, SubheaderText, MessageText;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

namespace Norvik {

// Has the chosen game started, and stays until it can be played. Whatever goes wrong ends in an error that
// restarts the app.
class GamePreloaderPresenter final : public PreloaderPresenter,
                                     public IStateComponentWithPayload<Ref<IGameSession>>,
                                     public IStateComponentWithStartState {
 public:
  Trigger<> CompletedWithRecovery;  // an interrupted round comes first
  Trigger<> Completed;
  Trigger<> Failed;  // the player doesn't wait for it any more

  void SetPayload(const Ref<IGameSession>& session) override { gameSession_ = session; }
  void Initialize() override;
  void OnStartState() override;
  void Dispose() override;
  void GiveUp();  // what has been downloaded stays

 private:
  void InitializePreloader();
  void RegisterErrors();
  Ref<Promise<>> StartGame();
  void OnStartGameSuccess();
  void OnStartGameFailed(const Failure& exception);
  void OnGameLoading(const Ref<ILoadingProgressPayload>& payload);
  void OnGameLoaded(const Ref<ILoadedPayload>& payload);
  void OnLoadingStatusChanged(LoadingStatus status);
  void OnCreateGameFailed(const Ref<IErrorPayload>& payload);
  Lumen::Routine DelayAndExecute(const Trigger<>& trigger);

  void ProcessException(const Failure& exception);
  void EndLoading(const Ref<const Error>& error);
  void StopWatching();
  void EndGame();

  Ref<IGameSession> gameSession_;
  Lumen::Handle<IPavexModel> pavexModel_;
  bool isStarted_ = false;  // and nobody else sees to its end yet

  ErrorMap<LoadingError> loadingErrorMap_;
  ErrorMap<GameAssetError> assetErrorMap_;
  ErrorMap<EbrixError> ebrixErrorMap_;
  ErrorMap<Ref<IErrorPayload>> pavexErrorMap_;
};

}  // namespace Norvik

class GamePreloaderView
    : public PreloaderView<Norvik::GamePreloaderPresenter, Prefabs::Views::GamePreloaderProperties> {
 public:
  void OnEnterState() override;
};

}  // namespace Veltro
