#pragma once

#include "backend/realtime/FayeParser.h"
#include "core/utilities/Retries.h"

namespace Veltro {

struct Faye;
using IFaye = const Faye;

namespace Integration::Faye {

// The backend's pushes: each becomes a record on the data router. Events are raised on the main thread.
class IFayeService {
 public:
  virtual ~IFayeService() = default;

  Event<> ConnectedAndSubscribed;
  Event<> Disconnected;
  Event<> Reconnected;  // once for each disconnection
  Event<Failure> InternalError;

  virtual void StartFaye() = 0;
  virtual void StopFaye(bool hardStop) = 0;
  virtual bool IsDebug() const = 0;
  virtual void SetIsDebug(bool on) = 0;

  // The first parser of a name stays. It is called on another thread.
  template <class T>
  void RegisterEventParser(std::string eventName, std::function<Ref<T>(const JsonValue&)> parse) {
    RegisterEventParser(std::move(eventName), MakeRef<const Parser<T>>(std::move(parse)));
  }

 protected:
  virtual void RegisterEventParser(std::string eventName, Ref<const FayeParser> parser) = 0;
};

}  // namespace Integration::Faye

namespace Norvik::Faye {

// Pushes of one channel, for club features. Events are raised on the main thread.
class IFayeService {
 public:
  virtual ~IFayeService() = default;

  Event<> ConnectedAndSubscribed;
  Event<> Disconnected;
  Event<> Connected;
  Event<> Reconnected;  // once for each disconnection
  Event<> ConnectionFailed;
  Event<std::string, KeptJson> MessageReceived;  // the event's name and the whole message
  Event<Failure> InternalError;

  virtual Ref<IEscalationStrategy> BackoffStrategy() const = 0;
  virtual void SetBackoffStrategy(Ref<IEscalationStrategy> strategy) = 0;
  virtual Ref<IRetryStrategy> RetryStrategy() const = 0;
  virtual void SetRetryStrategy(Ref<IRetryStrategy> strategy) = 0;

  virtual void SetConfig(const Ref<IFaye>& config) = 0;  // connects at once; none disconnects
  virtual void StartFaye() = 0;
  virtual void StopFaye(bool hardStop) = 0;
  virtual bool IsDebug() const = 0;
  virtual void SetIsDebug(bool on) = 0;
};

}  // namespace Norvik::Faye
}  // namespace Veltro
