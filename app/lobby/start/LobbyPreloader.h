#pragma once

#include "app/lobby/start/PreloaderView.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro::Prefabs::Views {

class LobbyPreloaderProperties : public PreloaderProperties {};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// Brings the player's data up to date before the lobby opens. It opens in any case, if need be with what is
// known already.
class LobbyPreloaderPresenter : public PreloaderPresenter, public IStateComponentWithStartState {
 public:
  Trigger<> Completed;

  void Initialize() override { ReportLoadingType(LoadType::Lobby); }
  void OnStartState() override;

 private:
  Ref<Promise<>> PerformGameUpdate();
  void OnPreloadComplete();
};

class LobbyPreloaderView
    : public PreloaderView<LobbyPreloaderPresenter, Prefabs::Views::LobbyPreloaderProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
