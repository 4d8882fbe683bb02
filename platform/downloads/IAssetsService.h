#pragma once

#include "platform/downloads/IDownload.h"
#include "platform/files/IFileManager.h"

namespace Veltro {

// Downloads into the app's files.
class IAssetsService {
 public:
  virtual ~IAssetsService() = default;

  // The path is relative. Until the download is whole, an old file stays. Throws when it can't be opened.
  virtual DownloadOutcome DownloadToFile(const Text& url, const IFileManager::Path& path) = 0;
};

}  // namespace Veltro
