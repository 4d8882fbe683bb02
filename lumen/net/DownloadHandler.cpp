/*
 * Takes an answer's bytes into memory, a file or a texture and works out the progress. For a file,
 * WhenLengthKnown creates what WhenReceived writes to, so it must come first, and Keep demands
 * that WhenEnded has been called.
 */
#include "lumen/net/DownloadHandler.h"

#include <algorithm>

#include "base/Format.h"

namespace Lumen {

double DownloadHandler::Progress() const {
  if (ended_) return 1;
  return length_ == 0 ? 0 : std::min(1.0, static_cast<double>(received_) / static_cast<double>(length_));
}

void MemoryDownload::WhenLengthKnown(std::uint64_t length) {
  bytes_->reserve(std::min<std::uint64_t>(length, MostBytes));
}

bool MemoryDownload::WhenReceived(std::string_view bytes) {
  // Subtracting can't wrap, as the size never exceeds MostBytes; exactly 64 MiB still fits.
  if (bytes.size() > MostBytes - bytes_->size()) return false;
  bytes_->append(bytes);
  return true;
}

void FileDownload::WhenLengthKnown(std::uint64_t) { file_.emplace(path_); }

bool FileDownload::WhenReceived(std::string_view bytes) {
  file_->Write(bytes);
  return true;
}

void FileDownload::WhenEnded() { isWhole_ = true; }

void FileDownload::Keep() {
  if (!isWhole_) {
    throw Veltro::InvalidOperationException(Veltro::Format("{0} hasn't arrived whole", path_.native()));
  }
  file_->Keep();
}

void TextureDownload::WhenEnded() { texture_ = Lumen::Texture::FromBytes(*Bytes()); }

}  // namespace Lumen
