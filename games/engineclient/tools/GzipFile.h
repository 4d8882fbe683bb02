#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace Veltro {

// One text, compressed. Whatever fails throws.
class GzipFile {
 public:
  static void Write(const std::filesystem::path& path, std::string_view contents);
  static std::string Read(const std::filesystem::path& path);
};

}  // namespace Veltro
