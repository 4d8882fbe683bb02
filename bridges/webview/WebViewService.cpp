/*
 * Keeps at most one page at a time, and a promise that tells how its load went. Load creates the
 * page, announces it, connects the handlers and starts it; the page's first answer settles the
 * promise. Closing by request, by the death of the page, by a pause or by loss of the network ends
 * in CloseNow, which resets the state before it closes the page. Links opened by the page go to
 * the listeners of their scheme, and calls to the page go out as scripts.
 */
#include "bridges/webview/WebViewService.h"

#include <algorithm>

#include "bridges/webview/WebViewMessage.h"
#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"
#include "core/threads/IDeferredCall.h"
#include "core/threads/LumenHelper.h"
#include "lumen/scene/Frames.h"
#include "platform/device/network/INetworkReachability.h"

namespace Veltro {
namespace {

std::string SchemeOf(std::string_view uri) {
  const std::size_t end = uri.find(':');
  return end == uri.npos ? "" : ToLower(uri.substr(0, end));
}

std::string Quoted(std::string text) {
  // The backslash has to come first. Later it would also double the backslashes put before the
  // other marks, and the quote in O'Hara would end the string after all.
  for (const auto& [mark, escaped] : {std::pair{"\\", "\\\\"}, {"'", "\\'"}, {"\n", "\\n"}, {"\r", "\\r"}}) {
    text = Replace(std::move(text), mark, escaped);
  }
  return Format("'{0}'", text);
}

std::string AsScript(const IWebViewService::PageValue& value) {
  return std::visit(
      []<class T>(const T& known) -> std::string {
        if constexpr (std::same_as<T, std::monostate>) {
          // No value makes no script, and SetPageProperty then sends nothing.
          return "";
        } else if constexpr (std::same_as<T, bool>) {
          return known ? "true" : "false";
        } else if constexpr (std::same_as<T, std::string>) {
          return Quoted(known);
        } else {
          return ToText(known);
        }
      },
      value);
}

// What the answer says against the functions that were looked for; nothing if they are there.
Text Objection(const Ref<IWebViewResultPayload>& payload) {
  if (!payload) return "resultPayload is null";
  if (payload->ResultCode != "0") {
    return Format("javascript execution was not correct resultCode:{0} resultData:{1}", payload->ResultCode,
                  payload->Data);
  }
  // A true result may arrive as either of these texts.
  if (payload->Data != "true" && payload->Data != "1") return "javascript api was not verified - false";
  return {};
}

}  // namespace

WebViewService::WebViewService(Ref<IWebViewFactory> factory, Ref<Infrastructure::ILumenLifecycle> lifecycle,
                               const Ref<INetworkReachability>& network,
                               Ref<IDeferredCallFactory> deferredCalls)
    : deferredCalls_(std::move(deferredCalls)) {
  const char* missing = !factory     ? "webViewFactory"
                        : !lifecycle ? "webViewLumenLifecycle"
                        : !network   ? "networkReachability"
                                     : nullptr;
  // Deferred calls aren't among these, as Close can do without them.
  if (missing) {
    Log::Debug(this, "{0} is null", missing);
    return;
  }
  factory_ = std::move(factory);
  lifecycle_ = std::move(lifecycle);
  network->ReachabilityChanged.Add(this, &WebViewService::OnReachabilityChanged);
}

// Only a loaded page can be listened to. Before that, callers get an event that nothing here
// raises, emptied each time so that listeners don't pile up in it. Whoever wants to hear of the
// closing must ask after the load is done.
Event<>& WebViewService::OnWebViewClosed() {
  if (IsWebViewLoaded()) return view_->OnClose;
  unheard_.RemoveAll();
  return unheard_;
}

Ref<Promise<>> WebViewService::Load(const Text& url) {
  return Load(MakeRef<IWebViewConfiguration>(WebViewConfiguration{.Url = url}));
}

Ref<Promise<>> WebViewService::Load(const Ref<IWebViewConfiguration>& configuration) {
  // A settled load is handed out again whatever the new configuration says, even if it failed.
  // Another page needs a Close first.
  if (view_ && load_->State() != PromiseState::Pending) return load_;
  if (view_) return Refuse(WebViewErrorCode::LoadInProgress, "Another Load is already in progress");
  if (!configuration) {
    return Refuse(WebViewErrorCode::NullConfiguration,
                  "Can't initialise the WebView with a NULL configuration");
  }
  if (configuration->Url.value_or("").empty()) {
    return Refuse(WebViewErrorCode::NullOrEmptyUrl,
                  "Can't initialise the WebView when the url IsNullOrEmpty");
  }

  const auto load = MakeRef<Promise<>>();
  Ref<IWebView> view;
  try {
    view = factory_->Create(configuration);
    // Both are set before the event is raised, since its listeners may already subscribe, and
    // Subscribe needs the page.
    view_ = view;
    load_ = load;
    OnWebViewCreated.Raise();
    // CloseNow has settled the promise by then, and connecting the handlers would tie the service
    // to a page it no longer holds.
    if (view_ != view) return load;  // a listener has closed it
    // Connected before the page starts, so that an immediate answer is heard as well.
    view->OnLoadComplete.Add(this, &WebViewService::OnLoadComplete);
    view->OnMessageReceived.Add(this, &WebViewService::OnMessageReceived);
    view->OnDied.Add(this, &WebViewService::OnDied);
    lifecycle_->ApplicationPaused.Add(this, &WebViewService::OnApplicationPaused);
    view->Load();
  } catch (...) {
    // Else this page would be in the way of all others.
    Fail(load, WebViewErrorCode::InternalWebView, CurrentFailure()->what());
    // Comes after Fail, so the promise keeps the real cause; CloseNow finds it settled and leaves
    // it. If Create threw, view is null and nothing is left to close.
    CloseNow(view);
  }
  return load;
}

void WebViewService::Show() {
  if (IsWebViewLoaded()) return view_->Show();
  Log::Warn(this, "WebView loading is not complete");
}

void WebViewService::Close() {
  if (!IsWebViewLoaded() || !deferredCalls_) return CloseNow(view_);
  // The page may be calling right now. By then another one may be there, which stays.
  deferredCalls_->Execute(TimeSpan::FromMilliseconds(2),
                          Listener<>(this, [this, view = view_] { CloseNow(view); }));
}

// Also closes a page whose load has failed, since that doesn't count as loaded.
void WebViewService::StopLoading() {
  if (!IsWebViewLoaded()) Close();
}

// Takes its own reference to the page, because callers pass view_ itself, which is cleared here
// before the page is closed.
void WebViewService::CloseNow(Ref<IWebView> view) {
  // Drops late and repeated requests: after two calls to Close within 2 ms, the second finds view_
  // empty or holding another page.
  if (!view || view != view_) return;
  view->OnLoadComplete.Remove(this, &WebViewService::OnLoadComplete);
  view->OnMessageReceived.Remove(this, &WebViewService::OnMessageReceived);
  view->OnDied.Remove(this, &WebViewService::OnDied);
  lifecycle_->ApplicationPaused.Remove(this, &WebViewService::OnApplicationPaused);
  // The state is reset before the page raises OnClose, so a listener there can start the next load
  // without getting the old promise or losing its new subscriptions.
  view_ = nullptr;
  listeners_.clear();
  const auto load = std::exchange(load_, nullptr);
  Lumen::Frames::Attempt(this, [&] { view->Close(); });
  // Reaches only those who still wait; a settled load is left alone.
  Fail(load, WebViewErrorCode::LoadInProgress, "WebView IsWebViewLoading interrupted by close");
}

Ref<Promise<>> WebViewService::Refuse(WebViewErrorCode code, std::string message) const {
  const auto load = MakeRef<Promise<>>();
  Fail(load, code, std::move(message));
  return load;
}

// Does nothing to a settled promise, so callers needn't check and the first outcome stands.
void WebViewService::Fail(const Ref<Promise<>>& load, WebViewErrorCode code, std::string message) const {
  if (load->State() != PromiseState::Pending) return;
  const auto exception = MakeRef<const WebViewException>(code, std::move(message));
  Log::Warn(this, "{0}", *exception);
  load->ReportFail(exception);
}

void WebViewService::OnLoadComplete(const std::string&, bool isLoaded, const Text& message) {
  // Only the first answer counts. A page that moves on by itself may report again, when the
  // promise is already settled.
  view_->OnLoadComplete.Remove(this, &WebViewService::OnLoadComplete);
  // Whoever waits for the promise may close the page, which clears load_, so this holds on to it.
  const auto load = load_;
  if (isLoaded) return load->Dispatch();
  Fail(load, WebViewErrorCode::InternalWebView, message.value_or(""));
}

void WebViewService::OnMessageReceived(const Ref<IWebViewMessage>& message) {
  const auto found = listeners_.find(message->Scheme);
  if (found == listeners_.end()) return;
  // A copy, because a listener may unsubscribe or close the page while it is being called, and
  // both change the list.
  const auto listeners = found->second;
  for (const auto& listener : listeners) listener->OnMessage(message->Path, message->Arguments);
}

void WebViewService::OnDied(const std::string& why) {
  Log::Warn(this, "The page has died: {0}", why);
  CloseNow(view_);
}

// A loaded page is silenced for the pause and heard again afterwards. One that isn't loaded is
// closed, and coming back doesn't reload it.
void WebViewService::OnApplicationPaused(bool isPaused) {
  if (IsWebViewLoaded()) return SetAudioEnabled(!isPaused);
  if (!isPaused) return;
  Log::Debug(this, "WebView IsWebViewLoading interrupted by application pause");
  CloseNow(view_);
}

void WebViewService::OnReachabilityChanged(bool isAvailable) {
  if (!isAvailable) StopLoading();
}

// Subscriptions belong to the current page: without one they are dropped, and closing clears them.
// A listener added twice hears each message twice, until it is taken out twice.
void WebViewService::Subscribe(std::string_view uri, const Ref<IWebViewListener>& listener) {
  const std::string scheme = SchemeOf(uri);
  if (!listener || !view_ || scheme.empty()) return;
  const auto [place, isNew] = listeners_.try_emplace(scheme);
  place->second.push_back(listener);
  if (isNew) view_->AddUrlScheme(scheme);
}

void WebViewService::Unsubscribe(std::string_view uri, const Ref<IWebViewListener>& listener) {
  const auto place = listeners_.find(SchemeOf(uri));
  if (place == listeners_.end()) return;
  auto& listeners = place->second;
  const auto found = std::ranges::find(listeners, listener);
  if (found == listeners.end()) return;
  listeners.erase(found);
  if (!listeners.empty()) return;
  // There is a page whenever there are listeners, since CloseNow clears both. The call must
  // precede the erase, which destroys the scheme it passes.
  view_->RemoveUrlScheme(place->first);
  listeners_.erase(place);
}

void WebViewService::SetAudioEnabled(bool isEnabled) {
  ExecuteJsMethod("setAudioEnabled", {isEnabled ? "true" : "false"});
}

void WebViewService::SetPageProperty(std::string_view key, const PageValue& value) {
  const std::string script = AsScript(value);
  // The key goes into the script as it is, so it must be a valid property name; only text values
  // are quoted.
  if (view_ && !script.empty()) view_->RunJavascript(Format("window.{0} = {1};", key, script), {});
}

// Parameters are pasted in as script, so a text must bring its own quotes. The typeof check makes
// the call do nothing on a page without that function.
void WebViewService::ExecuteJsMethod(std::string_view methodName,
                                     const std::vector<std::string>& methodParams) {
  if (!view_) return;
  view_->RunJavascript(Format("if(typeof {0} === 'function') {0}({1});", methodName, Join(methodParams, ",")),
                       {});
}

Ref<Promise<>> WebViewService::VerifyJavascriptFunctions(const std::vector<std::string>& methodNames) {
  if (!view_) return PromiseFactory::CreateFailedPromise("webview is null");
  if (methodNames.empty()) return PromiseFactory::CreateFailedPromise("methodNames are null or empty");
  std::vector<std::string> conditions;
  for (const auto& name : methodNames) conditions.push_back(Format("typeof {0} === 'function'", name));
  // The doubled braces come out as single ones. The last statement calls the function, so its
  // value becomes the result of the script.
  const std::string script =
      Format("function functionCheck() {{  return {0};}} functionCheck();", Join(conditions, " && "));
  Log::Debug(this, "VerifyJavascriptFunctions > jsRunCall:{0}", script);

  const auto promise = MakeRef<Promise<>>();
  // Holds the promise but not the service, so the answer can still be delivered after the service
  // is gone.
  view_->RunJavascript(script, [promise](const Ref<IWebViewResultPayload>& payload) {
    Log::Debug("WebViewService", "VerifyJavascriptFunctions > resultPayload:{0}",
               payload ? ToText(*payload) : "");
    const Text objection = Objection(payload);
    if (!objection) return promise->Dispatch();
    promise->ReportFail(MakeFailure<Exception>(objection));
  });
  return promise;
}

}  // namespace Veltro
