#pragma once

#include <cstdint>

#include "bridges/webview/ContentInsetAdjustmentBehavior.h"
#include "bridges/webview/IWebView.h"
#include "core/utilities/Rect.h"

namespace Veltro {

// The web view of devices that are too old for one: it opens nothing and raises no event.
class WebViewStub final : public IWebView {
 public:
  WebViewStub();

  Event<> OnWillClose;

  Ref<IRect> Frame;
  std::string Url;
  bool ZoomEnabled = false;
  bool SpinnerWhileLoadingEnabled = false;
  std::string SpinnerTextShownWhileLoading;
  bool IsDebug = false;

  void Load() override;
  void Show() override;
  void Close() override;
  void MakeFullScreen();
  void AddUrlScheme(std::string_view scheme) override;
  void RemoveUrlScheme(std::string_view scheme) override;
  void RunJavascript(std::string_view script, Listener<Ref<IWebViewResultPayload>> result) override;
  void SetDefaultFontSize(std::int32_t size);
  void SetContentInsetAdjustmentBehavior(ContentInsetAdjustmentBehavior behavior);
};

}  // namespace Veltro
