#include "bridges/webview/WebView.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "base/Format.h"
#include "bridges/webview/WebViewMessage.h"
#include "core/log/Log.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/Frames.h"
#include "lumen/ui/CoverApp.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/web/WebPageView.h"

namespace Veltro {
namespace {

// In fractions of the screen, so that it stays there when that gets another size.
void Place(Lumen::RectTransform& view, const IRect& frame) {
  const auto at = [](float x, float y) {
    return Lumen::Vector2{std::clamp(x / static_cast<float>(Lumen::Screen::Width()), 0.f, 1.f),
                          1 - std::clamp(y / static_cast<float>(Lumen::Screen::Height()), 0.f, 1.f)};
  };
  view.SetAnchorMin(at(frame.X, frame.Y + frame.Height));
  view.SetAnchorMax(at(frame.X + frame.Width, frame.Y));
}

// Below what the device shows by itself, and hidden.
Ref<Lumen::WebPage> OpenPage(const Lumen::Handle<Lumen::Object>& canvas, const Ref<IRect>& frame) {
  Lumen::CoverApp(canvas, std::numeric_limits<int>::max() - 1);
  const auto view = Lumen::Object::Make("Page", canvas);
  if (frame) Place(view->Rectangle(), *frame);
  const auto whole = [](float side) { return std::max(static_cast<int>(std::lround(side)), 1); };
  const Lumen::Vector2 size = view->Rectangle().Rect().Size();
  const auto page = Lumen::WebPage::Open(whole(size.X), whole(size.Y));
  canvas->SetActive(false);
  view->Add<Lumen::WebPageView>()->SetPage(page);
  return page;
}

}  // namespace

WebView::WebView(Ref<IWebViewConfiguration> configuration)
    : configuration_(std::move(configuration)),
      object_(Lumen::Object::Make("WebView")),
      page_(OpenPage(object_, configuration_->WebViewFrame)) {
  page_->Loaded.Add(this, &WebView::WhenLoaded);
  page_->LoadFailed.Add(this, &WebView::WhenLoadFailed);
  page_->LinkOpened.Add(this, &WebView::WhenLinkOpened);
  page_->Died.Add(this, [this](const std::string& why) { OnDied.Raise(why); });
  if (!configuration_->IsDebug) return;
  page_->Logged.Add(this, [this](const std::string& line) { Log::Debug(this, "{0}", line); });
}

WebView::~WebView() {
  if (object_) object_->Destroy();
}

void WebView::Load() { page_->Load(configuration_->Url.value()); }

// It takes the keys, so nothing that was opened while it was loaded may hide it.
void WebView::Show() {
  object_->Transform().SetLastSibling();
  object_->SetActive(true);
}

void WebView::Close() {
  if (!object_) return Log::Warn(this, "Trying to call close on a previously closed webView");
  OnMessageReceived.RemoveAll();
  page_->Stop();
  if (configuration_->ClearCacheOnClose) Lumen::WebPage::ClearData();
  object_->Destroy();
  OnClose.Raise();
}

void WebView::AddUrlScheme(std::string_view scheme) {
  schemes_.emplace(scheme);
  page_->SetSchemes(schemes_);
}

void WebView::RemoveUrlScheme(std::string_view scheme) {
  schemes_.erase(std::string(scheme));
  page_->SetSchemes(schemes_);
}

void WebView::RunJavascript(std::string_view script, Listener<Ref<IWebViewResultPayload>> result) {
  page_->Run(std::string(script), [result](bool isDone, const std::string& data) {
    if (result) result(MakeRef<IWebViewResultPayload>("", isDone ? "0" : "1", data));
  });
}

// What a server shows with its refusal has no way back to the app.
void WebView::WhenLoaded(const std::string&, int status) {
  if (status >= 400) return WhenLoadFailed(Format("The page answers with {0}", status));
  if (!std::exchange(isLoaded_, true)) OnLoadComplete.Raise(configuration_->Url.value(), true, {});
}

// The browser shows its own page then, which leads nowhere.
void WebView::WhenLoadFailed(const std::string& why) {
  if (isLoaded_) return OnDied.Raise(why);
  OnLoadComplete.Raise(configuration_->Url.value(), false, Text(why));
}

// Whatever a page says is no reason to start the app anew.
void WebView::WhenLinkOpened(const std::string& link) {
  const auto message = MakeRef<IWebViewMessage>(WebViewMessage::FromLink(link));
  Lumen::Frames::Attempt(nullptr, [&] { OnMessageReceived.Raise(message); });
}

}  // namespace Veltro
