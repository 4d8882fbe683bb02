#pragma once

#include <boost/describe/enum.hpp>

#include "core/promises/Follow.h"
#include "core/promises/PromiseOf.h"

namespace Veltro {

enum class PavexGameEventType : std::int32_t {
  Unknown,
  PlaceBet,
  SettleBet,
  JackpotTriggered,
  JackpotCollected,
  FeatureTotalWinChanged
};
BOOST_DESCRIBE_ENUM(PavexGameEventType, Unknown, PlaceBet, SettleBet, JackpotTriggered, JackpotCollected,
                    FeatureTotalWinChanged)

// Something that a game reports to the backend, once its turn comes.
class IPavexGameEvent {
 public:
  IPavexGameEvent(Veltro::PavexGameEventType type, bool useFreeSpins)
      : PavexGameEventType(type), UseFreeSpins(useFreeSpins) {}
  virtual ~IPavexGameEvent() = default;

  const Ref<Veltro::Promise<>> Promise = MakeRef<Veltro::Promise<>>();
  const Veltro::PavexGameEventType PavexGameEventType;
  const bool UseFreeSpins;

  virtual void SendEventToServer() = 0;
};

// Carries what the kit has signed, and who played which game at that time. Some calls answer with a record.
template <class T, class... Record>
class PavexGameEvent final : public IPavexGameEvent {
 public:
  using Outcome = Veltro::Promise<Ref<Record>...>;
  using Sender =
      std::function<Ref<Outcome>(const PavexGameEvent& event, const Text& userId, std::int32_t gameId)>;

  PavexGameEvent(Sender send, Veltro::PavexGameEventType type, Ref<T> payload, Text userId,
                 std::int32_t gameId, bool useFreeSpins = false)
      : IPavexGameEvent(type, useFreeSpins),
        Payload(std::move(payload)),
        UserId(std::move(userId)),
        GameId(gameId),
        send_(std::move(send)) {}

  const Ref<T> Payload;
  const Text UserId;
  const std::int32_t GameId;
  const Ref<Outcome> Result = MakeRef<Outcome>();  // settled right before Promise

  void SendEventToServer() override {
    const Ref<Outcome> call = PromiseOf([this] { return send_(*this, UserId, GameId); });
    Follow(call, Result);
    Follow(call, Promise, [](const Ref<Record>&...) {});
  }

 private:
  const Sender send_;
};

}  // namespace Veltro
