#pragma once

#include <functional>

#include "bridges/webview/IWebViewFactory.h"

namespace Veltro {

// Makes the web views of the device. One that has none gets a stub.
class WebViewFactory final : public IWebViewFactory {
 public:
  using Maker = std::function<Ref<IWebView>(const Ref<IWebViewConfiguration>& configuration)>;

  explicit WebViewFactory(Maker make = {}) : make_(std::move(make)) {}

  Ref<IWebView> Create(const Ref<IWebViewConfiguration>& configuration) override;

 private:
  const Maker make_;
};

}  // namespace Veltro
