#pragma once

#include <cstdint>
#include <deque>
#include <functional>

#include "core/threads/IScheduler.h"
#include "platform/downloads/IDownloader.h"

namespace Veltro {

// Runs downloads in the order of their arrival: one after another, or several at once.
class DownloadScheduler final : public Tracked, public Downloader::IDownloader {
 public:
  explicit DownloadScheduler(Ref<IScheduler> scheduler);

  std::uint32_t MaxNumberOfParallelDownloads() const { return maxNumberOfParallelDownloads_; }
  // More of them start at once; those that run already end undisturbed.
  void SetMaxNumberOfParallelDownloads(std::uint32_t count);

  Ref<IDownload> ActiveDownload() const override;
  void CancelAll() override;  // first those that wait

  DownloadOutcome Download(const Ref<IDownload>& download) override;
  DownloadOutcome Download(const DownloadBuilder& builder) override;
  DownloadOutcome Download(const Text& url, const Ref<Lumen::DownloadHandler>& handler,
                           TimeSpan progressUpdateInterval) override;
  DownloadOutcome DownloadWithTimeout(const Text& url, const Ref<Lumen::DownloadHandler>& handler,
                                      TimeSpan downloadTimeout) override;

 private:
  DownloadOutcome DownloadMade(const std::function<Ref<IDownload>()>& make);
  void Schedule();
  void Forget(const IDownload* settled);

  const Ref<IScheduler> scheduler_;
  std::uint32_t maxNumberOfParallelDownloads_ = 1;
  std::deque<Ref<IDownload>> waiting_;
  std::deque<Ref<IDownload>> running_;
};

}  // namespace Veltro
