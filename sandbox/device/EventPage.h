#pragma once

#include <map>
#include <set>

#include "base/Json.h"
#include "bridges/webview/IWebView.h"
#include "bridges/webview/WebViewConfiguration.h"
#include "lumen/net/WebRequest.h"
#include "sandbox/device/EventPageLook.h"

namespace Veltro {

// The phone's web view, with the page of the live event in it: it is a browser for this page only.
class EventPage final : public Tracked, public IWebView, public std::enable_shared_from_this<EventPage> {
 public:
  explicit EventPage(Ref<IWebViewConfiguration> configuration);
  ~EventPage() override;

  void Load() override;
  void Show() override;
  void Close() override;
  void AddUrlScheme(std::string_view scheme) override { schemes_.emplace(scheme); }
  void RemoveUrlScheme(std::string_view scheme) override { schemes_.erase(std::string(scheme)); }
  void RunJavascript(std::string_view script, Listener<Ref<IWebViewResultPayload>> result) override;

 private:
  using Answered = void (EventPage::*)(const Lumen::WebRequest& request);
  using Function = void (EventPage::*)(const JsonValue& argument);
  static const std::map<std::string, Function, std::less<>> Functions;

  // ---- The browser
  static Lumen::Routine Await(std::weak_ptr<EventPage> page, Ref<Lumen::WebRequest> request, Answered then);
  void Send(const Ref<Lumen::WebRequest>& request, Answered then);
  void WhenLoaded(const Lumen::WebRequest& request);
  std::string Run(const std::string& script);
  void Open(const std::string& link);

  // ---- The page
  void WhenPainted(const Lumen::WebRequest& request);
  void ShowFestival(const JsonValue& festival);
  void Collect();
  void WhenCollected(const Lumen::WebRequest& request);
  void Buy();

  // ---- What the app calls
  void SetAudioEnabled(const JsonValue& isEnabled);
  void PaymentSuccess(const JsonValue& purchase);
  void PaymentFailed(const JsonValue& error);
  void CatalogSuccess(const JsonValue& catalog);
  void CatalogFailed(const JsonValue& error);

  const Ref<IWebViewConfiguration> configuration_;
  const Lumen::Handle<Lumen::Object> root_;
  std::shared_ptr<void> keys_;  // while it is shown
  std::set<std::string> schemes_;
  std::string address_;  // of the page that has come
  EventPageLook look_;
  std::string offer_;  // the product that "Buy" asks for
};

}  // namespace Veltro
