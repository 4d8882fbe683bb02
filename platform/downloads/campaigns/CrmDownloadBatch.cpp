/*
 * Runs a set of downloads as one: the outcome succeeds after the last of them and fails as soon as
 * one has no retries left. Execute starts an Attempt for each job, and a failed one starts the
 * next for its job alone once there is a network. The handlers own the batch, so it lives as long
 * as a download or a wait needs it.
 */
#include "platform/downloads/campaigns/CrmDownloadBatch.h"

#include "core/utilities/Given.h"
#include "platform/downloads/DownloadHandlerStream.h"
#include "platform/downloads/NetworkReturn.h"

namespace Veltro {

Ref<Promise<>> CrmDownloadBatch::Execute() {
  if (jobs_.empty()) outcome_->Dispatch();
  for (const Job& job : jobs_) Attempt(job, 1);
  return outcome_;
}

void CrmDownloadBatch::Attempt(const Job& job, std::int32_t number) {
  const Ref<Downloader::IDownloader> downloader = downloader_.lock();
  // Once another job has failed the batch, waiting retries end here.
  if (!downloader || outcome_->State() != PromiseState::Pending) return;
  try {
    // A broken attempt may have left bytes, and a shorter answer wouldn't cover them all.
    job.Output->SetLength(0);
    job.Output->Seek(0);
    downloader
        ->DownloadWithTimeout(job.Url, MakeRef<DownloadHandlerStream>(job.Output),
                              requestTimeoutPolicy_->Timeout())
        ->Then([self = shared_from_this()](const Lumen::Handle<IDownload>&) { self->CountDone(); })
        ->Fail([self = shared_from_this(), job, number](const Failure& why) {
          // A cancelled download fails the batch at once, whatever the strategy allows.
          const bool wasCancelled = dynamic_cast<const OperationAbortedException*>(why.Get());
          if (!wasCancelled && self->retryStrategy_->ShouldRetry(number)) {
            NetworkReturn::Await(why, [self, job, number] { self->Attempt(job, number + 1); });
          } else {
            self->outcome_->ReportFail(why);
          }
        });
  } catch (...) {
    outcome_->ReportFail(CurrentFailure());
  }
}

void CrmDownloadBatch::CountDone() {
  if (++done_ == jobs_.size()) {
    outcome_->Dispatch();
  } else {
    // With 3 jobs this reports 1/3 and 2/3; the third success settles the outcome instead.
    outcome_->ReportProgress(static_cast<float>(done_) / static_cast<float>(jobs_.size()));
  }
}

CrmDownloadBatchFactory::CrmDownloadBatchFactory(Ref<Downloader::IDownloader> downloader,
                                                 Ref<const IRetryStrategy> retryStrategy,
                                                 Ref<const IRequestTimeoutPolicy> requestTimeoutPolicy)
    : downloader_(Given(std::move(downloader), "downloader")),
      retryStrategy_(Given(std::move(retryStrategy), "retryStrategy")),
      requestTimeoutPolicy_(Given(std::move(requestTimeoutPolicy), "requestTimeoutPolicy")) {}

}  // namespace Veltro
