/*
 * Keeps downloads in two lists, waiting_ and running_, and starts the next ones while the limit
 * permits. The overloads end in the one that takes a ready download: it queues it, has Forget
 * called when it settles, and calls Schedule. Forget takes the settled download off its list and
 * calls Schedule again, so the queue moves on by itself.
 */
#include "platform/downloads/DownloadScheduler.h"

#include <algorithm>

#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"
#include "platform/downloads/Download.h"
#include "platform/downloads/DownloadBuilder.h"

namespace Veltro {

DownloadScheduler::DownloadScheduler(Ref<IScheduler> scheduler) : scheduler_(std::move(scheduler)) {
  if (!scheduler_) throw ArgumentException("Scheduler must be set");
}

void DownloadScheduler::SetMaxNumberOfParallelDownloads(std::uint32_t count) {
  if (count == 0) {
    Log::Warn(this, "The maxNumberOfParallelDownloads must be at least 1. Setting to 1.");
    count = 1;
  }
  Log::Debug(this, "Setting parallel downloader max to {0} parallel downloads", count);
  maxNumberOfParallelDownloads_ = count;
  Schedule();
}

Ref<IDownload> DownloadScheduler::ActiveDownload() const {
  // Several may still run after the limit was lowered to 1; then it is the one that started first.
  return maxNumberOfParallelDownloads_ == 1 && !running_.empty() ? running_.front() : nullptr;
}

void DownloadScheduler::CancelAll() {
  // The loop needs a list of its own, since a Cancel can lead to Forget, which changes both
  // members. What a listener adds meanwhile isn't in that list and so isn't cancelled.
  auto all = std::exchange(waiting_, {});
  all.insert(all.end(), running_.begin(), running_.end());
  for (const Ref<IDownload>& download : all) download->Cancel();
}

DownloadOutcome DownloadScheduler::Download(const Ref<IDownload>& download) {
  const DownloadOutcome outcome = download->Outcome();
  if (!outcome) return nullptr;  // cancelled already
  waiting_.push_back(download);
  // Before the owner listens, whose own listeners may throw.
  outcome->Finally(this, [this, settled = download.Get()] { Forget(settled); });
  // Forget has to be registered by now, as a download may settle in its first step, within this
  // call.
  Schedule();
  return outcome;
}

DownloadOutcome DownloadScheduler::Download(const DownloadBuilder& builder) {
  return DownloadMade([&] { return builder.Build(scheduler_); });
}

DownloadOutcome DownloadScheduler::Download(const Text& url, const Ref<Lumen::DownloadHandler>& handler,
                                            TimeSpan progressUpdateInterval) {
  return DownloadMade(
      [&] { return MakeRef<Veltro::Download>(url, handler, scheduler_, progressUpdateInterval); });
}

DownloadOutcome DownloadScheduler::DownloadWithTimeout(const Text& url,
                                                       const Ref<Lumen::DownloadHandler>& handler,
                                                       TimeSpan downloadTimeout) {
  return DownloadMade(
      [&] { return MakeRef<Veltro::Download>(url, handler, scheduler_, TimeSpan(), downloadTimeout); });
}

DownloadOutcome DownloadScheduler::DownloadMade(const std::function<Ref<IDownload>()>& make) {
  try {
    // Made inside the try, so that unfit arguments become a failed promise; other exceptions reach
    // the caller.
    return Download(make());
  } catch (const ArgumentException&) {
    return PromiseFactory::CreateFailedPromise<Lumen::Handle<IDownload>>(CurrentFailure());
  }
}

void DownloadScheduler::Schedule() {
  while (running_.size() < maxNumberOfParallelDownloads_ && !waiting_.empty()) {
    const Ref<IDownload> next = waiting_.front();
    waiting_.pop_front();
    // Listed before its first step, because Forget must find it if it settles there.
    running_.push_back(next);
    scheduler_->SubmitCoroutine(next->Execute());
  }
}

// The pointer is only compared, not followed. CancelAll empties waiting_ beforehand, so finding
// nothing is no error.
void DownloadScheduler::Forget(const IDownload* settled) {
  Ref<IDownload> kept;  // until the lists are in order again
  for (auto* list : {&waiting_, &running_}) {
    const auto found = std::ranges::find(*list, settled, &Ref<IDownload>::Get);
    if (found == list->end()) continue;
    kept = std::move(*found);
    list->erase(found);
  }
  Schedule();
}

}  // namespace Veltro
