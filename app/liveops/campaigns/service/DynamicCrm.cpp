/*
 * Opens web-page campaigns in the middle of the screen and sorts the messages that such a page
 * sends back. Load works out a frame and hands it with the address to the web views; the listener
 * raises an event, closes the view or logs, depending on the message.
 */
#include "app/liveops/campaigns/service/DynamicCrm.h"

#include "bridges/webview/WebViewMessage.h"
#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"
#include "lumen/device/Screen.h"

namespace Veltro {

void CrmWebViewListener::OnMessage(const std::string& path, const TextMap& arguments) {
  // Lower case makes CTA and cta the same verb; the log keeps the path as it was sent.
  const std::string verb = ToLower(path);
  if (verb == "cta") {
    WebViewPayload.Raise(arguments);
  } else if (verb == "close") {
    webViews_->Close();
  } else {
    Log::Debug(this, "path:{0} payload:{1}", path, arguments);
  }
}

Ref<IRect> CrmWebViewFrameFactory::Create(Alignment alignment, float scaleX, float scaleY) const {
  const WebViewFrameFactory screen(static_cast<float>(Lumen::Screen::Width()),
                                   static_cast<float>(Lumen::Screen::Height()));
  return screen.Create(alignment, scaleX, scaleY);
}

Ref<Promise<>> CrmIframeLoader::Load(const Ref<ICrm>& crm) {
  const auto page = dynamic_pointer_cast<ICrmBaseDynamicDeliveryMethod>(crm->DeliveryMethod);
  // A null here means another kind of delivery. It is reported through the promise, so the caller
  // has one place for failures.
  if (!page) {
    return PromiseFactory::CreateFailedPromise(
        MakeFailure<ArgumentException>(Format("The campaign {0} is no page", crm->OfferId)));
  }
  const auto frame = CrmWebViewFrameFactory().Create(Alignment::Center, page->PopupScale, page->PopupScale);
  return webViews_->Load(MakeRef<IWebViewConfiguration>(page->Url, frame));
}

}  // namespace Veltro
