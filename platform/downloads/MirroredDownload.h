#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "platform/downloads/IDownloader.h"

namespace Veltro {

// Tries one address after the other, and begins again with the first until its attempts are used up. None of
// them is used up while there is no network.
class MirroredDownload final : public std::enable_shared_from_this<MirroredDownload> {
 public:
  // There is one attempt more than the maximum says.
  MirroredDownload(Ref<Downloader::IDownloader> downloader, List<std::string> urls, std::int32_t maxAttempts)
      : downloader_(std::move(downloader)), urls_(std::move(urls)), maxAttempts_(maxAttempts) {}

  std::function<Ref<IDownload>(const std::string& url)> DownloadFactory;

  DownloadOutcome Execute();  // another call gives the same outcome

 private:
  void Attempt(const Failure& lastError);

  const Ref<Downloader::IDownloader> downloader_;
  const List<std::string> urls_;
  const std::int32_t maxAttempts_;
  std::int32_t currentAttempt_ = 0;
  DownloadOutcome outcome_;
};

}  // namespace Veltro
