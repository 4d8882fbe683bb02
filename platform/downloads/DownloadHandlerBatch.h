#pragma once

#include <vector>

#include "platform/downloads/IDownloader.h"

namespace Veltro {

// Several downloads as one.
class DownloadHandlerBatch {
 public:
  explicit DownloadHandlerBatch(Ref<Downloader::IDownloader> downloader)
      : downloader_(std::move(downloader)) {}
  virtual ~DownloadHandlerBatch() = default;

  void Include(Text url, Ref<Lumen::DownloadHandler> handler);
  // Fulfilled once everything has arrived, and failed with the first failure. Its progress counts finished
  // downloads. There must be at least one.
  Ref<Promise<>> Execute();

 private:
  struct BatchJob {
    Text Url;
    Ref<Lumen::DownloadHandler> Handler;
  };

  const Ref<Downloader::IDownloader> downloader_;
  std::vector<BatchJob> jobs_;
};

}  // namespace Veltro
