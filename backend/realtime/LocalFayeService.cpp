/*
 * Keeps one client for one club channel and replaces it when the address or the channel changes.
 * SetConfig drops the old client, makes the new one, hands it the kept strategies, subscribes and
 * only then starts it. Take passes messages on by their event name.
 */
#include "backend/realtime/LocalFayeService.h"

#include "contracts/clubs/Club.h"
#include "core/log/Log.h"

namespace Veltro::Norvik::Faye::Impl {

FayeService::FayeService(Ref<IAnalyticsEventService> analytics)
    : FayeLink(std::move(analytics), {.Prefix = "live_ops_", .ReportsAll = true}) {
  startRequired_ = true;
}

void FayeService::SetBackoffStrategy(Ref<IEscalationStrategy> strategy) {
  // Kept for clients made later; null gives the present one a default.
  backoffStrategy_ = strategy;
  if (!Client()) return;
  Client()->SetBackoffStrategy(strategy ? strategy : MakeRef<ExponentialEscalationStrategy>(5.0, 4));
}

void FayeService::SetRetryStrategy(Ref<IRetryStrategy> strategy) {
  retryStrategy_ = strategy;
  if (Client()) Client()->SetRetryStrategy(strategy ? strategy : MakeRef<InfiniteRetriesStrategy>());
}

void FayeService::SetConfig(const Ref<IFaye>& config) {
  if (!config) {
    if (!Client()) return;
    config_ = nullptr;
    Forget();
    return DropClient();
  }
  // Compares values, so an equal configuration in another object keeps the connection.
  const bool isSame =
      config_ && config->SecureUrl == config_->SecureUrl && config->Channel == config_->Channel;
  if (isSame) return;

  DropClient();
  config_ = config;
  if (!config->SecureUrl) throw ArgumentException("Faye url is null");
  MakeClient(*config->SecureUrl);
  if (backoffStrategy_) Client()->SetBackoffStrategy(backoffStrategy_);
  if (retryStrategy_) Client()->SetRetryStrategy(retryStrategy_);
  Client()->Subscribe(config->Channel.value_or(""), Bring(&FayeService::Take));
  StartFaye();  // a new channel is always connected at once
}

void FayeService::Take(const KeptJson& message) {
  const std::string name = message->TextOf("event");
  // A missing name reads as empty, and such a message is logged instead of raised.
  if (name.empty()) return Log::Debug(this, "Unknown Faye event: {0}", name);
  MessageReceived.Raise(name, message);
}

}  // namespace Veltro::Norvik::Faye::Impl
