/*
 * Brings reports to the agent in two ways. Custom events go into a shared list from whatever
 * thread they arise on, and Flush sends them three seconds after the network was verified, if it
 * is reachable and the agent has started. Handled exceptions and breadcrumbs go to the agent at
 * once. The constructor subscribes to the sources of trouble, while Start starts the agent and may
 * add the engine's error lines as exceptions.
 */
#include "bridges/telemetry/NewRelicService.h"

#include <unistd.h>

#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "bridges/telemetry/AppsFlyerException.h"
#include "contracts/configuration/ABTestExtensions.h"
#include "contracts/player/Player.h"
#include "contracts/registry/Registry.h"
#include "core/log/LogTargets.h"
#include "core/promises/Promise.h"
#include "core/threads/LumenHelper.h"
#include "platform/device/network/INetworkReachability.h"

namespace Veltro {
namespace {

// The type that all events sent by Flush share; their own names go beside it.
constexpr const char* EventType = "KVN_Mobile";

// While this thread tells the agent something. What is logged meanwhile isn't told, or it would be the next
// event, and so on for ever.
thread_local bool isTelling = false;

// Returns what the agent answered, or false without calling it when this thread is already inside
// another Tell.
template <class Call>
bool Tell(const Call& call) {
  // Reads the old flag and sets it in one step. A nested call finds true and leaves it so, since
  // only the outermost call may clear it.
  if (std::exchange(isTelling, true)) return false;
  const bool isRecorded = call();
  isTelling = false;
  return isRecorded;
}

// The replacement is used only if there is no buffer to read.
std::string ContextLog(const char* otherwise = "NoContextLog") {
  return BufferedLogTarget::IsAvailable() ? Join(BufferedLogTarget::Buffer(), ",") : otherwise;
}

// Of the moment, if none is given.
std::string StackTrace(const Text& given, const ILumenApplication& application) {
  // Null and empty are treated alike: both lead to the stack of the moment.
  std::string trace = given.value_or("");
  if (trace.empty()) trace = application.ExtractStackTrace();
  return trace.empty() ? "No stack trace available" : trace;
}

}  // namespace

// They wait for the network. Any thread may add some, also while the service ends.
class NewRelicService::PendingEvents {
 public:
  void Add(const std::string& name, const Attributes& attributes) {
    // Logged before the lock is taken, so whatever listens to the log doesn't run while the list
    // is held.
    Log::Debug("NewRelicService", "Adding NewRelic event to list. Current thread ID: {0}", gettid());
    const std::scoped_lock lock(mutex_);
    events_.emplace_back(name, attributes);
  }

  // Swaps the list for an empty one under the lock, so the slow sending happens without it. What
  // is added meanwhile waits for the next Flush.
  std::vector<std::pair<std::string, Attributes>> TakeAll() {
    const std::scoped_lock lock(mutex_);
    return std::exchange(events_, {});
  }

 private:
  std::mutex mutex_;
  std::vector<std::pair<std::string, Attributes>> events_;
};

NewRelicService::NewRelicService(Ref<NewRelicAgent> agent, const Ref<IDataRouterService>& router,
                                 Ref<INetworkReachability> network, Ref<IDeferredCallFactory> deferredCalls,
                                 Ref<IScheduler> scheduler, Ref<ILumenApplication> application,
                                 const Ref<IUserService>& user, const std::string& applicationName,
                                 const std::string& applicationVersion, const std::string& ebrixVersion)
    : agent_(std::move(agent)),
      network_(std::move(network)),
      deferredCalls_(std::move(deferredCalls)),
      scheduler_(std::move(scheduler)),
      application_(std::move(application)),
      pending_(MakeRef<PendingEvents>()) {
  user->UserChanged.Add(this, &NewRelicService::WhenPlayerChanges);
  // The condition names the method and, if there is one, the cause, as in "StartSdk - No vendor".
  router->Subscribe<AppsFlyerException>(this, [this](const Ref<const AppsFlyerException>& exception) {
    const Failure& inner = exception->Inner();
    RecordEvent("AppsFlyerException",
                {{"condition",
                  inner ? Format("{0} - {1}", exception->MethodName, inner->what()) : exception->MethodName},
                 {"context_log", ContextLog()},
                 {"trace", StackTrace(FullText(inner), *application_)}});
  });
  // Goes straight to the agent, without the list or the wait for the network.
  router->Subscribe<ParseException>(
      this, [this](const Ref<const ParseException>& exception) { RecordHandledException(exception, {}); });
  router->Subscribe<Sequence<IAbTest>>(this, &NewRelicService::WhenExperimentsCome);
  // The result of the check is ignored here because Flush asks again when the three seconds are
  // over, and the network may have changed by then.
  network_->ReachabilityHasVerified.Add(this, [this](bool) {
    deferredCalls_->Execute(TimeSpan::FromSeconds(3), Listener<>(this, &NewRelicService::Flush));
  });

  // These come on any thread.
  application_->LogMessageReceivedThreaded.Add(
      this, [pending = pending_](const std::string& line, const std::string& stack, LogLevel level) {
        // The flag belongs to the thread, so errors that other threads log while this one is
        // telling are still kept.
        if (level < LogLevel::Error || isTelling) return;
        pending->Add(
            "ApplicationLogMessageReceivedThreaded",
            {{"condition", line}, {"stacktrace", stack}, {"log_type", ConvertToLumenLogTypeString(level)}});
      });
  // Holds the list and not the service, as above, so a late call on another thread still has
  // something to write to.
  BasePromise::OnCallbackException.Add(this, [pending = pending_](const Failure& exception) {
    pending->Add(
        "BasePromiseCallbackException",
        {{"condition", exception->what()}, {"context_log", ContextLog()}, {"trace", FullText(exception)}});
  });

  // Set here because Start hands the agent only the token.
  agent_->ApplicationVersion = applicationVersion;
  if (!ebrixVersion.empty()) SetAttribute("ebrix_version", ebrixVersion);
  SetAttribute("application_name", applicationName);
}

void NewRelicService::Start(const std::string& applicationToken, NewRelicLogLevel level,
                            bool recordEngineLogs) {
  // The level is set first, so that it already holds while the agent starts.
  agent_->LogLevel = level;
  agent_->Start(applicationToken);
  if (!recordEngineLogs) return;
  application_->LogMessageReceived.Add(
      this, [this](const std::string& line, const std::string& stack, LogLevel kind) {
        // The empty trace and context make RecordExceptionEvent fill in the current stack and the
        // buffered log. Such a line is reported twice: here as an exception, and as an event
        // through the threaded listener.
        if (kind == LogLevel::Error || kind == LogLevel::Fatal) RecordExceptionEvent(line, stack, {}, {});
      });
}

void NewRelicService::WhenPlayerChanges(const Ref<IPlayer>& player) {
  // Both ids or neither: a player with only one of them leaves the attributes as they were.
  if (player->GameAccountId.value_or("").empty() || player->PlatformAccountId.value_or("").empty()) return;
  SetAttribute("game_account_id", player->GameAccountId);
  SetAttribute("platform_account_id", player->PlatformAccountId);
}

void NewRelicService::WhenExperimentsCome(const List<Ref<IAbTest>>& tests) {
  const auto freezes = ABTestExtensions::Get(tests, "logging_main_thread_freeze_experiment");
  // Any value but "on", in whatever case, leaves the watchdog as it is.
  if (!freezes || !EqualsIgnoringCase(freezes->Value.value_or(""), "on")) return;
  // The callback only adds to the list, with the stack taken at that moment. The event is sent by
  // a later Flush, once the app moves again.
  watchdog_.Start(*scheduler_, *deferredCalls_, [pending = pending_, application = application_] {
    pending->Add("ApplicationMainThreadNotResponding", {{"stacktrace", application->ExtractStackTrace()}});
  });
}

void NewRelicService::RecordEvent(const std::string& name, const Attributes& attributes) {
  pending_->Add(name, attributes);
}

void NewRelicService::RecordFacebookEvent(const Text& name, const Text& result, const Text& error) {
  // Without a buffer the context is empty here, not "NoContextLog".
  RecordEvent("FacebookEvent", {{"facebook_event_name", name},
                                {"facebook_result", result},
                                {"facebook_error", error},
                                {"context_log", ContextLog("")}});
}

void NewRelicService::Flush() {
  // Checked before the list is taken, so the events stay in it for the next verification.
  if (!network_->IsInternetReachable() || !agent_->Started()) return;
  Log::Debug(this, "Creating a copy of NewRelic events to send. Current thread ID: {0}", gettid());
  for (const auto& [name, attributes] : pending_->TakeAll()) {
    Log::Debug(this, "Sending NewRelic event. Current thread ID: {0}", gettid());
    // The answer isn't looked at: an event the agent refuses is gone, as it has already left the
    // list.
    Tell([&] { return agent_->RecordCustomEvent(EventType, name, attributes); });
  }
}

void NewRelicService::RecordExceptionEvent(const Text& condition, const Text& trace, const Text& contextLog,
                                           const Text& channel) {
  // Only a null context is replaced by the buffered log; an empty one is passed on as given. An
  // empty trace, in contrast, is replaced.
  RecordHandledException(MakeFailure<NewRelicCaughtException>(condition, StackTrace(trace, *application_)),
                         {{"context_log", contextLog ? *contextLog : ContextLog()}, {"channel", channel}});
}

bool NewRelicService::RecordHandledException(const Failure& exception, const Attributes& attributes) {
  // False also when called while this thread is telling something else, in which case the
  // exception is dropped.
  return Tell([&] { return agent_->RecordHandledException(exception, attributes); });
}

bool NewRelicService::RecordBreadcrumb(const std::string& name, const Attributes& attributes) {
  return agent_->RecordBreadcrumb(name, attributes);
}

}  // namespace Veltro
