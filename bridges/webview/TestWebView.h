#pragma once

#include <utility>
#include <vector>

#include "bridges/webview/IWebViewFactory.h"
#include "bridges/webview/WebViewMessage.h"

namespace Veltro {

// Writes down what it is told, and answers scripts as the test says.
class TestWebView final : public IWebView {
 public:
  TestWebView(Ref<IWebViewConfiguration> configuration, std::vector<std::string>& told)
      : Configuration(std::move(configuration)), told_(told) {}

  const Ref<IWebViewConfiguration> Configuration;
  // Null until a test sets it, and then a script gets a null payload as its answer.
  Ref<IWebViewResultPayload> Result;

  // ---- What its page does
  void Finish() { OnLoadComplete.Raise(Configuration->Url.value(), true, {}); }
  void Fail(const std::string& why) { OnLoadComplete.Raise(Configuration->Url.value(), false, Text(why)); }
  void Say(const std::string& link) {
    OnMessageReceived.Raise(MakeRef<IWebViewMessage>(WebViewMessage::FromLink(link)));
  }

  void Load() override { told_.push_back("load"); }
  void Show() override { told_.push_back("show"); }
  void Close() override {
    told_.push_back("close");
    OnClose.Raise();
  }
  void AddUrlScheme(std::string_view scheme) override { told_.push_back("add " + std::string(scheme)); }
  void RemoveUrlScheme(std::string_view scheme) override { told_.push_back("remove " + std::string(scheme)); }
  void RunJavascript(std::string_view script, Listener<Ref<IWebViewResultPayload>> result) override {
    told_.emplace_back(script);
    // Answers before RunJavascript returns, so a test needn't wait.
    if (result) result(Result);
  }

 private:
  // Belongs to the factory, which must outlive its views.
  std::vector<std::string>& told_;
};

class TestWebViewFactory final : public IWebViewFactory {
 public:
  std::vector<std::string> Told;  // to all of them
  Ref<TestWebView> View;          // the latest

  Ref<IWebView> Create(const Ref<IWebViewConfiguration>& configuration) override {
    return View = MakeRef<TestWebView>(configuration, Told);
  }
};

}  // namespace Veltro
