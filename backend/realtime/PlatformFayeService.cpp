/*
 * Turns the pushes of two channels, the user's and the clients', into records on the data router.
 * A receiver has each message read on the client's thread by the Dispatcher and queues the result,
 * which is published when the actions run on the main thread. Initialise follows the
 * configuration: a new address makes a new client, while a changed channel is only switched on the
 * present one.
 */
#include "backend/realtime/PlatformFayeService.h"

#include <array>

#include "backend/routing/IUserService.h"
#include "contracts/analytics/EventData.h"
#include "contracts/bonuses/BonusesStatus.h"
#include "contracts/campaigns/Crm.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/missions/MissionsData.h"
#include "contracts/progress/Level.h"
#include "contracts/progress/ProgressionMeter.h"
#include "contracts/pushes/Progress.h"
#include "contracts/rewards/UncollectedReward.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/ServerConfiguration.h"
#include "contracts/store/Catalog.h"
#include "contracts/store/Payments.h"
#include "contracts/tournaments/Tournament.h"
#include "core/log/Log.h"
#include "platform/device/network/IReachability.h"

namespace Veltro::Integration::Faye::Impl {
namespace {

// Holds a function instead of a parser so that the table can be constexpr. The lambda in EventOf
// captures nothing, as it must to become a plain pointer.
struct KnownEvent {
  const char* name;
  Ref<const FayeParser> (*makeParser)();
};

template <class T>
constexpr KnownEvent EventOf(const char* name) {
  return {name, [] { return Ref<const FayeParser>(MakeRef<const FayeParserOf<T>>()); }};
}

constexpr std::array KnownEvents{
    EventOf<ICrm>("show_crm"),
    EventOf<IAfterSpinUpdateData>("after_spin_update"),
    EventOf<ILevelUpBonusNotification>("level_up"),
    EventOf<IJackpotWinInfoPush>("jackpot_win_info"),
    EventOf<IBonusUpdateNotification>("bonuses_updated"),
    EventOf<IMissionProgressPush>("missions_progress"),
    EventOf<IProgressionMeterRewardPush>("coins_award"),
    EventOf<ITournamentWin>("tournament_win"),
    EventOf<ITournamentContributionResultPush>("tournament_contribution_result"),
    EventOf<IPaymentsConsumedData>("payment_received"),
    EventOf<ISeasonUnlockedPush>("season_unlocked"),
    EventOf<ICollectRewardPush>("rewards_unlocked"),
    EventOf<IPiggyBankUpdate>("piggy_bank_update"),
    EventOf<IBattlePassProgressMessage>("battle_passes_progress"),
    EventOf<IStashesProgressMessage>("stashes_progress"),
    EventOf<IEventActionTriggered>("event_action_triggered"),
};

}  // namespace

// Used from two threads, so the mutex guards the parsers and the account id. Receivers and their
// queued actions share its ownership, so it may outlast the service.
class FayeService::Dispatcher {
 public:
  Dispatcher() {
    for (const KnownEvent& event : KnownEvents) parsers_.emplace(event.name, event.makeParser());
  }

  bool Add(std::string name, Ref<const FayeParser> parser) {
    const std::scoped_lock lock(mutex_);
    // emplace leaves an existing entry alone, so a second parser for a name, even for one from the
    // table, is refused with false.
    return parsers_.emplace(std::move(name), std::move(parser)).second;
  }
  void SetAccountId(Text id) {
    const std::scoped_lock lock(mutex_);
    accountId_ = std::move(id);
  }

  // Messages of the user's channel may be meant for somebody else.
  bool IsForUs(const JsonValue& message) const {
    const auto id = message.Find("platform_account_id");
    const std::scoped_lock lock(mutex_);
    // A missing or null id means everybody. With account p1, a message for p2 gives false.
    return !id || id->IsNull() || id->AsText() == accountId_;
  }

  std::function<void()> Route(const JsonValue& message, const Ref<IDataRouterService>& router) const {
    const std::string name = message.TextOf("event");
    Ref<const FayeParser> parser;
    {
      // Held only for the lookup: the parser's reference is copied out, so that reading a long
      // message doesn't block the main thread.
      const std::scoped_lock lock(mutex_);
      if (const auto found = parsers_.find(name); found != parsers_.end()) parser = found->second;
    }
    if (!parser) return [name] { Log::Debug("FAYE", "Unknown Faye event: {0}", name); };
    // The message is read here, on the caller's thread, while the capture is made; only the
    // publishing is left for later.
    return [router, routing = parser->GetMessageRoutingHandler(message)] { routing(*router); };
  }

 private:
  mutable std::mutex mutex_;
  std::map<std::string, Ref<const FayeParser>> parsers_;
  Text accountId_;
};

FayeService::FayeService(Ref<IDataRouterService> router, Ref<IAnalyticsEventService> analytics,
                         Ref<IUserService> user, Ref<IReachability> reachability)
    : FayeLink(std::move(analytics), {.Prefix = "", .ReportsAll = false}),
      router_(std::move(router)),
      user_(std::move(user)),
      reachability_(std::move(reachability)),
      dispatcher_(std::make_shared<Dispatcher>()) {
  // The inner function holds queue, dispatcher and router itself and no pointer to the service,
  // since it is called on the client's thread.
  const auto receiver = [this](bool isUsers) {
    return IFayeClient::Receiver(
        [isUsers, queue = Queue(), dispatcher = dispatcher_, router = router_](const KeptJson& message) {
          // Another player may have come by the time when it is read.
          queue->Add([=, route = dispatcher->Route(*message, router)] {
            if (!isUsers || dispatcher->IsForUs(*message)) route();
          });
        });
  };
  userChannel_.Receiver = receiver(true);
  clientChannel_.Receiver = receiver(false);
  // Done once by hand, because Updated tells only of later changes.
  KeepAccountId();
  user_->Updated.Add(this, &FayeService::KeepAccountId);
  router_->Subscribe<IFayeConfiguration>(this, &FayeService::Initialise);
}

void FayeService::KeepAccountId() { dispatcher_->SetAccountId(user_->PlatformAccountId()); }

void FayeService::Initialise(const Ref<IFayeConfiguration>& configuration) {
  configuration_ = configuration;
  if (!configuration->Enabled) {
    DropClient();
    // Makes the same address count as new when it is switched on again, so that a client is built.
    url_.reset();
    return;
  }
  const Text url =
      configuration->SecureUrl.value_or("").empty() ? configuration->Url : configuration->SecureUrl;
  // Leaves the present client and its channels as they are.
  if (url.value_or("").empty()) return Log::Info(this, "Faye Url is either null or empty");

  const bool isNew = url != url_;
  if (isNew) {
    // Has to be asked before DropClient, so that the new client runs only if the old one did.
    if (Client()) startRequired_ = Client()->IsRunning();
    DropClient();
    url_ = url;
    // The new client has no subscriptions yet. With the old names kept, Switch would see no change
    // and subscribe to nothing.
    userChannel_.Name.reset();
    clientChannel_.Name.reset();
    MakeClient(*url);
  }
  Switch(userChannel_, configuration->Channel);
  Switch(clientChannel_, configuration->ClientChannel);
  // started_ counts only for a new address, so a mere change of channels doesn't start the client
  // again on its account.
  if (startRequired_ || (started_ && isNew)) StartFaye();
}

// A null or empty name means no channel: from "/clients" to null it only unsubscribes. Needs a
// client unless both names are empty or equal. The receiver must be the one that subscribed, so
// that the client can tell which to remove.
void FayeService::Switch(Channel& channel, const Text& name) {
  if (name == channel.Name) return;
  if (!channel.Name.value_or("").empty()) Client()->Unsubscribe(*channel.Name, channel.Receiver);
  if (!name.value_or("").empty()) Client()->Subscribe(*name, channel.Receiver);
  channel.Name = name;
}

void FayeService::RegisterEventParser(std::string eventName, Ref<const FayeParser> parser) {
  // The name is copied here, because the log line still needs it.
  if (!dispatcher_->Add(eventName, std::move(parser))) {
    Log::Info(this, "Already registered parser for event name: {0}", eventName);
  }
}

void FayeService::WhenNetworkIsDown() { reachability_->NetworkIsDown(); }

}  // namespace Veltro::Integration::Faye::Impl
