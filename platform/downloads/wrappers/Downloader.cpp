/*
 * Turns a download into a promise of a file or of a memory stream. Both ways end in
 * DownloadToStream, which puts this object's settings into a DownloadBuilder and hands the result
 * to the wrapped downloader. For a file, FileDownloads supplies the stream to write into and
 * reaches the disk through the three functions of StorageOf. For memory, the stream is made here
 * and goes to the caller once the download has succeeded.
 */
#include "platform/downloads/wrappers/Downloader.h"

#include "core/promises/Follow.h"
#include "core/promises/PromiseOf.h"
#include "core/utilities/Given.h"
#include "platform/downloads/DownloadBuilder.h"
#include "platform/downloads/DownloadHandlerStream.h"

namespace Veltro::Brum::Utilities::VeltroWrappers {
namespace {

using SystemWrappers::IFileSystemWrapper;
using Path = FileDownloads::Path;

IO::AbsoluteFilePath Wrapped(const Path& file) { return IO::AbsoluteFilePath(file.native()); }

// Each function holds its own reference to the wrapper, so the storage may outlive the Ref it was
// made from.
FileDownloads::Storage StorageOf(const Ref<const IFileSystemWrapper>& files) {
  return {.Open =
              [files](const Path& file) {
                // OpenOrCreate leaves the bytes of an existing file in place, which a resumed
                // download builds on.
                return files->FileOpen(Wrapped(file), IFileSystemWrapper::FileMode::OpenOrCreate,
                                       IFileSystemWrapper::FileAccess::ReadWrite);
              },
          .Copy = [files](const Path& from,
                          const Path& to) { files->CopyFile(Wrapped(from), Wrapped(to), true); },
          .Delete = [files](const Path& file) { files->DeleteFile(Wrapped(file)); }};
}

}  // namespace

Downloader::Downloader(Ref<Veltro::Downloader::IDownloader> downloader, Ref<IScheduler> scheduler,
                       Ref<const IFileSystemWrapper> fileSystemWrapper)
    : downloader_(Given(std::move(downloader), "downloader")),
      scheduler_(Given(std::move(scheduler), "scheduler")),
      files_(StorageOf(Given(std::move(fileSystemWrapper), "fileSystemWrapper"))) {}

Ref<Promise<IO::AbsoluteFilePath>> Downloader::DownloadToFile(const IO::AbsoluteFilePath& address,
                                                              const IO::AbsoluteFilePath& file,
                                                              bool tryResume) {
  // Captures by reference, so it has to run before this method returns.
  const auto begin = [&](const Ref<Lumen::Stream>& output) {
    return DownloadToStream(address, output, tryResume);
  };
  // A path without text goes on as an empty one. What is thrown at the start becomes a failed
  // promise instead of reaching the caller.
  const auto download = PromiseOf(
      [&] { return files_.Download(address.ToString(), file.ToString().value_or(""), tryResume, begin); });
  const auto result = MakeRef<Promise<IO::AbsoluteFilePath>>();
  // The download's handle is dropped here: the caller gets back the path it asked for.
  RelayTo(download, result, [file](const Lumen::Handle<IDownload>&) { return file; });
  return result;
}

Ref<Promise<Ref<Lumen::MemoryStream>>> Downloader::DownloadToMemoryStream(
    const IO::AbsoluteFilePath& address) {
  const auto result = MakeRef<Promise<Ref<Lumen::MemoryStream>>>();
  const auto output = MakeRef<Lumen::MemoryStream>();
  // Closed on failure alone; after a success the caller gets the stream open.
  result->Fail([output](const Failure&) { output->Close(); });
  // The stream is new and empty, so there is nothing to resume.
  const auto download = PromiseOf([&] { return DownloadToStream(address, output, false); });
  RelayTo(download, result, [output](const Lumen::Handle<IDownload>&) { return output; });
  return result;
}

DownloadOutcome Downloader::DownloadToStream(const IO::AbsoluteFilePath& address,
                                             const Ref<Lumen::Stream>& output, bool tryResume) {
  // The handler is made anew for each download, as it is bound to one output.
  const DownloadBuilder download{.Url = address.ToString(),
                                 .Handler = MakeRef<DownloadHandlerStream>(output, tryResume),
                                 .RetryPolicy = RetryPolicy,
                                 .RequestTimeoutPolicy = RequestTimeoutPolicy,
                                 .InactivityTimeout = InactivityWatchdogTimeSpan,
                                 .InactivityDelta = InactivityWatchdogDelta,
                                 .ProgressPollerInterval = ProgressPollerInterval};
  return downloader_->Download(download.Build(scheduler_));
}

}  // namespace Veltro::Brum::Utilities::VeltroWrappers
