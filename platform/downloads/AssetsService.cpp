#include "platform/downloads/AssetsService.h"

#include "platform/downloads/DownloadHandlerStream.h"

namespace Veltro {

using Path = IFileManager::Path;

AssetsService::AssetsService(Ref<IFileManager> files, Ref<Downloader::IDownloader> downloader)
    : downloader_(std::move(downloader)),
      downloads_({.Open = [files](const Path& file) { return files->Write(file, true); },
                  .Copy = [files](const Path& from, const Path& to) { files->Copy(from, to, true, true); },
                  .Delete = [files](const Path& file) { files->Delete(file, true); }}) {}

DownloadOutcome AssetsService::DownloadToFile(const Text& url, const Path& path) {
  return downloads_.Download(url, path, false, [&](const Ref<Lumen::Stream>& output) {
    return downloader_->Download(url, MakeRef<DownloadHandlerStream>(output));
  });
}

}  // namespace Veltro
