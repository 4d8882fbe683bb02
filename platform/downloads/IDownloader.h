#pragma once

#include "base/DateTime.h"
#include "platform/downloads/IDownload.h"

namespace Veltro {

struct DownloadBuilder;

namespace Downloader {

// Takes downloads in and decides when each of them runs. What can't be downloaded gives a failed outcome.
class IDownloader {
 public:
  virtual ~IDownloader() = default;

  virtual Ref<IDownload> ActiveDownload() const = 0;  // none where several run at once
  virtual void CancelAll() = 0;

  virtual DownloadOutcome Download(const Ref<IDownload>& download) = 0;
  virtual DownloadOutcome Download(const DownloadBuilder& builder) = 0;
  virtual DownloadOutcome Download(const Text& url, const Ref<Lumen::DownloadHandler>& handler,
                                   TimeSpan progressUpdateInterval = {}) = 0;
  virtual DownloadOutcome DownloadWithTimeout(const Text& url, const Ref<Lumen::DownloadHandler>& handler,
                                              TimeSpan downloadTimeout) = 0;
};

}  // namespace Downloader
}  // namespace Veltro
