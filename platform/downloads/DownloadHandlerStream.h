#pragma once

#include <memory>
#include <optional>

#include "lumen/device/Stream.h"
#include "lumen/net/WebRequest.h"
#include "platform/downloads/IDownload.h"
#include "platform/downloads/Resumption.h"

namespace Veltro {

// Writes the contents that arrive into a stream, from where the stream stands; the body of an error is
// dropped. If it may resume, it goes on where an earlier download of the same address broke off.
class DownloadHandlerStream final : public Lumen::DownloadHandler, public IDownloadProgress {
 public:
  static constexpr std::uint64_t MinimumFileSizeToResume = 256 << 10;  // less is downloaded anew

  explicit DownloadHandlerStream(Ref<Lumen::Stream> output, bool tryResume = false)
      : output_(std::move(output)), tryResume_(tryResume) {}

  const Ref<Lumen::Stream>& Output() const { return output_; }
  const Failure& Exception() const { return exception_; }  // what ended the download from this side
  std::uint64_t AvailableBytes() const { return availableBytes_; }
  std::uint64_t TotalBytes() const { return totalBytes_; }  // 0 when the answer doesn't tell it

  // Before the request for the contents is sent. False when the output is closed already.
  bool Prepare(const Ref<Lumen::WebRequest>& request);

 protected:
  void WhenLengthKnown(std::uint64_t length) override { totalBytes_ = length; }
  bool WhenReceived(std::string_view bytes) override;
  void WhenEnded() override;

 private:
  std::int64_t Status() const;
  bool Write(std::string_view bytes);
  void Finish();
  void TellProgress() { IDownloadProgress::Progress.Raise(static_cast<float>(DownloadHandler::Progress())); }

  const Ref<Lumen::Stream> output_;
  const bool tryResume_;
  std::weak_ptr<const Lumen::WebRequest> request_;
  std::optional<Resumption> resumption_;
  std::uint64_t availableBytes_ = 0;
  std::uint64_t totalBytes_ = 0;
  Failure exception_;
};

}  // namespace Veltro
