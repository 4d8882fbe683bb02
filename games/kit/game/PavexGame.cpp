#include "games/kit/game/PavexGame.h"

#include "games/kit/game/PavexGameState.h"
#include "games/kit/native/HaldenPlatform.h"
#include "games/kit/native/PavexConstants.h"
#include "games/kit/native/PavexError.h"
#include "games/kit/native/PavexNative.h"
#include "games/kit/native/PavexPlatformAndroid.h"
#include "games/kit/native/PavexRenderer.h"
#include "games/kit/native/PavexScheduler.h"
#include "lumen/device/Files.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

constexpr double DestroyDelay = .2;  // seconds for the engine to tell by itself that the game has ended

Ref<IPavexPlatform> EngineOf(PavexVersion version) {
  if (version == PavexVersion::Halden) return MakeRef<HaldenPlatform>();
  return MakeRef<PavexPlatformAndroid>();
}

}  // namespace

PavexGame::PavexGame(IPavexLobbyCallbacks& lobbyCallbacks, PavexVersion version, Ref<IPavexLogger> logger,
                     const Ref<IPavexPlatform>& platform, const Ref<IPavexRenderer>& renderer)
    : lobby_(lobbyCallbacks),
      version_(version),
      platform_(!platform && version == PavexVersion::Halden ? PavexGamePlatform::Halden
                                                             : PavexGamePlatform::Pavex),
      logger_(std::move(logger)),
      native_(MakeRef<PavexNative>(platform ? platform : EngineOf(version),
                                   renderer ? renderer : MakeRef<PavexRenderer>(), logger_)),
      methods_(native_, PayloadTranslatorFactory::Get(version), logger_),
      events_(native_, PayloadTranslatorFactory::Get(version), logger_),
      state_(MakeRef<Veltro::PavexGameState>(logger_)) {
  RegisterForPavexEvents();
  CopyHaldenICUFile();
}

void PavexGame::CopyHaldenICUFile() {
  const std::filesystem::path name = "icudtl.dat";
  const std::filesystem::path target = PavexConstants::PlayerCachePath() / name;
  const std::filesystem::path source = Lumen::App::Paths().Packaged / name;
  if (exists(target)) return Log("File already exists: {0}", target.native());
  try {
    create_directories(target.parent_path());
    Lumen::Files::Write(target, Lumen::Files::Read(source));
  } catch (const std::filesystem::filesystem_error& error) {
    Log("Couldn't copy: {0}, error: {1}", source.native(), error.what());
  }
}

// ---- What the lobby asks for

void PavexGame::ChangeBalance(std::int64_t balance) {
  Log("ChangeBalance -> newBalance: {0}", balance);
  methods_.SetBalance(balance);
}

void PavexGame::ChangeBetIndex(std::int64_t betIndex) {
  Log("ChangeBetIndex -> newBetIndex: {0}", betIndex);
  methods_.SetBetIndex(betIndex);
}

void PavexGame::ChangeBetLevelToMaximum() {
  Log("ChangeBetLevelToMaximum");
  methods_.MaxBet();
}

void PavexGame::ChangeMinimumBetLevel(std::int32_t level) {
  Log("ChangeMinimumBetLevel -> newMinBetLevel: {0}", level);
  methods_.UpdateMinBetLevel(level);
}

void PavexGame::ChangeMaximumBetLevel(std::int32_t level) {
  Log("ChangeMaximumBetLevel -> newMaxBetLevel: {0}", level);
  methods_.UpdateMaxBetLevel(level);
}

void PavexGame::ChangeJackpots(const Ref<IJackpotUpdatePayload>& jackpots) {
  if (!jackpots || !jackpots->Values || jackpots->Values->empty()) return;
  std::vector<std::string> values;
  for (const std::int64_t value : *jackpots->Values) values.push_back(ToText(value));
  Log("ChangeJackpots -> newJackpots: [{0}]", Join(values, ","));
  methods_.UpdateJackpots(*jackpots);
}

void PavexGame::ChangeVolume(float volume) {
  Log("ChangeVolume -> newVolume: {0}", volume);
  methods_.SetVolume(volume);
}

void PavexGame::DecrementBetLevel() {
  Log("DecrementBetLevel");
  methods_.DecrementBet();
}

void PavexGame::IncrementBetLevel() {
  Log("IncrementBetLevel");
  methods_.IncrementBet();
}

void PavexGame::JackpotWinAvailable(const Ref<IJackpotWinPayload>& win) {
  if (!win) return;
  Log("JackpotWinPayload: Payload ({0})", *win);
  methods_.JackpotWinAvailable(*win);
}

void PavexGame::SaveRecoveryData() {
  Log("SaveRecoveryData");
  methods_.RecoverySaved();
}

void PavexGame::SetEnabledState(bool enabled) {
  Log("SetEnabledState -> enabledState: {0}", enabled);
  methods_.SetEnabled(enabled);
  state_->SetPavexGameRunningState(enabled ? PavexGameLoadedState::Loaded
                                           : PavexGameLoadedState::LoadedButUiDisabled);
}

void PavexGame::SetMutedState(bool muted) {
  Log("SetMutedState -> mutedState: {0}", muted);
  methods_.SetMuted(muted);
  SetFlag(PavexGameMiscellaneousFlags::Muted, muted);
}

void PavexGame::SetOptionalAssetsAvailableState(bool available) {
  Log("SetOptionalAssetsAvailable -> optionalAssetsState: {0}", available);
  methods_.SetOptionalAssetsAvailable(available);
  SetFlag(PavexGameMiscellaneousFlags::OptionalAssetsAvailable, available);
}

void PavexGame::SetFlag(PavexGameMiscellaneousFlags flag, bool on) {
  if (on) {
    state_->SetPavexGameMiscellaneousFlags(flag);
  } else {
    state_->UnsetPavexGameMiscellaneousFlags(flag);
  }
}

void PavexGame::SetPausedState(bool paused) {
  Log("SetPausedState -> pausedState: {0}", paused);
  methods_.SetPaused(paused);
  state_->SetIsPaused(paused);
}

void PavexGame::Spin() {
  Log("Spin");
  methods_.Spin();
}

void PavexGame::TriggerFeature(std::int32_t featureId) {
  Log("TriggerFeature -> featureId: {0}", featureId);
  if (platform_ == PavexGamePlatform::Pavex && state_->IsAutoPlaying()) {
    return state_->SetAutoSpinFeatureId(featureId);  // the engine plays one round at a time
  }
  methods_.TriggerFeature(featureId);
}

void PavexGame::SetTimerModifier(float speed) { methods_.SetTimerModifier(speed); }

void PavexGame::ReconnectSocket() {
  if (platform_ == PavexGamePlatform::Halden) methods_.ReconnectSocket();
}

void PavexGame::RenderGame() {
  if (!state_->IsLoaded()) return;
  try {
    methods_.Render();
  } catch (...) {
    LogError("Unknown Render Error: {0}", CurrentFailure());
    events_.Error.Raise(PavexError::RenderError);
  }
}

void PavexGame::ProcessInput() {
  const bool isWebHosted = configuration_ && configuration_->HaldenConfiguration;
  if (const auto touch = PavexTouch::OfThisFrame(isWebHosted)) ProcessInput(*touch);
}

void PavexGame::ProcessInput(const PavexTouch& touch) {
  if (!state_->IsLoadedAndEnabled()) return;
  switch (touch.Phase) {
    case Lumen::TouchPhase::Began:
      return methods_.TouchStart(touch);
    case Lumen::TouchPhase::Moved:
      return methods_.TouchMove(touch);
    case Lumen::TouchPhase::Ended:
      return methods_.TouchEnd(touch);
    case Lumen::TouchPhase::Stationary:
    case Lumen::TouchPhase::Canceled:
      return;
  }
  throw ArgumentException("phase");
}

// ---- From its creation to its end

bool PavexGame::Accept(const Ref<Configuration::IPavexConfiguration>& configuration) {
  const std::string mistake = configuration->Validate();
  if (mistake.empty()) {
    configuration_ = configuration;
    return true;
  }
  LogError("{0}", mistake);
  events_.Error.Raise(PavexError::InvalidConfiguration);
  return false;
}

void PavexGame::CreateGame(const Ref<Configuration::IPavexConfiguration>& configuration) {
  if (state_->IsLoaded()) return;
  Log("CreateGame");
  if (Accept(configuration)) PavexScheduler::NextFrame(Listener<>(this, &PavexGame::CreateInEngine));
}

void PavexGame::CreateInEngine() {
  if (stage_ != Stage::Awaited) return;  // it was destroyed meanwhile
  stage_ = Stage::Created;
  const bool created = methods_.CreateGame(configuration_);
  state_->SetPavexGameRunningState(created ? PavexGameLoadedState::Loaded : PavexGameLoadedState::NotLoaded);
  if (!created) events_.Error.Raise(PavexError::LoadingError);
}

void PavexGame::RestartGame() {
  Log("RestartGame");
  methods_.RestartGame(configuration_);
}

void PavexGame::RestartGame(const Ref<Configuration::IPavexConfiguration>& configuration) {
  Log("RestartGame - With Updated Configuration");
  if (Accept(configuration)) methods_.RestartGame(configuration_);
}

void PavexGame::DestroyGame(bool immediate) {
  Log("DestroyGame: immediate = {0}", immediate);
  state_->SetPavexGameRunningState(PavexGameLoadedState::NotLoaded);
  const auto tell = [this] { events_.Destroyed.Raise(MakeRef<IDestroyedPayload>(true)); };
  if (immediate) {
    DestroyInEngine();
    tell();
  } else if (stage_ < Stage::Ending) {
    stage_ = Stage::Ending;
    PavexScheduler::AfterFrame(Listener<>(this, &PavexGame::DestroyInEngine));
    PavexScheduler::AfterSeconds(DestroyDelay, Listener<>(this, tell));
  }
}

// Only once: the engine answers each call, and the next game would hear the second answer.
void PavexGame::DestroyInEngine() {
  if (std::exchange(stage_, Stage::Ended) != Stage::Ended) methods_.DestroyGame();
}

void PavexGame::Dispose() {
  Log("Dispose - Deregister GameState and PavexEvents Events");
  stage_ = Stage::Ended;
  EndLife();
  events_.Dispose();
  native_->Dispose();
  // The host now lets go of it, while its methods may still be running.
  PavexScheduler::AfterFrame([self = shared_from_this()] {});
}

// ---- What the game tells

template <class Payload, class Receiver>
void PavexGame::Hear(std::string_view name, Event<Ref<Payload>>& event, Receiver& receiver,
                     void (Receiver::*handler)(const Ref<Payload>&)) {
  event.Add(this, [=, this, &receiver](const Ref<Payload>& payload) {
    Log("{0} (Payload: {1})", name, *payload);
    (receiver.*handler)(payload);
  });
}

void PavexGame::RegisterForPavexEvents() {
  using Lobby = IPavexLobbyCallbacks;
  Log("Registering Pavex Events...");
  state_->OnAutoPlayingChanged.Add(this, &PavexGame::OnAutoPlayingChanged);
  events_.AutoPlayToggled.Add(this, &PavexGame::OnAutoPlayToggled);
  Hear("OnBalanceInsufficient", events_.BalanceInsufficient, *this, &PavexGame::OnBalanceInsufficient);
  Hear("OnBeginUserInputState", events_.BeginUserInputState, lobby_, &Lobby::BeginUserInputStateCallback);
  Hear("OnCollectJackpotWin", events_.CollectJackpotWin, lobby_, &Lobby::JackpotReadyForCollectionCallback);
  Hear("OnDestroyed", events_.Destroyed, *this, &PavexGame::OnDestroyed);
  Hear("OnEndUserInputState", events_.EndUserInputState, lobby_, &Lobby::EndUserInputStateCallback);
  events_.Error.Add(this, &PavexGame::OnError);
  Hear("OnFeatureEnded", events_.FeatureEnded, lobby_, &Lobby::FeatureEndedCallback);
  Hear("OnFeatureStarted", events_.FeatureStarted, lobby_, &Lobby::FeatureStartedCallback);
  Hear("OnFeatureTotalWinChanged", events_.FeatureTotalWinChanged, lobby_,
       &Lobby::FeatureTotalWinChangedCallback);
  Hear("OnInformBigWin", events_.InformBigWin, lobby_, &Lobby::InformBigWinCallback);
  Hear("OnInvokeService", events_.InvokeService, lobby_, &Lobby::InvokeServiceCallback);
  Hear("OnJackpotOnDemandIncremented", events_.JackpotOnDemandIncremented, lobby_,
       &Lobby::JackpotOnDemandIncrementedCallback);
  Hear("OnJackpotTriggered", events_.JackpotTriggered, lobby_, &Lobby::JackpotTriggeredCallback);
  Hear("OnLoaded", events_.Loaded, *this, &PavexGame::OnLoaded);
  Hear("OnLoadingProgress", events_.LoadingProgress, lobby_, &Lobby::ProgressCallback);
  Hear("OnNotifyGameRulesActive", events_.NotifyGameRulesActive, *this, &PavexGame::OnNotifyGameRulesActive);
  Hear("OnNotifyWinSnapAvailable", events_.NotifyWinSnapAvailable, lobby_,
       &Lobby::NotifyWinSnapAvailableCallback);
  Hear("OnPlayEnded", events_.PlayEnded, *this, &PavexGame::OnPlayEnded);
  Hear("OnPlayStarted", events_.PlayStarted, *this, &PavexGame::OnPlayStarted);
  Hear("OnRecoveryStatusChanged", events_.RecoveryStatusChanged, *this, &PavexGame::OnRecoveryStatusChanged);
  Hear("OnRequestExitGame", events_.RequestExitGame, lobby_, &Lobby::RequestExitGameCallback);
  Hear("OnRoundEnded", events_.RoundEnded, *this, &PavexGame::OnRoundEnded);
  Hear("OnRoundPresented", events_.RoundPresented, lobby_, &Lobby::RoundPresentedCallback);
  Hear("OnRoundStarted", events_.RoundStarted, *this, &PavexGame::OnRoundStarted);
  Hear("OnStakeChanged", events_.StakeChanged, lobby_, &Lobby::CurrentBetChangedCallback);
  events_.Warning.Add(this, &PavexGame::OnWarning);
  Hear("OnConnectionDropped", events_.ConnectionDropped, lobby_, &Lobby::ConnectionDroppedCallback);
  Hear("OnConnectionRecovered", events_.ConnectionRecovered, lobby_, &Lobby::ConnectionRecoveredCallback);
  Hear("OnRecoveryStarted", events_.RecoveryStarted, *this, &PavexGame::OnRecoveryStarted);
  Hear("OnRecoveryEnded", events_.RecoveryEnded, *this, &PavexGame::OnRecoveryEnded);
  Hear("OnServerResponse", events_.ServerResponse, lobby_, &Lobby::ServerResponseCallback);
}

void PavexGame::OnDestroyed(const Ref<IDestroyedPayload>& payload) {
  if (stage_ < Stage::Loaded) return;  // the engine means the game before
  if (payload->Success) Dispose();
  lobby_.DestroyedCallback(payload);
}

void PavexGame::OnError(const Ref<IErrorPayload>& payload) {
  LogTo(logger_, this, payload->Fatal ? Enums::LogLevel::Fatal : Enums::LogLevel::Error,
        "OnError (Payload: {0})", *payload);
  if (payload->Fatal) DestroyGame(false);
  lobby_.ErrorCallback(payload);
}

void PavexGame::OnWarning(const Ref<IErrorPayload>& payload) {
  LogTo(logger_, this, Enums::LogLevel::Warning, "OnWarning (Payload: {0})", *payload);
  lobby_.WarningCallback(payload);
}

void PavexGame::OnLoaded(const Ref<ILoadedPayload>& payload) {
  if (stage_ == Stage::Created) stage_ = Stage::Loaded;
  if (payload->Success) SetFlag(PavexGameMiscellaneousFlags::PendingRestart, false);
  if (state_->IsRestarting()) {
    state_->SetPavexGamePlayingState(PavexGamePlayState::Idle);
    if (payload->Success) return lobby_.RestartEndedCallback();
    return events_.Error.Raise(PavexError::RestartGameError);
  }
  if (!state_->IsRecovering()) ClearLoadAttempts();
  if (payload->Success) return lobby_.LoadedCallback(payload);
  events_.Error.Raise(PavexError::LoadingError);
}

void PavexGame::OnNotifyGameRulesActive(const Ref<INotifyGameRulesActivePayload>& payload) {
  state_->SetPavexGamePlayingState(payload->Active ? PavexGamePlayState::GameRulesActive
                                                   : PavexGamePlayState::Idle);
  lobby_.NotifyGameRulesActiveCallback(payload);
}

// ---- Rounds. Web-hosted games tell by themselves when a play starts and ends.

void PavexGame::OnRoundStarted(const Ref<IRoundStartedPayload>& payload) {
  state_->SetPavexGameRecoveryState(PavexGameRecoveryState::NoRecoveryRequired);
  if (platform_ == PavexGamePlatform::Pavex && !state_->IsPlaying()) StartPlay();
  lobby_.RoundStartedCallback(payload);
}

void PavexGame::OnRoundEnded(const Ref<IRoundEndedPayload>& payload) {
  SavePersistentData(*payload);
  lobby_.RoundEndedCallback(payload);
}

void PavexGame::SavePersistentData(IRoundEndedPayload& round) {
  const auto save = [this](const Ref<IPersistentDataPayload>& data, std::string_view name, auto fileName) {
    if (!data || !data->Updated) return;
    try {
      const std::filesystem::path folder = configuration_->RecoveryPath.value();
      Lumen::Files::Write(folder / std::invoke(fileName, *configuration_), data->PayloadData);
    } catch (...) {
      LogError("Error Saving {0}: {1}", name, CurrentFailure()->what());
    }
  };
  using Configuration = Configuration::PavexConfiguration;
  save(round.PersistentGameData, "PersistentGameData", &Configuration::GameDataFileName);
  save(round.PersistentGlobalData, "PersistentGlobalData", &Configuration::GlobalDataFileName);
}

void PavexGame::DeleteRecoveryData() {
  Log("DeleteRecoveryData");
  if (platform_ == PavexGamePlatform::Halden) return;
  if (!state_->IsLoaded()) return events_.Error.Raise(PavexError::GameNotStarted);
  methods_.ClearRecoveryData();
  if (state_->IsAutoPlaying()) {
    state_->SetIsWaitingForNextSpin(true);
    PavexScheduler::AfterSeconds(AutoPlayDelay, Listener<>(this, &PavexGame::AutoSpin));
  } else if (inPlay_) {
    PavexScheduler::AfterFrame(Listener<>(this, &PavexGame::TriggerPlayEnded));
  }
}

// The round goes on, whoever fails at this.
void PavexGame::StartPlay() {
  Lumen::Frames::Attempt(
      this, [this] { events_.PlayStarted.Raise(MakeRef<IPlayStartedPayload>(state_->IsAutoPlaying())); });
}

void PavexGame::OnPlayStarted(const Ref<IPlayStartedPayload>& payload) {
  inPlay_ = true;
  state_->SetPavexGamePlayingState(PavexGamePlayState::Playing);
  lobby_.PlayStartedCallback(payload);
}

void PavexGame::OnPlayEnded(const Ref<IPlayEndedPayload>&) {
  inPlay_ = false;
  state_->SetPavexGamePlayingState(PavexGamePlayState::Idle);
  lobby_.PlayEndedCallback();
}

void PavexGame::TriggerPlayEnded() {
  if (platform_ == PavexGamePlatform::Halden) return;
  events_.PlayEnded.Raise(MakeRef<IPlayEndedPayload>());
  if (stage_ >= Stage::Ending || !state_->IsPendingRestart()) return;
  lobby_.RestartStartedCallback();
  PavexScheduler::NextFrame(Listener<>(this, &PavexGame::AttemptRestart));
}

void PavexGame::AttemptRestart() {
  if (!state_->IsLoaded()) return events_.Error.Raise(PavexError::GameNotStarted);
  if (methods_.RestartGame(configuration_)) {
    return state_->SetPavexGameRecoveryState(PavexGameRecoveryState::Restarting);
  }
  events_.Error.Raise(PavexError::RestartGameError);
  state_->SetPavexGamePlayingState(PavexGamePlayState::Idle);
}

// ---- Automatic play

void PavexGame::OnAutoPlayToggled(const Ref<IAutoPlayToggledPayload>& payload) {
  Log("OnAutoPlayToggled");
  state_->SetIsAutoPlaying(payload->Enabled.value_or(!state_->IsAutoPlaying()));
}

void PavexGame::OnAutoPlayingChanged(bool autoPlaying) {
  if (!autoPlaying) state_->SetAutoSpinFeatureId(-1);
  if (platform_ == PavexGamePlatform::Pavex) {
    methods_.NotifyAutoPlay(autoPlaying);
    if (autoPlaying) methods_.Spin();
  }
  if (!state_->IsWaitingForNextSpin()) return;
  state_->SetIsWaitingForNextSpin(false);
  TriggerPlayEnded();
}

void PavexGame::AutoSpin() {
  if (!state_->IsLoadedAndEnabled()) return state_->SetIsAutoPlaying(false);  // which ends the play
  if (!state_->IsWaitingForNextSpin()) return;  // switched off, and perhaps on again
  state_->SetIsWaitingForNextSpin(false);
  const bool isPlayed =
      state_->IsAutoSpinFeatureSpin() && methods_.TriggerFeature(state_->AutoSpinFeatureId());
  state_->SetAutoSpinFeatureId(-1);
  if (!isPlayed) Spin();
}

void PavexGame::OnBalanceInsufficient(const Ref<IBalanceInsufficientPayload>& payload) {
  if (state_->IsAutoPlaying()) {
    state_->SetIsAutoPlaying(false);
    if (inPlay_) PavexScheduler::AfterFrame(Listener<>(this, &PavexGame::TriggerPlayEnded));
  }
  lobby_.BalanceInsufficientCallback(payload);
}

// ---- Recovery of a round that was interrupted

void PavexGame::OnRecoveryStarted(const Ref<IRecoveryStartedPayload>& payload) {
  state_->SetPavexGameRecoveryState(PavexGameRecoveryState::Recovering);
  lobby_.RecoveryStartedCallback(payload);
}

void PavexGame::OnRecoveryEnded(const Ref<IRecoveryEndedPayload>& payload) {
  state_->SetPavexGameRecoveryState(PavexGameRecoveryState::NoRecoveryRequired);
  lobby_.RecoveryEndedCallback(payload);
}

void PavexGame::OnRecoveryStatusChanged(const Ref<IRecoveryStatusPayload>& payload) {
  // The host sees the start of each recovery, even where the game only tells that it has failed.
  if (IsFailure(payload->Status) && !state_->IsRecovering()) {
    lobby_.RecoveryStatusChangedCallback(
        MakeRef<IRecoveryStatusPayload>(RecoveryStatus::Started, 1, payload->Data, payload->Flags));
  }
  switch (payload->Status) {
    case RecoveryStatus::Started:
      state_->SetPavexGameRecoveryState(PavexGameRecoveryState::Recovering);
      break;
    case RecoveryStatus::RecoveryPoint:
      methods_.RecoverySaved();
      break;
    case RecoveryStatus::Completed:
      if (platform_ == PavexGamePlatform::Pavex && !state_->HasFailedRecovery()) {
        StartPlay();
        methods_.RecoverySaved();
      }
      ClearLoadAttempts();
      break;
    default:
      state_->SetPavexGameRecoveryState(PavexGameRecoveryState::FailedRecovery);
      ClearLoadAttempts();
  }
  lobby_.RecoveryStatusChangedCallback(payload);
}

void PavexGame::ClearLoadAttempts() {
  try {
    Lumen::Preferences::SetInteger(
        Format("recovery{0}{1}", configuration_->Name, configuration_->SessionConfiguration->PlayerId), 0);
    Lumen::Preferences::Save();
  } catch (...) {  // the game runs all the same
    LogError("Error clearing the load attempts: {0}", CurrentFailure()->what());
  }
}

}  // namespace Veltro
