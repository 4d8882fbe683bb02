#pragma once

#include <filesystem>

#include "sandbox/server/Server.h"

namespace Veltro {

// The page in which developers try the client of web-hosted games without lobby and player, and rounds of the
// sample game that nobody books.
void ServeTestHarness(Server& server, const std::filesystem::path& files);

}  // namespace Veltro
