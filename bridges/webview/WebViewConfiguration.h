#pragma once

#include <string>

#include "base/Ref.h"
#include "base/Text.h"
#include "core/utilities/Rect.h"

namespace Veltro {

struct WebViewConfiguration {
  Text Url;
  Ref<IRect> WebViewFrame{};  // in pixels from the top left; none: the whole screen
  bool ZoomEnabled = false;
  bool SpinnerWhileLoadingEnabled = false;
  std::string SpinnerTextShownWhileLoading{};
  bool IsDebug = false;  // the page can be looked into from outside, and much is logged
  bool ClearCacheOnClose = true;
  bool CalloutEnabled = false;  // the menu of a long press
};
using IWebViewConfiguration = const WebViewConfiguration;

}  // namespace Veltro
