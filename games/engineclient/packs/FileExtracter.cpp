/*
 * Unpacks a gzipped tar archive in two stages, so that an archive that breaks off halfway doesn't
 * leave its first files in place. Extract writes the regular files into a folder of its own below
 * the target, with PathOf choosing their paths and RoomIn watching the disk. ExtractTarGz then
 * checks for conflicts, moves the files to their places and removes that folder.
 */
#include "games/engineclient/packs/FileExtracter.h"

#include <archive.h>
#include <archive_entry.h>

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>

#include "base/Format.h"
#include "core/log/Log.h"
#include "core/routines/DiskUtility.h"
#include "lumen/device/Files.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

constexpr std::size_t PartSize = 64 * 1024;  // that is unpacked at once

[[noreturn]] void ThrowErrorOf(archive* tar) {
  throw Exception(Format("The archive can't be read: {0}", archive_error_string(tar)));
}

// Below the folder; empty for what doesn't belong there.
fs::path PathOf(archive_entry* entry) {
  const char* name = archive_entry_pathname(entry);
  // Normalizing brings what leads outside to the front: a/../../b becomes ../b, so a look at the
  // first part is enough.
  const fs::path path = fs::path(name ? name : "").lexically_normal();
  if (!path.empty() && path.is_relative() && *path.begin() != "..") return path;
  Log::Warn("FileExtracter", "{0} leads out of its folder and is left out", name);
  return {};
}

// In bytes, without those that the device keeps free.
std::uint64_t RoomIn(const fs::path& folder) {
  const std::uint64_t available = space(folder).available;
  // The threshold counts units of 2^20 bytes: 50 gives 52,428,800.
  const auto reserve = static_cast<std::uint64_t>(DiskUtility::Instance().OutOfSpaceThreshold()) << 20;
  // Where less is available than reserved, this gives 0 rather than wrapping around.
  return available - std::min(available, reserve);
}

void Extract(const fs::path& file, const fs::path& folder) {
  const std::unique_ptr<archive, int (*)(archive*)> tar(archive_read_new(), archive_read_free);
  const auto check = [&](int answer) {
    if (answer != ARCHIVE_OK) ThrowErrorOf(tar.get());
  };
  check(archive_read_support_filter_gzip(tar.get()));
  check(archive_read_support_format_tar(tar.get()));
  check(archive_read_open_filename(tar.get(), file.c_str(), PartSize));
  std::string part(PartSize, '\0');
  archive_entry* entry = nullptr;
  for (int answer; (answer = archive_read_next_header(tar.get(), &entry)) != ARCHIVE_EOF;) {
    // An entry with a warning can still be read; the codes below ARCHIVE_WARN are failures.
    if (answer < ARCHIVE_WARN) ThrowErrorOf(tar.get());
    // Folders come from the paths of their files, so empty ones are lost, and links are left out.
    if (archive_entry_filetype(entry) != AE_IFREG) continue;
    const fs::path path = PathOf(entry);
    if (path.empty()) continue;
    create_directories((folder / path).parent_path());
    auto left = static_cast<std::uint64_t>(archive_entry_size(entry));
    // Asked anew, since a file takes more of the disk than its bytes, and there can be many.
    if (left >= RoomIn(folder)) throw Exception(Format("There is no room for {0}", path.native()));
    Lumen::UnfinishedFile out(folder / path);
    for (la_ssize_t count; (count = archive_read_data(tar.get(), part.data(), part.size())) != 0;) {
      if (count < 0) ThrowErrorOf(tar.get());
      const auto size = static_cast<std::uint64_t>(count);
      // The room was checked for the announced size alone.
      if (size > left) throw Exception(Format("{0} is larger than announced", path.native()));
      left -= size;
      out.Write({part.data(), size});
    }
    out.Keep();
  }
}

}  // namespace

// Files get their places once all have come.
void FileExtracter::ExtractTarGz(const fs::path& archive, const fs::path& folder) {
  using Entries = fs::recursive_directory_iterator;
  // Inside the target it is normally on the same file system, which rename needs.
  const fs::path unfinished = folder / ".veltro-part";
  const auto placeOf = [&](const fs::path& path) { return folder / path.lexically_relative(unfinished); };
  const auto clear = [&] {
    std::error_code ignored;  // the next one tries again
    remove_all(unfinished, ignored);
  };
  clear();
  try {
    create_directories(unfinished);
    Extract(archive, unfinished);
    // This pass moves nothing, so a file in place of a folder, or the reverse, is found before the
    // first file has moved.
    for (const auto& entry : Entries(unfinished)) {
      const fs::path place = placeOf(entry);
      if (exists(place) && is_directory(place) != entry.is_directory()) {
        throw Exception(Format("{0} is in the way", place.native()));
      }
    }
    // A folder is visited before its contents, so it exists by the time they move. A file that is
    // already there is replaced by rename.
    for (const auto& entry : Entries(unfinished)) {
      if (entry.is_directory()) {
        create_directory(placeOf(entry));
      } else {
        rename(entry, placeOf(entry));
      }
    }
  } catch (...) {
    clear();
    throw;
  }
  clear();
}

}  // namespace Veltro
