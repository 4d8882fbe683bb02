/*
 * Turns failures into errors, and waiting errors into one popup. Engine log lines of kind Error or
 * Exception and exceptions from promise callbacks end in HandleLogMessage, which reports them and
 * posts a GenericError whose callback restarts the app. Data router exceptions are only reported
 * and logged as warnings. The error model calls ShowErrors to make the popup, and its Cleared
 * event calls HideErrors to remove it.
 */
#include "framework/app/watchers/ErrorWatcher.h"

#include <algorithm>

#include "backend/routing/DataRouterService.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "bridges/telemetry/INewRelicModel.h"
#include "core/log/Log.h"
#include "core/promises/Promise.h"
#include "core/threads/Scheduler.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/IErrorModel.h"
#include "framework/statemachine/PrefabObject.h"
#include "lumen/device/EngineLog.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

namespace Framework {

DESCRIBE(ErrorWatcher, (WatcherBehaviour), (Prefab, Parent, SendAnalyticEvents))

namespace {

struct Raised {
  // Lowers the flag even when the code in between throws; if it stayed up, HandleLogMessage would
  // ignore all later errors.
  explicit Raised(bool& flag) : flag(flag) { flag = true; }
  ~Raised() { flag = false; }

  bool& flag;
};

}  // namespace

void ErrorWatcher::Initialize() {
  errors_ = Get<IErrorModel>();
  errors_->Subscribe({this, &ErrorWatcher::ShowErrors});
  errors_->Cleared.Add(this, &ErrorWatcher::HideErrors);

  Lumen::EngineLog::Received.Add(this, &ErrorWatcher::HandleLogMessage);
  BasePromise::OnCallbackException.Add(this, &ErrorWatcher::HandleCallbackException);
  router_ = GetVeltroContext()->Router();
  router_->Subscribe<DataRouterException>(this, &ErrorWatcher::HandleDataRouterException);
}

void ErrorWatcher::Dispose() {
  Lumen::EngineLog::Received.Remove(this, &ErrorWatcher::HandleLogMessage);
  BasePromise::OnCallbackException.Remove(this, &ErrorWatcher::HandleCallbackException);
  router_->Unsubscribe<DataRouterException>(this, &ErrorWatcher::HandleDataRouterException);

  // The models may be destroyed before the watcher. The log, the promises and the router don't
  // depend on them and are detached above in either case.
  if (!errors_) return;
  errors_->Unsubscribe({this, &ErrorWatcher::ShowErrors});
  errors_->Cleared.Remove(this, &ErrorWatcher::HideErrors);
}

void ErrorWatcher::ShowErrors() {
  errors_->Disable();  // the popup takes what comes meanwhile, too
  // Comes after Disable, so that a call while the popup is up, as when somebody else enables
  // errors, still disables them again but makes no second popup.
  if (popup_) return;
  // Peek leaves the error in the queue, where the popup will take it from.
  const std::string description = errors_->Peek()->Description;
  Log::Info(this, "Showing Error: {0}", description);
  if (SendAnalyticEvents) Get<Analytics::IAnalyticsModel>()->LogHandledErrorShown(description);
  Get<IApplicationModel>()->EnableInput();
  try {
    popup_ = PrefabObject::Instantiate(Prefab, Parent, false, true, true);
  } catch (...) {
    errors_->NotifyErrorDismissed();  // or the keys would wait for it
    throw;
  }
}

// A restart takes the popup away unread, too.
void ErrorWatcher::HideErrors() {
  if (!popup_) return;
  popup_->Destroy();
  errors_->NotifyErrorDismissed();
}

void ErrorWatcher::HandleLogMessage(const std::string& text, const std::string& stack, Lumen::LogKind kind) {
  if (kind != Lumen::LogKind::Error && kind != Lumen::LogKind::Exception) return;
  const auto isPart = [&text](const std::string& part) { return text.find(part) != std::string::npos; };
  // A part is enough: "Stale touch 3" contains "Stale touch" and is dropped before anything is
  // reported.
  if (std::ranges::any_of(errorsNotToLog_, isPart)) return;

  if (handling_) return;  // those who are told below may log errors themselves
  const Raised handling(handling_);

  Get<INewRelicModel>()->ReportException("GenericError", stack);
  // The restart goes along as the error's callback instead of being done here, so that the player
  // can read the popup first.
  errors_->Post(Error::GenericError,
                [application = Get<IApplicationModel>()] { application->RestartApplication(); });
}

// Promises are settled on any thread.
void ErrorWatcher::HandleCallbackException(const Failure& exception) {
  // The watcher may have gone by the time the action runs, so it is held by a handle and checked
  // then.
  Scheduler::Instance()->SubmitAction([self = Lumen::Handle(this), exception] {
    if (self) self->ReportException(exception, true);
  });
}

void ErrorWatcher::HandleDataRouterException(const Ref<const DataRouterException>& exception) {
  // The inner failure is what really went wrong; without one, the router's exception is reported
  // itself.
  ReportException(exception->Inner() ? exception->Inner() : Failure(exception), false);
}

void ErrorWatcher::ReportException(const Failure& exception, bool userFacing) {
  const std::string stack = FullText(exception);
  Get<INewRelicModel>()->ReportException(exception->what(), stack);
  Log::Warn(this, "Exception: {0}", stack);
  // The warning above is of a kind that HandleLogMessage passes over, so the exception is handed
  // to it directly. Telemetry thus hears of it twice, under its own message and as GenericError.
  if (userFacing) HandleLogMessage(exception->what(), stack, Lumen::LogKind::Exception);
}

}  // namespace Framework

DESCRIBE(PallowErrorWatcher, (Framework::ErrorWatcher), ())

}  // namespace Veltro
