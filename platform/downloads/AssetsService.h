#pragma once

#include "platform/downloads/FileDownloads.h"
#include "platform/downloads/IAssetsService.h"
#include "platform/downloads/IDownloader.h"

namespace Veltro {

class AssetsService final : public IAssetsService {
 public:
  AssetsService(Ref<IFileManager> files, Ref<Downloader::IDownloader> downloader);

  DownloadOutcome DownloadToFile(const Text& url, const IFileManager::Path& path) override;

 private:
  const Ref<Downloader::IDownloader> downloader_;
  FileDownloads downloads_;
};

}  // namespace Veltro
