/*
 * Downloads a picture in a coroutine that sends a request, waits for it frame by frame and settles
 * a promise. Errors of the network or of HTTP are logged and tried again up to a limit, while an
 * answer that is no picture ends the download at once.
 */
#include "games/packages/pictures/TextureDownloaderService.h"

#include "core/log/Log.h"
#include "core/threads/Scheduler.h"
#include "lumen/net/WebRequest.h"

namespace Veltro {
namespace {

using TexturePromise = Oxbel::Types::Promises::Promise<Ref<Lumen::Texture>>;

// Takes its arguments by value, since it goes on running after Download has returned and the
// caller's address may be gone.
Lumen::Routine RunTextureDownload(Text url, Ref<TexturePromise> promise) {
  if (url.value_or("").empty()) {
    promise->ReportFail(TextureDownloaderService::InvalidDownloadUrlException);
    co_return;
  }
  for (std::int32_t count = 1;; ++count) {
    const auto picture = MakeRef<Lumen::TextureDownload>();
    const auto request = Lumen::WebRequest::Make("GET", *url, {}, picture)->Send();
    while (!request->Done()) {
      promise->ReportProgress(static_cast<float>(request->Progress()));
      co_yield Lumen::EndOfFrame{};
    }
    if (!request->NetworkError() && !request->HttpError()) {
      if (picture->Texture()) {
        promise->Dispatch(picture->Texture());
      } else {
        promise->ReportFail(TextureDownloaderService::DownloadedTextureNullException);
      }
      co_return;
    }
    Log::Warn("TextureDownloaderService", "Failed to download texture with error: {0} and retry count: {1}",
              request->Error(), count);
    // The count starts at 1 and the limit is 6, so the seventh failure is the last: seven requests
    // in all.
    if (count > TextureDownloaderService::MaximumRetryCount) {
      promise->ReportFail(MakeFailure<Exception>(request->Error()));
      co_return;
    }
  }
}

}  // namespace

const Failure TextureDownloaderService::InvalidDownloadUrlException =
    MakeFailure<Exception>("Url provided is either null or empty.");
const Failure TextureDownloaderService::DownloadedTextureNullException =
    MakeFailure<Exception>("Downloaded Texture is null.");

Ref<TexturePromise> TextureDownloaderService::Download(const Text& url) {
  const auto promise = MakeRef<TexturePromise>();
  // IsDownloading and Dispose refer to the routine stored here, which is that of the latest call.
  running_ = RunTextureDownload(url, promise);
  Scheduler::Instance()->SubmitCoroutine(running_);
  return promise;
}

}  // namespace Veltro
