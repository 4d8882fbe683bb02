#pragma once

#include "bridges/webview/IWebViewFactory.h"

namespace Veltro {

// Makes the web views of this device. One that is too old gets a stub.
class WebViewFactory final : public IWebViewFactory {
 public:
  Ref<IWebView> Create(const Ref<IWebViewConfiguration>& configuration) override;
};

}  // namespace Veltro
