#pragma once

#include <cstdint>
#include <string_view>
#include <variant>
#include <vector>

#include "base/Event.h"
#include "base/TextMap.h"
#include "bridges/webview/WebViewConfiguration.h"
#include "core/promises/Promise.h"

namespace Veltro {

// Hears what pages say.
class IWebViewListener {
 public:
  virtual ~IWebViewListener() = default;
  virtual void OnMessage(const std::string& path, const TextMap& arguments) = 0;
};

// Shows web pages inside the app, one at a time.
class IWebViewService {
 public:
  using PageValue = std::variant<std::monostate, bool, std::string, std::int32_t, float, double>;

  virtual ~IWebViewService() = default;

  // A page is about to load: from now on schemes can be subscribed.
  Event<> OnWebViewCreated;
  // Of the page that is loaded now, with which the listeners go. Without one nobody is added.
  virtual Event<>& OnWebViewClosed() = 0;

  // With a page that is loaded already, or has failed and isn't closed, this is the promise of that page.
  virtual Ref<Promise<>> Load(const Text& url) = 0;
  virtual Ref<Promise<>> Load(const Ref<IWebViewConfiguration>& configuration) = 0;
  virtual void Show() = 0;  // once it is loaded
  virtual void Close() = 0;
  virtual void StopLoading() = 0;  // closes a page that isn't loaded yet

  // The listener hears of the addresses with the scheme of this one, until the page closes.
  virtual void Subscribe(std::string_view uri, const Ref<IWebViewListener>& listener) = 0;
  virtual void Unsubscribe(std::string_view uri, const Ref<IWebViewListener>& listener) = 0;

  virtual void SetAudioEnabled(bool isEnabled) = 0;
  virtual void SetPageProperty(std::string_view key, const PageValue& value) = 0;
  // The parameters are written as in a script: texts in quotes.
  virtual void ExecuteJsMethod(std::string_view methodName, const std::vector<std::string>& methodParams) = 0;
  // Fulfilled if the page has all these functions.
  virtual Ref<Promise<>> VerifyJavascriptFunctions(const std::vector<std::string>& methodNames) = 0;
};

}  // namespace Veltro
