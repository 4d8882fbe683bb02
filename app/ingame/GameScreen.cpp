/*
 * Accompanies a running game: the presenter turns the Pavex model's events into changes of wallet,
 * UI and errors, and the view lays bars beside and below the game's canvas. Models are fetched
 * once in Initialize, while listeners and error handlers are set up on entering. What happened
 * while the screen wasn't entered is read from the model's state in OnEnterState. The view takes
 * the sizes from its presenter and redoes the layout when its own rectangle changes.
 */
#include "app/ingame/GameScreen.h"

#include <algorithm>

#include "app/economy/IWalletModel.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/GameError.h"
#include "games/catalogue/IGameConfigurationModel.h"
#include "games/kit/game/IPavexGame.h"
#include "games/kit/host/IPavexModel.h"
#include "lumen/ui/Image.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/network/INetworkReachability.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::GameProperties, (PrefabBehaviour),
         (LeftSideBarTransform, RightSideBarTransform, BottomBarTransform, SideBarPanel, BottomBarPanel))

namespace Norvik {

DESCRIBE(GamePresenter, (PresenterBehaviour), (LowOnCoins))

const Lumen::Rect& GamePresenter::GameCanvasRect() const { return gameConfigurationModel_->CanvasRect(); }

Veltro::ScreenSize GamePresenter::ScreenSize() const { return gameConfigurationModel_->ScreenSize(); }

bool GamePresenter::EndsAtItsCanvas() const { return IsWebHosted(pavexModel_->CurrentGame()); }

void GamePresenter::Initialize() {
  pavexModel_ = Get<IPavexModel>();
  walletModel_ = Get<IWalletModel>();
  jackpotsModel_ = Get<IJackpotsModel>();
  applicationModel_ = Get<IApplicationModel>();
  gameConfigurationModel_ = Get<IPallowGameConfigurationModel>();
  // Created only now because it needs the error model, hence the optional. The methods that use it
  // rely on Initialize having run.
  errorHandler_.emplace(Get<IErrorModel>(),
                        Listener<>(this, [this] { ThrowErrorAndRestart(GameError::UnhandledGameError); }));
  networkReachability_ = GetVeltroContext()->NetworkReachability();
}

void GamePresenter::OnEnterState() {
  // The event's value becomes the argument, so the network switches the game on and off.
  networkReachability_->ReachabilityChanged.Add(Entered(), this, &GamePresenter::SetGameEnabledState);
  pavexModel_->WaitingForLobby.Add(Entered(), this, &GamePresenter::OnWaitingForLobby);
  pavexModel_->BalanceInsufficient.Add(Entered(), this, &GamePresenter::OnBalanceInsufficient);
  pavexModel_->Error.Add(Entered(), this, &GamePresenter::OnError);
  pavexModel_->PlayStarted.Add(Entered(), this, &GamePresenter::OnPlayStarted);
  pavexModel_->PlayEnded.Add(Entered(), this, &GamePresenter::OnPlayEnded);
  // Added on each entering and cleared in OnExitState, so coming back from a popup doesn't pile
  // them up.
  for (const auto& [payload, error] : KitErrors()) {
    errorHandler_->AddHandler(payload, error, RestartCallback());
  }
  // Has to follow the loop above, since the handlers it needs are registered there.
  if (const auto error = pavexModel_->FatalError()) OnError(error);  // which a popup may have hidden
  SetGameEnabledState(true);
  if (pavexModel_->IsWaitingForLobby()) OnWaitingForLobby();  // since a popup has hidden the round's end
}

void GamePresenter::OnStartState() {
  // If a round is still being played the UI isn't enabled here, but in OnPlayEnded. Without a
  // state there is no round to wait for.
  const auto state = pavexModel_->CurrentGameState();
  if (!state || !state->IsPlaying()) applicationModel_->EnableUI();
}

void GamePresenter::OnExitState() {
  SetGameEnabledState(false);
  errorHandler_->ClearHandlers();
}

// A wheel of several tiers that waits for the player still needs the jackpots.
void GamePresenter::Dispose() {
  if (!jackpotsModel_->HasJackpotWins<IJackpotMultiTierWin>()) jackpotsModel_->StopGame();
  pavexModel_->EndGame(false);
}

void GamePresenter::SetGameEnabledState(bool enabled) {
  const auto game = pavexModel_->CurrentGame();
  // Enabling is subject to the model's consent, disabling isn't. Without a current game the call
  // does nothing.
  if (game) game->SetEnabledState(enabled && pavexModel_->CanBeEnabled());
}

void GamePresenter::OnWaitingForLobby() {
  // Brings the displayed balance up to date before the model is told that the wait is over.
  walletModel_->SynchronizeDisplayBalance();
  pavexModel_->StopWaitingForLobby();
}

// A round's bet and win may fail together. The first error leads to a restart, so the player reads no other.
void GamePresenter::OnError(const Ref<IErrorPayload>& payload) {
  const auto first = pavexModel_->FatalError();
  // The fatal error itself passes, also when OnEnterState hands it in again. A different one is
  // dropped, and while there is none, every error passes.
  if (!first || first == payload) errorHandler_->ProcessError(payload);
}

void GamePresenter::OnPlayStarted(const Ref<IPlayStartedPayload>&) { applicationModel_->DisableUI(); }

void GamePresenter::OnPlayEnded() { applicationModel_->EnableUI(); }

}  // namespace Norvik

DESCRIBE(GameView, (GameView::Base), ())

void GameView::Initialize() {
  Base::Initialize();
  SetupView();
}

// The window can get another size during a game.
void GameView::EachFrame() {
  if (Owner().Rectangle().Rect().Size() != size_) SetupView();
}

void GameView::SetupView() {
  // Remembered before any of the early returns below. Otherwise EachFrame would come back here in
  // every frame, and an upright game would log its warning each time.
  size_ = Owner().Rectangle().Rect().Size();
  const ScreenSize screen = Presenter()->ScreenSize();
  if (screen.Width < screen.Height) {
    return Log::Warn(this, "Portrait Orientation Game View not yet supported..");
  }
  const Lumen::Rect& canvas = Presenter()->GameCanvasRect();
  const auto width = static_cast<float>(screen.Width);
  const auto height = static_cast<float>(screen.Height);
  if (canvas.Width <= 0) return;  // an upright game's canvas isn't known

  const auto prefab = Prefab();
  // In a window of another shape the game keeps its own, in the middle.
  const float gameWidth = canvas.Width * std::min(size_.X / width, size_.Y / height);
  // What is left over is shared by both sides. With a screen of 1920 by 1080, a canvas 1600 wide
  // and a window of 2400 by 1080, the scale is min(1.25, 1) = 1, so each bar needs (2400 - 1600) /
  // 2 = 400.
  const float minimumSideBarWidth = (size_.X - gameWidth) * 0.5f;
  const bool isCovered = minimumSideBarWidth > .1f;  // less comes from rounding
  prefab->SideBarPanel->SetActive(isCovered);
  if (!isCovered) return;
  const auto left =
      AdjustSizeAndCalculateSideBarTargetPosition(*prefab->LeftSideBarTransform, minimumSideBarWidth);
  // Outwards is to the left for this bar, so the distance is negated. The right bar takes it as it
  // is.
  prefab->LeftSideBarTransform->SetAnchoredPosition({-left.X, left.Y});
  prefab->RightSideBarTransform->SetAnchoredPosition(
      AdjustSizeAndCalculateSideBarTargetPosition(*prefab->RightSideBarTransform, minimumSideBarWidth));
  for (const auto& bar : {prefab->LeftSideBarTransform, prefab->RightSideBarTransform}) {
    const auto picture = bar->Owner().GetBelow<Lumen::Image>();
    // Only a web-hosted game gets the bars' pictures. For the others the panel stays active with
    // its pictures switched off.
    if (picture) picture->SetEnabled(Presenter()->EndsAtItsCanvas());
  }

  // Converts the strip below the canvas into the window's units: with a screen height of 1080, a
  // canvas height of 1000 and a window 540 high, it is 0.5 * 80 = 40.
  const float bottom = size_.Y / height * (height - canvas.Height);
  if (bottom <= 0) return;
  prefab->BottomBarTransform->SetSize({prefab->BottomBarTransform->Rect().Width, bottom});
  prefab->BottomBarPanel->SetActive(true);
}

// One unit more than needed leaves no gap between bar and canvas.
Lumen::Vector2 GameView::AdjustSizeAndCalculateSideBarTargetPosition(Lumen::RectTransform& sideBar,
                                                                     float minimumSideBarWidth) {
  const Lumen::Vector2 size = sideBar.Rect().Size();
  const float y = sideBar.AnchoredPosition().Y;
  // A bar that is wide enough keeps its size and is pushed out: 300 wide with 160 needed, it moves
  // by 139 and 161 stay visible. If 400 are needed it grows to 401 and doesn't move.
  if (minimumSideBarWidth <= size.X) return {size.X - minimumSideBarWidth - 1, y};
  sideBar.SetSize({minimumSideBarWidth + 1, size.Y});
  return {0, y};
}

}  // namespace Veltro
