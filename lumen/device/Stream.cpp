/*
 * Reads and writes a string at a position that may lie past its end: reading there gives nothing,
 * while writing first fills the gap with zeros. Read, Write and SetLength throw once the stream is
 * closed.
 */
#include "lumen/device/Stream.h"

#include "base/Exception.h"

namespace Lumen {

std::string MemoryStream::Read(std::size_t count) {
  CheckOpen();
  if (position_ >= bytes_.size()) return {};
  std::string bytes = bytes_.substr(position_, count);
  position_ += bytes.size();
  return bytes;
}

void MemoryStream::Write(std::string_view bytes) {
  CheckOpen();
  // The position is tested first, or the subtraction would wrap around below zero.
  if (position_ > MostBytes || bytes.size() > MostBytes - position_) {
    throw Veltro::Exception("That is too much for the memory");
  }
  if (position_ > bytes_.size()) bytes_.resize(position_);
  bytes_.replace(position_, bytes.size(), bytes);
  position_ += bytes.size();
}

void MemoryStream::SetLength(std::uint64_t length) {
  CheckOpen();
  if (length > MostBytes) throw Veltro::Exception("That is too much for the memory");
  bytes_.resize(length);
}

void MemoryStream::CheckOpen() const {
  if (!open_) throw Veltro::Exception("The stream is closed");
}

}  // namespace Lumen
