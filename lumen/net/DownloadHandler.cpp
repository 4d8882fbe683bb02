#include "lumen/net/DownloadHandler.h"

#include <algorithm>

namespace Lumen {

double DownloadHandler::Progress() const {
  if (ended_) return 1;
  return length_ == 0 ? 0 : std::min(1.0, static_cast<double>(received_) / static_cast<double>(length_));
}

void MemoryDownload::WhenLengthKnown(std::uint64_t length) {
  bytes_->reserve(std::min<std::uint64_t>(length, MostBytes));
}

bool MemoryDownload::WhenReceived(std::string_view bytes) {
  if (bytes.size() > MostBytes - bytes_->size()) return false;
  bytes_->append(bytes);
  return true;
}

void TextureDownload::WhenEnded() { texture_ = Lumen::Texture::FromBytes(*Bytes()); }

}  // namespace Lumen
