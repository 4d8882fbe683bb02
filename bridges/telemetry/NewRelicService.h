/*
 * Declares the service through which the app reports to the agent. Start has to be called before
 * queued events can leave, but events may be recorded earlier and wait. Listeners that can run on
 * other threads share the list of waiting events instead of the service itself. Interactions are
 * kept one at a time, with the methods traced in them.
 */
#pragma once

#include "bridges/telemetry/FreezeWatchdog.h"
#include "bridges/telemetry/NewRelicAgent.h"

namespace Veltro {

class IDataRouterService;
class ILumenApplication;
class INetworkReachability;
class IUserService;
struct AbTest;
struct Player;

namespace Impl {

struct NewRelicInteraction {
  std::string Id;
  std::string Name;
  std::vector<std::string> Methods;  // hashes of those that are traced
};

}  // namespace Impl

// Tells the vendor's agent what happens, and by itself what goes wrong: error lines, exceptions in listeners
// of promises, answers that are no records, and, in an experiment, a main thread that stands still.
class NewRelicService final : public Tracked, public INewRelicService {
 public:
  // While false, starting and stopping interactions tells the agent nothing and queues no events.
  bool AreInteractionsEnabled = true;

  // The router and the user are only subscribed to; the others are kept for later calls.
  NewRelicService(Ref<NewRelicAgent> agent, const Ref<IDataRouterService>& router,
                  Ref<INetworkReachability> network, Ref<IDeferredCallFactory> deferredCalls,
                  Ref<IScheduler> scheduler, Ref<ILumenApplication> application,
                  const Ref<IUserService>& user, const std::string& applicationName,
                  const std::string& applicationVersion, const std::string& ebrixVersion);

  void Start(const std::string& applicationToken, NewRelicLogLevel level, bool recordEngineLogs) override;
  // Time spent paused must not count as a freeze, so the watchdog has to hear of both the pause
  // and its end.
  void WhenPaused(bool paused) { watchdog_.SetPaused(paused); }
  void CrashNow(const Text& message) override { agent_->CrashNow(message); }

  // What all reports bear from now on.
  bool SetAttribute(const std::string& name, const Attribute& value) {
    return agent_->SetAttribute(name, value);
  }
  bool RemoveAttribute(const std::string& name) { return agent_->RemoveAttribute(name); }
  bool RemoveAllAttributes() { return agent_->RemoveAllAttributes(); }

  // Queues the event and returns; whether it was sent is never reported back.
  void RecordEvent(const std::string& name, const Attributes& attributes) override;
  void RecordFacebookEvent(const Text& name, const Text& result, const Text& error);
  void RecordExceptionEvent(const Text& condition, const Text& trace, const Text& contextLog,
                            const Text& channel) override;
  bool RecordHandledException(const Failure& exception, const Attributes& attributes) override;
  bool RecordBreadcrumb(const std::string& name, const Attributes& attributes);

  // Ends the interaction that is running, then enters the given method. An empty name starts
  // nothing.
  void StartInteraction(const std::string& name, const NewRelicMethodInfo& method,
                        const Attributes& attributes) override;
  // Without an interaction this does nothing. Each call with start false makes the agent leave a
  // method, but only a method still being traced gives an event.
  void TraceMethod(const NewRelicMethodInfo& method, bool start, const Attributes& attributes) override;
  void StopCurrentInteraction(const Attributes& attributes) override;
  // The event is named after the action: "Start" becomes "StartInteractionEvent".
  void RecordInteractionEvent(const std::string& action, Attributes attributes);

 private:
  class PendingEvents;

  void WhenPlayerChanges(const Ref<const Player>& player);
  void WhenExperimentsCome(const List<Ref<const AbTest>>& tests);
  void Flush();

  const Ref<NewRelicAgent> agent_;
  const Ref<INetworkReachability> network_;
  const Ref<IDeferredCallFactory> deferredCalls_;
  const Ref<IScheduler> scheduler_;
  const Ref<ILumenApplication> application_;
  // Shared with the listeners, which may still add to it while the service is being destroyed.
  const Ref<PendingEvents> pending_;
  FreezeWatchdog watchdog_;
  // Empty while no interaction runs.
  std::optional<Impl::NewRelicInteraction> interaction_;
};

}  // namespace Veltro
