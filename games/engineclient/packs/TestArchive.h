/*
 * Builds a small gzipped tar in memory with libarchive, from a list of files and symbolic links,
 * and returns its bytes as a string.
 */
#pragma once

#include <archive.h>
#include <archive_entry.h>

#include <cstdint>
#include <string>
#include <vector>

namespace Veltro {

struct TestEntry {
  std::string Name;
  std::string Contents;
  std::string LinksTo = {};  // empty for a file
};

// The bytes of a tar.gz of up to a megabyte.
inline std::string TarGzWith(const std::vector<TestEntry>& entries) {
  // Libarchive writes into this fixed buffer and counts the bytes used in the size, so both must
  // outlive the archive.
  std::string bytes(1 << 20, '\0');
  std::size_t size = 0;
  archive* tar = archive_write_new();
  archive_write_add_filter_gzip(tar);
  archive_write_set_format_ustar(tar);
  archive_write_open_memory(tar, bytes.data(), bytes.size(), &size);
  for (const TestEntry& one : entries) {
    archive_entry* entry = archive_entry_new();
    archive_entry_set_pathname(entry, one.Name.c_str());
    archive_entry_set_filetype(entry, one.LinksTo.empty() ? AE_IFREG : AE_IFLNK);
    if (!one.LinksTo.empty()) archive_entry_set_symlink(entry, one.LinksTo.c_str());
    // The header holds the size, so it has to be set before the header is written.
    archive_entry_set_size(entry, static_cast<std::int64_t>(one.Contents.size()));
    archive_write_header(tar, entry);
    archive_write_data(tar, one.Contents.data(), one.Contents.size());
    archive_entry_free(entry);
  }
  // Freeing also closes the archive, which flushes the last compressed bytes. The size is final
  // only after this.
  archive_write_free(tar);
  return bytes.substr(0, size);
}

}  // namespace Veltro
