/*
 * Puts a DownloadScheduler behind the service interface. Calls go on to the one scheduler that the
 * service owns, so downloads share its queue and its limit whichever overload they come through.
 */
#pragma once

#include "platform/downloads/DownloadScheduler.h"
#include "platform/downloads/IDownloaderService.h"

namespace Veltro {

// The download scheduler as a service.
class DownloaderService final : public IDownloaderService {
 public:
  // Throws an ArgumentException when the scheduler is null.
  explicit DownloaderService(Ref<IScheduler> scheduler) : downloads_(std::move(scheduler)) {}

  std::uint32_t MaxNumberOfParallelDownloads() const override {
    return downloads_.MaxNumberOfParallelDownloads();
  }
  // A count of 0 is taken as 1.
  void SetMaxNumberOfParallelDownloads(std::uint32_t count) override {
    downloads_.SetMaxNumberOfParallelDownloads(count);
  }

  Ref<IAnalyticsEventService> Analytics() const override { return analytics_; }
  void SetAnalytics(Ref<IAnalyticsEventService> analytics) override { analytics_ = std::move(analytics); }

  // Null when nothing runs, and also whenever more than one download may run at once.
  Ref<IDownload> ActiveDownload() const override { return downloads_.ActiveDownload(); }
  void CancelAll() override { downloads_.CancelAll(); }

  // Returns null for a download that was cancelled before; callers must check before they add
  // listeners.
  DownloadOutcome Download(const Ref<IDownload>& download) override { return downloads_.Download(download); }
  DownloadOutcome Download(const DownloadBuilder& builder) override { return downloads_.Download(builder); }
  // Arguments that the download rejects with an ArgumentException come back as a failed promise.
  DownloadOutcome Download(const Text& url, const Ref<Lumen::DownloadHandler>& handler,
                           TimeSpan progressUpdateInterval) override {
    return downloads_.Download(url, handler, progressUpdateInterval);
  }
  DownloadOutcome DownloadWithTimeout(const Text& url, const Ref<Lumen::DownloadHandler>& handler,
                                      TimeSpan downloadTimeout) override {
    return downloads_.DownloadWithTimeout(url, handler, downloadTimeout);
  }

  // Waits in the same queue as the others, and gives null in the same case as Download.
  DownloadOutcome DownloadWithReporting(const Ref<IDownload>& download) override {
    return Download(download);
  }
  DownloadOutcome DownloadWithReporting(const Text& url, const Ref<Lumen::DownloadHandler>& handler,
                                        TimeSpan progressUpdateInterval) override {
    return Download(url, handler, progressUpdateInterval);
  }

 private:
  // Holds the queue and the limit, so two services don't count each other's downloads.
  DownloadScheduler downloads_;
  Ref<IAnalyticsEventService> analytics_;
};

}  // namespace Veltro
