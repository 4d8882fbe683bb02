#pragma once

#include <filesystem>

namespace Veltro {

class FileExtracter {
 public:
  // Puts the files of an archive into a folder. What would lie outside of it is left out. Throws when the
  // archive or the disk fails, or has no room, and then the folder is as it was before.
  static void ExtractTarGz(const std::filesystem::path& archive, const std::filesystem::path& folder);
};

}  // namespace Veltro
