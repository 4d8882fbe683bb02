/*
 * Joins a Faye link to the service interface that other code listens through. Start, stop and
 * debug calls go down to FayeLink, and what the link reports through its protected When methods
 * comes back up as events. The configuration, the address and the two channels are kept here
 * between those calls.
 */
#pragma once

#include "backend/realtime/FayeLink.h"
#include "backend/realtime/IFayeService.h"

namespace Veltro {

struct FayeConfiguration;
class IReachability;
class IUserService;

namespace Integration::Faye::Impl {

// The backend's pushes to the player, which become records on the data router. Connected as the server's
// configuration says, to the channels that it names. A club's channel comes through LocalFayeService.h.
class FayeService final : public FayeLink, public IFayeService {
 public:
  FayeService(Ref<IDataRouterService> router, Ref<IAnalyticsEventService> analytics, Ref<IUserService> user,
              Ref<IReachability> reachability);

  Event<> Connected;
  Event<> ConnectionFailed;
  Event<TimeSpan, std::int64_t> ConnectionPending;

  // Hands out the member itself, which can be replaced, so a caller that needs the same
  // configuration later has to copy the Ref.
  const Ref<const FayeConfiguration>& Configuration() const { return configuration_; }

  // The qualified name reaches the link's own implementation; a plain call would come back to this
  // override without end.
  void StartFaye() override { FayeLink::StartFaye(); }
  void StopFaye(bool hardStop) override { FayeLink::StopFaye(hardStop); }
  bool IsDebug() const override { return FayeLink::IsDebug(); }
  void SetIsDebug(bool on) override { FayeLink::SetIsDebug(on); }

 protected:
  using IFayeService::RegisterEventParser;
  // The using declaration above keeps the interface's overloads visible, which this override would
  // otherwise hide.
  void RegisterEventParser(std::string eventName, Ref<const FayeParser> parser) override;

  void WhenConnected() override { Connected.Raise(); }
  void WhenDisconnected() override { Disconnected.Raise(); }
  void WhenReconnected() override { Reconnected.Raise(); }
  void WhenFailed() override { ConnectionFailed.Raise(); }
  void WhenReady() override { ConnectedAndSubscribed.Raise(); }
  void WhenNetworkIsDown() override;
  void WhenInternalError(const Failure& exception) override { InternalError.Raise(exception); }
  void WhenPending(TimeSpan elapsed, std::int64_t attempts) override {
    ConnectionPending.Raise(elapsed, attempts);
  }

 private:
  // What the connection's thread reads.
  class Dispatcher;

  struct Channel {
    Text Name;
    IFayeClient::Receiver Receiver;
  };

  void Initialise(const Ref<const FayeConfiguration>& configuration);
  void Switch(Channel& channel, const Text& name);
  void KeepAccountId();

  const Ref<IDataRouterService> router_;
  const Ref<IUserService> user_;
  const Ref<IReachability> reachability_;
  // A shared_ptr may hold the type while it is still incomplete here, since the deleter is taken
  // where the object is made.
  const std::shared_ptr<Dispatcher> dispatcher_;
  Ref<const FayeConfiguration> configuration_;
  Text url_;  // of the client
  Channel userChannel_;
  Channel clientChannel_;
};

}  // namespace Integration::Faye::Impl
}  // namespace Veltro
