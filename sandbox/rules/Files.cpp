/*
 * Reads and writes whole files as bytes, and throws when either fails.
 */
#include "sandbox/rules/Files.h"

#include <fstream>
#include <iterator>
#include <stdexcept>

namespace Ferrowane {

std::string ReadFile(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  std::string text{std::istreambuf_iterator<char>(file), {}};
  if (!file) throw std::runtime_error("can't read " + path.native());
  return text;
}

void WriteFile(const std::filesystem::path& path, const std::string& text) {
  const std::filesystem::path beside = path.native() + ".new";
  std::ofstream file(beside, std::ios::binary);
  file << text;
  // Closing writes what is still buffered, so the check must come after it.
  file.close();
  if (!file) {
    std::error_code ignored;
    remove(beside, ignored);
    throw std::runtime_error("can't write " + path.native());
  }
  // Until here the old file is untouched; the rename puts the new one in its place.
  rename(beside, path);
}

}  // namespace Ferrowane
