/*
 * Declares the service that owns the app's single web page, together with the state its parts
 * share. The page and its promise are set and cleared as a pair, and the promise's state decides
 * what most calls do: a pending or failed page closes at once, a loaded one after a short delay.
 */
#pragma once

#include <map>

#include "bridges/webview/IWebViewFactory.h"
#include "bridges/webview/IWebViewService.h"
#include "bridges/webview/WebViewException.h"

namespace Veltro {

class IDeferredCallFactory;
class INetworkReachability;

namespace Infrastructure {
class ILumenLifecycle;
}

class WebViewService final : public Tracked, public IWebViewService {
 public:
  // Without deferred calls pages close at once.
  WebViewService(Ref<IWebViewFactory> factory, Ref<Infrastructure::ILumenLifecycle> lifecycle,
                 const Ref<INetworkReachability>& network, Ref<IDeferredCallFactory> deferredCalls);

  Event<>& OnWebViewClosed() override;

  Ref<Promise<>> Load(const Text& url) override;
  Ref<Promise<>> Load(const Ref<IWebViewConfiguration>& configuration) override;
  void Show() override;
  void Close() override;
  void StopLoading() override;

  void Subscribe(std::string_view uri, const Ref<IWebViewListener>& listener) override;
  void Unsubscribe(std::string_view uri, const Ref<IWebViewListener>& listener) override;

  void SetAudioEnabled(bool isEnabled) override;
  void SetPageProperty(std::string_view key, const PageValue& value) override;
  void ExecuteJsMethod(std::string_view methodName, const std::vector<std::string>& methodParams) override;
  Ref<Promise<>> VerifyJavascriptFunctions(const std::vector<std::string>& methodNames) override;

 private:
  // False for a failed load too, although its page is still held.
  bool IsWebViewLoaded() const { return load_ && load_->State() == PromiseState::Fulfilled; }
  // Does nothing unless the given page is still the current one.
  void CloseNow(Ref<IWebView> view);
  Ref<Promise<>> Refuse(WebViewErrorCode code, std::string message) const;
  void Fail(const Ref<Promise<>>& load, WebViewErrorCode code, std::string message) const;

  void OnLoadComplete(const std::string& url, bool isLoaded, const Text& message);
  void OnMessageReceived(const Ref<IWebViewMessage>& message);
  void OnDied(const std::string& why);
  void OnApplicationPaused(bool isPaused);
  void OnReachabilityChanged(bool isAvailable);

  Ref<IWebViewFactory> factory_;
  Ref<Infrastructure::ILumenLifecycle> lifecycle_;
  const Ref<IDeferredCallFactory> deferredCalls_;

  // Both are there or neither is.
  Ref<IWebView> view_;
  Ref<Promise<>> load_;
  // Schemes are in lower case, and one without listeners has no entry, so a new entry means that
  // the page must learn the scheme.
  std::map<std::string, std::vector<Ref<IWebViewListener>>> listeners_;  // by scheme
  // Given to those who ask for the closing while no page is loaded.
  Event<> unheard_;
};

}  // namespace Veltro
