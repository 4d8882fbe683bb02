/*
 * Turns the raw events of a channel into typed ones on the main thread. The constructor subscribes
 * once for each event that the engine's version has a reader for. When the engine tells one, on
 * whatever thread, the handler queues an action, and that action reads the JSON into a payload and
 * raises the matching event. A shared sign of life lets queued actions find out that the game has
 * ended.
 */
#include "games/kit/native/PavexEvents.h"

#include "games/kit/native/PavexScheduler.h"

namespace Veltro {

PavexEvents::PavexEvents(Ref<IPavexNative> pavexNative, IPayloadTranslators& translators,
                         Ref<IPavexLogger> logger)
    : native_(std::move(pavexNative)), logger_(std::move(logger)) {
  // Checks the member, since the parameter has been moved from.
  if (!native_) throw ArgumentException("pavexNative");
  // Asked for before the first subscription, because handlers use the scheduler from whichever
  // thread the engine tells on.
  PavexScheduler::Instance();
  LogTo(logger_, this, Enums::LogLevel::Debug, "Registering _pavexNative Events...");
  Hear(PavexEvent::AutoPlayToggled, translators.AutoPlayToggledPayloadTranslator, AutoPlayToggled);
  Hear(PavexEvent::BalanceInsufficient, translators.BalanceInsufficientPayloadTranslator,
       BalanceInsufficient);
  Hear(PavexEvent::BeginUserInputState, translators.BeginUserInputStatePayloadTranslator,
       BeginUserInputState);
  Hear(PavexEvent::CollectJackpotWin, translators.CollectJackpotWinPayloadTranslator, CollectJackpotWin);
  Hear(PavexEvent::Destroyed, translators.DestroyedPayloadTranslator, Destroyed);
  Hear(PavexEvent::EndUserInputState, translators.EndUserInputStatePayloadTranslator, EndUserInputState);
  // One event of the engine feeds two of ours: code 5000 with fatal true goes to Error, 5001 with
  // fatal false to Warning.
  Hear(PavexEvent::Error, translators.ErrorPayloadTranslator,
       [this](const Ref<IErrorPayload>& error) { (error->Fatal ? Error : Warning).Raise(error); });
  Hear(PavexEvent::FeatureEnded, translators.FeatureEndedPayloadTranslator, FeatureEnded);
  Hear(PavexEvent::FeatureStarted, translators.FeatureStartedPayloadTranslator, FeatureStarted);
  Hear(PavexEvent::InformBigWin, translators.InformBigWinPayloadTranslator, InformBigWin);
  Hear(PavexEvent::InvokeService, translators.InvokeServicePayloadTranslator, InvokeService);
  Hear(PavexEvent::Loaded, translators.LoadedPayloadTranslator, Loaded);
  Hear(PavexEvent::Loading, translators.LoadingProgressPayloadTranslator, LoadingProgress);
  Hear(PavexEvent::NotifyGameRulesActive, translators.NotifyGameRulesActivePayloadTranslator,
       NotifyGameRulesActive);
  Hear(PavexEvent::NotifyWinSnapAvailable, translators.NotifyWinSnapAvailablePayloadTranslator,
       NotifyWinSnapAvailable);
  Hear(PavexEvent::PlayEnded, translators.PlayEndedPayloadTranslator, PlayEnded);
  Hear(PavexEvent::PlayStarted, translators.PlayStartedPayloadTranslator, PlayStarted);
  Hear(PavexEvent::RecoveryStatus, translators.RecoveryStatusPayloadTranslator, RecoveryStatusChanged);
  Hear(PavexEvent::RoundEnded, translators.RoundEndedPayloadTranslator, RoundEnded);
  Hear(PavexEvent::RoundPresented, translators.RoundPresentedPayloadTranslator, RoundPresented);
  Hear(PavexEvent::RoundStarted, translators.RoundStartedPayloadTranslator, RoundStarted);
  Hear(PavexEvent::StakeChanged, translators.StakeChangedPayloadTranslator, StakeChanged);
  Hear(PavexEvent::TriggerJackpotWin, translators.JackpotTriggeredPayloadTranslator, JackpotTriggered);
  Hear(PavexEvent::FeatureTotalWinChanged, translators.FeatureTotalWinPayloadTranslator,
       FeatureTotalWinChanged);
  Hear(PavexEvent::RequestExitGame, translators.RequestExitGamePayloadTranslator, RequestExitGame);
  Hear(PavexEvent::IncrementJackpot, translators.JackpotOnDemandPayloadTranslator,
       JackpotOnDemandIncremented);
  Hear(PavexEvent::ConnectionDropped, translators.ConnectionDroppedPayloadTranslator, ConnectionDropped);
  Hear(PavexEvent::ConnectionRecovered, translators.ConnectionRecoveredPayloadTranslator,
       ConnectionRecovered);
  Hear(PavexEvent::RecoveryStarted, translators.RecoveryStartedPayloadTranslator, RecoveryStarted);
  Hear(PavexEvent::RecoveryEnded, translators.RecoveryEndedPayloadTranslator, RecoveryEnded);
  Hear(PavexEvent::ServerResponse, translators.ServerResponsePayloadTranslator, ServerResponse);
}

void PavexEvents::Dispose() {
  LogTo(logger_, this, Enums::LogLevel::Debug, "Un-registering _pavexNative Events...");
  // Comes first, so that actions already queued find the life ended and raise nothing. Clearing
  // the channel alone would stop only events still to come. A second call does no harm.
  game_.reset();
  native_->UnsubscribeAll();
}

// An Event as last argument picks this overload as the more specialised one; a lambda fits only
// the other. The event is held by reference, which the check of life below keeps from being used
// after its owner has gone.
template <class Payload>
void PavexEvents::Hear(const PavexEvent& event, IPayloadReader<Payload> read,
                       const Event<Ref<Payload>>& raised) {
  Hear(event, read, [&raised](const Ref<Payload>& payload) { raised.Raise(payload); });
}

template <class Payload, class Raise>
void PavexEvents::Hear(const PavexEvent& event, IPayloadReader<Payload> read, Raise raise) {
  if (!read) return;  // this version of the engine has no such event
  // Life is taken now, while game_ still holds a value, and goes along with the handler.
  native_->Subscribe(event, [life = game_->Life(), read, raise](const KeptJson& json) {
    // Copies everything, the JSON too, since the action may run after the handler has returned.
    PavexScheduler::ScheduleActionOnMainThread([=] {
      // Asked when the action runs, not when it is queued, as an earlier action of the same frame
      // may have ended the game. Reading happens here too, so a payload that can't be read fails
      // on the main thread.
      if (!life.Ended()) raise(read(*json));
    });
  });
}

}  // namespace Veltro
