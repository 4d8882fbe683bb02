#include "bridges/webview/WebViewFactory.h"

#include "bridges/webview/WebView.h"
#include "bridges/webview/WebViewStub.h"
#include "lumen/device/Java.h"

namespace Veltro {
namespace {

constexpr std::int64_t Android5 = 21;

}  // namespace

Ref<IWebView> WebViewFactory::Create(const Ref<IWebViewConfiguration>& configuration) {
  const auto apiLevel = Lumen::Java::GetStatic<std::int64_t>("android.os.Build$VERSION", "SDK_INT");
  if (apiLevel < Android5) return MakeRef<WebViewStub>();
  return MakeRef<WebView>(configuration);
}

}  // namespace Veltro
