#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>

#include "lumen/device/Files.h"
#include "platform/downloads/IDownload.h"

namespace Veltro {

// Downloads that end in a file. Their contents go into "<file>.part" first, so the old ones stay until the
// new ones are whole.
class FileDownloads {
 public:
  using Path = std::filesystem::path;

  // How the owner reaches its files.
  struct Storage {
    std::function<Lumen::FileStream(const Path& file)> Open;  // with its contents, where there are some
    std::function<void(const Path& from, const Path& to)> Copy;
    std::function<void(const Path& file)> Delete;
  };
  using Begin = std::function<DownloadOutcome(const Ref<Lumen::Stream>& output)>;

  explicit FileDownloads(Storage storage) : storage_(MakeRef<const Storage>(std::move(storage))) {}

  // Whoever asks for the same download again, while it runs, gets the same promise. If it may be resumed,
  // what a failure leaves is kept for the next time. Throws when the file can't be opened.
  DownloadOutcome Download(const Text& url, const Path& file, bool mayResume, const Begin& begin);

 private:
  struct Running {
    Text Url;
    DownloadOutcome Outcome;
  };

  const Ref<const Storage> storage_;
  std::map<Path, Running> running_;
};

}  // namespace Veltro
