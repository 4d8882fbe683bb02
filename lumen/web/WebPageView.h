#pragma once

#include "lumen/ui/RawImage.h"
#include "lumen/web/WebPage.h"

namespace Lumen {

// Shows a page while it is enabled, and gives it the fingers, the wheel and the keys that it gets.
class WebPageView : public RawImage {
 public:
  const Veltro::Ref<WebPage>& Page() const;
  void SetPage(Veltro::Ref<WebPage> page);
};

}  // namespace Lumen
