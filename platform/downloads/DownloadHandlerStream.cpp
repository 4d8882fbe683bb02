/*
 * Writes the body of a web answer into a stream and can go on with a file that an earlier try
 * left. Prepare comes before the request is sent and sets the range to ask for. The bytes then
 * pass through WhenReceived to Write, which compares them with the file while a resumption is
 * pending, and WhenEnded cuts off what lies behind the contents. An exception from writing or
 * finishing is kept in exception_.
 */
#include "platform/downloads/DownloadHandlerStream.h"

#include "base/Format.h"
#include "core/log/Log.h"
#include "platform/downloads/DownloadException.h"

namespace Veltro {
namespace {

constexpr std::int32_t PartialContent = 206;
constexpr std::int64_t RangeNotSatisfiable = 416;

bool HasContents(std::int64_t status) { return status / 100 == 2; }

}  // namespace

bool DownloadHandlerStream::Prepare(const Ref<Lumen::WebRequest>& request) {
  request_ = request.Shared();
  if (!tryResume_) return true;
  if (!output_->IsOpen()) return false;
  try {
    if (output_->Length() >= MinimumFileSizeToResume) resumption_.emplace(output_);
  } catch (...) {
    Log::Info(this, "Everything is downloaded anew: {0}", CurrentFailure());
  }
  if (resumption_) {
    request->SetHeader("Range", Format("bytes={0}-", resumption_->Offset()));
  } else {
    // The old bytes are overwritten from the start; what is left of them goes in Finish.
    output_->Seek(0);
  }
  return true;
}

// A handler that nobody has prepared takes whatever it gets.
std::int64_t DownloadHandlerStream::Status() const {
  const auto request = request_.lock();
  return request ? request->Status() : 200;
}

bool DownloadHandlerStream::WhenReceived(std::string_view bytes) {
  if (!HasContents(Status())) return true;
  availableBytes_ += bytes.size();
  try {
    if (!Write(bytes)) return false;
  } catch (...) {
    exception_ = CurrentFailure();
    return false;
  }
  if (totalBytes_ > 0) TellProgress();
  return true;
}

bool DownloadHandlerStream::Write(std::string_view bytes) {
  if (resumption_) {
    const Resumption::Finding finding = resumption_->Compare(bytes);
    // Known bytes are skipped; a finding other than Known or New ends the download.
    if (finding != Resumption::Finding::New) return finding == Resumption::Finding::Known;
    resumption_.reset();
  }
  output_->Write(bytes);
  return true;
}

void DownloadHandlerStream::WhenEnded() {
  try {
    Finish();
  } catch (...) {
    exception_ = CurrentFailure();
  }
  if (HasContents(Status())) TellProgress();
}

// An older file may be longer than the contents, so that even the place to resume lies behind their end.
void DownloadHandlerStream::Finish() {
  const std::int64_t status = Status();
  // An empty file is below the minimum to resume, so the next try asks for everything.
  if (status == RangeNotSatisfiable && resumption_) return output_->SetLength(0);
  if (!HasContents(status)) return;
  const bool isPart = status == PartialContent;
  if (isPart && resumption_ && !resumption_->GoesOn()) {
    output_->SetLength(0);
    throw DownloadException(nullptr, "The answer doesn't go on where the file ends", PartialContent);
  }
  // If 80 KiB replace a file of 100 KiB, the position is 80 KiB and the last 20 are cut.
  const std::uint64_t end = resumption_ ? resumption_->End(isPart) : output_->Position();
  if (end < output_->Length()) output_->SetLength(end);
  output_->Seek(end);
}

}  // namespace Veltro
