/*
 * Declares the downloader that adds retry, timeout and progress settings to another one and gives
 * its results as promises. The settings are public fields that are read when a download begins, so
 * they have to be set before it.
 */
#pragma once

#include "core/threads/IScheduler.h"
#include "core/utilities/FileSystem.h"
#include "core/utilities/Retries.h"
#include "platform/downloads/FileDownloads.h"
#include "platform/downloads/IDownloader.h"
#include "platform/downloads/wrappers/IDownloader.h"

namespace Veltro::Brum::Utilities::VeltroWrappers {

class Downloader final : public IDownloader {
 public:
  // Handed on with each download. Those made here aren't repeated, so only the last setting takes effect.
  Ref<const IRetryStrategy> RetryPolicy;
  // Assigning another one later doesn't reach the downloads that are under way.
  Ref<const IEscalationStrategy> RequestTimeoutPolicy;
  TimeSpan InactivityWatchdogTimeSpan;
  // Without the initialiser a plain float would start with an undefined value.
  float InactivityWatchdogDelta = 0;
  TimeSpan ProgressPollerInterval;

  Downloader(Ref<Veltro::Downloader::IDownloader> downloader, Ref<IScheduler> scheduler,
             Ref<const SystemWrappers::IFileSystemWrapper> fileSystemWrapper);

  // No list of downloads is kept here, so nothing limits the call to those begun through this
  // object.
  void CancelAll() override { downloader_->CancelAll(); }
  Ref<Promise<IO::AbsoluteFilePath>> DownloadToFile(const IO::AbsoluteFilePath& address,
                                                    const IO::AbsoluteFilePath& file,
                                                    bool tryResume) override;
  Ref<Promise<Ref<Lumen::MemoryStream>>> DownloadToMemoryStream(const IO::AbsoluteFilePath& address) override;
  // Throws when the address can't be downloaded.
  DownloadOutcome DownloadToStream(const IO::AbsoluteFilePath& address, const Ref<Lumen::Stream>& output,
                                   bool tryResume);

 private:
  const Ref<Veltro::Downloader::IDownloader> downloader_;
  const Ref<IScheduler> scheduler_;
  // Holds the file system wrapper inside its functions; the class has no other reference to it.
  FileDownloads files_;
};

}  // namespace Veltro::Brum::Utilities::VeltroWrappers
