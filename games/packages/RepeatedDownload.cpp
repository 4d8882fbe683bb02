/*
 * Builds the settings for a download that is tried again after a failure and given up when it
 * stalls. The overload for streams goes through the general one, so both have the same limits.
 */
#include "games/packages/RepeatedDownload.h"

#include "platform/downloads/DownloadHandlerStream.h"

namespace Veltro {
namespace {

// Retries come on top of the first attempt: 1 + 5 = 6.
constexpr std::int32_t MaxRetriesCount = 5;
constexpr double InactivityThresholdSeconds = 20;

}  // namespace

DownloadBuilder RepeatedDownload(const Text& url,
                                 std::function<Ref<Lumen::DownloadHandler>()> handlerFactory) {
  return {.Url = url,
          .HandlerFactory = std::move(handlerFactory),
          .RetryPolicy = MakeRef<MaxRetriesStrategy>(MaxRetriesCount),
          .InactivityTimeout = TimeSpan::FromSeconds(InactivityThresholdSeconds),
          .InactivityDelta = 0.01,
          .ProgressPollerInterval = TimeSpan::FromMilliseconds(30)};
}

DownloadBuilder RepeatedDownload(const Text& url, const Ref<Lumen::Stream>& output) {
  return RepeatedDownload(url, [output]() -> Ref<Lumen::DownloadHandler> {
    // Done for each handler, so nothing of a broken attempt stays in the stream.
    output->SetLength(0);
    output->Seek(0);
    return MakeRef<DownloadHandlerStream>(output);
  });
}

}  // namespace Veltro
