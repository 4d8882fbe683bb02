#pragma once

#include <set>

#include "bridges/webview/ContentInsetAdjustmentBehavior.h"
#include "bridges/webview/IWebView.h"
#include "bridges/webview/WebViewConfiguration.h"
#include "lumen/scene/Object.h"
#include "lumen/web/WebPage.h"

namespace Veltro {

// A page in the device's browser, above all screens of the app, whose fingers and keys it takes.
class WebView final : public Tracked, public IWebView {
 public:
  explicit WebView(Ref<IWebViewConfiguration> configuration);
  ~WebView() override;

  void Load() override;
  void Show() override;
  void Close() override;
  void AddUrlScheme(std::string_view scheme) override;
  void RemoveUrlScheme(std::string_view scheme) override;
  void RunJavascript(std::string_view script, Listener<Ref<IWebViewResultPayload>> result) override;

  // The browser has no notches to avoid, and its pages bring their own sizes.
  void SetContentInsetAdjustmentBehavior(ContentInsetAdjustmentBehavior) {}
  void SetDefaultFontSize(std::int32_t) {}

 private:
  void WhenLoaded(const std::string& address, int status);
  void WhenLoadFailed(const std::string& why);
  void WhenLinkOpened(const std::string& link);

  const Ref<IWebViewConfiguration> configuration_;
  const Lumen::Handle<Lumen::Object> object_;  // until it is closed
  const Ref<Lumen::WebPage> page_;
  std::set<std::string> schemes_;
  bool isLoaded_ = false;
};

}  // namespace Veltro
