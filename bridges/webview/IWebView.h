#pragma once

#include <string>
#include <string_view>

#include "base/Event.h"
#include "base/Text.h"

namespace Veltro {

struct WebViewMessage;
using IWebViewMessage = const WebViewMessage;
struct WebViewResultPayload;
using IWebViewResultPayload = const WebViewResultPayload;

// A web page that covers the game or a part of it.
class IWebView {
 public:
  virtual ~IWebView() = default;

  Event<std::string, bool, Text> OnLoadComplete;  // address, whether it loaded, and what went wrong
  Event<Ref<IWebViewMessage>> OnMessageReceived;  // only from pages of the host that was loaded
  Event<> OnClose;
  Event<std::string> OnDied;  // why; whoever shows the page has to close it, since none of its buttons works

  virtual void Load() = 0;
  virtual void Show() = 0;
  virtual void Close() = 0;

  // A page sends a message by going to an address with one of these schemes.
  virtual void AddUrlScheme(std::string_view scheme) = 0;
  virtual void RemoveUrlScheme(std::string_view scheme) = 0;

  virtual void RunJavascript(std::string_view script, Listener<Ref<IWebViewResultPayload>> result) = 0;
};

}  // namespace Veltro
