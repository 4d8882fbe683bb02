#include "bridges/webview/WebViewFactory.h"

#include "bridges/webview/WebViewStub.h"

namespace Veltro {

Ref<IWebView> WebViewFactory::Create(const Ref<IWebViewConfiguration>& configuration) {
  return make_ ? make_(configuration) : MakeRef<WebViewStub>();
}

}  // namespace Veltro
