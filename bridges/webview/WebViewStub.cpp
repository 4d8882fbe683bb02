/*
 * Answers every web view call with a log line and nothing else. No method here opens a page,
 * changes a field or raises an event, so the calls may come in any order and a caller that waits
 * for OnWillClose after Close waits in vain.
 */
#include "bridges/webview/WebViewStub.h"

#include "core/log/Log.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {

WebViewStub::WebViewStub() { Log::Debug(this, "Veltro - Using WebViewStub implementation"); }

// Goes to EngineLog at information level, while the other calls use Log::Debug and pass this
// object along.
void WebViewStub::Load() { Lumen::EngineLog::Information("Veltro - WebViewStub - Load"); }
void WebViewStub::Show() { Log::Debug(this, "Veltro - WebViewStub - Show"); }
void WebViewStub::Close() { Log::Debug(this, "Veltro - WebViewStub - Close"); }
void WebViewStub::MakeFullScreen() { Log::Debug(this, "Veltro - WebViewStub - MakeFullScreen"); }

void WebViewStub::AddUrlScheme(std::string_view scheme) {
  Log::Debug(this, "Veltro - WebViewStub - AddUrlScheme - scheme: {0}", scheme);
}
void WebViewStub::RemoveUrlScheme(std::string_view scheme) {
  Log::Debug(this, "Veltro - WebViewStub - RemoveUrlScheme - scheme: {0}", scheme);
}

// The listener has no name because it is dropped uncalled: code that goes on only once a script
// has answered stops here.
void WebViewStub::RunJavascript(std::string_view script, Listener<Ref<IWebViewResultPayload>>) {
  Log::Debug(this, "Veltro - WebViewStub - RunJavscript:{0}", script);
}

void WebViewStub::SetDefaultFontSize(std::int32_t size) {
  Log::Debug(this, "Veltro - WebViewStub - SetDefaultFontSize: {0}", size);
}
void WebViewStub::SetContentInsetAdjustmentBehavior(ContentInsetAdjustmentBehavior behavior) {
  Log::Debug(this, "Veltro - WebViewStub - SetContentInsetAdjustmentBehavior: {0}", behavior);
}

}  // namespace Veltro
