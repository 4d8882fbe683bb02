#pragma once

#include <optional>

#include "app/ingame/ErrorHandler.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/device/DeviceUtils.h"
#include "games/kit/game/PayloadsFwd.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Views {

class GameProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RectTransform> LeftSideBarTransform, RightSideBarTransform, BottomBarTransform;
  Lumen::Handle<Lumen::Object> SideBarPanel, BottomBarPanel;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

class IApplicationModel;
class IJackpotsModel;
class INetworkReachability;
class IPallowGameConfigurationModel;
class IPavexModel;
class IWalletModel;

namespace Norvik {

// Stands between the game that runs and the app: who may be touched when, what the balance shows, and what
// the player is told of errors.
class GamePresenter final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> LowOnCoins;

  const Lumen::Rect& GameCanvasRect() const;
  Veltro::ScreenSize ScreenSize() const;
  bool EndsAtItsCanvas() const;  // the machines of the kit fill the screen

  void Initialize() override;
  void OnEnterState() override;
  void OnStartState() override;
  void OnExitState() override;
  void Dispose() override;

 private:
  void SetGameEnabledState(bool enabled);
  void OnWaitingForLobby();
  void OnBalanceInsufficient(const Ref<IBalanceInsufficientPayload>&) { LowOnCoins.Fire(); }
  void OnError(const Ref<IErrorPayload>& payload);
  void OnPlayStarted(const Ref<IPlayStartedPayload>& payload);
  void OnPlayEnded();

  Lumen::Handle<IPavexModel> pavexModel_;
  Lumen::Handle<IWalletModel> walletModel_;
  Lumen::Handle<IJackpotsModel> jackpotsModel_;
  Lumen::Handle<IApplicationModel> applicationModel_;
  Lumen::Handle<IPallowGameConfigurationModel> gameConfigurationModel_;
  Ref<INetworkReachability> networkReachability_;
  std::optional<ErrorHandler> errorHandler_;
};

}  // namespace Norvik

// Covers what the game's canvas leaves free of the screen.
class GameView : public ViewBehaviour<Norvik::GamePresenter, Prefabs::Views::GameProperties> {
 public:
  void Initialize() override;

 private:
  void EachFrame() override;

  void SetupView();
  // Gives the bar that width at least, and says how far it then has to move outwards.
  static Lumen::Vector2 AdjustSizeAndCalculateSideBarTargetPosition(Lumen::RectTransform& sideBar,
                                                                    float minimumSideBarWidth);

  Lumen::Vector2 size_;  // for which the bars are
};

}  // namespace Veltro
