#pragma once

#include <cstddef>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Veltro {

// Waits for the end of another program, and tells whether it worked. Throws when it can't be started.
bool RunProgram(std::vector<std::string> words);
bool DrawSvg(std::string_view svg, const std::filesystem::path& png);

// As many at once as there are processors.
void ForEachAtOnce(std::size_t count, const std::function<void(std::size_t)>& work);

}  // namespace Veltro
