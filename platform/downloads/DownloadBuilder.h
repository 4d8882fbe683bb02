#pragma once

#include <functional>

#include "core/utilities/Retries.h"
#include "platform/downloads/IDownload.h"

namespace Veltro {

// What a downloader needs for a download that is repeated when it fails.
struct DownloadBuilder {
  Text Url;
  std::function<Ref<Lumen::DownloadHandler>()> HandlerFactory;  // each attempt gets a handler of its own

  Ref<const IRetryStrategy> RetryPolicy = {};  // without one there is a single attempt
  Ref<const IEscalationStrategy> RequestTimeoutPolicy = {};
  // An attempt ends when its progress hasn't grown by the delta for so long.
  TimeSpan InactivityTimeout = {};
  double InactivityDelta = 0;
  TimeSpan ProgressPollerInterval = {};  // zero: no progress is reported, unless the handler tells it
};

}  // namespace Veltro
