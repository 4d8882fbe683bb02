/*
 * Queues what games report and sends it to the backend one call at a time. Each report becomes an
 * event bound to a method of the communicator, and the queue is looked at again after each new
 * event and each success, so it empties itself. A bet at the front waits for its successor, and
 * the two go out as one spin if that is the settlement. The state of inFlight_ decides whether
 * anything may be sent, and Reset is what lifts the block after a failure.
 */
#include "games/kit/server/SequentialGameServerModel.h"

#include "backend/routing/IUserService.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/host/IPavexModel.h"
#include "games/kit/server/EbrixCommunicator.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

// Has to run before the first report, since Enqueue binds the communicator into the event.
void SequentialGameServerModel::Initialize() {
  if (!communicator_) communicator_ = MakeRef<EbrixCommunicator>(VeltroContext());
}

void SequentialGameServerModel::Reset() {
  Model::Reset();
  Log::Info(this, "PavexEventQ: Reset called, clearing the queue.");
  // These events were never sent, so their promises stay pending and the listeners are taken off
  // instead. The queue is already empty by then.
  for (const auto& event : std::exchange(queue_, {})) event->Promise->RemoveAllListeners();
  // Cleared before the abort, so a listener that reports something new in answer to it doesn't
  // find the old call in the way. Dropping a failed call here lets the queue send again.
  const auto inFlight = std::exchange(inFlight_, nullptr);
  if (!inFlight || inFlight->State() != PromiseState::Pending) return;
  Log::Info(this, "PavexEventQ: Reset called, aborting in-flight promise.");
  // For a combined spin this is the promise that bet and end both follow, so the two reports fail
  // together.
  inFlight->Abort();
}

void SequentialGameServerModel::Dispose() {
  Model::Dispose();
  Reset();
}

// ---- What games report

Ref<Promise<>> SequentialGameServerModel::PlaceBet(const Ref<IRoundStartedPayload>& round,
                                                   bool useFreeSpins) {
  // Only a warning: the bet is queued all the same and goes out after the others.
  if (!queue_.empty())
    Log::Warn(this, "PavexEventQ: Calling PlaceBet with outstanding events. {0}", QueueText());
  return Enqueue(PavexGameEventType::PlaceBet, round, &IEbrixCommunicator::DoPlaceBet, useFreeSpins)->Promise;
}

Answer<JackpotsWinData> SequentialGameServerModel::TriggerJackpot(
    const Ref<IJackpotTriggeredPayload>& jackpot) {
  // Decided when the jackpot is reported, not when it is sent, so one reported during recovery
  // goes to DoRecoverJackpot even if it has to wait beyond that.
  const bool isRecovered =
      Get<IPavexModel>()->CurrentLoadingStatus().Value() == LoadingStatus::RecoveryEntered;
  const auto send =
      isRecovered ? &IEbrixCommunicator::DoRecoverJackpot : &IEbrixCommunicator::DoTriggerJackpot;
  // Result carries the record of the win, which Promise drops.
  return Enqueue(PavexGameEventType::JackpotTriggered, jackpot, send)->Result;
}

Ref<Promise<>> SequentialGameServerModel::CollectJackpot(const Ref<ICollectJackpotWinPayload>& win) {
  return Enqueue(PavexGameEventType::JackpotCollected, win, &IEbrixCommunicator::DoCollectAndConsumeJackpot)
      ->Promise;
}

Ref<Promise<>> SequentialGameServerModel::SettleBet(const Ref<IRoundEndedPayload>& round) {
  return Enqueue(PavexGameEventType::SettleBet, round, &IEbrixCommunicator::DoSettleBet)->Promise;
}

Ref<Promise<>> SequentialGameServerModel::FeatureTotalWinChanged(
    const Ref<IFeatureTotalWinChangedPayload>& win) {
  return Enqueue(PavexGameEventType::FeatureTotalWinChanged, win,
                 &IEbrixCommunicator::DoFeatureTotalWinChanged)
      ->Promise;
}

template <class T, class... Record>
Ref<PavexGameEvent<T, Record...>> SequentialGameServerModel::Enqueue(PavexGameEventType type,
                                                                     const Ref<T>& payload,
                                                                     Send<T, Record...> send,
                                                                     bool useFreeSpins) {
  // The ids are read now, so the event remembers who played which game even if the session is gone
  // when its turn comes. GameId throws if there is no usable number, and then nothing has been
  // queued.
  const auto event = MakeRef<PavexGameEvent<T, Record...>>(std::bind_front(send, communicator_.Shared()),
                                                           type, payload, UserId(), GameId(), useFreeSpins);
  EnqueueAndProcessPavexGameEvents(event);
  return event;
}

// ---- The queue

void SequentialGameServerModel::EnqueueAndProcessPavexGameEvents(const Ref<IPavexGameEvent>& event) {
  const auto type = event->PavexGameEventType;
  Log::Debug(this, "PavexEventQ: Enqueuing a new Pavex Game Event of type: {0}.", type);
  queue_.push_back(event);
  Log::Debug(this, "PavexEventQ: {0}", QueueText());
  // Listens for success only: a failure must not move the queue on. Added before anything is sent,
  // as a call may settle at once.
  event->Promise->Then(this, [this, type] {
    Log::Debug(this, "PavexEventQ: Completed the {0} Pavex Event.", type);
    Log::Debug(this, "PavexEventQ: {0}", QueueText());
    ProcessPavexGameEvents();
  });
  // Needed when nothing is under way, as no completion would start the queue then. It also wakes a
  // bet that has been waiting for its successor.
  ProcessPavexGameEvents();
}

void SequentialGameServerModel::ProcessPavexGameEvents() {
  // Null and fulfilled let the next event go. A failed call is kept in inFlight_ on purpose, since
  // that is all that holds back the rest.
  if (inFlight_ && inFlight_->State() == PromiseState::Pending) {
    Log::Debug(this, "PavexEventQ: Pavex Event in flight to server, no need to process queue at this time.");
  } else if (inFlight_ && inFlight_->State() == PromiseState::Failed) {
    Log::Debug(this, "PavexEventQ: A Pavex Event has failed, nothing is sent until the game ends.");
  } else if (queue_.empty()) {
    Log::Debug(this, "PavexEventQ: Checking for PavexEvents... No Events at this time.");
  } else if (!TryDoProcessSpin()) {
    DoNextPavexEvent();
  }
}

// Whether it has taken care of the first event.
bool SequentialGameServerModel::TryDoProcessSpin() {
  // Bet and end are combined only if they are neighbours at the front. With bet, jackpot, end the
  // bet is sent alone, and so is the first of bet, bet, end, whose other two then make a spin.
  if (queue_.front()->PavexGameEventType != PavexGameEventType::PlaceBet) return false;
  if (queue_.size() == 1) {
    Log::Debug(this,
               "PavexEventQ: Queue contains a single PlaceBet, waiting to see if the next event is a "
               "SettleBet...");
    // Nothing has been sent, but true keeps DoNextPavexEvent from sending the bet alone.
    return true;
  }
  if (queue_[1]->PavexGameEventType != PavexGameEventType::SettleBet) return false;
  Log::Debug(this, "PavexEventQ: Combining PlaceBet and SettleBet into ProcessSpin. {0}", QueueText());

  // The casts are unchecked. They hold because PlaceBet and SettleBet are the only callers that
  // use these two types, each with this payload.
  const auto bet = static_pointer_cast<PavexGameEvent<IRoundStartedPayload>>(queue_[0]);
  const auto end = static_pointer_cast<PavexGameEvent<IRoundEndedPayload>>(queue_[1]);
  const auto session = Get<IPavexModel>()->CurrentGameSession();
  // Without a configured session GameId() has nothing to read, so both ids come from the bet as it
  // was reported.
  const bool isGameOpen = session && session->HasConfiguration();
  const Text userId = isGameOpen ? UserId() : bet->UserId;
  const std::int32_t gameId = isGameOpen ? GameId() : bet->GameId;
  queue_.erase(queue_.begin(), queue_.begin() + 2);

  const auto spin =
      PromiseOf([&] { return communicator_->DoProcessSpin(*bet, *end, userId, gameId, bet->UseFreeSpins); });
  inFlight_ = spin;
  spin->Then(this, [this] {
    Log::Debug(this, "PavexEventQ: Done processing the ProcessSpin Pavex Event. {0}", QueueText());
  });
  // On success each of the two promises runs ProcessPavexGameEvents. If the first run sends the
  // next event, the second finds it pending and leaves the queue alone.
  Follow(spin, bet->Promise);
  Follow(spin, end->Promise);
  return true;
}

void SequentialGameServerModel::DoNextPavexEvent() {
  const auto event = queue_.front();
  queue_.pop_front();
  Log::Debug(this, "PavexEventQ: Sending to the server a Pavex event of type: {0}.",
             event->PavexGameEventType);
  // Set before sending: if the call settles at once, the completion may already send the next
  // event and store that here, which a later assignment would overwrite.
  inFlight_ = event->Promise;
  event->SendEventToServer();
}

Text SequentialGameServerModel::UserId() const { return VeltroContext()->User()->PlatformAccountId(); }

// Needs a session with a configuration, which it doesn't check itself. An id such as "101" becomes
// 101.
std::int32_t SequentialGameServerModel::GameId() const {
  const auto game = Get<IPavexModel>()->CurrentGameSession()->Configuration();
  const auto id = ParseInteger<std::int32_t>(game->GameId.value_or(""));
  if (!id) throw FormatException("The id of the game is no number");
  return *id;
}

std::string SequentialGameServerModel::QueueText() const {
  std::vector<std::string> types;
  for (const auto& event : queue_) types.push_back(ToText(event->PavexGameEventType));
  return Format("Queue: [{0}]", types.empty() ? "<empty>" : Join(types, ", "));
}

}  // namespace Veltro
