/*
 * Starts the chosen game through the Pavex model, reports how far it has loaded, and leaves by a
 * trigger or with an error. The payload must be set before Initialize, which already reads the
 * session. OnStartState starts the game, success leads on to CreateGame, and the loading status
 * then picks Completed or CompletedWithRecovery. Failed starts, exceptions from CreateGame and the
 * model's Error event all meet in EndLoading. The flag isStarted_ records whether disposing of
 * this screen still has to end the game.
 */
#include "app/ingame/GamePreloader.h"

#include "app/economy/IWalletModel.h"
#include "app/ingame/ErrorHandler.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "bridges/analytics/ILoadingFunnelInsightsModel.h"
#include "core/log/Log.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/AssetError.h"
#include "framework/errors/GameError.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/game/IPavexGame.h"
#include "games/kit/payloads/GameLifePayloads.h"
#include "games/locale/TranslationKeys.h"
#include "games/packages/IGameAssetsModel.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::GamePreloaderProperties, (Prefabs::Views::PreloaderProperties),
         (TitleText, SubtitleText, HeaderText, SubheaderText, MessageText))

namespace Norvik {

DESCRIBE(GamePreloaderPresenter, (PreloaderPresenter), (CompletedWithRecovery, Completed, Failed, GiveUp))

void GamePreloaderPresenter::Initialize() {
  pavexModel_ = Get<IPavexModel>();
  InitializePreloader();
  RegisterErrors();
  Get<IWalletModel>()->SetResumptionHasBeenAttemptedRecently(false);
  pavexModel_->Error.Add(this, &GamePreloaderPresenter::OnCreateGameFailed);
}

void GamePreloaderPresenter::InitializePreloader() {
  const auto game = gameSession_->Game();
  // With the latest assets present the bar starts out full. Otherwise it starts at 0 and the
  // game's name is reported.
  if (Get<IGameAssetsModel>()->IsLatestAssetLoaded(game)) {
    ReportLoadingType(LoadType::Nothing);
    ReportDownloadProgress(1);
  } else {
    ReportLoadingOfGame(game->DisplayName);
    ReportLoadingType(LoadType::Game);
    ReportDownloadProgress(0);
  }
}

void GamePreloaderPresenter::RegisterErrors() {
  const Listener<> restart = RestartCallback();  // the error outlives this screen if a round is recovered
  // Generic in map and key, because each of the four maps has its own key type while error and
  // restart callback are passed alike.
  const auto tell = [&](auto& map, const auto& key, const Ref<const Error>& error) {
    map.AddHandledError(key, error, restart);
  };
  tell(loadingErrorMap_, LoadingError::SelectGameFailed, GameError::SelectGameFailed);
  tell(loadingErrorMap_, LoadingError::GameNotConfiguredCorrectly, GameError::GameNotConfiguredCorrectly);
  tell(loadingErrorMap_, LoadingError::ProviderNotConfiguredCorrectly,
       GameError::ProviderNotConfiguredCorrectly);
  tell(assetErrorMap_, GameAssetError::DeviceStorageFull, AssetError::DeviceStorageFull);
  tell(assetErrorMap_, GameAssetError::CorruptedZip, AssetError::CorruptedZip);
  tell(assetErrorMap_, GameAssetError::Unknown, GameError::UnhandledGameError);
  tell(ebrixErrorMap_, EbrixError::GameRemoved, GameError::GameDoesntExist);
  // Different causes may share one error: this one and an invalid configuration tell the player
  // the same as LoadingError::SelectGameFailed.
  tell(ebrixErrorMap_, EbrixError::GameManifestIsNotConfiguredForThisVersion, GameError::SelectGameFailed);
  tell(ebrixErrorMap_, EbrixError::GameConfigurationIsNotValid, GameError::SelectGameFailed);
  for (const auto& [payload, error] : KitErrors()) tell(pavexErrorMap_, payload, error);
}

void GamePreloaderPresenter::OnStartState() {
  Log::Info(this, "InitializeGame");
  // Both listeners are added before the start, so that progress made during it isn't missed.
  pavexModel_->Progress.Add(this, &GamePreloaderPresenter::OnGameLoading);
  pavexModel_->Loaded.Add(this, &GamePreloaderPresenter::OnGameLoaded);
  // Set before StartGame, because a failure sets it back to false. Set afterwards, it could
  // overwrite that. It also lets Dispose end a game that is still starting.
  isStarted_ = true;
  StartGame()
      ->Then(this, &GamePreloaderPresenter::OnStartGameSuccess)
      ->Fail(this, &GamePreloaderPresenter::OnStartGameFailed);
}

Ref<Promise<>> GamePreloaderPresenter::StartGame() {
  Log::Info(this, "StartGame: {0}", gameSession_->ToString());
  const std::string label = Format("Game Preloader [{0}]", gameSession_->Game()->InternalName);
  return Get<ILoadingFunnelInsightsModel>()->TrackEvent(pavexModel_->StartGame(gameSession_), label);
}

void GamePreloaderPresenter::OnStartGameSuccess() {
  Log::Info(this, "OnInitializeGameComplete");
  ReportLoadingType(LoadType::Nothing);
  // Watched before CreateGame is called, so a status that changes during the call is noticed.
  pavexModel_->CurrentLoadingStatus().OnChange.Add(this, &GamePreloaderPresenter::OnLoadingStatusChanged);
  try {
    pavexModel_->CreateGame(nullptr);
  } catch (...) {
    // An exception thrown by the call itself is sorted like a failed start. Here isStarted_ stays
    // true, though, as the game has been started and Dispose must end it.
    ProcessException(CurrentFailure());
  }
}

void GamePreloaderPresenter::OnStartGameFailed(const Failure& exception) {
  // Nothing has been started, so Dispose has no game to end.
  isStarted_ = false;
  Log::Warn(this, "OnInitializeGameFailed: {0}", exception->what());
  ProcessException(exception);
}

void GamePreloaderPresenter::OnGameLoading(const Ref<ILoadingProgressPayload>& payload) {
  // Web-hosted games count in percent, the others from 0 to 1: a payload of 45 from the web
  // becomes 0.45.
  const float progress =
      IsWebHosted(pavexModel_->CurrentGame()) ? payload->Progress / 100 : payload->Progress;
  if (progress > 0.99) ReportLoadingType(LoadType::Nothing);
  ReportDownloadProgress(progress);
}

void GamePreloaderPresenter::OnGameLoaded(const Ref<ILoadedPayload>&) {
  pavexModel_->Loaded.Remove(this, &GamePreloaderPresenter::OnGameLoaded);
  pavexModel_->Progress.Remove(this, &GamePreloaderPresenter::OnGameLoading);
}

void GamePreloaderPresenter::OnLoadingStatusChanged(LoadingStatus status) {
  Log::Info(this, "OnLoadingStatusChanged: {0}", status);
  // Other statuses are only logged, and the wait goes on.
  if (status != LoadingStatus::Complete && status != LoadingStatus::RecoveryEntered) return;
  // Stops listening first, so that a further status can't start a second routine and fire another
  // trigger.
  StopWatching();
  StartRoutine(DelayAndExecute(status == LoadingStatus::Complete ? Completed : CompletedWithRecovery));
}

// The status has other listeners, and they come first.
Lumen::Routine GamePreloaderPresenter::DelayAndExecute(const Trigger<>& trigger) {
  // During this frame isStarted_ is still true. If the screen is disposed of before the trigger
  // fires, the game is ended here.
  co_yield Lumen::NextFrame{};
  isStarted_ = false;  // from here on the game's own screen ends it
  trigger.Fire();
}

void GamePreloaderPresenter::OnCreateGameFailed(const Ref<IErrorPayload>& payload) {
  Log::Info(this, "OnCreateGameFailed: {0}, {1}", payload->Code, payload->Message);
  // Only the first error is handled. Later ones would end a loading that has already ended.
  pavexModel_->Error.Remove(this, &GamePreloaderPresenter::OnCreateGameFailed);
  EndLoading(pavexErrorMap_.ProcessException(payload));
}

void GamePreloaderPresenter::ProcessException(const Failure& exception) {
  // Each kind of exception carries a key for its own map. Any other kind passes null, for which
  // EndLoading has the general error.
  if (const auto loading = dynamic_pointer_cast<const LoadingException>(exception)) {
    EndLoading(loadingErrorMap_.ProcessException(loading->Error));
  } else if (const auto asset = dynamic_pointer_cast<const AssetException>(exception)) {
    EndLoading(assetErrorMap_.ProcessException(asset->Error));
  } else if (const auto ebrix = dynamic_pointer_cast<const EbrixException>(exception)) {
    EndLoading(ebrixErrorMap_.ProcessException(ebrix->Error));
  } else {
    EndLoading(nullptr);
  }
}

// With an error of its own, or the one for everything else. A game that loads nevertheless is no longer
// shown.
void GamePreloaderPresenter::EndLoading(const Ref<const Error>& error) {
  StopWatching();
  // Drops a DelayAndExecute that waits for its frame, so no completion follows the error.
  StopRoutines();
  // Errors from the maps were registered with the restart callback. The general one below wasn't,
  // so it asks for the restart itself.
  if (error) return ThrowError(error);
  ThrowErrorAndRestart(GameError::UnhandledGameError);
}

void GamePreloaderPresenter::GiveUp() {
  StopWatching();
  StopRoutines();  // it may just have loaded
  // The game isn't ended here: isStarted_ stays as it is, and Dispose sees to it.
  Failed.Fire();
}

void GamePreloaderPresenter::StopWatching() {
  pavexModel_->CurrentLoadingStatus().OnChange.Remove(this, &GamePreloaderPresenter::OnLoadingStatusChanged);
}

void GamePreloaderPresenter::EndGame() {
  // Clears the flag while reading it, so a second call does nothing. The same goes for a start
  // that failed and for a game already handed on to its own screen.
  if (!std::exchange(isStarted_, false)) return;
  StopWatching();
  Get<IJackpotsModel>()->StopGame();  // the lobby's are followed again
  pavexModel_->EndGame(false);
}

void GamePreloaderPresenter::Dispose() {
  pavexModel_->Error.Remove(this, &GamePreloaderPresenter::OnCreateGameFailed);
  EndGame();
  gameSession_ = nullptr;
}

}  // namespace Norvik

DESCRIBE(GamePreloaderView, (GamePreloaderView::Base), ())

void GamePreloaderView::OnEnterState() {
  Base::OnEnterState();
  Prefab()->TitleText->SetText(Translate(TranslationKeys::VIEW_GAME_PRELOADER_TITLE_TEXT));
  Prefab()->SubtitleText->SetText(Translate(TranslationKeys::VIEW_GAME_PRELOADER_SUBTITLE_TEXT));
  Prefab()->HeaderText->SetText(Translate(TranslationKeys::VIEW_GAME_PRELOADER_HEADER_TEXT));
  Prefab()->SubheaderText->SetText(Translate(TranslationKeys::VIEW_GAME_PRELOADER_SUBHEADER_TEXT));
  Prefab()->MessageText->SetText(Translate(TranslationKeys::VIEW_GAME_PRELOADER_MESSAGE_TEXT));
}

}  // namespace Veltro
