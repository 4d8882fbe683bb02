#include "games/engineclient/packs/FileExtracter.h"

#include <archive.h>
#include <archive_entry.h>

#include <memory>
#include <string>

#include "base/Format.h"
#include "core/log/Log.h"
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
  const fs::path path = fs::path(name ? name : "").lexically_normal();
  if (!path.empty() && path.is_relative() && *path.begin() != "..") return path;
  Log::Warn("FileExtracter", "{0} leads out of its folder and is left out", name);
  return {};
}

}  // namespace

void FileExtracter::ExtractTarGz(const fs::path& file, const fs::path& folder) {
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
    if (answer < ARCHIVE_WARN) ThrowErrorOf(tar.get());
    if (archive_entry_filetype(entry) != AE_IFREG) continue;
    const fs::path path = PathOf(entry);
    if (path.empty()) continue;
    create_directories((folder / path).parent_path());
    Lumen::UnfinishedFile out(folder / path);
    for (la_ssize_t size; (size = archive_read_data(tar.get(), part.data(), part.size())) != 0;) {
      if (size < 0) ThrowErrorOf(tar.get());
      out.Write({part.data(), static_cast<std::size_t>(size)});
    }
    out.Keep();
  }
}

}  // namespace Veltro
