#pragma once

#include <filesystem>
#include <string_view>

namespace Veltro {

// Whether a name from outside, joined to a folder, leads to something directly in it.
bool StaysInItsFolder(std::string_view name);

// Only logs what fails.
void TryDelete(const std::filesystem::path& file);

}  // namespace Veltro
