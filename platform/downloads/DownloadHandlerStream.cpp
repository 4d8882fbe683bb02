#include "platform/downloads/DownloadHandlerStream.h"

namespace Veltro {

bool DownloadHandlerStream::WhenReceived(std::string_view bytes) {
  TellProgress();
  try {
    output_->Write(bytes);
  } catch (...) {
    exception_ = CurrentFailure();
  }
  return !exception_;
}

}  // namespace Veltro
