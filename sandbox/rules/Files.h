#pragma once

#include <filesystem>
#include <string>

namespace Ferrowane {

// Throws when it can't be read.
std::string ReadFile(const std::filesystem::path& path);
// Whole or not at all. Throws when it can't be written.
void WriteFile(const std::filesystem::path& path, const std::string& text);

}  // namespace Ferrowane
