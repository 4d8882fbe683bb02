/*
 * Declares the model that passes a game's reports to the backend in their order. The public
 * methods put an event into the queue and return one of its promises, while the private ones
 * decide when the front of the queue may go out. Queue and call under way are shared by all of
 * them and emptied together by Reset.
 */
#pragma once

#include <deque>

#include "framework/mvp/Model.h"
#include "games/kit/server/IEbrixCommunicator.h"
#include "games/kit/server/IGameServerModel.h"

namespace Veltro {

class SequentialGameServerModel : public Model, public virtual IGameServerModel {
 public:
  // Without a communicator, it makes its own.
  explicit SequentialGameServerModel(Ref<IEbrixCommunicator> communicator = {})
      : communicator_(std::move(communicator)) {}

  Ref<Promise<>> PlaceBet(const Ref<IRoundStartedPayload>& round, bool useFreeSpins) override;
  Answer<JackpotsWinData> TriggerJackpot(const Ref<IJackpotTriggeredPayload>& jackpot) override;
  Ref<Promise<>> CollectJackpot(const Ref<ICollectJackpotWinPayload>& win) override;
  Ref<Promise<>> SettleBet(const Ref<IRoundEndedPayload>& round) override;
  Ref<Promise<>> FeatureTotalWinChanged(const Ref<IFeatureTotalWinChangedPayload>& win) override;
  void EndGame() override { Reset(); }

  void Initialize() override;
  void Reset() override;
  void Dispose() override;

 private:
  // The shape of the communicator's methods that take one event. Enqueue deduces from it whether
  // the call answers with a record.
  template <class T, class... Record>
  using Send = Ref<Promise<Ref<Record>...>> (IEbrixCommunicator::*)(const PavexGameEvent<T, Record...>& event,
                                                                    const Text& userId, std::int32_t gameId);

  template <class T, class... Record>
  Ref<PavexGameEvent<T, Record...>> Enqueue(PavexGameEventType type, const Ref<T>& payload,
                                            Send<T, Record...> send, bool useFreeSpins = false);
  void EnqueueAndProcessPavexGameEvents(const Ref<IPavexGameEvent>& event);
  void ProcessPavexGameEvents();
  bool TryDoProcessSpin();
  void DoNextPavexEvent();

  Text UserId() const;
  std::int32_t GameId() const;
  std::string QueueText() const;

  // May be empty until Initialize has run.
  Ref<IEbrixCommunicator> communicator_;
  // Reported but not sent; an event leaves before its call is made.
  std::deque<Ref<IPavexGameEvent>> queue_;
  // The latest call, either an event's Promise or that of a combined spin. It stays after
  // settling, so that a failure is remembered, and is null before the first call and after Reset.
  Ref<BasePromise> inFlight_;
};

// The same by its other name.
class QueuedGameServerModel : public SequentialGameServerModel {
 public:
  using SequentialGameServerModel::SequentialGameServerModel;
};

}  // namespace Veltro
