/*
 * Chooses the kind of web view by the device's API level: below 21 a stub that ignores the
 * configuration, otherwise a real page.
 */
#include "bridges/webview/WebViewFactory.h"

#include "bridges/webview/WebView.h"
#include "bridges/webview/WebViewStub.h"
#include "platform/device/facts/AndroidVersion.h"

namespace Veltro {
namespace {

constexpr std::int32_t Android5 = 21;

}  // namespace

Ref<IWebView> WebViewFactory::Create(const Ref<IWebViewConfiguration>& configuration) {
  if (AndroidVersion().SdkInt < Android5) return MakeRef<WebViewStub>();
  return MakeRef<WebView>(configuration);
}

}  // namespace Veltro
