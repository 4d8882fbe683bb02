/*
 * Checks file names for parts that lead elsewhere, and logs failed deletions instead of throwing.
 */
#include "core/utilities/CacheFiles.h"

#include "core/log/Log.h"

namespace Veltro {

bool StaysInItsFolder(std::string_view name) {
  return name != "." && name != ".." && name.find_first_of("/\\") == name.npos;
}

void TryDelete(const std::filesystem::path& file) {
  std::error_code error;
  // A file that doesn't exist sets no error, so nothing is logged for it.
  remove(file, error);
  if (error) Log::Warn("CacheFiles", "Can't delete {0}: {1}", file.native(), error.message());
}

}  // namespace Veltro
