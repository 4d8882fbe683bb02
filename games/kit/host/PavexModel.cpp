/*
 * Runs one game at a time from creation to destruction and carries its rounds to the backend. The
 * game reports through the callbacks. Those that must be booked go through Book, which calls the
 * bridge, raises the lobby's event once the promise is fulfilled, and stops the round if it fails.
 * game_ with attended_ means a running game, game_ alone one that is ending, and most methods
 * branch on that. A round is over when it is settled, presented and rid of open jackpots, and then
 * the lobby has to release the game with StopWaitingForLobby.
 */
#include "games/kit/host/PavexModel.h"

#include "app/ingame/jackpots/IJackpotTierDecorator.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "backend/transport/HttpResponse.h"
#include "base/Clock.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "core/promises/PromiseFactory.h"
#include "games/catalogue/IGameConfigurationModel.h"
#include "games/catalogue/IGameSession.h"
#include "games/catalogue/InGameJackpots.h"
#include "games/kit/game/PavexGame.h"
#include "games/kit/host/IPavexFrameworkBridge.h"
#include "games/kit/native/PavexError.h"
#include "games/kit/native/PavexLogger.h"
#include "games/kit/native/PavexScheduler.h"
#include "games/kit/payloads/FeaturePayloads.h"
#include "games/kit/payloads/GameLifePayloads.h"
#include "games/kit/payloads/PayloadWriters.h"
#include "games/kit/server/ServerResponseProcessor.h"
#include "games/packages/IRecoveryAssetService.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

// Gives 0 if the moment never came, so a first dropped connection is reported with 0 seconds.
double SecondsSince(const std::optional<TimeSpan>& before) {
  return before ? (Clock::Current().Steady() - *before).TotalSeconds() : 0;
}

// Capitals don't matter: "Insufficient Balance for this bet" gives InvalidBalanceError, and a text
// without those two words gives the caller's own error.
Ref<IErrorPayload> ErrorOf(std::string_view why, const Ref<IErrorPayload>& otherwise) {
  const bool isBalance = ToLower(why).find("insufficient balance") != std::string::npos;
  return isBalance ? PavexError::InvalidBalanceError : otherwise;
}

// The backend says in the body what is wrong.
std::string_view BodyOrMessage(const Failure& failure) {
  const auto exchange = dynamic_pointer_cast<const Http::HttpException>(failure);
  if (!exchange || !exchange->Response || exchange->Response->RawData.value_or("").empty()) {
    // Failures other than HTTP ones, and responses with no body, have just their message. The view
    // points into the failure, which must outlive it.
    return failure->what();
  }
  return *exchange->Response->RawData;
}

}  // namespace

PavexModel::PavexModel(PavexVersion pavexVersion, PavexVersion haldenVersion, Ref<IPavexLogger> logger)
    : pavexVersion_(pavexVersion),
      haldenVersion_(haldenVersion),
      logger_(logger ? std::move(logger) : MakeRef<PavexLogger>(Enums::LogLevel::Debug)) {
  logger_->LoggingEnabled = false;
}

Lumen::Handle<IPavexFrameworkBridge> PavexModel::Bridge() const { return Get<IPavexFrameworkBridge>(); }

Ref<const Configuration::PavexConfiguration> PavexModel::CreateConfiguration() {
  return Bridge()->CreateConfiguration();
}

// ---- What is played

Ref<IBetConfiguration> PavexModel::CurrentBet() const { return session_ ? session_->Bet() : nullptr; }
// Goes by session_, that of the latest launch. While an old game is ending this may be another
// session than gameSession_, on which the rounds set their token.
std::int64_t PavexModel::CurrentToken() const { return session_ ? session_->Token() : 0; }
Ref<IPavexGameState> PavexModel::CurrentGameState() const {
  return game_ ? game_->PavexGameState() : nullptr;
}

// Empty before a game is created and again after it is destroyed, since the name comes from
// configuration_.
Text PavexModel::GamePersistentDataFilename() const {
  return configuration_ ? Text(configuration_->GameDataFileName()) : Text();
}
Text PavexModel::GlobalPersistentDataFilename() const {
  return configuration_ ? Text(configuration_->GlobalDataFileName()) : Text();
}

// The qualifier picks the free function. Without it the name would find this member, which takes
// no argument.
bool PavexModel::IsWebHosted() const { return Veltro::IsWebHosted(game_); }
bool PavexModel::IsPlaying() const { return game_ && game_->PavexGameState()->IsPlaying(); }

// ---- The game's life

// Whichever screen was to end it, the app starts anew without a game.
void PavexModel::Reset() { EndGame(false); }

// Takes one of three ways: it refuses if a game is running, puts the new one off if the last is
// still ending, and otherwise creates it at once. Throws if the configuration is invalid.
void PavexModel::CreateGame(const Ref<IPavexGame>& game) {
  if (game_ && !IsEnding()) {
    return logger_->LogFormat(this, Enums::LogLevel::Warning,
                              "Cannot create game as there is a game already running!");
  }
  // Set directly, because SetLoadingStatus ignores changes while the last game is ending, and that
  // is just when whoever waits for the next one must see Started.
  currentLoadingStatus_.SetValue(LoadingStatus::Started);
  isWaitingForLobby_ = false;
  fatalError_ = nullptr;
  round_ = {};
  currentGameWin_ = currentJackpotWin_ = 0;
  nextGame_.reset();
  if (game_) {
    // A null game is kept too: it asks for a PavexGame of the model's own, while an empty optional
    // means that nothing waits. DestroyedCallback sees to the rest.
    nextGame_ = game;
    return;
  }

  configuration_ = CreateConfiguration();
  if (const std::string mistake = configuration_->Validate(); !mistake.empty()) throw Exception(mistake);
  const bool isWebHosted = static_cast<bool>(configuration_->HaldenConfiguration);
  // A game that was passed in is used only if the configuration isn't web-hosted. Otherwise a
  // PavexGame is made that reports to this model, with the version for its kind.
  game_ = game && !isWebHosted
              ? game
              : MakeRef<PavexGame>(*this, isWebHosted ? haldenVersion_ : pavexVersion_, logger_);
  // The game keeps the session it was created with, even when a later launch replaces session_
  // before it has ended.
  gameSession_ = session_;
  isNextLaunched_ = false;
  // Has to come before the game's own CreateGame: without attended_ the game would count as
  // ending, and a LoadedCallback made during creation would be ignored.
  Attend();
  // A game that was handed over already loaded isn't created a second time.
  if (!game_->PavexGameState()->IsLoaded()) game_->CreateGame(configuration_);
}

void PavexModel::Attend() {
  const auto bridge = Bridge();
  // The address of this object is what the subscriptions are tied to, so resetting attended_ ends
  // them all at once. An earlier one is replaced, so none is held twice.
  Tracked* const game = &attended_.emplace();
  bridge->Balance().OnChange.Add(game, [this](std::int64_t balance) {
    // While a round is played the balance is held back. EndRound and PlayEndedCallback hand over
    // the current value later.
    if (!IsPlaying()) game_->ChangeBalance(balance);
  });
  bridge->JackpotsUpdated.Add(game, [this] { UpdateJackpots(false); });
  if (!IsWebHosted()) return;
  // Other games get their wins as the answer to the call in JackpotTriggeredCallback.
  bridge->JackpotWin.Add(game, [this](const Ref<IJackpotsWinData>& wins) { OnTriggerJackpotComplete(wins); });
}

// Can be called at any time, also without a game. If the game is ending already, the local game
// stays null and DestroyGame isn't called again.
void PavexModel::EndGame(bool immediate) {
  const auto game = attended_ ? game_ : nullptr;  // it may be forgotten inside these calls
  // From here on IsEnding() holds, and answers to calls still under way go unheard.
  attended_.reset();
  nextGame_.reset();
  session_ = gameSession_;  // a launch that is still under way is given up
  isNextLaunched_ = false;
  Bridge()->EndGame();
  // Comes last, because the game may call DestroyedCallback from within, which clears most of the
  // fields used above.
  if (game) game->DestroyGame(immediate);
}

// On success the model forgets the game and is ready for another. On failure the game is still
// there and is taken up again.
void PavexModel::DestroyedCallback(const Ref<IDestroyedPayload>& payload) {
  const auto game = game_;  // it makes this very call
  if (payload->Success) {
    // If the next launch has already set its session, that one has to survive the end of the old
    // game.
    if (!isNextLaunched_) session_ = nullptr;
    gameSession_ = nullptr;
    game_ = nullptr;
    configuration_ = nullptr;
    attended_.reset();
  } else if (IsEnding()) {
    // Restores the subscriptions that EndGame or a fatal error dropped, so the game no longer
    // counts as ending.
    Attend();
  }
  // Waits a frame, so that the new game isn't created from within a call of the old one.
  if (nextGame_) PavexScheduler::NextFrame(Listener<>(this, &PavexModel::CreateNextGame));
  Destroyed.Raise(payload);
}

void PavexModel::CreateNextGame() {
  // EndGame may have cleared it since the frame was scheduled.
  if (!nextGame_) return;  // nobody wants it any more
  try {
    // Happens when the old game failed to be destroyed. CreateGame would merely log a warning,
    // whereas this way the lobby hears of an error.
    if (game_) throw InvalidOperationException("The last game hasn't ended");
    // The exchange moves the game out first. CreateGame takes a reference and resets nextGame_
    // itself, so passing *nextGame_ directly would leave that reference dangling.
    CreateGame(*std::exchange(nextGame_, {}));
  } catch (...) {
    nextGame_.reset();
    Log::Warn(this, "The next game can't be created: {0}", CurrentFailure());
    DispatchError(PavexError::InvalidConfiguration);
  }
}

// Restarts at once between rounds. During one it needs the round to be waiting for the lobby, and
// otherwise answers with RestartGameError.
void PavexModel::RestartGame() {
  if (!game_ || IsEnding()) return;
  isRestartGameRequired_ = false;
  const auto configuration = CreateConfiguration();
  if (!IsPlaying()) return game_->RestartGame(configuration);
  if (!isWaitingForLobby_) return DispatchError(PavexError::RestartGameError);
  logger_->LogFormat(this, Enums::LogLevel::Debug, "RestartGameAfterSpin: \n{0}",
                     WriteConfiguration(*configuration, game_->GameVersion()));
  game_->RestartGame(configuration);
  // The round that waited for the lobby is booked and presented, so there is nothing left in it to
  // recover.
  game_->DeleteRecoveryData();
}

// The screen's restart ends the game, so errors of the host only have to be heard.
void PavexModel::DispatchError(const Ref<IErrorPayload>& error) const {
  (error->Fatal ? Error : Warning).Raise(error);
}

void PavexModel::ErrorCallback(const Ref<IErrorPayload>& payload) {
  if (payload->Fatal) {
    // Makes IsEnding() true, so a later EndGame won't destroy the game again. gameSession_ stays
    // until DestroyedCallback, and the lines below rely on it.
    attended_.reset();  // the game has begun to end by itself
    fatalError_ = payload;
  }
  TellHaldenAnalytics(
      [&](auto& analytics) { analytics.LogHaldenError(gameSession_->Game()->GameId, payload->Code); });
  if (payload->Code == PavexError::LoadingError->Code) Bridge()->DistrustAssets(gameSession_->Game());
  Error.Raise(payload);
}

// ---- The lobby's commands

void PavexModel::StopWaitingForLobby() {
  // Cleared before the game is enabled, since CanBeEnabled() is false as long as it is set.
  isWaitingForLobby_ = false;
  if (!attended_) return;
  // Undoes the disabling in RoundPresentedCallback.
  game_->SetEnabledState(true);
  game_->DeleteRecoveryData();
}

void PavexModel::RenderGame() {
  if (const auto game = game_) game->RenderGame();  // an error there may end it
}
void PavexModel::ProcessInput(const PavexTouch& touch) {
  if (game_) game_->ProcessInput(touch);
}
// Without a game this and the commands below do nothing, so the lobby needn't check first.
void PavexModel::Pause(bool paused) {
  if (game_) game_->SetPausedState(paused);
}
void PavexModel::StopAutospins() {
  if (game_) game_->PavexGameState()->SetIsAutoPlaying(false);
}
void PavexModel::TriggerFeature(std::int32_t featureId) {
  if (game_) game_->TriggerFeature(featureId);
}
void PavexModel::SetGameSpeed(float speed) {
  if (game_) game_->SetTimerModifier(speed);
}
void PavexModel::ReconnectSocket() {
  if (game_) game_->ReconnectSocket();
}

// ---- Loading and recovery

// Whoever waits for the next game isn't misled by the one that ends.
void PavexModel::SetLoadingStatus(LoadingStatus status) {
  if (!IsEnding()) currentLoadingStatus_.SetValue(status);
}

void PavexModel::LoadedCallback(const Ref<ILoadedPayload>& payload) {
  if (IsEnding()) return;
  // Any other status means that a recovery has taken over, whose own callbacks then set the
  // status.
  if (currentLoadingStatus_.Value() == LoadingStatus::Started) {
    // Sent first, so that whoever reacts to Complete finds the game already supplied with
    // jackpots.
    UpdateJackpots(true);
    SetLoadingStatus(LoadingStatus::Complete);
  }
  Bridge()->LogGameWrapperLoadingCompleted(gameSession_->Game()->GameId);
  Loaded.Raise(payload);
}

void PavexModel::RecoveryStatusChangedCallback(const Ref<IRecoveryStatusPayload>& payload) {
  const RecoveryStatus status = payload->Status;
  switch (status) {
    case RecoveryStatus::RecoveryPoint:
      // For versions up to Pavex14 this point counts as the end of recovery. Later ones stay as
      // they are until Completed arrives.
      if (game_->GameVersion() <= PavexVersion::Pavex14) SetLoadingStatus(LoadingStatus::RecoveryComplete);
      break;
    case RecoveryStatus::Started:
      TellHaldenAnalytics([this](auto& analytics) {
        analytics.LogHaldenRecoveryStarted(gameSession_->Game()->GameId, CurrentSessionId());
      });
      SetLoadingStatus(LoadingStatus::RecoveryEntered);
      break;
    case RecoveryStatus::Completed:
      TellHaldenRecoveryEnded(true);
      SetLoadingStatus(LoadingStatus::RecoveryComplete);
      break;
    // All five failures are treated alike: the status turns to RecoveryFailed and the stored data
    // is given up.
    case RecoveryStatus::InvalidBlob:
    case RecoveryStatus::DecryptionFailed:
    case RecoveryStatus::MaxRetriesReached:
    case RecoveryStatus::TimeOut:
    case RecoveryStatus::FatalError:
      TellHaldenRecoveryEnded(false);
      SetLoadingStatus(LoadingStatus::RecoveryFailed);
      GiveUpRecovery();
      break;
    default:
      Log::Warn(this, "Recovery returned unknown error status ({0})", status);
  }
  // Unknown statuses are logged too. The recovery point alone is left out, though listeners still
  // hear of it below.
  if (status != RecoveryStatus::RecoveryPoint) {
    Bridge()->LogPavexRecoveryStatus(static_cast<std::int32_t>(status));
  }
  RecoveryStatusChanged.Raise(payload);
}

void PavexModel::GiveUpRecovery() {
  const auto files = Get<IGameConfigurationModel>()->RecoveryAssetConfiguration();
  if (files->RecoveryLogEnabled) {
    // Must come before the data is cleared, or there would be nothing left to send.
    Bridge()->SendRecoveryDataToServer(gameSession_->Game(), *files);
  } else {
    Log::Warn(this, "Recovery log is not sent to the server as Recovery Log is not enabled in the server");
  }
  // Done whether or not the data was sent, so that the next start doesn't run into the same failed
  // recovery.
  ClearRecoveryData();
}

void PavexModel::ClearRecoveryData() {
  Bridge()->ClearRecoveryData(*Get<IGameConfigurationModel>()->RecoveryAssetConfiguration(),
                              GamePersistentDataFilename());
}

void PavexModel::RecoveryStartedCallback(const Ref<IRecoveryStartedPayload>& payload) {
  SetLoadingStatus(LoadingStatus::RecoveryEntered);
  RecoveryStarted.Raise(payload);
}

void PavexModel::RecoveryEndedCallback(const Ref<IRecoveryEndedPayload>& payload) {
  SetLoadingStatus(payload->Success ? LoadingStatus::RecoveryComplete : LoadingStatus::RecoveryFailed);
  RecoveryEnded.Raise(payload);
}

void PavexModel::RestartEndedCallback() {
  // A restarted game needs its ticker values again, as after loading.
  UpdateJackpots(true);
  RestartEnded.Raise();
}

// ---- Web-hosted games

// Whatever goes wrong with analytics, the game goes on.
void PavexModel::TellHaldenAnalytics(const std::function<void(IAnalyticsModel&)>& tell) {
  try {
    // The whole function passed in is skipped for other games, so the connection counts and times
    // kept inside such functions are for web-hosted ones alone.
    if (IsWebHosted()) tell(*Get<IAnalyticsModel>());
  } catch (const std::exception& error) {
    Log::Warn(this, "{0}", error.what());
  }
}

void PavexModel::TellHaldenRecoveryEnded(bool success) {
  TellHaldenAnalytics([&](auto& analytics) {
    analytics.LogHaldenRecoveryEnded(gameSession_->Game()->GameId, CurrentSessionId(), success);
  });
}

Text PavexModel::CurrentSessionId() const {
  return Get<IGameConfigurationModel>()->CreateSessionConfiguration()->SessionId;
}

void PavexModel::ConnectionDroppedCallback(const Ref<IConnectionDroppedPayload>& payload) {
  TellHaldenAnalytics([this](auto& analytics) {
    lastConnectionDropped_ = Clock::Current().Steady();
    // Counted up before it is sent: two drops in a row report 1 and 2, and after a recovery the
    // next one reports 1 again.
    analytics.LogHaldenConnectionDropped(++consecutiveDroppedConnectionCount_,
                                         SecondsSince(lastConnectionRecovered_));
  });
  ConnectionDropped.Raise(payload);
}

void PavexModel::ConnectionRecoveredCallback(const Ref<IConnectionRecoveredPayload>& payload) {
  TellHaldenAnalytics([this](auto& analytics) {
    lastConnectionRecovered_ = Clock::Current().Steady();
    consecutiveDroppedConnectionCount_ = 0;
    // The length of the outage, measured from the latest drop if there were several.
    analytics.LogHaldenConnectionRecovered(SecondsSince(lastConnectionDropped_));
  });
  ConnectionRecovered.Raise(payload);
}

void PavexModel::ServerResponseCallback(const Ref<IServerResponsePayload>& payload) {
  try {
    const auto context = VeltroContext();
    ServerResponseProcessor::Process(*payload, *context->User()->Player(), *context->Router());
  } catch (const HaldenException& error) {
    // Listeners aren't told of a response that couldn't be processed. Exceptions of other kinds
    // pass on to the caller.
    return Log::Warn(this, "{0}", error.what());
  }
  ServerResponse.Raise(payload);
}

// ---- Rounds

// The way of all reports to the backend. Of a game that ends, or has failed, none is booked: the calls before
// it have been dropped, and the game's next start brings back the whole round.
template <class Call, class Booked, class ErrorFor>
void PavexModel::Book(Call call, Booked booked, ErrorFor errorFor) {
  // Comes before call(), which also changes tokens, wins and balance. None of that may happen for
  // a game that is no longer heard.
  if (!IsHeard()) return;
  WhenBooked(call(), std::move(booked), [this, errorFor](const Failure& why) { StopRound(errorFor(why)); });
}

// Nobody waits for an answer any more once the game begins to end.
template <class... Record, class Booked, class Failed>
void PavexModel::WhenBooked(const Ref<Promise<Record...>>& call, Booked booked, Failed failed) {
  // Checked again because call() has run in the meantime and may have ended the game. Without
  // attended_ there is nothing to tie the listeners to.
  if (!attended_) return;
  const Listener<Record...> onBooked(&*attended_, std::move(booked));
  const Listener<Failure> onFailed(&*attended_, std::move(failed));
  call->Then(onBooked)->Fail(onFailed);
}

// Web-hosted games do so themselves.
Ref<Promise<>> PavexModel::HasToldBackend(std::string_view what) const {
  Log::Debug(this, "PavexEventQ: {0}", what);
  // Lets web-hosted games take the same path through Book as the others, with the same events at
  // its end.
  return PromiseFactory::CreateFulfilledPromise();
}

// From here on all stands as if the process had been killed, until the game is ended.
void PavexModel::StopRound(const Ref<IErrorPayload>& error) {
  // The first error stays if several calls fail. Once it is set, IsHeard() is false and nothing
  // more is booked, even if the error isn't marked as fatal.
  if (!fatalError_) fatalError_ = error;
  game_->SetEnabledState(false);
  DispatchError(error);
}

void PavexModel::RoundStartedCallback(const Ref<IRoundStartedPayload>& payload) {
  const auto call = [&] {
    const bool isRecovered = currentLoadingStatus_.Value() == LoadingStatus::RecoveryEntered;
    // A wager of 100 lowers the displayed balance by 100 in a normal round, but by 0 in one that
    // is replayed during recovery.
    Bridge()->DecrementDisplayBalance(isRecovered ? 0 : payload->Wager);  // it is a round all the same
    gameSession_->SetToken(payload->Token);
    // Jackpot wins are added up per round, so each round starts from 0.
    currentJackpotWin_ = 0;
    return IsWebHosted() ? HasToldBackend("RoundStarted: Halden Game. No need to make Ebrix PlaceBet")
                         : Bridge()->PlaceBet(payload);
  };
  Book(
      call, [this, payload] { RoundStarted.Raise(payload); },
      [this](const Failure& why) {
        // Here the failure's message is searched, while settling looks into the response body
        // first.
        const auto error = ErrorOf(why->what(), PavexError::PlaceBetFailed);
        // It was never played, and each start of the game would ask for its wager again.
        if (error == PavexError::InvalidBalanceError) ClearRecoveryData();
        return error;
      });
}

void PavexModel::RoundEndedCallback(const Ref<IRoundEndedPayload>& payload) {
  const auto call = [&] {
    // Set before the bet is settled, so the win can be read while the call is under way.
    currentGameWin_ = payload->Win;
    gameSession_->SetToken(payload->Token);
    return IsWebHosted() ? HasToldBackend("RoundEndedCallback: Halden Game. No need to call Ebrix SettleBet.")
                         : Bridge()->SettleBet(payload);
  };
  const auto settled = [this, payload] {
    // Runs before the event, so if this completes the round, WaitingForLobby is raised ahead of
    // RoundEnded.
    OnSettleBetComplete();
    RoundEnded.Raise(payload);
  };
  Book(call, settled,
       [](const Failure& why) { return ErrorOf(BodyOrMessage(why), PavexError::SettleBetFailed); });
}

void PavexModel::OnSettleBetComplete() {
  round_.IsSettled = true;
  EndRound();
  // Asked afresh, since a listener to WaitingForLobby may have ended the game inside EndRound.
  // IsPlaying() copes with a missing game.
  if (IsPlaying()) UpdateJackpots(false);
  SettleBetComplete.Raise();
}

void PavexModel::RoundPresentedCallback(const Ref<IRoundPresentedPayload>& payload) {
  if (!IsHeard()) return;
  // Holds the game back until StopWaitingForLobby enables it again.
  game_->SetEnabledState(false);
  round_.IsPresented = true;
  EndRound();
  RoundPresented.Raise(payload);
}

// Once the player has seen it and each of its calls is booked. A jackpot whose value came late is collected
// after the bet is settled.
void PavexModel::EndRound() {
  // Called after settling, after presenting and after each collection, and whichever comes last
  // gets through. If a round is settled, then presented with jackpot 7 still open, both calls
  // return here; collecting 7 empties the set and the round ends.
  if (!round_.IsSettled || !round_.IsPresented || !round_.Jackpots.empty()) return;
  round_ = {};
  // Makes up for balance changes that Attend held back during play.
  if (game_) game_->ChangeBalance(Bridge()->Balance().Value());
  // Set before the event, so a listener can call StopWaitingForLobby straight away without its
  // effect being overwritten.
  isWaitingForLobby_ = true;
  WaitingForLobby.Raise();
}

void PavexModel::PlayEndedCallback() {
  if (game_ && !IsPlaying()) game_->ChangeBalance(Bridge()->Balance().Value());
  PlayEnded.Raise();
}

void PavexModel::FeatureTotalWinChangedCallback(const Ref<IFeatureTotalWinChangedPayload>& payload) {
  const auto call = [&] {
    return IsWebHosted()
               ? HasToldBackend("FeatureTotalWin: Halden Game. No need to call Ebrix FeatureTotalWin.")
               : Bridge()->FeatureTotalWinChanged(payload);
  };
  Book(
      call, [this, payload] { FeatureTotalWinChanged.Raise(payload); },
      [](const Failure&) { return PavexError::GenericError; });
}

// ---- Jackpots

void PavexModel::CurrentBetChangedCallback(const Ref<IStakeChangedPayload>& payload) {
  if (const auto bet = gameSession_ ? gameSession_->Bet() : nullptr) {
    // Must come first: the bridge is handed this bet, and FindJackpots looks up the tiers by its
    // total.
    bet->ChangeTotalBet(payload->Value);
    if (Bridge()->CurrentBetChanged(gameSession_->Game(), bet)) {
      ResetJackpots();
    } else {
      UpdateJackpots(true);
    }
  }
  CurrentBetChanged.Raise(payload);
}

void PavexModel::JackpotTriggeredCallback(const Ref<IJackpotTriggeredPayload>& payload) {
  if (IsWebHosted()) return;  // the jackpots model tells its wins
  Book([&] { return Bridge()->TriggerJackpot(payload); },
       [this](const Ref<IJackpotsWinData>& wins) { OnTriggerJackpotComplete(wins); },
       [](const Failure&) { return PavexError::TriggerJackpotFailed; });
}

void PavexModel::OnTriggerJackpotComplete(const Ref<IJackpotsWinData>& wins) {
  Log::Debug(this, "PavexEventQ: OnTriggerJackpotComplete: ({0}) Jackpot(s)", wins->JackpotWins->size());
  for (const auto& one : *wins->JackpotWins) {
    // Other kinds of jackpot win are passed over, neither added up nor sent to the game.
    const auto win = dynamic_pointer_cast<IInGameProgressiveJackpotWin>(one);
    if (!win) continue;
    currentJackpotWin_ += win->Value;
    // Entered before the game hears of the win, because it may collect at once. Wins of web-hosted
    // games aren't entered, so their rounds don't wait for a collection.
    if (!IsWebHosted()) round_.Jackpots.insert(win->Id);
    Log::Debug(this, "PavexEventQ: Sending Jackpot Win with ID: {0} to the Game.", win->Id);
    game_->JackpotWinAvailable(MakeRef<IJackpotWinPayload>(win->Id, win->TierPosition, win->Value));
  }
  UpdateJackpots(true);
}

void PavexModel::JackpotReadyForCollectionCallback(const Ref<ICollectJackpotWinPayload>& payload) {
  const auto call = [&] {
    return IsWebHosted()
               ? HasToldBackend(
                     "JackpotReadyForCollection: Halden Game. No need to call Ebrix CollectJackpot.")
               : Bridge()->CollectJackpot(payload);
  };
  const auto collected = [this, payload] {
    // Erased only once the collection is booked. An id that isn't in the set, as with web-hosted
    // games, does no harm.
    round_.Jackpots.erase(payload->WinId);
    EndRound();
    JackpotReadyForCollection.Raise(payload);
  };
  Book(call, collected, [](const Failure&) { return PavexError::CollectJackpotFailed; });
}

std::optional<InGameJackpots> PavexModel::FindJackpots() const {
  // Empty if the game isn't attended, has no bet, or has no tiers for that bet. A result therefore
  // tells the callers that game_ and attended_ are set.
  const auto bet = attended_ ? gameSession_->Bet() : nullptr;
  if (!bet) return {};
  const auto game = gameSession_->Game();
  const auto tiers = Bridge()->TryGetInGameJackpotTiers(game, bet->TotalBet());
  if (tiers.empty()) return {};
  return ReadJackpots(tiers, *Get<IJackpotsModel>(), *bet, game->GameId);
}

// Ticker values go along after loading, a restart, a bet change or a win. For mere updates null is
// sent in their place.
void PavexModel::UpdateJackpots(bool withTickerValues) {
  const auto jackpots = FindJackpots();
  if (!jackpots) return;
  JackpotValuesChanged.Raise(jackpots->Values);
  game_->ChangeJackpots(MakeRef<IJackpotUpdatePayload>(
      jackpots->Values, withTickerValues ? jackpots->TickerValues : nullptr, jackpots->TickingIntervals));
}

// The game first shows where the new jackpots stand, then counts up from there.
void PavexModel::ResetJackpots() {
  const auto jackpots = FindJackpots();
  if (!jackpots) return;
  // Tied to attended_, so nothing happens if the game begins to end before the next frame.
  const Listener<> countUp(&*attended_, [this, jackpots] {
    game_->ChangeJackpots(
        MakeRef<IJackpotUpdatePayload>(jackpots->Values, jackpots->TickerValues, jackpots->TickingIntervals));
  });
  JackpotValuesChanged.Raise(jackpots->Values);
  // Ticker values stand in both places here. With a value of 1000 and a ticker value of 950 the
  // game first gets 950 and 950, and one frame later 1000 and 950.
  game_->ChangeJackpots(MakeRef<IJackpotUpdatePayload>(jackpots->TickerValues, jackpots->TickerValues,
                                                       jackpots->TickingIntervals));
  PavexScheduler::NextFrame(countUp);
}

}  // namespace Veltro
