/*
 * A web view service without any page, for tests of code that loads and closes pages. It keeps the
 * last configuration and counts the closings, and its other calls do nothing.
 */
#pragma once

#include "bridges/webview/IWebViewService.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

// Writes down what is loaded and closed.
class TestWebViews : public IWebViewService {
 public:
  Ref<IWebViewConfiguration> Loaded;
  int Closings = 0;

  Event<>& OnWebViewClosed() override { return closed_; }
  // Gives no promise at all, unlike the load by configuration, whose promise has already succeeded
  // when it is returned.
  Ref<Promise<>> Load(const Text&) override { return nullptr; }
  Ref<Promise<>> Load(const Ref<IWebViewConfiguration>& configuration) override {
    Loaded = configuration;
    return PromiseUtil::CreateSuccessfulPromise();
  }
  void Show() override {}
  // Doesn't raise closed_; a test can do so through OnWebViewClosed.
  void Close() override { ++Closings; }
  void StopLoading() override {}
  void Subscribe(std::string_view, const Ref<IWebViewListener>&) override {}
  void Unsubscribe(std::string_view, const Ref<IWebViewListener>&) override {}
  void SetAudioEnabled(bool) override {}
  void SetPageProperty(std::string_view, const PageValue&) override {}
  void ExecuteJsMethod(std::string_view, const std::vector<std::string>&) override {}
  Ref<Promise<>> VerifyJavascriptFunctions(const std::vector<std::string>&) override { return nullptr; }

 private:
  Event<> closed_;
};

}  // namespace Veltro
