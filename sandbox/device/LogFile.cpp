#include "sandbox/device/LogFile.h"

#include "lumen/device/Files.h"

namespace Veltro {

void LogFile::Append(std::string_view line) {
  constexpr std::uintmax_t maxSize = 1'000'000;
  const std::scoped_lock lock(mutex_);
  if (exists(path_) && file_size(path_) > maxSize) rename(path_, path_.native() + ".old");
  using Lumen::FileStream;
  create_directories(path_.parent_path());
  FileStream log(path_, FileStream::Mode::Append, FileStream::Access::Write);
  const std::uint64_t length = log.Length();
  try {
    log.Write(std::string(line) + "\n");
  } catch (...) {
    log.SetLength(length);  // or the next line would go on in the middle of this one
    throw;
  }
}

}  // namespace Veltro
