/*
 * Collects addresses with their output streams and downloads them under one promise. The factory
 * passes the same downloader, retry strategy and timeout policy to each batch it creates. A batch
 * goes through its life once: include the jobs, then call Execute a single time, since the count
 * of finished jobs is never set back.
 */
#pragma once

#include <memory>
#include <vector>

#include "core/utilities/Retries.h"
#include "platform/downloads/IDownloader.h"
#include "platform/downloads/campaigns/ICrmDownloadBatch.h"

namespace Veltro {

// Repeats each download that fails, from its start, as soon as there is a network.
class CrmDownloadBatch final : public ICrmDownloadBatch,
                               public std::enable_shared_from_this<CrmDownloadBatch> {
 public:
  CrmDownloadBatch(const Ref<Downloader::IDownloader>& downloader, Ref<const IRetryStrategy> retryStrategy,
                   Ref<const IRequestTimeoutPolicy> requestTimeoutPolicy)
      : downloader_(downloader.Shared()),
        retryStrategy_(std::move(retryStrategy)),
        requestTimeoutPolicy_(std::move(requestTimeoutPolicy)) {}

  // Comes before Execute, which starts only the jobs it finds and measures success by their
  // number.
  void Include(const Text& url, const Ref<Lumen::Stream>& output) override { jobs_.push_back({url, output}); }
  Ref<Promise<>> Execute() override;

 private:
  struct Job {
    Text Url;
    Ref<Lumen::Stream> Output;
  };

  // The number begins with 1 and is what the strategy is asked about after a failure.
  void Attempt(const Job& job, std::int32_t number);
  void CountDone();

  // A strong reference would close a circle and keep both alive.
  const std::weak_ptr<Downloader::IDownloader> downloader_;  // whose downloads hold the batch
  const Ref<const IRetryStrategy> retryStrategy_;
  const Ref<const IRequestTimeoutPolicy> requestTimeoutPolicy_;
  const Ref<Promise<>> outcome_ = MakeRef<Promise<>>();
  std::vector<Job> jobs_;
  std::size_t done_ = 0;
};

class CrmDownloadBatchFactory final : public ICrmDownloadBatchFactory {
 public:
  CrmDownloadBatchFactory(Ref<Downloader::IDownloader> downloader, Ref<const IRetryStrategy> retryStrategy,
                          Ref<const IRequestTimeoutPolicy> requestTimeoutPolicy);

  Ref<ICrmDownloadBatch> Create() const override {
    return MakeRef<CrmDownloadBatch>(downloader_, retryStrategy_, requestTimeoutPolicy_);
  }

 private:
  // Held strongly, unlike in the batches, so the downloader stays for them at least as long as the
  // factory does.
  const Ref<Downloader::IDownloader> downloader_;
  const Ref<const IRetryStrategy> retryStrategy_;
  const Ref<const IRequestTimeoutPolicy> requestTimeoutPolicy_;
};

}  // namespace Veltro
