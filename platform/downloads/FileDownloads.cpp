/*
 * Lets the caller's begin fill a part file, and copies that over the target once the download has
 * succeeded. running_ knows the address and promise for each target, so that a second call joins
 * the first or is refused.
 */
#include "platform/downloads/FileDownloads.h"

#include "core/log/Log.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseOf.h"

namespace Veltro {

DownloadOutcome FileDownloads::Download(const Text& url, const Path& file, bool mayResume,
                                        const Begin& begin) {
  if (!file.has_filename()) throw ArgumentException("There is no file to download into");
  // Settled entries stay until the next call, and would otherwise block their file for another
  // address.
  std::erase_if(running_, [](const auto& download) {
    return download.second.Outcome->State() != PromiseState::Pending;
  });
  if (const auto running = running_.find(file); running != running_.end()) {
    if (running->second.Url == url) return running->second.Outcome;
    throw InvalidOperationException(Format("Something else is being downloaded into {0}", file.native()));
  }

  const Path part = file.native() + ".part";
  const auto output = MakeRef<Lumen::FileStream>(storage_->Open(part));
  if (!mayResume) output->SetLength(0);
  const auto outcome = MakeRef<DownloadOutcome::element_type>();
  // Registered before begin is called. It holds its own reference to the storage, so it works even
  // after this object is gone.
  outcome->Fail([=, storage = storage_](const Failure&) {
    try {
      output->Close();  // so that a download for which nobody waits any more writes no further
      if (!mayResume) storage->Delete(part);
    } catch (...) {
      Log::Warn("FileDownloads", "{0} stays behind: {1}", part.native(), CurrentFailure());
    }
  });

  const DownloadOutcome download = PromiseOf([&] { return begin(output); });
  running_[file] = {url, outcome};
  RelayTo(download, outcome, [=, storage = storage_](const Lumen::Handle<IDownload>& finished) {
    // A failed outcome has closed the output, and then the part must not replace the file.
    if (output->IsOpen()) {
      output->Close();
      storage->Copy(part, file);
      storage->Delete(part);
    }
    return finished;
  });
  return outcome;
}

}  // namespace Veltro
