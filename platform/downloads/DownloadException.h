#pragma once

#include "platform/downloads/IDownload.h"

namespace Veltro {

// A download that failed, and the status that it was answered with: 0 when there was none.
class DownloadException : public Exception {
 public:
  DownloadException(Lumen::Handle<IDownload> download, std::string message, std::int32_t status)
      : Exception(std::move(message)), Download(std::move(download)), HttpStatusCode(status) {}
  DownloadException(Lumen::Handle<IDownload> download, const Failure& inner)
      : Exception(inner->what(), inner), Download(std::move(download)) {}

  const Lumen::Handle<IDownload> Download;
  const std::int32_t HttpStatusCode = 0;
};

}  // namespace Veltro
