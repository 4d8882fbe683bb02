#pragma once

#include <cstdint>

#include "platform/downloads/IDownloader.h"

namespace Veltro {

class IAnalyticsEventService;

// The app's downloader. It runs one download after another until it is told to run several at once.
class IDownloaderService : public Downloader::IDownloader {
 public:
  virtual std::uint32_t MaxNumberOfParallelDownloads() const = 0;
  virtual void SetMaxNumberOfParallelDownloads(std::uint32_t count) = 0;

  virtual Ref<IAnalyticsEventService> Analytics() const = 0;
  virtual void SetAnalytics(Ref<IAnalyticsEventService> analytics) = 0;

  virtual DownloadOutcome DownloadWithReporting(const Ref<IDownload>& download) = 0;
  virtual DownloadOutcome DownloadWithReporting(const Text& url, const Ref<Lumen::DownloadHandler>& handler,
                                                TimeSpan progressUpdateInterval = {}) = 0;
};

}  // namespace Veltro
