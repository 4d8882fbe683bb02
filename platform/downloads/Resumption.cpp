/*
 * Finds out whether an answer continues a partial file or repeats it from the start. The
 * constructor picks an overlap from the file's end that differs from its beginning; Compare then
 * checks arriving bytes against both until one is ruled out and the file stands where writing goes
 * on. After New the caller writes without asking Compare again, as another call could move the
 * file back.
 */
#include "platform/downloads/Resumption.h"

#include <algorithm>

#include "base/Exception.h"

namespace Veltro {
namespace {

constexpr std::size_t Window = 8192;

}  // namespace

Resumption::Resumption(Ref<Lumen::Stream> file) : file_(std::move(file)), window_(ReadAt(0, Window)) {
  std::string end = ReadAt(file_->Length() - 2 * Window, 2 * Window);
  while (end.ends_with(window_)) end.pop_back();
  if (end.size() < Window) throw InvalidOperationException("The file repeats its beginning");
  length_ = file_->Length() - (2 * Window - end.size());
  file_->SetLength(length_);
  // Half a window will do if it differs from the file's first half window. For an uncut file of
  // 100000 bytes the overlap is then 4096 bytes and Offset() is 95904.
  const bool isHalfEnough = !end.ends_with(std::string_view(window_).substr(0, Window / 2));
  overlap_ = end.substr(end.size() - (isHalfEnough ? Window / 2 : Window));
}

std::string Resumption::ReadAt(std::uint64_t position, std::size_t count) {
  file_->Seek(position);
  std::string bytes = file_->Read(count);
  if (bytes.size() < count) throw InvalidOperationException("Read failed");
  return bytes;
}

Resumption::Finding Resumption::Compare(std::string_view& bytes) {
  while (!bytes.empty()) {
    if (goesOn_ && compared_ == overlap_.size()) {
      file_->Seek(length_);
      return Finding::New;
    }
    if (compared_ == windowStart_ + Window) {
      windowStart_ = compared_;
      // At most one window of the old file is left here, so it is overwritten instead of compared.
      if (windowStart_ + Window >= length_) {
        file_->Seek(windowStart_);
        return Finding::New;
      }
      window_ = ReadAt(windowStart_, Window);
    }
    const std::size_t inWindow = compared_ - windowStart_;
    const std::size_t next =
        std::min({bytes.size(), Window - inWindow, goesOn_ ? overlap_.size() - compared_ : Window});
    const std::string_view part = bytes.substr(0, next);
    goesOn_ = goesOn_ && overlap_.compare(compared_, next, part) == 0;
    isWhole_ = isWhole_ && window_.compare(inWindow, next, part) == 0;
    if (!goesOn_ && !isWhole_) {
      // Only windows before this one have been compared to their end, so the file keeps just
      // those.
      file_->SetLength(windowStart_);
      return Finding::Foreign;
    }
    compared_ += next;
    bytes.remove_prefix(next);
  }
  return Finding::Known;
}

std::uint64_t Resumption::End(bool answerIsPart) const {
  // While both still fit after 10 bytes, answerIsPart decides between Offset() + 10 and 10.
  return goesOn_ && (answerIsPart || !isWhole_) ? Offset() + compared_ : compared_;
}

}  // namespace Veltro
