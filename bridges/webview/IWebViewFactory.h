/*
 * Lets callers obtain a web view from a configuration without knowing which class implements it.
 */
#pragma once

#include "bridges/webview/IWebView.h"
#include "bridges/webview/WebViewConfiguration.h"

namespace Veltro {

class IWebViewFactory {
 public:
  virtual ~IWebViewFactory() = default;
  virtual Ref<IWebView> Create(const Ref<IWebViewConfiguration>& configuration) = 0;
};

}  // namespace Veltro
