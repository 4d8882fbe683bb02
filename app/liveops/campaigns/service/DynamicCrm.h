#pragma once

#include "app/liveops/campaigns/CrmConfiguration.h"
#include "app/liveops/campaigns/ICrmService.h"
#include "bridges/webview/FrameFactory.h"
#include "bridges/webview/IWebViewService.h"

namespace Veltro {

// Campaigns that are web pages. Nobody opens them yet.

// Hears what such a page says.
class CrmWebViewListener final : public IWebViewListener {
 public:
  explicit CrmWebViewListener(Ref<IWebViewService> webViews) : webViews_(std::move(webViews)) {}

  Event<TextMap> WebViewPayload;  // the player has accepted, with this

  void OnMessage(const std::string& path, const TextMap& arguments) override;

 private:
  const Ref<IWebViewService> webViews_;
};

class DynamicCrmProvider final : public IDynamicCrmProvider {
 public:
  static constexpr const char* DynamicCrmUri = "dynamic.crm://";

  DynamicCrmProvider(const Ref<IWebViewService>& webViews, Ref<IFrameFactory> frames)
      : Listener(MakeRef<CrmWebViewListener>(webViews)), Frames(std::move(frames)) {}

  Event<> CrmLoaded;
  const Ref<CrmWebViewListener> Listener;
  const Ref<IFrameFactory> Frames;
};

// Goes by the size that the screen has when a page is opened.
class CrmWebViewFrameFactory final : public WebViewFrameFactory {
 public:
  Ref<IRect> Create(Alignment alignment, float scaleX, float scaleY) const override;
};

class CrmIframeLoader final : public ICrmIframeLoader {
 public:
  explicit CrmIframeLoader(Ref<IWebViewService> webViews) : webViews_(std::move(webViews)) {}

  Ref<Promise<>> Load(const Ref<ICrm>& crm) override;  // fails for a campaign that is no page

 private:
  const Ref<IWebViewService> webViews_;
};

}  // namespace Veltro
