/*
 * Fetches the same contents from several addresses, one attempt at a time. Execute checks what it
 * was given and starts Attempt, whose failure handler counts up and calls Attempt again through
 * NetworkReturn::Await. Progress, success and the last failure all reach the caller through the
 * one promise in outcome_.
 */
#include "platform/downloads/MirroredDownload.h"

#include "core/log/Log.h"
#include "platform/downloads/NetworkReturn.h"

namespace Veltro {

DownloadOutcome MirroredDownload::Execute() {
  if (outcome_) return outcome_;
  const DownloadOutcome outcome = outcome_ = MakeRef<DownloadOutcome::element_type>();
  if (!DownloadFactory) {
    outcome->ReportFail(MakeFailure<ArgumentException>("Download factory is null"));
  } else if (!urls_ || urls_->empty()) {
    outcome->ReportFail(MakeFailure<ArgumentException>("Urls is null or empty"));
  } else {
    // This failure is reported only if the maximum is negative. Otherwise a real failure has
    // replaced it by the time the attempts run out.
    Attempt(MakeFailure<Exception>("Retries exceeded"));
  }
  return outcome;
}

void MirroredDownload::Attempt(const Failure& lastError) {
  if (currentAttempt_ > maxAttempts_) {
    Log::Debug("MirroredDownload", "Retries exceeded");
    return outcome_->ReportFail(lastError);
  }
  // With 2 addresses and a maximum of 2, attempts 0, 1 and 2 go to the first, the second and the
  // first again.
  const std::string& url = (*urls_)[static_cast<std::size_t>(currentAttempt_) % urls_->size()];
  Ref<IDownload> download;
  try {
    download = DownloadFactory(url);
    if (!download) throw ArgumentException("Download is null");
  } catch (...) {
    return outcome_->ReportFail(CurrentFailure());
  }
  Log::Debug("MirroredDownload", "Attempting download {0}, {1}", url, currentAttempt_);
  // The handlers share ownership, so the object outlives a caller that drops it during a download.
  // It must therefore be owned by a shared pointer already.
  const auto self = shared_from_this();
  downloader_->Download(download)
      ->Progress([self](float progress) { self->outcome_->ReportProgress(progress); })
      ->Then([self](const Lumen::Handle<IDownload>& finished) {
        Log::Debug("MirroredDownload", "Download complete");
        self->outcome_->Dispatch(finished);
      })
      ->Fail([self](const Failure& why) {
        Log::Debug("MirroredDownload", "Download failed {0}", why);
        if (dynamic_pointer_cast<const OperationAbortedException>(why)) {
          return self->outcome_->ReportFail(why);
        }
        ++self->currentAttempt_;
        NetworkReturn::Await(why, [self, why] { self->Attempt(why); });
      });
}

}  // namespace Veltro
