#pragma once

#include <filesystem>
#include <string>

namespace Veltro {

// The folder with the rounds that were cut off, and with what games keep of their player, belongs to one
// account. When another one plays, it moves aside until its owner comes back. One without an owner goes to
// whoever comes.
void GiveRecoveryFolderTo(const std::string& account, const std::filesystem::path& folder);

}  // namespace Veltro
