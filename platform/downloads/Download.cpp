#include "platform/downloads/Download.h"

#include "backend/transport/PingConnectivity.h"
#include "base/Format.h"
#include "platform/downloads/DownloadException.h"
#include "platform/downloads/DownloadHandlerStream.h"

namespace Veltro {

Download::Download(const Text& url, Ref<Lumen::DownloadHandler> handler, Ref<IScheduler> scheduler,
                   TimeSpan progressUpdateInterval, TimeSpan downloadTimeout)
    : url_(url.value_or("")),
      handler_(std::move(handler)),
      stream_(dynamic_cast<DownloadHandlerStream*>(handler_.Get())),
      scheduler_(std::move(scheduler)),
      progressUpdateInterval_(progressUpdateInterval),
      downloadTimeout_(downloadTimeout) {
  if (!scheduler_) throw ArgumentException("Scheduler must be set");
  if (!url) throw ArgumentException("Null in Url");
  if (url_.empty()) throw ArgumentException("url");
  if (url_.starts_with("file:")) {
    throw ArgumentException("Not supported by Download, please use File Manager");
  }
  if (stream_ && !EqualsIgnoringCase(url_.substr(0, 4), "http")) {
    throw ArgumentException("Should start with http:// or https://");
  }
}

void Download::Cancel() {
  const auto request = std::exchange(request_, nullptr);
  const auto outcome = std::exchange(outcome_, nullptr);
  if (request) request->Abort();
  if (outcome) outcome->Abort();  // last, because a listener may let go of this download
}

void Download::TellProgress(float progress) {
  if (outcome_) outcome_->ReportProgress(progress);
}

Lumen::Routine Download::Run(Ref<Download> self) {
  const DownloadOutcome outcome = self->outcome_;
  if (!outcome) co_return;
  Failure failure;
  try {
    const auto request = Lumen::WebRequest::Make("GET", self->url_, {}, self->handler_);
    request->SetTimeout(static_cast<int>(self->downloadTimeout_.TotalSeconds()));
    if (self->stream_ && !self->stream_->Prepare(request)) {
      co_return outcome->Abort("Download is cancelled due to closed stream");
    }
    self->request_ = request;
    if (auto* progress = dynamic_cast<IDownloadProgress*>(self->handler_.Get())) {
      progress->Progress.Add(self.Get(), &Download::TellProgress);
    } else if (self->progressUpdateInterval_ > TimeSpan()) {
      self->scheduler_->SubmitCoroutine(PollProgress(self, request));
    }
    co_yield request->Send();
    if (!self->outcome_) co_return;
    self->request_ = nullptr;
    failure = self->Judge(*request);
  } catch (...) {
    failure = CurrentFailure();
  }
  if (failure) {
    outcome->ReportFail(failure);
  } else {
    outcome->Dispatch(self.Get());
  }
}

Lumen::Routine Download::PollProgress(Ref<Download> self, Ref<Lumen::WebRequest> request) {
  while (!request->Done()) {
    self->TellProgress(static_cast<float>(request->Progress()));
    co_yield Lumen::Seconds{self->progressUpdateInterval_.TotalSeconds()};
  }
}

Failure Download::Judge(const Lumen::WebRequest& answered) {
  if (stream_ && stream_->Exception()) return stream_->Exception();
  const std::int64_t status = answered.Status();
  if (status / 100 == 2) return nullptr;
  if (answered.NetworkError()) PingConnectivity::Instance().NetworkIsDown();
  return MakeFailure<DownloadException>(
      this, answered.Error().empty() ? Format("HTTP {0}", status) : answered.Error(),
      static_cast<std::int32_t>(status));
}

}  // namespace Veltro
