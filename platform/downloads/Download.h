#pragma once

#include <memory>

#include "base/DateTime.h"
#include "core/threads/IScheduler.h"
#include "lumen/net/WebRequest.h"
#include "platform/downloads/IDownload.h"

namespace Veltro {

class DownloadHandlerStream;

// One attempt to download an address.
class Download final : public IDownload, public std::enable_shared_from_this<Download> {
 public:
  // With an interval, the progress of a handler that doesn't tell its own is looked up so often. Only whole
  // seconds of the time-out count; 0 is none.
  Download(const Text& url, Ref<Lumen::DownloadHandler> handler, Ref<IScheduler> scheduler,
           TimeSpan progressUpdateInterval = {}, TimeSpan downloadTimeout = {});

  const std::string& Url() const { return url_; }
  DownloadOutcome Outcome() const override { return outcome_; }
  Ref<Lumen::DownloadHandler> Handler() const override { return handler_; }
  void Cancel() override;
  Lumen::Routine Execute() override { return Run(shared_from_this()); }

 private:
  static Lumen::Routine Run(Ref<Download> self);
  static Lumen::Routine PollProgress(Ref<Download> self, Ref<Lumen::WebRequest> request);
  void TellProgress(float progress);
  Failure Judge(const Lumen::WebRequest& answered);  // none when the contents are there

  const std::string url_;
  const Ref<Lumen::DownloadHandler> handler_;
  DownloadHandlerStream* const stream_;  // the handler, if it is one
  const Ref<IScheduler> scheduler_;
  const TimeSpan progressUpdateInterval_;
  const TimeSpan downloadTimeout_;
  DownloadOutcome outcome_ = MakeRef<DownloadOutcome::element_type>();
  Ref<Lumen::WebRequest> request_;  // while it runs
};

}  // namespace Veltro
