#include "framework/app/watchers/WebPageWatcher.h"

#include "base/Classes.h"
#include "bridges/webview/IWebViewService.h"
#include "framework/statemachine/IStateMachine.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(WebPageWatcher, (WatcherBehaviour), (StateMachine))

void WebPageWatcher::Initialize() {
  StateMachine->TransitionStarted.Add(this, &WebPageWatcher::WhenTransitionStarted);
  StateMachine->Stopped.Add(this, &WebPageWatcher::WhenStopped);
}

void WebPageWatcher::Dispose() {
  if (!StateMachine) return;
  StateMachine->TransitionStarted.Remove(this, &WebPageWatcher::WhenTransitionStarted);
  StateMachine->Stopped.Remove(this, &WebPageWatcher::WhenStopped);
}

// Pages are asked for in popups, which lead back to the screen below by themselves. What has waited for the
// player there, such as the next campaign, comes by itself, too.
void WebPageWatcher::WhenTransitionStarted(const Ref<TransitionInfo>& transition) {
  const auto& from = transition->From;  // none at the start
  if (!from || from->StateConfiguration->Layer != StateLayers::Screen) return;
  if (transition->TriggerInfo.Component.Type.ends_with("HandlersPresenter")) return;
  if (const auto pages = GetVeltroContext()->WebViews()) pages->StopLoading();
}

void WebPageWatcher::WhenStopped(IStateMachine&) {
  if (const auto pages = GetVeltroContext()->WebViews()) pages->Close();
}

}  // namespace Veltro
