#include "games/engineclient/tools/GzipFile.h"

#include <archive.h>
#include <archive_entry.h>

#include <memory>

#include "base/Exception.h"
#include "base/Format.h"
#include "lumen/device/Files.h"

namespace Veltro {
namespace {

constexpr std::size_t StepSize = 64 * 1024;  // that is unpacked at once

void Check(la_ssize_t answer, archive* gzip, const std::filesystem::path& path) {
  if (answer < ARCHIVE_OK) throw Exception(Format("{0}: {1}", path.native(), archive_error_string(gzip)));
}

la_ssize_t Append(archive*, void* compressed, const void* bytes, std::size_t size) {
  static_cast<std::string*>(compressed)->append(static_cast<const char*>(bytes), size);
  return static_cast<la_ssize_t>(size);
}

}  // namespace

void GzipFile::Write(const std::filesystem::path& path, std::string_view contents) {
  std::string compressed;
  const std::unique_ptr<archive, int (*)(archive*)> gzip(archive_write_new(), archive_write_free);
  const std::unique_ptr<archive_entry, void (*)(archive_entry*)> entry(archive_entry_new(),
                                                                       archive_entry_free);
  const auto check = [&](la_ssize_t answer) { Check(answer, gzip.get(), path); };
  check(archive_write_add_filter_gzip(gzip.get()));
  check(archive_write_set_format_raw(gzip.get()));
  check(archive_write_set_bytes_in_last_block(gzip.get(), 1));  // no padding
  check(archive_write_open(gzip.get(), &compressed, nullptr, &Append, nullptr));
  archive_entry_set_filetype(entry.get(), AE_IFREG);
  check(archive_write_header(gzip.get(), entry.get()));
  check(archive_write_data(gzip.get(), contents.data(), contents.size()));
  check(archive_write_close(gzip.get()));
  Lumen::Files::Write(path, compressed);
}

std::string GzipFile::Read(const std::filesystem::path& path) {
  const std::unique_ptr<archive, int (*)(archive*)> gzip(archive_read_new(), archive_read_free);
  const auto check = [&](la_ssize_t answer) { Check(answer, gzip.get(), path); };
  check(archive_read_support_filter_gzip(gzip.get()));
  check(archive_read_support_format_raw(gzip.get()));
  check(archive_read_open_filename(gzip.get(), path.c_str(), StepSize));
  archive_entry* entry = nullptr;
  check(archive_read_next_header(gzip.get(), &entry));
  std::string contents;
  std::string part(StepSize, '\0');
  while (const la_ssize_t size = archive_read_data(gzip.get(), part.data(), part.size())) {
    check(size);
    contents.append(part, 0, static_cast<std::size_t>(size));
  }
  return contents;
}

}  // namespace Veltro
