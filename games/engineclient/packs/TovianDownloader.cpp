/*
 * Fetches a list of files over HTTP with one routine per file, each of which retries by itself and
 * unpacks its archive where needed. Initialize ends the routines of the last list and resets the
 * handlers and counters that the new ones share. Download sends a request and hands the answer to
 * Keep, which throws for whatever isn't usable. The routine that brings missing_ to zero reports
 * completion, so one file that is given up keeps its whole list from completing.
 */
#include "games/engineclient/packs/TovianDownloader.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "base/Classes.h"
#include "base/Format.h"
#include "core/log/Log.h"
#include "core/utilities/CacheFiles.h"
#include "games/engineclient/packs/FileExtracter.h"
#include "lumen/device/App.h"

namespace Veltro {

DESCRIBE(TovianDownloader, (Lumen::Component), ())

namespace {

std::int32_t Counted(std::int64_t bytes) {
  // The sums are kept in 64 bits but reported in 32, so a larger one is shown as 2147483647
  // instead of wrapping round.
  return static_cast<std::int32_t>(std::min<std::int64_t>(bytes, std::numeric_limits<std::int32_t>::max()));
}

}  // namespace

std::string ToText(const DownloadInfo& file) {
  return Format("remote_path: {0} local_name: {1} compressed: {2} file_size: {3}", file.RemotePath,
                file.LocalName, file.Compressed, file.FileSize);
}

std::string TovianDownloader::GetFilenameFromFilePath(std::string_view path) {
  // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole text is kept:
  // "a/b.tgz" and "b.tgz" both give "b.tgz".
  return std::string(path.substr(path.rfind('/') + 1));
}

void TovianDownloader::Initialize(const std::vector<DownloadInfo>& downloadList,
                                  std::filesystem::path localStoragePath, Completed completionHandler,
                                  Failed errorHandler, Progress progressHandler) {
  // The old routines use the same handlers and counters, so they must end before these are
  // replaced.
  StopRoutines();
  folder_ = std::move(localStoragePath);
  completed_ = std::move(completionHandler);
  failed_ = std::move(errorHandler);
  progress_ = std::move(progressHandler);
  bytesTotal_ = 0;
  for (const DownloadInfo& file : downloadList) bytesTotal_ += file.FileSize;
  bytesDone_ = 0;
  // Has to be set before the first routine starts, as each success takes one off. An empty list
  // starts no routine, and then the completion handler is never called.
  missing_ = downloadList.size();
  for (const DownloadInfo& file : downloadList) StartRoutine(Download(file));
}

Lumen::Routine TovianDownloader::Download(DownloadInfo file) {
  const std::filesystem::path target = folder_ / GetFilenameFromFilePath(file.RemotePath);
  Log::Debug(this, "{0}", file);
  for (;;) {
    std::error_code ignored;  // without its folder the file can't be written, which fails the attempt
    create_directories(folder_, ignored);
    const auto answer = MakeRef<Lumen::FileDownload>(target);
    const auto request = Lumen::WebRequest::Make("GET", file.RemotePath, {}, answer);
    request->SetHeader("Accept-Encoding", "identity");
    co_yield request->Send();

    // A coroutine can't be suspended inside a catch block, so the failure is carried out of it and
    // the wait comes below.
    Failure why;
    try {
      Keep(file, *request, *answer);
    } catch (...) {
      why = CurrentFailure();
    }
    Lumen::App::ReleaseUnused();
    if (!why) break;
    // The count starts at 0 and the limit is 2, so attempts are made at 0, 1 and 2: three in all.
    if (file.DownloadRetries == MaxDownloadRetries) {
      Log::Warn(this, "Download failed for file : {0}", target.native());
      // Called through a copy, since the handler may call Initialize, which replaces failed_ while
      // it is running.
      const auto failed = failed_;
      if (failed) failed(Format("{0} => {1}", why->what(), file.RemotePath));
      co_return;
    }
    co_yield Lumen::Seconds{RetryWaitTime};
    ++file.DownloadRetries;
    Log::Warn(this, "Retrying download of file : {0} retries  :{1}", target.native(), file.DownloadRetries);
  }

  bytesDone_ += file.FileSize;
  --missing_;
  const auto progress = progress_;
  if (progress) progress(Counted(bytesDone_), Counted(bytesTotal_));
  if (missing_ > 0) co_return;
  co_yield Lumen::NextFrame{};  // who has heard of the progress may have ended this
  const auto completed = completed_;
  completed();
}

void TovianDownloader::Keep(const DownloadInfo& file, const Lumen::WebRequest& request,
                            Lumen::FileDownload& answer) const {
  if (request.NetworkError() || request.Status() / 100 != 2) {
    throw Exception(request.Error().empty() ? Format("The answer has the status {0}", request.Status())
                                            : request.Error());
  }
  answer.Keep();
  if (!file.Compressed) return;
  const std::filesystem::path archive = folder_ / GetFilenameFromFilePath(file.RemotePath);
  try {
    FileExtracter::ExtractTarGz(archive, folder_);
  } catch (...) {
    TryDelete(archive);
    throw;
  }
  TryDelete(archive);
  // An archive can unpack well and still lack the promised file; throwing makes that a failed
  // attempt like the others.
  if (!exists(folder_ / file.LocalName)) throw Exception(Format("{0} isn't in its archive", file.LocalName));
}

}  // namespace Veltro
