#pragma once

#include "base/Event.h"
#include "base/Json.h"
#include "core/promises/Promise.h"
#include "core/utilities/Retries.h"

namespace Veltro {

struct FayeConnectedEventArgs {
  TimeSpan TimeToConnect;
  std::int64_t NumberOfAttempts = 0;  // that found nobody since the last connection
};

// Why an attempt failed or a connection ended, where that is known.
struct FayeStatusEventArgs {
  Failure Exception = {};
};

// Keeps a connection for pushes open and hands messages to whoever subscribed to their channel. It works on a
// thread of its own, on which events are raised and receivers are called.
class IFayeClient {
 public:
  using Receiver = Listener<KeptJson>;

  virtual ~IFayeClient() = default;

  Event<FayeConnectedEventArgs> Connected;
  Event<FayeStatusEventArgs> Disconnected;  // once after each Connected, whatever has ended the connection
  Event<KeptJson> ChannelSubscribed;        // with the server's answer, as is the next one
  Event<KeptJson> ChannelUnsubscribed;
  Event<FayeStatusEventArgs> ConnectionFailed;
  Event<> WatchdogTimeout;  // nothing has come for too long
  Event<Failure> InternalError;
  Event<TimeSpan, std::int64_t> ConnectionPending;  // offline for so long, after so many attempts
  Event<> FayeReady;                                // every change of the subscriptions has been answered
  Event<std::string> DebugAction;

  virtual void SetBackoffStrategy(Ref<IEscalationStrategy> strategy) = 0;
  virtual void SetRetryStrategy(Ref<IRetryStrategy> strategy) = 0;
  virtual bool IsRunning() const = 0;
  virtual bool IsWebSocket() const = 0;

  virtual Ref<Promise<>> Start() = 0;  // settled by the first connection or failure
  virtual Ref<Promise<>> Stop(bool hardStop) = 0;
  virtual void Subscribe(const std::string& channel, Receiver receiver) = 0;
  virtual void Unsubscribe(const std::string& channel, const Receiver& receiver) = 0;
};

namespace Faye2 {

struct Factory {
  static Ref<IFayeClient> Create(std::string url, bool allowWebsocket);
};

}  // namespace Faye2
}  // namespace Veltro
