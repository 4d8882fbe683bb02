#include "games/packages/RepeatedDownload.h"

#include "platform/downloads/DownloadHandlerStream.h"

namespace Veltro {
namespace {

constexpr std::int32_t MaxRetriesCount = 5;
constexpr double InactivityThresholdSeconds = 20;

}  // namespace

DownloadBuilder RepeatedDownload(const Text& url, const Ref<Lumen::Stream>& output) {
  const auto emptyOutput = [output]() -> Ref<Lumen::DownloadHandler> {
    output->SetLength(0);
    output->Seek(0);
    return MakeRef<DownloadHandlerStream>(output);
  };
  return {.Url = url,
          .HandlerFactory = emptyOutput,
          .RetryPolicy = MakeRef<MaxRetriesStrategy>(MaxRetriesCount),
          .InactivityTimeout = TimeSpan::FromSeconds(InactivityThresholdSeconds),
          .InactivityDelta = 0.01,
          .ProgressPollerInterval = TimeSpan::FromMilliseconds(30)};
}

}  // namespace Veltro
