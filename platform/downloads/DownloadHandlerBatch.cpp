/*
 * Starts the included downloads through one downloader and folds their outcomes into a single
 * promise, by a count that the listeners share.
 */
#include "platform/downloads/DownloadHandlerBatch.h"

#include "core/promises/Follow.h"

namespace Veltro {

void DownloadHandlerBatch::Include(Text url, Ref<Lumen::DownloadHandler> handler) {
  jobs_.push_back({std::move(url), std::move(handler)});
}

Ref<Promise<>> DownloadHandlerBatch::Execute() {
  const auto outcome = MakeRef<Promise<>>();
  // Shared, since the listeners may count after this call has returned.
  const auto finished = MakeRef<std::size_t>(0);
  const std::vector<BatchJob> jobs = jobs_;  // listeners may include more
  for (const BatchJob& job : jobs) {
    const DownloadOutcome download = downloader_->Download(job.Url, job.Handler);
    download->Then([outcome, finished, all = jobs.size()](const Lumen::Handle<IDownload>&) {
      if (++*finished == all) {
        outcome->Dispatch();
      } else {
        // Of three downloads the first two report 1/3 and 2/3; the third fulfils the promise
        // instead.
        outcome->ReportProgress(static_cast<float>(*finished) / static_cast<float>(all));
      }
    });
    FailLike(download, outcome);
  }
  return outcome;
}

}  // namespace Veltro
