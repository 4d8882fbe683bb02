#pragma once

#include "lumen/device/Files.h"
#include "platform/downloads/IDownload.h"

namespace Veltro {

// Writes what arrives into a file, from where the file stands.
class DownloadHandlerStream final : public Lumen::DownloadHandler, public IDownloadProgress {
 public:
  explicit DownloadHandlerStream(Ref<Lumen::FileStream> output) : output_(std::move(output)) {}

  const Ref<Lumen::FileStream>& Output() const { return output_; }
  const Failure& Exception() const { return exception_; }  // what ended the download from this side

 protected:
  bool WhenReceived(std::string_view bytes) override;
  void WhenEnded() override { TellProgress(); }

 private:
  void TellProgress() { IDownloadProgress::Progress.Raise(static_cast<float>(DownloadHandler::Progress())); }

  Ref<Lumen::FileStream> output_;
  Failure exception_;
};

}  // namespace Veltro
