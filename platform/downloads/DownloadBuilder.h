#pragma once

#include <functional>

#include "core/threads/IScheduler.h"
#include "core/utilities/Retries.h"
#include "platform/downloads/IDownload.h"

namespace Veltro {

// What a download is made of. With a factory it is repeated when it fails; with a handler alone there is one
// attempt, and the retry policy and both time-outs aren't used.
struct DownloadBuilder {
  Text Url;
  std::function<Ref<Lumen::DownloadHandler>()> HandlerFactory = {};  // each attempt gets a handler of its own
  Ref<Lumen::DownloadHandler> Handler = {};

  Ref<const IRetryStrategy> RetryPolicy = {};  // without one there is a single attempt
  Ref<const IEscalationStrategy> RequestTimeoutPolicy = {};
  // An attempt ends when its progress hasn't grown by the delta for so long.
  TimeSpan InactivityTimeout = {};
  double InactivityDelta = 0;
  TimeSpan ProgressPollerInterval = {};  // zero: no progress is reported, unless the handler tells it

  // An address that can't be downloaded throws an ArgumentException, or with a factory fails the outcome.
  Ref<IDownload> Build(const Ref<IScheduler>& scheduler) const;
};

}  // namespace Veltro
